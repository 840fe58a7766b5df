// What the campaign's map shows by itself: a step on the way, a new district, and its first tips.

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/map/MapPanel.h"
#include "game/menus/map/MapStops.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/GameTipWindow.h"

namespace {

// Preference: the mission that led on when the map was last on show.
constexpr char kLastNext[] = "MapNextMission";

// One id serves both the counter and the window, so the count that is tested is that of the tip on
// show.
constexpr char kSpecialsTip[] = "tip008";

}  // namespace

// Sounds and transitions go by the stages crossed in this call, not by the one reached, as a tap
// or a long frame can skip several. Tapped at 0.2 s, the step goes from Before straight to Over,
// and the stamp, the look ahead and the opening of the next stop all come in one frame. Without a
// next level only the stamp plays.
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
    PlaySound(UISound::GunEquiped);
    play("stamp", step.Won());
  }
  if (step.Next() != 0 && before < OnTheWay && now >= OnTheWay) {
    board.LookAt(MapStops::PlaceOf(chapter, step.Next()), ui::Animate::Yes);
  }
  if (step.Next() != 0 && before < Arrived && now >= Arrived) {
    PlaySound(UISound::TurnLevel);
    play("open", step.Next());
  }
  ShowChoice();
  // The view may have been led to the next stop; if another mission is chosen, it ends at that
  // one.
  if (now == Over && chosen != CampaignRoute::NextMission(chapter)) LookAtChosen();
}

// No time passes for the opening while a tip window is on show.
void MapPanel::AdvanceOpening() {
  if (!opening.IsRunning() || FairyUIManager::Instance().PanelIsShow(PanelName::GameTipWindow)) return;
  if (opening.IsDue()) GetChild("com_opening").GetTransition("show").Play();
  // Taken before the time moves on, so that landing is seen as a change and its sound and
  // transition come once.
  const bool hadLanded = opening.HasLanded();
  opening.Advance(Time().RealDelta());
  board.LookAt(MapStops::PlaceOf(chapter, 1), ui::Animate::No);
  board.Hover(opening.Height());
  if (!hadLanded && opening.HasLanded()) {
    PlaySound(UISound::TurnLevel);
    GetChild<ui::List>("list_level").Row(0).Child("btn_level").GetTransition("open").Play();
  }
  if (!opening.IsRunning()) EndOpening();
}

void MapPanel::EndOpening() {
  opening.Finish();
  board.LookAt(MapStops::PlaceOf(chapter, 1), ui::Animate::No);
  // Takes back the page that TellNews set.
  GetController("opening").SetPage(0);
  GetTransition("show").Play();
}

// The remembered mission is read and replaced before any test, so a win that isn't shown now isn't
// made up for later. Say level 4 is remembered and passed, and level 5 is next and chosen: the
// step begins with 4 and 5. If 4 is still next, 4 >= 4 ends it. With none next, the level is 0 and
// that comparison is left out.
void MapPanel::CelebrateStep() {
  const MissionEntity* const next = CampaignRoute::NextMission(chapter);
  const MissionId last = MissionId::Parse(Prefs().GetString(kLastNext, ""));
  Prefs().SetString(kLastNext, next ? next->id : "");
  if (last.chapter != chapter || (next && next != chosen)) return;
  const int nextLevel = next ? MissionId::Parse(next->id).level : 0;
  if ((next && last.level >= nextLevel) || !CampaignRoute::IsPassed(chapter, last.level)) return;
  step.Begin(last.level, nextLevel);
  // Starts at the won stop without a glide, so that the later glide leads from there to the next
  // one.
  board.LookAt(MapStops::PlaceOf(chapter, last.level), ui::Animate::No);
  ShowChoice();
}

// The case of a boss is closed first, then a new district is announced, and then it is shown.
void MapPanel::TellNews() {
  MissionsManager::Instance().BossCheckShow();
  // Leaves before the flag of the new chapter is read, so that a later call can still tell of it.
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

// Until the tip is counted, the map opens on the money missions.
void MapPanel::IntroduceSpecials() {
  VariousTimesManager& counters = VariousTimesManager::Instance();
  if (Tab() != SelectType::Special || counters.GetGameTipTimes(kSpecialsTip) != 0) return;
  counters.SetGameTipTimes(kSpecialsTip);
  GuidManager::Instance().ShowGameTipWindow(kSpecialsTip, [map = Ref(this)] {
    if (map) map->ChooseTab(SelectType::Main);  // the way on
  });
}
