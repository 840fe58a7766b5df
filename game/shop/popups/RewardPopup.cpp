/*
 * Shows a record's rewards as tiles that appear in turn, then hides itself and lets the subclass
 * go on. DoShowAnimation prepares the tiles and starts Reveal, which plays them and then lets
 * touches through. A touch, or Reveal itself for a brief record, calls Close, whose transition
 * ends in Leave.
 */
#include "game/shop/popups/RewardPopup.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/GetRewardShowAnimation.h"
#include "game/core/notifications/WeaponWindowPush.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr float kSecondsBetweenTiles = 0.15f;
// The second tap of a double tap on whatever gave the reward must not close the popup.
constexpr float kLeastSecondsOnShow = 0.5f;
// How long a brief one stays after that, and for each of its tiles.
constexpr float kBriefSeconds = 0.7f;
constexpr float kBriefSecondsATile = 0.3f;
constexpr int kTilesInALine = 6;
constexpr float kRoomForTiles = 400;  // from top to bottom

}  // namespace

void RewardPopup::OnInit() { GetChild("ggragh_touch").SetClick(this, &RewardPopup::Close); }

void RewardPopup::DoShowAnimation() {
  record = Argument<GetRewardWindowItem>();
  if (!record) return HideCurPanel();
  FairyUIBase::DoShowAnimation();
  // A Reveal left over from an earlier show would play these tiles too and could open the touch
  // too early.
  StopAllRoutines();
  GetChild("ggragh_touch").SetTouchable(false);

  int tiles = 0;
  ui::List& list = GetChild<ui::List>("list_all");
  list.SetCount(std::ssize(record->listGetRewardItems));
  for (int index = 0; index < list.Count(); ++index) {
    ui::Panel& tile = list.Row(index);
    // Stopped before the tile is made transparent, or a transition still running could bring it up
    // before its turn.
    tile.GetTransition("show").Stop();
    tile.SetAlpha(0);
    tile.SetVisible(Present(record->listGetRewardItems[index], tile));
    if (tile.Visible()) ++tiles;
  }
  // With no tile to show, the popup is skipped, but Continue still runs.
  if (tiles == 0) return Leave();

  GetChild<ui::Text>("Text_desc").SetText(record->descString);
  GetChild<ui::Text>("hint").SetVisible(!record->isBrief);
  GetController("lines").SetPage(tiles > kTilesInALine ? 1 : 0);
  // The list is shrunk, not enlarged: a height of 800 gives 0.5, one of 200 stays at 1.
  list.SetScale(std::min(kRoomForTiles / list.Size().y, 1.0f));
  GetTransition("show").Play();
  WindowEffect::Play(GetChild<ui::Graph>("burst"), "particles/UI/UI_laselizi");
  StartRoutine(Reveal());
}

void RewardPopup::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  EngineNotifications::RaiseGetShowRewardAnimtion();
}

Routine RewardPopup::Reveal() {
  const ui::List& list = GetChild<ui::List>("list_all");
  for (int index = 0; index < list.Count(); ++index) {
    if (index > 0) co_await Wait::RealSeconds(kSecondsBetweenTiles);
    list.Row(index).GetTransition("show").Play();
    PlaySound(UISound::Reward);
  }
  // One tile leaves 0.5 seconds to wait and three leave 0.2. With five the sum is below zero, and
  // the touch opens at once.
  const float secondsLeft = kLeastSecondsOnShow - kSecondsBetweenTiles * (list.Count() - 1);
  if (secondsLeft > 0) co_await Wait::RealSeconds(secondsLeft);
  GetChild("ggragh_touch").SetTouchable(true);
  if (!record->isBrief) co_return;
  co_await Wait::RealSeconds(kBriefSeconds + kBriefSecondsATile * static_cast<float>(list.Count()));
  // Close turns the touch off, so if it is off here, the player has already begun to close the
  // popup.
  if (GetChild("ggragh_touch").Touchable()) Close();
}

void RewardPopup::Close() {
  PlaySound(UISound::Cancel);
  GetChild("ggragh_touch").SetTouchable(false);
  GetTransition("close").Play([this] { Leave(); });
}

// What follows may open this popup again.
void RewardPopup::Leave() {
  // Emptied before Continue, so that a record set by a new show isn't cleared afterwards.
  const std::shared_ptr<GetRewardWindowItem> shown = std::exchange(record, nullptr);
  HideCurPanel();
  Continue(*shown);
  EngineNotifications::RaiseWeaponWindowPush(true);
}
