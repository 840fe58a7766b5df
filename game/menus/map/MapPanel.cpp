#include "game/menus/map/MapPanel.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/BossPanelShowAction.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/SpinRefresh.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/PlayerPrefsMgr.h"
#include "game/data/rows/MapStopEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/WeaponCheck.h"
#include "game/menus/map/ChapterReward.h"
#include "game/menus/map/MissionCard.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/ChapterRewardWindow.h"
#include "game/ui/panels/ChoosePanel.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/HousePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/NewSpinPanel.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/SkipTimeWindow.h"
#include "game/ui/records/BossPanelItemBase.h"
#include "game/ui/records/HouseItemBase.h"
#include "game/ui/records/NewSpinPanelItem.h"
#include "game/ui/records/WayIn.h"

namespace {

constexpr int kStopsAhead = 2;   // of the next mission
constexpr int kStopsBehind = 8;  // to which its way is seen

// Preference: the mission that led on when the map was last on show.
constexpr char kLastNext[] = "MapNextMission";

constexpr char kSpecialsTip[] = "tip008";

void Play(UISound sound) { AudioManager::Instance().PlaySound(sound); }

SelectType& Tab() { return FairyUIManager::Instance().uiType; }

const MapStopEntity* StopOf(int chapter, int level) {
  const ConfigManager& tables = ConfigManager::Instance();
  const MissionEntity* const mission = tables.GetMissionEntity(chapter, level);
  return mission ? tables.lstMapStopEntity.First(mission->id) : nullptr;
}

// On the picture of its chapter.
Vec2 PlaceOf(int chapter, int level) {
  const MapStopEntity* const stop = StopOf(chapter, level);
  return stop ? Vec2{stop->x, stop->y} : Vec2();
}

// From the level before.
MapRoute::Leg WayTo(int chapter, int level) {
  MapRoute::Leg leg{PlaceOf(chapter, level - 1)};
  if (const MapStopEntity* const stop = StopOf(chapter, level)) {
    for (const std::string& bend : Split(stop->way, ' ')) {
      if (const auto point = TryParse<Vec2>(Replace(bend, ",", " "))) leg.push_back(*point);
    }
  }
  leg.push_back(PlaceOf(chapter, level));
  return leg;
}

// The next boss of the chapter, once he can be played.
const MissionEntity* OpenBoss(int chapter) {
  const MissionEntity* const boss = CampaignRoute::NextBoss(chapter);
  return boss && CampaignRoute::CanBePlayed(*boss) ? boss : nullptr;
}

// The same, once only bosses are left.
const MissionEntity* LastBossStanding(int chapter) {
  return CampaignRoute::AreOnlyBossesLeft(chapter) ? CampaignRoute::NextBoss(chapter) : nullptr;
}

// The farthest mission of the chapter that is open.
const MissionEntity* FarthestMission(int chapter) {
  const MissionEntity* const boss = LastBossStanding(chapter);
  return boss ? boss : CampaignRoute::SuggestedMission(chapter);
}

int FarthestLevel(int chapter) {
  const MissionEntity* const farthest = FarthestMission(chapter);
  return farthest ? MissionId::Parse(farthest->id).level : 1;
}

// Of either wheel.
bool HasSpin(const MissionEntity& mission) {
  const PlayerPrefsMgr& flags = PlayerPrefsMgr::Instance();
  return !mission.getSpin.empty() && CampaignRoute::StatusOf(mission) == LevelStatus::Passed &&
         (flags.GetNormalSpinINotOver(mission) || flags.GetSpinIsOver(mission));
}

void OpenMissionChoice() {
  FairyUIManager::Instance().ShowPanelNew(PanelName::ChoosePanel, std::make_shared<WayIn>(PanelName::MapPanel));
}

void OpenWheel(int chapter, int level) {
  if (MissionStart::IsRunning()) return;
  Play(UISound::Click);
  const auto wheel = std::make_shared<NewSpinPanelItem>();
  wheel->chapter = chapter;
  wheel->level = level;
  FairyUIManager::Instance().ShowPanelNew(PanelName::NewSpinPanel, wheel);
}

}  // namespace

void MapPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &MapPanel::GoHome);
  GetChild("com_tabs/btn_main").SetClick([this] { ChooseTab(SelectType::Main); });
  GetChild("com_tabs/btn_special").SetClick([this] { ChooseTab(SelectType::Special); });
  GetChild("com_tabs/btn_boss").SetClick([this] { ChooseTab(SelectType::Boss); });
  GetChild("btn_more").SetClick(this, &MapPanel::OpenMore);
  GetChild("btn_exits").SetClick([this] {
    Play(UISound::Click);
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
  clouds = &ui::Make<MapClouds>("clouds");
  GetChild("com_life").AddChild(*life);
  GetChild("com_route").AddChild(*route);
  GetChild("com_clouds").AddChild(*clouds);
  life->FillParent();
  route->FillParent();
  clouds->FillParent();
  GetChild<ui::List>("list_level").SetRenderer(this, &MapPanel::RenderLevel);
  GetChild("btn_hideout").SetClick([this] {
    const MissionEntity* const boss = BossOnMap();
    if (board.WasDragged() || !boss) return;
    boss == chosen ? OpenBosses(boss) : ChooseLevel(*boss);
  });
  GetChild("btn_find").SetClick([this] {
    const MissionEntity* const farthest = FarthestMission(chapter);
    if (board.WasDragged() || !farthest) return;
    ChooseLevel(*farthest);
    board.LookAt(PlaceOf(chapter, FarthestLevel(chapter)), ui::Animate::Yes);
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

void MapPanel::DoShowAnimation() {
  FairyUIManager& windows = FairyUIManager::Instance();
  const MissionEntity* mission = windows.curmissionEntity;
  // A player who left for a better weapon comes back to the boss that he wanted.
  const MissionEntity* boss = mission && MissionsManager::IsBoss(mission->id) ? mission : nullptr;
  if (boss) {
    mission = CampaignRoute::SuggestedMission(MissionsManager::GetMissionChapter(boss));
    windows.curmissionEntity = nullptr;
  } else if (!mission || !CampaignRoute::CanBePlayed(*mission)) {
    mission = CampaignRoute::SuggestedMission(CampaignRoute::FarthestChapter());
  }
  if (mission) chapter = MissionsManager::GetMissionChapter(mission);
  if (!boss && Tab() == SelectType::Boss) boss = OpenBoss(chapter);
  if (boss || !IsOpen(Tab())) Tab() = SelectType::Main;
  if (mission) Open(*mission);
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
  HidePanel(PanelName::BOSSPanel);
}

void MapPanel::OnLanguageChange() {
  if (chosen) ShowChoice();
  ShowChapterReward();
}

void MapPanel::OnFrame() {
  if (MissionOnCard()) MissionCard::Follow(*MissionOnCard(), GetChild("com_level"));
  ShowChapterReward();
  AdvanceStep();
  AdvanceOpening();
  board.Advance();
  life->Move();
  ui::Panel& city = GetChild("com_city");
  clouds->Move(city.Position(), city.Parent()->Size().y);
  MakeRoom();
  ShowStops();
  PointBack();
}

// While a finger moves the city, nothing else lies on it.
void MapPanel::MakeRoom() {
  constexpr float kRate = 6;  // a second
  ui::Panel& frame = GetChild("com_frame");
  frame.SetAlpha(MoveTowards(frame.Alpha(), board.IsDragged() ? 0.f : 1.f, kRate * Time().RealDelta()));
}

void MapPanel::AdvanceStep() {
  using enum MapStep::Stage;
  if (!step.IsRunning()) return;
  const MapStep::Stage before = step.At();
  Input().IsTapped() ? step.Finish() : step.Advance(Time().RealDelta());
  const MapStep::Stage now = step.At();
  route->SetProgress(step.Progress());
  if (now == before) return;
  const auto play = [this](std::string_view show, int level) {
    GetChild<ui::List>("list_level").Row(level - 1).Child("btn_level").GetTransition(show).Play();
  };
  if (before < Stamped) {
    Play(UISound::GunEquiped);
    play("stamp", step.Won());
  }
  if (step.Next() != 0 && before < OnTheWay && now >= OnTheWay) {
    board.LookAt(PlaceOf(chapter, step.Next()), ui::Animate::Yes);
  }
  if (step.Next() != 0 && before < Arrived && now >= Arrived) {
    Play(UISound::TurnLevel);
    play("open", step.Next());
  }
  ShowChoice();
  if (now == Over && chosen != CampaignRoute::NextMission(chapter)) LookAtChosen();
}

void MapPanel::AdvanceOpening() {
  if (!opening.IsRunning() || FairyUIManager::Instance().PanelIsShow(PanelName::GameTipWindow)) return;
  if (opening.IsDue()) GetChild("com_opening").GetTransition("show").Play();
  const bool hadLanded = opening.HasLanded();
  opening.Advance(Time().RealDelta());
  board.LookAt(PlaceOf(chapter, 1), ui::Animate::No);
  board.Hover(opening.Height());
  if (!hadLanded && opening.HasLanded()) {
    Play(UISound::TurnLevel);
    GetChild<ui::List>("list_level").Row(0).Child("btn_level").GetTransition("open").Play();
  }
  if (!opening.IsRunning()) EndOpening();
}

void MapPanel::EndOpening() {
  opening.Finish();
  board.LookAt(PlaceOf(chapter, 1), ui::Animate::No);
  GetController("opening").SetPage(0);
  GetTransition("show").Play();
}

// A stop that comes to the edge goes at once: half of one would look like a ghost. So does one that a larger sign
// covers.
void MapPanel::ShowStops() {
  constexpr float kRate = 8;  // a second
  constexpr float kSignReach = 44;
  const float most = kRate * Time().RealDelta();
  ui::List& list = GetChild<ui::List>("list_level");
  ui::Panel& hideout = GetChild("btn_hideout");
  const int next = FarthestLevel(chapter);
  std::vector<Vec2> signs;
  if (next <= list.ChildCount()) signs.push_back(list.Row(next - 1).Child("btn_level").CenterIn(list));
  if (hideout.Visible()) signs.push_back(hideout.CenterIn(list));

  const auto show = [&](ui::Object& object, bool isInSight) {
    object.SetAlpha(MoveTowards(object.Alpha(), isInSight ? 1.f : 0.f, most));
    object.SetTouchable(isInSight);
  };
  for (int index = 0; index < list.ChildCount(); ++index) {
    ui::Panel& row = list.Row(index);
    const Vec2 place = row.CenterIn(list);
    const bool isCovered =
        index != next - 1 && std::ranges::any_of(signs, [&](Vec2 sign) { return Distance(sign, place) < kSignReach; });
    show(row, !isCovered && board.Shows(row.Child("btn_level")));
    show(row.Child("btn_spin"), board.Shows(row.Child("btn_spin")));
    const float size = step.SizeOf(index + 1) * opening.SizeOf(index + 1);
    row.Child("btn_level").SetScale(size);
    row.Child("stalk").SetScale(size);
  }
  show(hideout, board.Shows(hideout));
}

void MapPanel::PointBack() {
  constexpr float kFromEdge = 20;
  constexpr float kPointsDown = 180;
  ui::Panel& arrow = GetChild("btn_find");
  ui::Panel& sight = GetChild("sight");
  ui::Panel& stop = LastBossStanding(chapter)
                        ? GetChild("btn_hideout")
                        : GetChild<ui::List>("list_level").Row(FarthestLevel(chapter) - 1).Child("btn_level");
  const bool isNeeded = Tab() != SelectType::Special && !step.IsRunning() && !opening.IsRunning() && !board.Shows(stop);
  arrow.SetVisible(isNeeded);
  if (!isNeeded) return;
  const Vec2 goal = stop.CenterIn(sight);
  const Vec2 size = sight.Size();
  const Vec2 place{std::clamp(goal.x, kFromEdge, size.x - kFromEdge),
                   std::clamp(goal.y, kFromEdge, size.y - kFromEdge)};
  arrow.SetPosition(sight.PointIn(*arrow.Parent(), place));
  arrow.SetRotation(Degrees(std::atan2(goal.x - place.x, place.y - goal.y)) + kPointsDown);
}

void MapPanel::BindExit(std::string_view button, std::function<void()> open) {
  GetChild(button).SetClick([this, open = std::move(open)] {
    if (MissionStart::IsRunning()) return;
    Play(UISound::Click);
    HideCurPanel();
    open();
  });
}

void MapPanel::RenderChapter(int index, ui::Panel& row) {
  const MissionSprite& look = MissionsManager::Instance().missionSpriteList[index];
  const int number = look.currChapterid;
  row.Child<ui::Text>("text_number").SetText(Format(TranslateText("map_chapter"), number));
  row.Child<ui::Text>("text_name").SetTextId(look.lang_key);
  row.Child<ui::Text>("text_passed")
      .SetText(Format("{0}/{1}", CampaignRoute::CountPassed(number), ConstsHelper::MaxLevelCount));
  row.GetController("locked").SetPage(CampaignRoute::IsChapterOpen(number) ? 0 : 1);
  row.As<ui::Button>().SetSelected(number == chapter);
  row.SetClick([this, number] { ChooseChapter(number); });
}

void MapPanel::RenderLevel(int index, ui::Panel& row) {
  const int level = index + 1;
  const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
  LevelStatus status = mission ? CampaignRoute::StatusOf(*mission) : LevelStatus::Locked;
  if (level == step.Won() && step.At() < MapStep::Stage::Stamped) status = LevelStatus::Next;
  if (level == step.Next() && step.At() < MapStep::Stage::Arrived) status = LevelStatus::Locked;
  row.GetController("status").SetPage(static_cast<int>(status));
  row.SetVisible(level <= FarthestLevel(chapter) + kStopsAhead);
  row.SetPosition(PlaceOf(chapter, level));

  ui::Button& stop = row.Child<ui::Button>("btn_level");
  stop.SetTitle(ToText(level));
  stop.SetSelected(mission == chosen && !step.IsRunning());
  stop.SetClick([this, mission] {
    if (mission && !board.WasDragged()) ChooseLevel(*mission);
  });

  ui::Panel& wheel = row.Child("btn_spin");
  wheel.SetVisible(mission && HasSpin(*mission));
  wheel.SetClick([this, level] {
    if (!board.WasDragged()) OpenWheel(chapter, level);
  });
}

void MapPanel::RenderSpecial(int index, ui::Panel& row) {
  const MissionEntity& job = *MissionsManager::Instance().GetSpecialsByChapter(chapter)[index];
  ui::Controller& state = row.GetController("job");
  state.SetPage(state.FindPage(&job == special ? "drawn" : "waiting"));
  row.Child<ui::Loader>("loader_photo").SetUrl("jobs/" + job.level);
  row.Child<ui::Text>("title").SetTextId(job.level + "_name");
  row.SetClick([this, &job] {
    if (!MissionCard::Refuses(job, *this) && &job != special) ShowTip(TranslateText("map_special_by_lot"));
  });
}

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
    Play(UISound::LockSound);
    return ShowTip(tab == SelectType::Special
                       ? TranslateText("choose_support")
                       : Format(TranslateText("map_bosses_locked"), chapter, CampaignRoute::kLevelBeforeBosses));
  }
  Play(UISound::Click);
  Tab() = tab;
  if (tab == SelectType::Boss) return OpenBosses(CampaignRoute::NextBoss(chapter));
  ShowChoice();
  GetTransition("turn_tab").Play();
  IntroduceSpecials();
}

void MapPanel::ChooseChapter(int number) {
  if (number == chapter || MissionStart::IsRunning()) return;
  const MissionEntity* const mission = CampaignRoute::SuggestedMission(number);
  if (!mission || !CampaignRoute::IsChapterOpen(number)) {
    Play(UISound::LockSound);
    ShowTip(TranslateText("map_locked"));
    return;
  }
  Play(UISound::TurnChapter);
  Open(*mission);
  GetTransition("turn_chapter").Play();
}

void MapPanel::ChooseLevel(const MissionEntity& mission) {
  if (&mission == chosen || MissionStart::IsRunning() || MissionCard::Refuses(mission, *this)) return;
  Play(UISound::TurnLevel);
  chosen = &mission;
  ShowChoice();
}

void MapPanel::Open(const MissionEntity& mission) {
  chapter = MissionsManager::GetMissionChapter(&mission);
  // Then they are what leads on.
  const MissionEntity* const boss = LastBossStanding(chapter);
  chosen = boss ? boss : &mission;
  GetChild<ui::Loader>("loader_city").SetUrl(Format("backdrops/map_{0}", chapter));
  life->Show(chapter);
  clouds->Show(life->MapSize(), life->IsNight());
  GetChild("com_city").SetSize(life->MapSize());
  step.Finish();
  opening.Finish();
  GetController("opening").SetPage(0);
  route->SetProgress(1);
  ShowChoice();
  // The city moves on from the mission before.
  const int level = MissionId::Parse(chosen->id).level;
  board.LookAt(PlaceOf(chapter, std::max(level - 1, 1)), ui::Animate::No);
  LookAtChosen();
  board.Descend();
}

void MapPanel::ChooseBoss(const MissionEntity& boss) {
  VariousTimesManager::Instance().SetGameTipTimes(boss.id);  // the map no longer opens on him by itself
  chosen = &boss;
  ShowChoice();
  if (!step.IsRunning()) LookAtChosen();
}

// And at what leads on, if both are in sight together.
void MapPanel::LookAtChosen() {
  constexpr float kMost = 0.85f;  // of what is in sight
  const Vec2 place = PlaceOf(chapter, MissionId::Parse(chosen->id).level);
  const Vec2 way = PlaceOf(chapter, FarthestLevel(chapter)) - place;
  const Vec2 room = GetChild("sight").Size() * kMost;
  const bool fits = std::abs(way.x) < room.x && std::abs(way.y) < room.y;
  board.LookAt(fits ? place + way / 2 : place, ui::Animate::Yes);
}

void MapPanel::CelebrateStep() {
  const MissionEntity* const next = CampaignRoute::NextMission(chapter);
  const MissionId last = MissionId::Parse(Prefs().GetString(kLastNext, ""));
  Prefs().SetString(kLastNext, next ? next->id : "");
  if (last.chapter != chapter || (next && next != chosen)) return;
  const int nextLevel = next ? MissionId::Parse(next->id).level : 0;
  if ((next && last.level >= nextLevel) || !CampaignRoute::IsPassed(chapter, last.level)) return;
  step.Begin(last.level, nextLevel);
  board.LookAt(PlaceOf(chapter, last.level), ui::Animate::No);
  ShowChoice();
}

void MapPanel::OpenBosses(const MissionEntity* boss) {
  const auto list = std::make_shared<BossPanelItemBase>();
  list->bossEntity = boss ? boss : CampaignRoute::SuggestedBoss(chapter);
  if (!list->bossEntity) return;
  list->bossChapter = chapter;
  list->curlevel = MissionId::Parse(list->bossEntity->id).level;
  VariousTimesManager::Instance().SetGameTipTimes(list->bossEntity->id);
  list->yesAction = [map = Ref(this)] {
    if (map) map->StartChosenBoss();
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::BOSSPanel, list);
}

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
  if (const MissionEntity* const next = LastBossStanding(chapter); wasVictory && next) ChooseBoss(*next);
}

// The case of a boss is closed first, then a new district is announced, and then it is shown.
void MapPanel::TellNews() {
  MissionsManager::Instance().BossCheckShow();
  if (FairyUIManager::Instance().PanelIsShow(PanelName::BOSSPanel)) return;
  const bool isNew = Prefs().GetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY) == 1;
  FairyUIManager::GetNewChapterTip();
  if (!isNew || chapter != CampaignRoute::FarthestChapter()) return;
  ui::Panel& names = GetChild("com_opening");
  names.Child<ui::Text>("names/text_number").SetText(Format(TranslateText("map_chapter"), chapter));
  names.Child<ui::Text>("names/text_name")
      .SetTextId(MissionsManager::Instance().missionSpriteList[chapter - 1].lang_key);
  GetController("opening").SetPage(1);
  opening.Begin();
}

const MissionEntity* MapPanel::MissionOnCard() const { return Tab() == SelectType::Special ? special : chosen; }

void MapPanel::ShowChoice() {
  const MissionsManager& missions = MissionsManager::Instance();
  const bool showsSpecials = Tab() == SelectType::Special;
  if (showsSpecials && (!special || MissionsManager::GetMissionChapter(special) != chapter)) {
    special = MissionsManager::Instance().GetSpecialRandom(chapter);
  }
  GetController("special").SetPage(showsSpecials);
  GetChild<ui::Button>("com_tabs/btn_main").SetSelected(!showsSpecials);
  GetChild<ui::Button>("com_tabs/btn_special").SetSelected(showsSpecials);
  GetChild("com_tabs/btn_special").GetController("locked").SetPage(!IsOpen(SelectType::Special));
  GetChild("com_tabs/btn_boss").GetController("locked").SetPage(!IsOpen(SelectType::Boss));
  const MissionEntity* const boss = IsOpen(SelectType::Boss) ? CampaignRoute::NextBoss(chapter) : nullptr;
  GetChild("com_tabs/btn_boss/dot").SetVisible(boss != nullptr);
  ui::Panel& wanted = GetChild("com_tabs/btn_boss/wanted");
  wanted.SetVisible(boss != nullptr);
  wanted.Child("call").SetVisible(CampaignRoute::AreOnlyBossesLeft(chapter));
  if (boss) wanted.Child<ui::Loader>("face").SetUrl(boss->bossicon);

  GetChild<ui::List>("list_chapter").SetCount(std::ssize(missions.missionSpriteList));
  ShowRoute();
  GetChild<ui::List>("list_level").SetCount(ConstsHelper::MaxLevelCount);
  GetChild<ui::List>("list_special").SetCount(std::ssize(missions.GetSpecialsByChapter(chapter)));
  GetChild("com_level").SetVisible(MissionOnCard() != nullptr);
  if (MissionOnCard()) MissionCard::Present(*MissionOnCard(), GetChild("com_level"));
}

// Somebody who is settled is on it only while he is chosen.
const MissionEntity* MapPanel::BossOnMap() const {
  return chosen && MissionsManager::IsBoss(chosen->id) ? chosen : OpenBoss(chapter);
}

void MapPanel::ShowRoute() {
  const MissionEntity* const last = LastBossStanding(chapter);
  const MissionEntity* const next = last ? last : CampaignRoute::NextMission(chapter);
  const int level = next ? MissionId::Parse(next->id).level : 0;
  std::vector<MapRoute::Leg> legs;
  for (int stop = std::max(1, level - kStopsBehind) + 1; stop <= level; ++stop) legs.push_back(WayTo(chapter, stop));
  route->Show(std::move(legs));

  const MissionEntity* const boss = BossOnMap();
  ui::Button& hideout = GetChild<ui::Button>("btn_hideout");
  hideout.SetVisible(boss && !step.IsRunning());
  if (!boss) return;
  hideout.SetSelected(boss == chosen);
  hideout.SetPosition(PlaceOf(chapter, MissionId::Parse(boss->id).level));
  hideout.Child<ui::Loader>("face").SetUrl(boss->bossicon);
}

void MapPanel::ShowChapterReward() {
  ui::Button& button = GetChild<ui::Button>("btn_reward");
  const bool isDue = ChapterReward::IsDue();
  button.GetController("due").SetPage(isDue);
  button.SetTitle(isDue ? TranslateText("achieve_get") : ChapterReward::TimeLeft());
}

// Until the tip is counted, the map opens on the money missions.
void MapPanel::IntroduceSpecials() {
  VariousTimesManager& counters = VariousTimesManager::Instance();
  if (Tab() != SelectType::Special || counters.GetGameTipTimes(kSpecialsTip) != 0) return;
  counters.SetGameTipTimes(kSpecialsTip);
  GuidManager::Instance().ShowGameTipWindow(kSpecialsTip, [map = Ref(this)] {
    if (map) map->ChooseTab(SelectType::Main);  // the way on
  });
}

void MapPanel::Start(const MissionEntity& mission, const FairyUIBase& window) {
  if (MissionStart::IsRunning() || MissionCard::Refuses(mission, window)) return;
  if (const MissionId id = MissionId::Parse(mission.id); id.type == MissionType::Main) {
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

void MapPanel::StartChosenBoss() {
  const MissionId id = MissionId::Parse("Main_" + MissionsManager::Instance().chooseChapterAndLevel);
  const MissionEntity* const boss = ConfigManager::Instance().GetMissionEntity(id.chapter, id.level);
  const Ref<FairyUIBase> window = FairyUIManager::Instance().GetPanel<FairyUIBase>(PanelName::BOSSPanel);
  if (boss && window) Start(*boss, *window);
}

void MapPanel::OpenChapterReward() {
  if (MissionStart::IsRunning()) return;
  Play(UISound::Click);
  ShowPanel(ChapterReward::IsDue() ? PanelName::ChapterRewardWindow : PanelName::SkipTimeWindow);
}

void MapPanel::OpenMore() {
  if (MissionStart::IsRunning()) return;
  Play(UISound::Click);
  OpenMissionChoice();
}

void MapPanel::GoHome() {
  if (MissionStart::IsRunning()) return;
  Play(UISound::Cancel);
  HideCurPanel();
  ShowPanel(PanelName::HomePanel);
}
