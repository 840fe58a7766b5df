/*
 * Plays at random for a given time to find windows without a way out and items that fall below
 * zero. Roam repeats one deed, a pause and a check; a deed is a touch, a solved mission or,
 * rarely, a spell in the background. Touch works on the controls that AwaitControls found and Pick
 * favours those touched least. The draws come from whims, and the log names each control, so a
 * failure can be traced back.
 */
#include "app/script/testing/RandomPlayer.h"

#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "app/script/Words.h"
#include "app/script/testing/Attempt.h"
#include "engine/base/Log.h"
#include "engine/base/Wait.h"
#include "engine/render/RenderWorld.h"
#include "game/mission/MainController.h"
#include "game/progression/ItemManager.h"

namespace {

constexpr float kLongestShow = 45;  // seconds in which there is nothing to touch
// Pauses and taps that change nothing count too, so the limit leaves room for windows where he
// merely has bad luck.
constexpr int kMostDeedsInAWindow = 600;
constexpr int kControlsCompared = 3;
constexpr float kPauses[] = {0.05f, 0.2f, 0.5f, 1, 2};
constexpr float kAbsences[] = {1, 40, 4000, 90000};

}  // namespace

// With the date, so that he does other things after a restart.
RandomPlayer::RandomPlayer(ScriptedPlayer& player, std::string solutions)
    : player(player), solutions(std::move(solutions)), whims(Random().Bits() ^ DateTime::UtcNow().Ticks()) {}

void RandomPlayer::Roam(float seconds) {
  for (float played = 0; played < seconds;) {
    const double before = Time().RealTime();
    if (OneIn(60)) {
      const float absence = kAbsences[whims.Index(std::size(kAbsences))];
      Log::Info("roam: away for {0} s", absence);
      player.session.SpendInBackground(absence);
      player.Frames(1);
      // The absence is left out of the time played, and no check follows it; the next deed brings
      // one.
      continue;
    }
    // Random touches would seldom win a mission, so one time in four he solves it and gets to what
    // lies behind.
    if (MainController::Instance && IsReady("PreparePanel/btn_execute") && OneIn(4)) {
      SolveMission(player, solutions);
    } else {
      Touch(AwaitControls());
    }
    player.Advance(kPauses[whims.Index(std::size(kPauses))]);
    Check();
    played += static_cast<float>(Time().RealTime() - before);
  }
}

std::vector<RandomPlayer::Control> RandomPlayer::AwaitControls() {
  std::vector<Control> controls;
  const Wait patience = Wait::RealSeconds(kLongestShow);
  while ((controls = ui::TouchSpots()).empty()) {
    if (patience.IsOver()) Fail("there is nothing to touch in these windows:{0}", ShownWindows());
    // A show may wait for a tap at no particular spot, so he taps about while no control is
    // offered.
    player.hand.Tap(Anywhere());
    player.Advance(kPauses[2]);
  }
  return controls;
}

// The list must not be empty. Of three random draws the least touched wins, so counts of 5, 2 and
// 9 give the one with 2; rare controls get their turn, yet the choice stays random. The result
// points into the caller's list.
const RandomPlayer::Control& RandomPlayer::Pick(const std::vector<Control>& controls) {
  const Control* picked = nullptr;
  for (int i = 0; i < kControlsCompared; ++i) {
    const Control& other = controls[whims.Index(controls.size())];
    if (!picked || touches[other.path] < touches[picked->path]) picked = &other;
  }
  ++touches[picked->path];
  Log::Info("roam: {0}", picked->path);
  return *picked;
}

void RandomPlayer::Touch(const std::vector<Control>& controls) {
  if (MissionCtrl::IsSniping() && OneIn(2)) return player.hand.Drag(Anywhere(), Anywhere(), kPauses[1]);
  // The spot is copied, as the deeds that follow don't need the control itself.
  const Vec2 spot = Pick(controls).spot;
  if (OneIn(12)) return player.hand.Drag(spot, Anywhere(), kPauses[1]);
  player.hand.Tap(spot);
  // The second tap meets whatever is there by then.
  if (OneIn(6)) player.hand.Tap(OneIn(3) ? Pick(controls).spot : spot);
}

void RandomPlayer::Check() {
  for (const ItemType item : EnumValues<ItemType>()) {
    if (item != ItemType::None && ItemManager::Instance().GetItem(item) < 0) Fail("he has less than no {0}", item);
  }
  const std::string before = std::exchange(windows, ShownWindows());
  // The count starts at 0 when the windows change and grows with each check that finds the same
  // ones. The 601st in a row that does so fails.
  deedsInTheseWindows = windows == before ? deedsInTheseWindows + 1 : 0;
  if (deedsInTheseWindows > kMostDeedsInAWindow) Fail("he finds no way out of these windows:{0}", windows);
}

Vec2 RandomPlayer::Anywhere() {
  // The hand takes pixels: a draw of 0.5 on a screen 1920 wide gives 960.
  return {whims.Value() * static_cast<float>(Rendering().ScreenWidth()),
          whims.Value() * static_cast<float>(Rendering().ScreenHeight())};
}
