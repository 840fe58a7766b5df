// The city on the campaign's map: its stops, the way between them, and where one looks.

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/PlayerPrefsMgr.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/map/MapPanel.h"
#include "game/menus/map/MapStops.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/NewSpinPanel.h"
#include "game/ui/records/NewSpinPanelItem.h"

namespace {

// What a mission's wheels have left: pages of their sign's "spin".
enum class Spin { Free, ForVideo, None };

Spin SpinOf(const MissionEntity& mission) {
  const PlayerPrefsMgr& flags = PlayerPrefsMgr::Instance();
  if (mission.getSpin.empty() || CampaignRoute::StatusOf(mission) != LevelStatus::Passed) return Spin::None;
  if (flags.GetNormalSpinINotOver(mission)) return Spin::Free;
  return flags.GetSpinIsOver(mission) ? Spin::ForVideo : Spin::None;
}

// The farthest mission that has wheels left, or 0.
int LatestWheel(int chapter) {
  int level = MapStops::LastLevelOnShow(chapter);
  const auto hasWheel = [chapter](int stop) {
    const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(chapter, stop);
    return mission && SpinOf(*mission) != Spin::None;
  };
  while (level > 0 && !hasWheel(level)) --level;
  return level;
}

void OpenWheel(int chapter, int level) {
  if (MissionStart::IsRunning()) return;
  AudioManager::Instance().PlaySound(UISound::Click);
  const auto wheel = std::make_shared<NewSpinPanelItem>();
  wheel->chapter = chapter;
  wheel->level = level;
  FairyUIManager::Instance().ShowPanelNew(PanelName::NewSpinPanel, wheel);
}

// How far the way from that stop on reaches to the left and to the right, with the boss, if any, and that place.
std::pair<float, float> EndsOfWay(int chapter, int first, const MissionEntity* boss, float place) {
  constexpr float kPortrait = 30;  // reaches so much farther than a stop
  std::pair<float, float> ends{place, place};
  const auto take = [&ends](float x, float reach) {
    ends = {std::min(ends.first, x - reach), std::max(ends.second, x + reach)};
  };
  for (int level = first; level <= MapStops::LastLevelOnShow(chapter); ++level) {
    take(MapStops::PlaceOf(chapter, level).x, 0);
  }
  if (boss) take(MapStops::PlaceOf(*boss).x, kPortrait);
  return ends;
}

}  // namespace

// While a finger moves the city, nothing else lies on it.
void MapPanel::MakeRoom() {
  constexpr float kRate = 6;  // a second
  ui::Panel& frame = GetChild("com_frame");
  frame.SetAlpha(MoveTowards(frame.Alpha(), board.IsDragged() ? 0.f : 1.f, kRate * Time().RealDelta()));
}

// A stop that comes to the edge goes at once: half of one would look like a ghost.
void MapPanel::ShowStops() {
  constexpr float kRate = 8;            // a second
  constexpr float kWheelFromEdge = 24;  // it would seem to lean on the window's card
  const float most = kRate * Time().RealDelta();
  ui::List& list = GetChild<ui::List>("list_level");
  ui::Panel& hideout = GetChild("btn_hideout");
  const auto show = [&](ui::Object& object, bool isInSight) {
    object.SetAlpha(MoveTowards(object.Alpha(), isInSight ? 1.f : 0.f, most));
    object.SetTouchable(isInSight);
  };
  std::vector<Vec2> wheels;
  for (int index = 0; index < list.ChildCount(); ++index) {
    ui::Panel& row = list.Row(index);
    show(row, board.Shows(row.Child("btn_level")));
    ui::Panel& wheel = row.Child("btn_spin");
    show(wheel, board.Shows(wheel, kWheelFromEdge) && board.Shows(row.Child("btn_level")));
    if (wheel.Visible()) wheels.push_back(wheel.CenterIn(GetChild("com_city")));
    row.Child("btn_level").SetScale(step.SizeOf(index + 1) * opening.SizeOf(index + 1));
  }
  route->KeepClearOf(std::move(wheels));
  show(hideout, board.Shows(hideout));
}

void MapPanel::PointBack() {
  constexpr float kFromEdge = 20;
  constexpr float kPointsDown = 180;
  ui::Panel& arrow = GetChild("btn_find");
  ui::Panel& sight = GetChild("sight");
  ui::Panel& stop = MapStops::LastBossStanding(chapter)
                        ? GetChild("btn_hideout")
                        : GetChild<ui::List>("list_level").Row(MapStops::FarthestLevel(chapter) - 1).Child("btn_level");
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

void MapPanel::RenderLevel(int index, ui::Panel& row) {
  const int level = index + 1;
  const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
  LevelStatus status = mission ? CampaignRoute::StatusOf(*mission) : LevelStatus::Locked;
  if (level == step.Won() && step.At() < MapStep::Stage::Stamped) status = LevelStatus::Next;
  if (level == step.Next() && step.At() < MapStep::Stage::Arrived) status = LevelStatus::Locked;
  row.GetController("status").SetPage(static_cast<int>(status));
  // The only large one: what the card shows, or what the step is about.
  row.GetController("current").SetPage(status == LevelStatus::Next && (mission == chosen || step.IsRunning()));
  row.SetVisible(level <= MapStops::LastLevelOnShow(chapter) && !(mission && mission == BossOnMap()));
  row.SetPosition(MapStops::PlaceOf(chapter, level));

  ui::Button& stop = row.Child<ui::Button>("btn_level");
  const bool isBoss = mission && MissionsManager::IsBoss(mission->id);
  stop.SetTitle(isBoss ? "" : ToText(level));
  stop.Child<ui::Loader>("face").SetUrl(isBoss ? mission->bossicon : "");
  stop.SetSelected(mission == chosen && !step.IsRunning());
  stop.SetClick([this, mission] {
    if (mission && !board.WasDragged()) ChooseLevel(*mission);
  });

  ui::Panel& wheel = row.Child("btn_spin");
  const Spin spin = mission ? SpinOf(*mission) : Spin::None;
  wheel.SetVisible(spin != Spin::None);
  if (!wheel.Visible()) return;
  wheel.GetController("spin").SetPage(static_cast<int>(spin));
  wheel.GetController("latest").SetPage(level == LatestWheel(chapter));
  wheel.SetPosition(row.Size() / 2 + MapStops::PlaceOfWheel(chapter, level) - MapStops::PlaceOf(chapter, level));
  wheel.SetClick([this, level] {
    if (!board.WasDragged()) OpenWheel(chapter, level);
  });
}

// And at what leads on, if both are in sight together: the lower one stands where it would alone, clear of the buttons.
void MapPanel::LookAtChosen() {
  constexpr Vec2 kMost{0.85f, 0.65f};  // of what is in sight
  const Vec2 place = MapStops::PlaceOf(*chosen);
  const Vec2 next = MapStops::PlaceOf(chapter, MapStops::FarthestLevel(chapter));
  const Vec2 room = GetChild("sight").Size() * kMost;
  const bool fits = std::abs(next.x - place.x) < room.x && std::abs(next.y - place.y) < room.y;
  Vec2 goal = fits ? Vec2{(place.x + next.x) / 2, std::max(place.y, next.y)} : place;
  // A way that fits is in sight from side to side, or stops would seem to be missing from it. Of a longer one, its last
  // stretch is.
  constexpr int kStretch = 6;  // stops
  for (const int first : {1, std::max(MapStops::FarthestLevel(chapter) - kStretch, 1)}) {
    const auto [left, right] = EndsOfWay(chapter, first, BossOnMap(), goal.x);
    if (right - left >= GetChild("sight").Size().x) continue;
    goal.x = (left + right) / 2;
    break;
  }
  board.LookAt(goal, ui::Animate::Yes);
}

// Somebody who is settled is on it only while he is chosen.
const MissionEntity* MapPanel::BossOnMap() const {
  return chosen && MissionsManager::IsBoss(chosen->id) ? chosen : MapStops::OpenBoss(chapter);
}

void MapPanel::ShowRoute() {
  const int next = MapStops::FarthestLevel(chapter);
  std::vector<MapRoute::Leg> legs;
  for (int stop = 2; stop <= MapStops::LastLevelOnShow(chapter); ++stop) legs.push_back(MapStops::WayTo(chapter, stop));
  const bool leadsOn = MapStops::LastBossStanding(chapter) || CampaignRoute::NextMission(chapter);
  const MissionEntity* const boss = BossOnMap();
  const bool showsBoss = boss && !step.IsRunning();
  MapRoute::Leg branch;
  if (showsBoss && MapStops::WaitsBesideTheWay(*boss)) {
    branch = {MapStops::PlaceOf(chapter, MapStops::TurnOff(chapter)), MapStops::PlaceOf(*boss)};
  }
  const bool isNextChosen = chosen == MapStops::FarthestMission(chapter);
  route->Show(std::move(legs), leadsOn ? next - 2 : -1, std::move(branch), isNextChosen);

  ui::Button& hideout = GetChild<ui::Button>("btn_hideout");
  hideout.SetVisible(showsBoss);
  if (!boss) return;
  hideout.SetSelected(boss == chosen);
  hideout.Child("beside_the_way").SetVisible(MapStops::WaitsBesideTheWay(*boss));
  hideout.SetPosition(MapStops::PlaceOf(*boss));
  hideout.Child<ui::Loader>("face").SetUrl(boss->bossicon);
}
