/*
 * Moves a scroll position through four states: at rest, dragged by a finger, gliding after it, and
 * homing in on a goal. Touches and the wheel choose the state, and Advance then does the work of
 * each frame and keeps the thumb visible until it has faded. Range and view come from the panel's
 * layout, so calls that depend on them from outside update the layout first. Apart from the
 * correction made during layout, each change of position goes through MoveTo, which tells the
 * panel.
 */
#include "engine/ui/objects/Scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/ui/objects/Panel.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/stage/Finger.h"

namespace ui {
namespace {

constexpr float kDragThreshold = 12;  // a finger that moves less still clicks
constexpr float kCatchSpeed = 120;    // a touch on content that glides faster only stops it
constexpr float kRestSpeed = 12;
constexpr float kRestDistance = 0.25f;
constexpr float kWheelStep = 96;
// The limit of the give at the ends: a finger 320 beyond the end moves the content by 80, and no
// distance brings it to 160.
constexpr float kRubberReach = 160;

// Rates of exponential decay, for each second.
constexpr float kFriction = 3;
constexpr float kFrictionOutside = 30;
constexpr float kHomingRate = 14;
constexpr float kSpeedSmoothing = 30;

constexpr float kThumbWidth = 4;
constexpr float kThumbMinLength = 32;
constexpr float kThumbOpacity = 0.35f;
constexpr float kThumbFadeSeconds = 0.5f;

// The share that is left after that time. Being exponential, two short frames keep as much as one
// of their joint length, so movement does not depend on the frame rate.
float Kept(float rate, float seconds) { return std::exp(-rate * seconds); }

// How far the content follows a finger that has gone `excess` beyond the end, and the reverse.
float Rubber(float excess) { return excess * kRubberReach / (std::abs(excess) + 2 * kRubberReach); }
// Undoes Rubber: an excess of 80 shows as 32, and 32 gives 80 again. The lower bound keeps the
// divisor above zero.
float Unrubber(float shown) { return shown * 2 * kRubberReach / std::max(1.f, kRubberReach - std::abs(shown)); }

}  // namespace

float Scroller::Range() {
  panel.UpdateLayout();
  return range;
}

float Scroller::Held(float wanted) const { return std::clamp(wanted, 0.f, range); }

void Scroller::ScrollTo(float target, Animate animate) {
  panel.UpdateLayout();
  if (animate == Animate::Yes) return HomeIn(target);
  // Set before MoveTo, whose handlers may start another movement that must not be overwritten.
  state = State::Resting;
  MoveTo(Held(target));
}

void Scroller::Reveal(float start, float length, Animate animate) {
  panel.UpdateLayout();
  // With a view of 100 at position 50, a stretch from 180 to 220 scrolls to 120, and one already
  // in view moves nothing. If the stretch is longer than the view, its start wins.
  ScrollTo(std::min(start, std::max(position, start + length - view)), animate);
}

// Runs inside the layout, so it must not call the game.
void Scroller::SetExtent(float viewLength, float contentLength) {
  view = viewLength;
  range = std::max(0.f, contentLength - viewLength);
  // Written directly, because MoveTo would raise events. The moving states find their own way back
  // into the range.
  if (state == State::Resting) position = Held(position);
}

void Scroller::MoveTo(float newPosition) {
  if (position == newPosition) return;
  panel.Restyle(position, newPosition);
  panel.OnScrolled();
  panel.Raise(Trigger::Scrolled);
}

float Scroller::FingerAt(const Finger& finger) const { return Along(panel.FromRoot(finger.position), axis); }

void Scroller::OnFingerDown(Finger& finger) {
  if (state != State::Gliding) return;
  if (std::abs(speed) > kCatchSpeed) finger.mayClick = false;
  HomeIn(position);
}

void Scroller::OnFingerMoved(Finger& finger) {
  if (!finger.owner && state != State::Dragged && range > 0) {
    const Vec2 way = panel.FromRoot(finger.position) - panel.FromRoot(finger.start);
    const float along = std::abs(Along(way, axis));
    // A mostly crosswise movement is left unclaimed.
    if (along < kDragThreshold || along < std::abs(Along(way, Across(axis)))) return;
    finger.Claim(panel);
    fingerId = finger.id;
    state = State::Dragged;
    speed = 0;
    lastFramePosition = position;
    // Chosen so that the content does not jump when the drag begins. With a range of 500 and
    // position 532, the rubber is undone to 580, which the lines below turn back into 532.
    grip = FingerAt(finger) + Held(position) + Unrubber(position - Held(position));
    panel.KeepAdvancing();
  }
  if (state != State::Dragged || finger.id != fingerId) return;
  const float wanted = grip - FingerAt(finger);
  MoveTo(Held(wanted) + Rubber(wanted - Held(wanted)));
}

void Scroller::OnFingerUp(Finger& finger) {
  if (state != State::Dragged || finger.id != fingerId) return;
  state = State::Gliding;
  // Under this friction a glide covers speed / kFriction more: 600 units a second go 200 further.
  // The stop is the one nearest to that end.
  if (panel.snaps) HomeIn(panel.NearestStop(position + speed / kFriction));
}

bool Scroller::OnWheel(float notches) {
  if (range <= 0 || state == State::Dragged) return false;
  // Adds to the goal while still homing, so that quick notches add up instead of being lost.
  const float target = (state == State::Homing ? goal : position) + notches * kWheelStep;
  // Half a view more gets a notch past the current stop: with a view and stops of 300, 96 alone
  // would fall back to 0, while 246 goes on to 300.
  HomeIn(panel.snaps ? panel.NearestStop(target + notches * view / 2) : target);
  return true;
}

void Scroller::HomeIn(float target) {
  goal = Held(target);
  state = State::Homing;
  panel.KeepAdvancing();
}

bool Scroller::Advance() {
  const float seconds = Time().Delta(TimeBase::Real);
  if (state == State::Dragged && seconds > 0) {
    // At 60 frames a second about 61% of the old speed is kept, which evens out jerky input.
    speed = Lerp((position - lastFramePosition) / seconds, speed, Kept(kSpeedSmoothing, seconds));
    lastFramePosition = position;
  }
  // Comes before homing, so that a glide which ends here starts home in the same frame.
  if (state == State::Gliding) Glide(seconds);
  if (state == State::Homing) Home(seconds);
  panel.Restyle(thumbAlpha, state == State::Resting ? std::max(0.f, thumbAlpha - seconds / kThumbFadeSeconds) : 1.f);
  return state != State::Resting || thumbAlpha > 0;
}

void Scroller::Glide(float seconds) {
  // Beyond an end the speed dies ten times faster, and HomeIn then brings the content back to that
  // end.
  speed *= Kept(position == Held(position) ? kFriction : kFrictionOutside, seconds);
  if (std::abs(speed) < kRestSpeed) return HomeIn(position);
  MoveTo(position + speed * seconds);
}

void Scroller::Home(float seconds) {
  // The range may have shrunk since the goal was set.
  goal = Held(goal);
  if (std::abs(goal - position) < kRestDistance) return Rest();
  MoveTo(Lerp(goal, position, Kept(kHomingRate, seconds)));
}

void Scroller::Rest() {
  state = State::Resting;
  MoveTo(goal);
  panel.Raise(Trigger::ScrollEnded);
}

void Scroller::PaintThumb(Painter& painter, const Rect& box, Color ink) const {
  if (thumbAlpha <= 0 || range <= 0) return;
  // As long in proportion as the view is to the content: a view of 200 with a range of 600 gives
  // 50, and position 300 puts it at 75 of the 150 left.
  const float length = std::max(kThumbMinLength, view * view / (view + range));
  const float breadth = Along({box.width, box.height}, Across(axis));
  const Vec2 corner = OnAxis(axis, (view - length) * Held(position) / range, breadth - kThumbWidth);
  const Vec2 size = OnAxis(axis, length, kThumbWidth);
  ink.a *= kThumbOpacity * thumbAlpha;
  painter.DrawBox({corner.x, corner.y, size.x, size.y}, BoxLook::Plain(ink, kThumbWidth / 2));
}

}  // namespace ui
