/*
 * Fills and drives a window with two tabs, photo missions and tower defence. `ReadList` gathers
 * the missions and picks one; `ShowChoice` then sets up list and card from `chosen`, which
 * `RenderMission` also reads to mark its row. News of the server's time reads the list again and
 * refreshes the tower page. Both starts check that the files are ready and leave their page in
 * `PassIndex`, from which `DoShowAnimation` picks the tab. While a mission start is running,
 * choosing, starting and going back are refused.
 */
#include "game/menus/ChoosePanel.h"

#include <algorithm>
#include <utility>

#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/PotPlay.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/menus/MissionStart.h"
#include "game/mission/MainController.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/campaign/PhotoMgr.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/WayIn.h"

namespace {

// Pages of the "tab" controller; `OpenPage` compares its current page with them.
constexpr int kPhotoTab = 0;
constexpr int kTowerTab = 1;

// The chosen claim's pages.
enum Status { kNew, kPassed, kAgain };

// Takes a pointer so that it can serve as the predicate over `missions` in `ReadList`.
bool IsPassedToday(const MissionEntity* mission) { return PhotoMgr::Instance().CheckPass(mission->id); }

}  // namespace

void ChoosePanel::OnInit() {
  GetChild("btn_back").SetClick(this, &ChoosePanel::GoBack);
  GetChild("com_level/btn_start").SetClick(this, &ChoosePanel::Start);
  GetChild("com_tower/btn_start").SetClick(this, &ChoosePanel::StartTower);
  GetChild("btn_photo").SetClick([this] { TurnTo(kPhotoTab); });
  GetChild("btn_tower").SetClick([this] { TurnTo(kTowerTab); });
  GetChild<ui::List>("list_photo").SetRenderer(this, &ChoosePanel::RenderMission);
}

// The manager has heard the clock before any window.
void ChoosePanel::OnAddEvent() {
  EngineNotifications::GotServerTime.Add(this, &ChoosePanel::ReadList);
  EngineNotifications::GotServerTime.Add(this, &ChoosePanel::ShowTower);
  EngineNotifications::PotPlay.Add(this, &ChoosePanel::ShowChoice);
}

void ChoosePanel::DoShowAnimation() {
  if (const auto way = Argument<WayIn>()) cameFrom = way->from;
  FairyUIManager& windows = FairyUIManager::Instance();
  // Taking the value also resets it to 0, so a request for a page works for one show.
  const int page = std::exchange(windows.PassIndex, 0);
  // The special missions are not shown here: the type is noted and the window leaves again before
  // it reads anything. `cameFrom` has to be set by then, because `GoBack` opens that panel.
  if (page == FairyUIManager::kSpecialPage) {
    windows.uiType = SelectType::Special;
    return GoBack();
  }
  // 0 means that no page was asked for, and the tab stays where it was.
  if (page != 0) GetController("tab").SetPage(page == FairyUIManager::kTowerPage ? kTowerTab : kPhotoTab);
  ReadList();
  FairyUIBase::DoShowAnimation();
  OpenPage();
}

void ChoosePanel::OnLanguageChange() {
  // The notice is rewritten when the minute changes; -1 matches no time, so the next frame writes
  // it in the new language.
  minutesShown = -1;
  ShowChoice();
  ShowTower();
}

void ChoosePanel::OnFrame() { ShowTimeToNewList(); }

void ChoosePanel::ReadList() {
  // The two lists run in step: entry 3 of `ownPrints` belongs to mission 3. They are cleared
  // together and grow together, and an entry without a mission row is left out of both.
  missions.clear();
  ownPrints.clear();
  for (const PhotoData& entry : PhotoMgr::Instance().GetPhotoDataList()) {
    if (const MissionEntity* const row = ConfigManager::Instance().GetMissionEntity(entry.missionId)) {
      missions.push_back(row);
      ownPrints.push_back(PhotoMgr::BestPrint(row->id));
    }
  }
  // The first mission not passed today is chosen: of passed, open, open it is the second. If all
  // are passed it is the first, and with no missions it is null. An earlier choice of the player
  // is replaced.
  const auto open = std::ranges::find_if_not(missions, IsPassedToday);
  chosen = open != missions.end() ? *open : missions.empty() ? nullptr : missions.front();
  ShowChoice();
}

void ChoosePanel::RenderMission(int index, ui::Panel& row) {
  const MissionEntity* const mission = missions[index];
  ui::Loader& print = row.Child<ui::Loader>("loader_photo");
  // The level's own picture is set first, and the player's print takes its place if he has one.
  print.SetUrl("photo/" + mission->level);
  if (ownPrints[index]) print.SetTexture(ownPrints[index]);
  const int best = PhotoMgr::BestScore(mission->id);
  // A best score of 0 hides the label.
  row.Child<ui::Label>("lab_best").SetVisible(best > 0);
  row.Child<ui::Label>("lab_best").SetTitle(ToText(best));
  row.Child<ui::Text>("text_name").SetTextId(mission->level + "_name");
  row.GetController("passed").SetPage(IsPassedToday(mission));
  row.As<ui::Button>().SetSelected(mission == chosen);
  // Holds the mission, not the index, since a list read again may put another mission at that
  // place.
  row.SetClick([this, mission] { Choose(*mission); });
}

void ChoosePanel::Choose(const MissionEntity& mission) {
  // A click on the mission already chosen is dropped, without sound or redrawing.
  if (&mission == chosen || MissionStart::IsRunning()) return;
  PlaySound(UISound::TurnLevel);
  chosen = &mission;
  ShowChoice();
}

void ChoosePanel::ShowChoice() {
  GetChild<ui::List>("list_photo").SetCount(std::ssize(missions));
  ui::Panel& card = GetChild("com_level");
  card.SetVisible(chosen != nullptr);
  // Everything below reads `chosen`, so with an empty list the hidden card is left as it is.
  if (!chosen) return;
  const bool isKnown = PhotoMgr::Instance().WasEverPassed(chosen->id);
  // Today's pass outweighs an older one: passed today gives `kPassed`, passed on some earlier
  // occasion `kAgain`, and otherwise the mission is `kNew`.
  card.GetController("status").SetPage(IsPassedToday(chosen) ? kPassed : isKnown ? kAgain : kNew);
  card.Child<ui::Text>("text_name").SetTextId(chosen->level + "_name");
  card.Child<ui::Text>("text_decs").SetTextId(chosen->level + "_desc");
  card.Child<ui::Text>("text_goal").SetTextId(chosen->level + "_title");
  card.Child<ui::Label>("com_reward").SetTitle(NumConversion(MainController::MissionReward(*chosen)));
}

void ChoosePanel::ShowTimeToNewList() {
  int hours = 0;
  int minutes = 0;
  TimeMgr::Instance().GetNowLastTimeMinute(hours, minutes);
  // Hours and minutes are joined into one number, 2 hours and 5 minutes making 125, and compared
  // with the last one shown. Frames within the same minute end here, so the notice's visibility is
  // also renewed once a minute.
  if (std::exchange(minutesShown, hours * 60 + minutes) == hours * 60 + minutes) return;
  ui::Label& notice = GetChild<ui::Label>("label_renewal");
  notice.SetVisible(PhotoMgr::Instance().Tourist());
  notice.SetTitle(Format(TranslateText("choose_photo_renewal"), hours, minutes));
}

void ChoosePanel::Start() {
  if (!chosen || MissionStart::IsRunning()) return;
  BundlesManager& bundles = BundlesManager::Instance();
  // A mission that is not ready is requested and the start ends with a tip; nothing is paid yet,
  // and the player has to press again later.
  if (!bundles.CheckMissionReady(chosen->id)) {
    bundles.RequestMission(chosen->id);
    return ShowTip(TranslateText("download_re"));
  }
  // However the mission ends, the map then leads back here.
  FairyUIManager::Instance().PassIndex = FairyUIManager::kPhotoPage;
  MissionStart::PayAndLoad(*chosen);
}

void ChoosePanel::TurnTo(int tab) {
  PlaySound(UISound::Click);
  GetController("tab").SetPage(tab);
  OpenPage();
}

void ChoosePanel::OpenPage() {
  GetTransition("show").Play();
  // A campaign mission has earned the player an offer of candy, which he gets where candy is played for.
  const bool isTower = GetController("tab").Page() == kTowerTab;
  // The tab is tested first, so on the photo page the offer stays pending. On the tower page the
  // exchange clears it, and it is made once.
  if (isTower && std::exchange(MissionsManager::Instance().sugarPushReady, false)) MissionsManager::OfferCandy();
}

void ChoosePanel::ShowTower() const {
  TowerDefenseMgr& tower = TowerDefenseMgr::Instance();
  // Without a level for tonight the two texts keep what they had, while the counts below are still
  // refreshed.
  if (const TowerDefenseEntity* const night = tower.Tonight()) {
    GetChild<ui::Text>("com_tower/text_night").SetTextId(night->title);
    GetChild<ui::Text>("com_tower/text_briefing").SetTextId(night->desc);
  }
  // Writes a line such as "3/10". Whether it is greyed comes from the manager's own check and not
  // from comparing the two numbers.
  const auto show = [this](std::string_view name, int paid, int cap, bool isFull) {
    ui::Label& line = GetChild("com_tower").Child<ui::Label>(name);
    line.SetTitle(Format("{0}/{1}", paid, cap));
    line.SetGreyed(isFull);
  };
  GetChild<ui::Text>("com_tower/text_held")
      .SetText(Format(TranslateText("tower_held"), tower.HeldCount(), tower.towerList.size()));
  show("lab_candy", tower.TodayCandyNum(), ConstsHelper::TowerDefenseMaxCandy, tower.CheckTodayCandyMax());
  show("lab_coin", tower.TodayMoneyNum(), ConstsHelper::TowerDefenseMaxMoney, tower.CheckTodayMoneyMax());
}

void ChoosePanel::StartTower() {
  if (MissionStart::IsRunning()) return;
  BundlesManager& bundles = BundlesManager::Instance();
  if (!bundles.CheckTowerReady()) {
    bundles.RequestTower();
    return ShowTip(TranslateText("download_re"));
  }
  const TowerDefenseEntity* const level = TowerDefenseMgr::Instance().Tonight();
  // Leaves before the sound and before `PassIndex` is touched, so a night without a level changes
  // nothing.
  if (!level) return;
  PlaySound(UISound::ChangeRegion);  // the fanfare follows at the place
  FairyUIManager::Instance().PassIndex = FairyUIManager::kTowerPage;
  // `LoadScene` takes no argument, so the level has to be set before it is called.
  GameController::Instance().SetCurTowerEntity(level);
  LoadingSceneManager::Instance().LoadScene();
}

void ChoosePanel::GoBack() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Cancel);
  HideCurPanel();
  // The map by default, or the panel named by the `WayIn` that this window was opened with.
  ShowPanel(cameFrom);
}
