/*
 * Lets a finger set the value of a progress bar and moves a grip, with any riders, to match. A
 * claimed finger's position becomes a share of the track, then a value; setting that redraws the
 * bar, which places the grip. One finger is followed at a time, from its claim to its release.
 */
#include "engine/ui/objects/Slider.h"

#include <algorithm>

#include "engine/ui/stage/Finger.h"

namespace ui {

void Slider::SetRiders(std::vector<std::string> names) {
  riders = std::move(names);
  Show();
}

void Slider::Show() {
  ProgressBar::Show();
  Ride(Find("grip"));
  for (const std::string& rider : riders) Ride(Find(rider));
}

void Slider::Ride(Object* rider) const {
  if (!rider) return;
  Placement moved = rider->GetPlacement();
  Span& span = moved.spans[GetAxis()];
  span.start = span.end = {};
  // Counted from the parent's middle: a share of 0.75 gives 0.25, or -0.25 when running backwards.
  span.center = Dimension::Share(RunsBackwards() ? 0.5f - Share() : Share() - 0.5f);
  rider->SetPlacement(moved);
}

// The grip may sit in an inner group, so its parent, not the slider, sets the length.
Object& Slider::Track() {
  const Object* grip = Find("grip");
  return grip ? *grip->Parent() : *this;
}

float Slider::ShareAt(Vec2 rootPoint) {
  const float length = std::max(1.f, Along(Track().Size(), GetAxis()));
  const float share = Along(Track().FromRoot(rootPoint), GetAxis()) / length;
  return RunsBackwards() ? 1 - share : share;
}

Vec2 Slider::GripPoint(float atValue) {
  Object* grip = Find("grip");
  const float share = Max() > Min() ? (atValue - Min()) / (Max() - Min()) : 0;
  const Vec2 middle = (grip ? *grip : *this).CenterIn(Track());
  // Value 50 of 0 to 200 on a track of 400 lies at 100, or at 300 backwards.
  const float along = (RunsBackwards() ? 1 - share : share) * Along(Track().Size(), GetAxis());
  return Track().ToRoot(OnAxis(GetAxis(), along, Along(middle, Across(GetAxis()))));
}

void Slider::OnFingerDown(Finger& finger) {
  Object* grip = Find("grip");
  const bool onGrip = grip && grip->Covers(finger.position, kTouchSlop);
  if (fingerId || finger.owner || !(onGrip || jumps)) return;
  finger.Claim(*this);
  fingerId = finger.id;
  // Keeps the grip from jumping under the finger: touched at 0.52 while at 0.5, it holds a shift
  // of -0.02.
  gripShift = onGrip ? Share() - ShareAt(finger.position) : 0;
  // Needs fingerId and gripShift set first.
  if (!onGrip) OnFingerMoved(finger);
}

void Slider::OnFingerMoved(Finger& finger) {
  if (fingerId != finger.id) return;
  const float dragged = Lerp(Min(), Max(), ShareAt(finger.position) + gripShift);
  if (dragged == Value()) return;
  SetValue(dragged);
  Raise(Trigger::Changed, finger.Context());
}

void Slider::OnFingerUp(Finger& finger) {
  if (fingerId != finger.id) return;
  // Before the event, so that its handlers find the slider free.
  fingerId.reset();
  Raise(Trigger::Released, finger.Context());
}

}  // namespace ui
