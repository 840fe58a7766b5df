/*
 * Fills the window of a lost mission and chooses which way on it recommends. The start of a show
 * picks the button page, brings up the lead in his pose of defeat and plays the transitions. The
 * texts are set in OnLanguageChange, so they can be written anew without playing the show again.
 */
#include "game/results/NewFailPanel.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/RoleShow.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/CaptionView.h"
#include "game/results/MissionExit.h"
#include "game/results/NestBackdrop.h"

namespace {

constexpr int kUpgradePage = 0;
constexpr int kWeaponPage = 1;

// Whether the weapon is the right one for the chapter, and only its parts fall short.
bool BetterPartsWouldHelp(const MissionEntity& mission) {
  const RequirementChecks checks = MissionsManager::Instance().ContrastWeaponAndChapterData(mission.id);
  // If level and stats both meet the demands, the weapon was not what was missing, and better
  // parts are no advice.
  if (checks[Requirement::WeaponLevel] && Requirements::StatsSuffice(checks)) return false;
  // In chapter 3 a weapon of level 3 or more leads to the upgrade page, one of level 2 to the
  // weapon page.
  return WeaponManager::GetWeaponLevel(WeaponManager::Instance().curWeaponID) >= MissionId::Parse(mission.id).chapter;
}

}  // namespace

void NewFailPanel::OnInit() {
  FailureWindow::OnInit();
  Object().Add<NestBackdrop>();
  BindWaysOn();
}

void NewFailPanel::DoShowAnimation() {
  FailureWindow::DoShowAnimation();
  PresentWaysOn();

  const GameController& game = GameController::Instance();
  // Outside the main line there is no chapter to measure the weapon against, so the row stays null
  // and the weapon page is taken.
  const MissionEntity* const mission = game.missionType == MissionType::Main ? CurrentMode().CampaignRow() : nullptr;
  GetController("failBtnState").SetPage(mission && BetterPartsWouldHelp(*mission) ? kUpgradePage : kWeaponPage);

  ShowLead();
  GetTransition("show").Play();
  GetChild("com_confirmgoal").GetTransition("show_F").Play();
  WeaponManager::Instance().InitAllWeaponData();
}

void NewFailPanel::ShowLead() {
  // Opened on the first show and kept for later ones; if it can't be opened, the window does
  // without the lead.
  if (!roleShow) roleShow = RoleShow::Open(Object());
  if (!roleShow) return;
  roleShow->InitRole();
  if (roleShow->curRole) roleShow->curRole->ChangeState(PlayerNv::State::FAIL);
  roleShow->ShowIn(GetChild<ui::Image>("ggragh_lead"));
}

void NewFailPanel::OnLanguageChange() {
  ui::Panel& goals = GetChild("com_confirmgoal");
  CaptionView::PresentOutcome(MissionCaption::Current(), goals, {"com_goal1", "com_goal2", "com_goal3"},
                              /*goalReached=*/false);
  ShowWay(MissionCaption::Current());

  const std::string tip = TipTextId();
  const std::string reason = ReasonTextId();
  // Reason and tip appear together or not at all: if either id is empty, the text is blanked and
  // the tip hidden.
  const bool isExplained = !tip.empty() && !reason.empty();
  goals.Child<ui::Text>("text_reason").SetText(isExplained ? TranslateText(reason) : "");
  goals.Child("label_tip").SetVisible(isExplained);
  if (isExplained) goals.Child<ui::Label>("label_tip").SetTitleId(tip);
}

// How near the finish was.
void NewFailPanel::ShowWay(const MissionCaption& caption) {
  ui::ProgressBar& bar = GetChild<ui::ProgressBar>("com_confirmgoal/goals/bar_way");
  bar.SetVisible(!caption.record.empty());
  // The way done is a share of the bar's maximum: 0.25 on a bar that ends at 100 sets 25.
  bar.SetValue(bar.Max() * caption.wayDone);
  bar.Child<ui::Text>("title").SetText(caption.record);
}

// While MayLeave() says no, the price is 0, whatever the mode would ask.
int NewFailPanel::RetryPrice() const { return MayLeave() ? CurrentMode().RestartPrice() : 0; }

void NewFailPanel::OfferStamina() { MissionStart::OfferStamina(needPower); }
