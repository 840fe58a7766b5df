/*
 * Names the lead in front, offers him for sale or leads on to the missions, and guides a new
 * player. The stage reports a selection through PlayerRoleSelected, and RefreshRoleInfo redraws
 * the panel for it. The guide is a chain: BeginGuide shows the welcome tip, closing it calls
 * PointAtFirstLead, the guided tap raises selectRoleAction, and RefreshGuidBtn starts
 * GuideToMission. Its progress is kept in the counts of two tips, welcome and mission, which
 * decide what a later visit shows.
 */
#include "game/menus/roles/ChooseLeadPanel.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/LeadChoice.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/GameTipEntity.h"
#include "game/hud/TargetItem.h"
#include "game/menus/roles/RoleGuide.h"
#include "game/menus/roles/RoleOffer.h"
#include "game/menus/roles/leadPushWindowBase.h"
#include "game/menus/stage/CameraPreview.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LeadPushWindow.h"
#include "game/ui/panels/MapPanel.h"

namespace {

// The pages of "locktype".
enum LockPage { kGuided = 0, kForSale = 1, kOwned = 3 };

constexpr float kSecondsUntilWelcome = 1;
// From the guided tap: the lead walks to the front, shows his rifle, and then the way to the missions opens.
constexpr float kSecondsOfWalk = 2.8f;
constexpr float kSecondsOfPose = 1;
constexpr Vec3 kArrowOverHead{0, 0.4f, 0};

}  // namespace

void ChooseLeadPanel::OnInit() {
  GetChild("btn_cash").SetClick(this, &ChooseLeadPanel::Buy);
  GetChild("btn_attack").SetClick(this, &ChooseLeadPanel::GoToMissions);
  GetChild("btn_back").SetClick(this, &ChooseLeadPanel::GoBack);
  // During the guide this cover takes the tap, so wherever the player touches it, the guide's own
  // role is selected.
  GetChild("zhezhao").SetClick([] {
    PlaySound(UISound::Set);
    PreviewMgr::Instance().SelectPlayerRole(RoleGuide::kRole);
    GuidManager::RaiseSelectRoleAct();
  });
}

void ChooseLeadPanel::OnAddEvent() {
  PreviewMgr::PlayerRoleSelected.Add(this, &ChooseLeadPanel::RefreshRoleInfo);
  GuidManager::selectRoleAction.Add(this, &ChooseLeadPanel::RefreshGuidBtn);
}

void ChooseLeadPanel::DoShowAnimation() {
  PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  // Set before anything can ask for a refresh, because OnLanguageChange draws whichever lead curid
  // names.
  curid = roles.selectPlayerId;
  FairyUIBase::DoShowAnimation();
  PreviewMgr::HandlePreviewsPause(false);
  EngineNotifications::RaiseLeadChoice(true);
  GetTransition("show").Play();
  GetChild("zhezhao").SetVisible(false);
  // The count is raised only in PointAtFirstLead, so a player who leaves before that gets the
  // welcome again.
  if (RoleGuide::TimesSeen(RoleGuide::kWelcomeTip) == 0) BeginGuide();
  roles.SetRolePanelCount(roles.RolePanelCount() + 1);
}

// Takes back what showing did: the previews are paused again and the lead choice is announced as
// over.
void ChooseLeadPanel::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  EngineNotifications::RaiseLeadChoice(false);
  PreviewMgr::HandlePreviewsPause(true);
}

void ChooseLeadPanel::OnLanguageChange() { RefreshRoleInfo(curid); }

void ChooseLeadPanel::RefreshRoleInfo(const std::string& roleId) {
  curid = roleId;
  GetChild<ui::Text>("text_name").SetText(PlayerRoleMgr::GetRoleName(roleId));
  GetChild<ui::Text>("text_buff").SetText(PlayerRoleMgr::GetRoleBuffTranslate(roleId));
  GetChild("com_role").SetVisible(true);

  const bool isOwned = PlayerRoleMgr::Instance().CheckRoleUnlock(roleId);
  const bool isGuided = RoleGuide::TimesSeen(RoleGuide::kMissionTip) == 0;
  // The guide goes before ownership: while the mission tip is unseen, even an owned lead gets page
  // 0. After that an owned lead gets 3 and any other 1.
  GetController("locktype").SetPage(isGuided ? kGuided : isOwned ? kOwned : kForSale);
  GetController("guided").SetPage(isGuided ? 1 : 0);
  // The price and the purse are needed only for a lead who is still for sale.
  if (isOwned) return;
  RoleOffer::ShowPrice(GetChild("btn_cash"), roleId);
  const ItemType currency = PlayerRoleMgr::GetType(roleId);
  ui::Label& purse = GetChild<ui::Label>("label_purse");
  purse.SetIcon(ItemManager::GetItemURL(NameOf(currency)));
  purse.SetTitle(NumConversion(ItemManager::Instance().GetItem(currency)));
}

void ChooseLeadPanel::Buy() {
  PlaySound(UISound::Click);
  RoleOffer::Buy(curid, {});
  // Drawn from the ownership as it now stands: if the lead wasn't bought, the price stays.
  RefreshRoleInfo(curid);
}

void ChooseLeadPanel::GoToMissions() {
  PlaySound(UISound::Click);
  // Once the mission tip has been seen, the button leads to the map. Before that it skips the map
  // and loads mission (1, 1) directly.
  if (RoleGuide::TimesSeen(RoleGuide::kMissionTip) != 0) {
    HideCurPanel();
    FairyUIManager::Instance().uiType = MissionsManager::Instance().JudgeSelectType();
    ShowPanel(PanelName::MapPanel);
    return;
  }
  // Marked before the scene loads, so that the next visit counts as past the guide.
  VariousTimesManager::Instance().SetGameTipTimes(RoleGuide::kMissionTip);
  GuidManager::Instance().HideGuidPanel_New();
  GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(1, 1));
  LoadingSceneManager::Instance().LoadScene();
  // The stage stays in sight until the loading window covers it.
  After(Wait::NextFrame(), [this] { HideCurPanel(); });
}

void ChooseLeadPanel::GoBack() {
  PlaySound(UISound::Cancel);
  if (CameraPreview::Instance) CameraPreview::Instance->ResetCamTransform();
  // A lead who isn't owned brings up his offer instead of the way home, and this panel stays open
  // beneath it.
  if (PlayerRoleMgr::Instance().CheckRoleUnlock(curid)) {
    HideCurPanel();
    ShowPanel(PanelName::HomePanel);
    return;
  }
  const auto offer = std::make_shared<leadPushWindowBase>();
  offer->id = curid;
  FairyUIManager::Instance().ShowPanelNew(PanelName::LeadPushWindow, offer);
}

// ---- The first run

void ChooseLeadPanel::BeginGuide() {
  PreviewMgr::Instance().Introduce(RoleGuide::kRole);
  // No lead has been chosen yet, so his details stay hidden until RefreshRoleInfo shows them.
  GetChild("com_role").SetVisible(false);
  After(Wait::RealSeconds(kSecondsUntilWelcome), [this] {
    // The tip may be closed after this panel is gone, so the callback holds a Ref and tests it.
    GuidManager::Instance().ShowGameTipWindow(RoleGuide::kWelcomeTip, [window = Ref(this)] {
      if (window) window->PointAtFirstLead();
    });
  });
}

void ChooseLeadPanel::PointAtFirstLead() {
  GetChild("zhezhao").SetVisible(true);
  VariousTimesManager::Instance().SetGameTipTimes(RoleGuide::kWelcomeTip);
  SceneObject* const head = PreviewMgr::Instance().GetGuidTransform();
  // Without a head to point at, only the arrow is left out; the cover is already up and still
  // takes the tap.
  if (!head) return;

  // The camera is handed over as a function, so that it is looked up when needed and a preview
  // that is gone yields null.
  Ui().WorldMarkers().SetCamera(
      [] { return CameraPreview::Instance ? CameraPreview::Instance->camera.Get() : nullptr; });
  // The arrow comes from the fight's package, which has to be loaded before Create can find it.
  FairyUIManager::Instance().LoadPackage(UIPackageName::Fight);
  ui::Panel& arrow = Ui().Packages().Create("Fight", "Com_YellowArrowAni");
  mainUI->AddChild(arrow);
  item = &arrow.Host().Add<TargetItem>();
  item->InitTarget(*head, kArrowOverHead, arrow, TargetItem::Kind::Mark);
}

void ChooseLeadPanel::RefreshGuidBtn() {
  GetChild("zhezhao").SetVisible(false);
  // There is no item if PointAtFirstLead found no head or never ran.
  if (item) item->HideTarget(/*destroy=*/true);
  if (RoleGuide::AwaitsChoice()) StartRoutine(GuideToMission());
}

// Waits 2.8 seconds for the walk and 1 for the pose, so the way to the missions opens 3.8 seconds
// after the tap.
Routine ChooseLeadPanel::GuideToMission() {
  co_await Wait::RealSeconds(kSecondsOfWalk);
  if (PlayerNv* const lead = PreviewMgr::Instance().GetCurPlayerNv()) lead->Pose();
  co_await Wait::RealSeconds(kSecondsOfPose);

  // RefreshRoleInfo keeps the guided page as long as the mission tip is unseen, so the page is
  // turned by hand here, before the guide points at the attack button.
  GetController("locktype").SetPage(kOwned);
  GuidManager::Instance().ShowGuidPanel_New(GetChild("btn_attack"));
  const GameTipEntity* const tip = ConfigManager::Instance().GetGameTipEntity(RoleGuide::kMissionTip);
  if (tip) GuidManager::Instance().SetGuidText(TranslateText(tip->info));
}
