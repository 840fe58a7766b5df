/*
 * Runs the campaign map's window around three fields: `chapter`, the mission `chosen` on its route
 * and the drawn `special`; the tab is kept in FairyUIManager. Showing the window or picking a
 * chapter goes through Open, which loads the chapter's picture and places the board, while smaller
 * choices only change a field. ShowChoice then redraws buttons, lists and card from these fields.
 * OnFrame moves the board, the life on it and the route. A mission from the card or from the boss
 * list begins in Start, and the exits stay shut while MissionStart is running.
 */
#include "game/menus/map/MapPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/BossPanelShowAction.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/SpinRefresh.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/WeaponCheck.h"
#include "game/menus/map/ChapterReward.h"
#include "game/menus/map/MapStops.h"
#include "game/menus/map/MissionCard.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/ChapterRewardWindow.h"
#include "game/ui/panels/ChoosePanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/HousePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/SkipTimeWindow.h"
#include "game/ui/pieces/MissionBanner.h"
#include "game/ui/records/BossPanelItemBase.h"
#include "game/ui/records/HouseItemBase.h"
#include "game/ui/records/WayIn.h"

namespace {

void OpenMissionChoice() {
  FairyUIManager::Instance().ShowPanelNew(PanelName::ChoosePanel, std::make_shared<WayIn>(PanelName::MapPanel));
}

}  // namespace

// A reference into the manager, so the tab can be assigned through it and outlives this window.
SelectType& MapPanel::Tab() { return FairyUIManager::Instance().uiType; }

void MapPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &MapPanel::GoHome);
  GetChild("com_tabs/btn_main").SetClick([this] { ChooseTab(SelectType::Main); });
  GetChild("com_tabs/btn_special").SetClick([this] { ChooseTab(SelectType::Special); });
  GetChild("com_tabs/btn_boss").SetClick([this] { ChooseTab(SelectType::Boss); });
  GetChild("btn_more").SetClick(this, &MapPanel::OpenMore);
  GetChild("btn_exits").SetClick([this] {
    PlaySound(UISound::Click);
    ui::Controller& exits = GetController("exits");
    exits.SetPage(exits.Page() == 0 ? 1 : 0);
  });
  GetChild("beside").SetClick([this] { GetController("exits").SetPage(0); });
  GetChild("btn_reward").SetClick(this, &MapPanel::OpenChapterReward);
  GetChild("com_level/btn_start").SetClick([this] {
    if (MissionOnCard()) Start(*MissionOnCard(), *this);
  });
  GetChild<ui::List>("list_chapter").SetRenderer(this, &MapPanel::RenderChapter);
  life = &ui::Make<MapLife>("life");
  route = &ui::Make<MapRoute>("route");
  GetChild("com_life").AddChild(*life);
  GetChild("com_route").AddChild(*route);
  life->FillParent();
  route->FillParent();
  GetChild<ui::List>("list_level").SetRenderer(this, &MapPanel::RenderLevel);
  GetChild("btn_hideout").SetClick([this] {
    const MissionEntity* const boss = BossOnMap();
    if (board.WasDragged() || !boss) return;
    // The first tap puts the boss on the card, the second opens the list with him.
    boss == chosen ? OpenBosses(boss) : ChooseLevel(*boss);
  });
  GetChild("btn_find").SetClick([this] {
    const MissionEntity* const farthest = MapStops::FarthestMission(chapter);
    if (board.WasDragged() || !farthest) return;
    // LookAt follows even if this mission is already chosen and ChooseLevel returns at once, so
    // the button still brings a dragged map back.
    ChooseLevel(*farthest);
    board.LookAt(MapStops::PlaceOf(chapter, MapStops::FarthestLevel(chapter)), ui::Animate::Yes);
  });
  GetChild("com_opening").SetClick(this, &MapPanel::EndOpening);
  board.Bind(GetChild("com_city"), GetChild("sight"));
  GetChild<ui::List>("list_special").SetRenderer(this, &MapPanel::RenderSpecial);

  FairyUIManager& windows = FairyUIManager::Instance();
  BindExit("btn_shop", [&windows] { windows.ShowShopPanelByIndex(0); });
  BindExit("btn_activity", [&windows] { windows.ShowActivityPanel(false); });
  BindExit("btn_match",
           [&windows] { windows.ShowPanelNew(PanelName::PVPPanel, std::make_shared<WayIn>(PanelName::MapPanel)); });
  BindExit("btn_house", [&windows] { windows.ShowPanelNew(PanelName::HousePanel, std::make_shared<HouseItemBase>()); });
  BindExit("btn_pvp", [&windows] {
    windows.LastPvpPanel = PanelName::MapPanel;
    ShowPanel(PanelName::PVPMainPanel);
  });
}

void MapPanel::OnAddEvent() {
  EngineNotifications::BossPanelShowAction.Add(this, [this](bool) { OnBossesClosed(); });
  EngineNotifications::SpinRefresh.Add(this, &MapPanel::ShowChoice);
}

// Settles what to show before showing it: a boss left behind comes first, then the manager's
// current mission if it can be played, then the suggested one of the farthest chapter. The chapter
// must be set before OpenBoss and IsOpen are asked, as bosses open chapter by chapter.
void MapPanel::DoShowAnimation() {
  FairyUIManager& windows = FairyUIManager::Instance();
  const MissionEntity* mission = windows.curmissionEntity;
  // A player who left for a better weapon comes back to the boss that he wanted.
  const MissionEntity* boss = mission && MissionsManager::IsBoss(mission->id) ? mission : nullptr;
  if (boss) {
    mission = CampaignRoute::SuggestedMission(MissionsManager::GetMissionChapter(boss));
    // Cleared so that the next show does not lead back to the same boss.
    windows.curmissionEntity = nullptr;
  } else if (!mission || !CampaignRoute::CanBePlayed(*mission)) {
    mission = CampaignRoute::SuggestedMission(CampaignRoute::FarthestChapter());
  }
  if (mission) chapter = MissionsManager::GetMissionChapter(mission);
  if (!boss && Tab() == SelectType::Boss) boss = MapStops::OpenBoss(chapter);
  // The boss tab has no page of its own here; a boss is shown on the main one.
  if (boss || !IsOpen(Tab())) Tab() = SelectType::Main;
  if (mission) Open(*mission);
  // Comes after Open, which would finish the step again. ChooseBoss is last because Open sets
  // `chosen`, and because it leaves the view alone while a step runs.
  CelebrateStep();
  if (boss) ChooseBoss(*boss);

  FairyUIBase::DoShowAnimation();
  GetController("exits").SetPage(0);
  PreviewMgr::HandlePreviewsPause(true);
  EngineNotifications::RaiseFareChanged(ItemType::Power);
  GetTransition("show").Play();
  IntroduceSpecials();
  TellNews();
  if (windows.PassIndex != 0) OpenMissionChoice();
}

void MapPanel::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  // The boss list starts its mission through this window, so it closes along with it.
  HidePanel(PanelName::BOSSPanel);
}

// Also serves OnBossesClosed as a plain redraw. Before the first Open nothing is chosen, and only
// the reward button is refreshed.
void MapPanel::OnLanguageChange() {
  if (chosen) ShowChoice();
  ShowChapterReward();
}

void MapPanel::OnFrame() {
  if (MissionOnCard()) MissionCard::Follow(*MissionOnCard(), GetChild("com_level"));
  ShowChapterReward();
  AdvanceStep();
  AdvanceOpening();
  // Advances before the sight is measured on the city; otherwise the route would work with the
  // city's place from the frame before.
  board.Advance();
  life->Move();
  // Turns a panel's area into the city's coordinates: with the city at scale 0.5, a sight 1000
  // wide covers 2000 of its units.
  const auto partBelow = [&city = GetChild("com_city")](ui::Panel& part) {
    return Rect::Between(part.PointIn(city, {0, 0}), part.PointIn(city, part.Size()));
  };
  route->Move(partBelow(GetChild("sight")), partBelow(GetChild("clearing")));
  MakeRoom();
  ShowStops();
  PointBack();
}

void MapPanel::BindExit(std::string_view button, std::function<void()> open) {
  GetChild(button).SetClick([this, open = std::move(open)] {
    if (MissionStart::IsRunning()) return;
    PlaySound(UISound::Click);
    // Comes before open(), so that it cannot hide the window that open() brings up.
    HideCurPanel();
    open();
  });
}

void MapPanel::RenderChapter(int index, ui::Panel& row) {
  const MissionSprite& look = MissionsManager::Instance().missionSpriteList[index];
  const int number = look.currChapterid;
  row.Child<ui::Text>("text_number").SetText(Format(TranslateText("map_chapter"), number));
  row.Child<ui::Text>("text_name").SetTextId(look.lang_key);
  const int passed = CampaignRoute::CountPassed(number);
  row.Child<ui::Text>("text_passed").SetText(Format("{0}/{1}", passed, ConstsHelper::MaxLevelCount));
  row.GetController("locked").SetPage(CampaignRoute::IsChapterOpen(number) ? 0 : 1);
  row.GetController("done").SetPage(passed == ConstsHelper::MaxLevelCount);
  row.As<ui::Button>().SetSelected(number == chapter);
  row.SetClick([this, number] { ChooseChapter(number); });
}

void MapPanel::RenderSpecial(int index, ui::Panel& row) {
  const auto& jobs = MissionsManager::Instance().GetSpecialsByChapter(chapter);
  const MissionEntity& job = *jobs[index];
  // Those that wait follow the drawn one, in their own order.
  const bool precedesDrawn = std::find(jobs.begin() + index + 1, jobs.end(), special) != jobs.end();
  // Page 0 is for the drawn one. Of three jobs with the second drawn, the first gets 0 + 1 = 1,
  // the second 0 and the third 2, so no page is used twice.
  row.GetController("job").SetPage(&job == special ? 0 : index + precedesDrawn);
  row.Child<ui::Loader>("loader_photo").SetUrl(MissionBanner::PhotoOf(job));
  row.Child<ui::Text>("title").SetTextId(job.level + "_name");
  row.SetClick([this, &job] {
    if (!MissionCard::Refuses(job, *this) && &job != special) ShowTip(TranslateText("map_special_by_lot"));
  });
}

// The test for specials ignores the chapter, the one for bosses depends on it, so turning to
// another chapter can lock the boss tab.
bool MapPanel::IsOpen(SelectType tab) const {
  switch (tab) {
    case SelectType::Main: return true;
    case SelectType::Special: return CampaignRoute::AreSpecialsOpen();
    case SelectType::Boss: return CampaignRoute::AreBossesOpen(chapter);
    default: return false;
  }
}

void MapPanel::ChooseTab(SelectType tab) {
  if (MissionStart::IsRunning()) return;
  if (!IsOpen(tab)) {
    PlaySound(UISound::LockSound);
    return ShowTip(tab == SelectType::Special
                       ? TranslateText("choose_support")
                       : Format(TranslateText("map_bosses_locked"), chapter, CampaignRoute::kLevelBeforeBosses));
  }
  PlaySound(UISound::Click);
  Tab() = tab;
  // The map behind the list is not redrawn now; OnBossesClosed does that and sets the tab back to
  // Main. NextBoss may give null, for which OpenBosses takes the suggested boss.
  if (tab == SelectType::Boss) return OpenBosses(CampaignRoute::NextBoss(chapter));
  ShowChoice();
  GetTransition("turn_tab").Play();
  IntroduceSpecials();
}

void MapPanel::ChooseChapter(int number) {
  if (number == chapter || MissionStart::IsRunning()) return;
  const MissionEntity* const mission = CampaignRoute::SuggestedMission(number);
  if (!mission || !CampaignRoute::IsChapterOpen(number)) {
    PlaySound(UISound::LockSound);
    ShowTip(TranslateText("map_locked"));
    return;
  }
  PlaySound(UISound::TurnChapter);
  Open(*mission);
  GetTransition("turn_chapter").Play();
}

void MapPanel::ChooseLevel(const MissionEntity& mission) {
  // Missions are compared by address, so tapping the chosen stop again stays silent. Refuses is
  // asked before any change, so a refused mission leaves the card as it was.
  if (&mission == chosen || MissionStart::IsRunning() || MissionCard::Refuses(mission, *this)) return;
  PlaySound(UISound::TurnLevel);
  chosen = &mission;
  ShowChoice();
}

// Switches the whole window to the mission's chapter. The order matters: Show loads the size that
// com_city takes, and LookAt bounds the view by that size. Step and opening are finished so that
// no animation of the former chapter runs on.
void MapPanel::Open(const MissionEntity& mission) {
  chapter = MissionsManager::GetMissionChapter(&mission);
  // Then they are what leads on.
  const MissionEntity* const boss = MapStops::LastBossStanding(chapter);
  chosen = boss ? boss : &mission;
  GetChild<ui::Loader>("loader_city").SetUrl(Format("backdrops/map_{0}", chapter));
  life->Show(chapter);
  GetChild("com_city").SetSize(life->MapSize());
  step.Finish();
  opening.Finish();
  GetController("opening").SetPage(0);
  route->SetProgress(1);
  ShowChoice();
  // The city moves on from the mission before.
  const int level = MissionId::Parse(chosen->id).level;
  board.LookAt(MapStops::PlaceOf(chapter, std::max(level - 1, 1)), ui::Animate::No);
  LookAtChosen();
  // Last, because LookAt without animation sets the descent to 0.
  board.Descend();
}

void MapPanel::ChooseBoss(const MissionEntity& boss) {
  VariousTimesManager::Instance().SetGameTipTimes(boss.id);  // the map no longer opens on him by itself
  chosen = &boss;
  ShowChoice();
  if (!step.IsRunning()) LookAtChosen();
}

void MapPanel::OpenBosses(const MissionEntity* boss) {
  const auto list = std::make_shared<BossPanelItemBase>();
  list->bossEntity = boss ? boss : CampaignRoute::SuggestedBoss(chapter);
  if (!list->bossEntity) return;
  list->bossChapter = chapter;
  list->curlevel = MissionId::Parse(list->bossEntity->id).level;
  VariousTimesManager::Instance().SetGameTipTimes(list->bossEntity->id);
  // The list's record may outlive the map, so the action keeps a Ref and tests it before the call.
  list->yesAction = [map = Ref(this)] {
    if (map) map->StartChosenBoss();
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::BOSSPanel, list);
}

// The leftover boss and tab are cleared first: the redraw reads the tab, and the next show would
// take that boss for one the player wants. After a victory the boss still standing in the chapter
// is chosen; otherwise the choice stays.
void MapPanel::OnBossesClosed() {
  FairyUIManager& windows = FairyUIManager::Instance();
  if (windows.curmissionEntity && MissionsManager::IsBoss(windows.curmissionEntity->id)) {
    windows.curmissionEntity = nullptr;
  }
  if (Tab() == SelectType::Boss) Tab() = SelectType::Main;
  OnLanguageChange();
  const auto closed = windows.LastRecord<BossPanelItemBase>(PanelName::BOSSPanel);
  const bool wasVictory = closed && closed->pass;
  TellNews();
  if (const MissionEntity* const next = MapStops::LastBossStanding(chapter); wasVictory && next) ChooseBoss(*next);
}

// The boss tab falls back to `chosen`, since ChooseBoss puts bosses there too. The result can be
// null, so callers test it.
const MissionEntity* MapPanel::MissionOnCard() const { return Tab() == SelectType::Special ? special : chosen; }

void MapPanel::ShowChoice() {
  const MissionsManager& missions = MissionsManager::Instance();
  const bool showsSpecials = Tab() == SelectType::Special;
  // The drawn special is kept while the chapter stays, so turning tabs draws no new one. It is
  // settled before list_special gets its count, because RenderSpecial compares its rows with it.
  if (showsSpecials && (!special || MissionsManager::GetMissionChapter(special) != chapter)) {
    special = MissionsManager::Instance().GetSpecialRandom(chapter);
  }
  GetController("special").SetPage(showsSpecials);
  GetChild<ui::Button>("com_tabs/btn_main").SetSelected(!showsSpecials);
  GetChild<ui::Button>("com_tabs/btn_special").SetSelected(showsSpecials);
  GetChild("com_tabs/btn_special").GetController("locked").SetPage(!IsOpen(SelectType::Special));
  GetChild("com_tabs/btn_boss").GetController("locked").SetPage(!IsOpen(SelectType::Boss));
  const std::string after = TranslateText("map_after");
  GetChild<ui::Text>("com_tabs/btn_special/text_key").SetText(Format(after, 1, CampaignRoute::kLevelBeforeSpecials));
  GetChild<ui::Text>("com_tabs/btn_boss/text_key").SetText(Format(after, chapter, CampaignRoute::kLevelBeforeBosses));
  // Asked only when the bosses are open, so a locked tab shows neither dot nor call.
  const MissionEntity* const boss = IsOpen(SelectType::Boss) ? CampaignRoute::NextBoss(chapter) : nullptr;
  GetChild("com_tabs/btn_boss/dot").SetVisible(boss != nullptr);
  GetChild("com_tabs/btn_boss/call").SetVisible(boss && CampaignRoute::AreOnlyBossesLeft(chapter));

  GetChild<ui::List>("list_chapter").SetCount(std::ssize(missions.missionSpriteList));
  ShowRoute();
  GetChild<ui::List>("list_level").SetCount(ConstsHelper::MaxBossLevelCount);
  GetChild<ui::List>("list_special").SetCount(std::ssize(missions.GetSpecialsByChapter(chapter)));
  GetChild("com_level").SetVisible(MissionOnCard() != nullptr);
  if (MissionOnCard()) MissionCard::Present(*MissionOnCard(), GetChild("com_level"));
}

// Runs each frame, as the time left counts down and the gift can fall due while the map is open.
void MapPanel::ShowChapterReward() {
  ui::Button& button = GetChild<ui::Button>("btn_reward");
  const bool isDue = ChapterReward::IsDue();
  button.GetController("due").SetPage(isDue);
  button.SetTitle(isDue ? TranslateText("map_gift") : ChapterReward::TimeLeft());
  button.Child<ui::Text>("text_count").SetText(Format("+{0}", QZSDKManager::Instance().mapAdsDiaCount));
}

// `window` is the map or the boss list; tips appear on it, and its com_level/btn_start is handed
// to PayAndLoad. Paying comes last, so whoever is refused, lacks the bundle or is held up by
// WeaponCheck has not paid.
void MapPanel::Start(const MissionEntity& mission, const FairyUIBase& window) {
  if (MissionStart::IsRunning() || MissionCard::Refuses(mission, window)) return;
  if (const MissionId id = MissionId::Parse(mission.id); id.type == MissionType::Main) {
    // Chapter 3, level 7 is stored as "3_7", the form StartChosenBoss reads; other mission types
    // leave the last value in place.
    MissionsManager::Instance().chooseChapterAndLevel = Format("{0}_{1}", id.chapter, id.level);
  }
  BundlesManager& bundles = BundlesManager::Instance();
  if (!bundles.CheckMissionReady(mission.id)) {
    bundles.RequestMission(mission.id);
    return window.ShowTip(TranslateText("download_re"));
  }
  if (WeaponCheck::HoldsUp(mission)) return;
  MissionStart::PayAndLoad(mission, &window.GetChild("com_level/btn_start"));
}

// Finds the boss through chooseChapterAndLevel: "2_5" becomes "Main_2_5", which parses to chapter
// 2, level 5. Nothing starts if that mission or the list's window is not found.
void MapPanel::StartChosenBoss() {
  const MissionId id = MissionId::Parse("Main_" + MissionsManager::Instance().chooseChapterAndLevel);
  const MissionEntity* const boss = ConfigManager::Instance().GetMissionEntity(id.chapter, id.level);
  const Ref<FairyUIBase> window = FairyUIManager::Instance().GetPanel<FairyUIBase>(PanelName::BOSSPanel);
  if (boss && window) Start(*boss, *window);
}

void MapPanel::OpenChapterReward() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Click);
  ShowPanel(ChapterReward::IsDue() ? PanelName::ChapterRewardWindow : PanelName::SkipTimeWindow);
}

void MapPanel::OpenMore() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Click);
  // Unlike the exits bound by BindExit, this does not hide the map first.
  OpenMissionChoice();
}

void MapPanel::GoHome() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Cancel);
  HideCurPanel();
  ShowPanel(PanelName::HomePanel);
}
