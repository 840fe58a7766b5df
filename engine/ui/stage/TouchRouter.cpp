/*
 * Turns raw touches into finger events, clicks, holds, swipes and pinches. Each touch takes a
 * slot, whose chain holds the target and its parents from the inside out; events go along that
 * chain, and a link is emptied once its object has let go. Update runs in a fixed order: free last
 * frame's slots, drop unreachable links, feed touches, then pinch, holds and wheel. The last click
 * is remembered for a moment, so that a second tap doesn't press what has just appeared there.
 */
#include "engine/ui/stage/TouchRouter.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/ui/stage/DoubleTap.h"

namespace ui {
namespace {

// A finger that travels further over something that is no control is a swipe, not a click.
constexpr float kClickTravel = 32;
// So is one that crosses a large control, such as a card that buys: it was to turn a page.
constexpr float kPressTravel = 160;

constexpr float kDoubleTapSeconds = 0.5f;
constexpr float kDoubleTapReach = 80;

bool WantsHold(const Object& object) {
  return object.Listens(Trigger::HoldBegin) || object.Listens(Trigger::Hold) || object.Listens(Trigger::HoldEnd);
}

bool WantsPinch(const Object& object) {
  return object.Listens(Trigger::PinchBegin) || object.Listens(Trigger::Pinch) || object.Listens(Trigger::PinchEnd);
}

template <class Test>
Object* Nearest(const std::vector<Ref<Object>>& chain, Test test) {
  // The chain runs outwards from the target, so the first match is the innermost; emptied links
  // are skipped.
  const auto found = std::ranges::find_if(chain, [&](const Ref<Object>& link) { return link && test(*link); });
  return found == chain.end() ? nullptr : found->Get();
}

// What a tap there would press.
Object* ControlAt(Vec2 point) {
  Object* object = Ui().ObjectAt(point);
  while (object && !object->WantsClick()) object = object->Parent();
  return object;
}

}  // namespace

void DoubleTap::Guard() { TouchRouter::Current().GuardLastClick(); }
bool DoubleTap::IsGuarded(Vec2 point) { return TouchRouter::Current().IsGuarded(point); }

int TouchRouter::IdIn(int slot) const {
  return slot >= 0 && slot < Stage::kTouchSlots && slots[slot].inUse ? slots[slot].finger.id : -1;
}

int TouchRouter::SlotOf(int touchId) const {
  const auto found =
      std::ranges::find_if(slots, [&](const Slot& slot) { return slot.inUse && slot.finger.id == touchId; });
  return found == slots.end() ? -1 : static_cast<int>(found - slots.begin());
}

bool TouchRouter::IsOnScene(int slot) const {
  return slot >= 0 && slot < Stage::kTouchSlots && slots[slot].inUse && slots[slot].onScene;
}

bool TouchRouter::IsGuarded(Vec2 point) {
  WatchLastClick();
  if (!lastClick.isGuarded || lastClick.secondsLeft <= 0) return false;
  // Guards both the place and the button: a tap 79 units off is caught by distance, one further
  // away only if it would press the same control.
  return Distance(point, lastClick.point) < kDoubleTapReach || IsGuarded(ControlAt(point));
}

// A wide button can be tapped with both thumbs, far from each other.
bool TouchRouter::IsGuarded(const Object* control) const {
  return control && lastClick.isGuarded && lastClick.secondsLeft > 0 && lastClick.pressed == control;
}

void TouchRouter::GuardLastClick() {
  lastClick.secondsLeft = kDoubleTapSeconds;
  lastClick.isGuarded = true;
}

void TouchRouter::WatchLastClick() {
  // Looks at what lies under the last click now. If that is another control, the guard starts anew
  // with the full time: a click at 0 s and a new button at 0.3 s keep the spot guarded until 0.8
  // s. Without a control there, nothing changes.
  Object* const control = lastClick.secondsLeft > 0 ? ControlAt(lastClick.point) : nullptr;
  if (!control || lastClick.control == control) return;
  lastClick.control = control;
  GuardLastClick();
}

void TouchRouter::Update() {
  lastClick.secondsLeft -= Time().RealDelta();
  WatchLastClick();
  for (Slot& slot : slots) {
    // A lifted slot stays in use until here, so that IdIn and IsOnScene still answer in the frame
    // in which the touch ends.
    if (slot.lifted) slot.inUse = slot.lifted = false;
    for (Ref<Object>& link : slot.chain) {
      if (link && !link->IsReachable()) LetGo(slot, link, Ending::Unreachable);
    }
  }
  for (const Touch& touch : Input().Touches()) {
    Slot* slot = SlotFor(touch);
    if (!slot) continue;
    const Vec2 point = Ui().TouchToRoot(touch.position);
    touch.phase == TouchPhase::Began ? Begin(*slot, touch.id, point) : Move(*slot, point);
    // Set before Lift, which could otherwise click.
    if (touch.phase == TouchPhase::Canceled) slot->finger.mayClick = false;
    if (touch.IsOver()) Lift(*slot);
  }
  UpdatePinch();
  for (Slot& slot : slots) Hold(slot);
  const Mouse& mouse = Input().MouseState();
  if (mouse.wheel != 0) TurnWheel(mouse.wheel, Ui().TouchToRoot(mouse.position));
}

TouchRouter::Slot* TouchRouter::SlotFor(const Touch& touch) {
  if (const int known = SlotOf(touch.id); known >= 0) return &slots[known];
  const auto free = std::ranges::find(slots, false, &Slot::inUse);
  // A touch that found no free slot when it began stays ignored, even if one is freed later.
  return touch.phase == TouchPhase::Began && free != slots.end() ? &*free : nullptr;
}

void TouchRouter::Begin(Slot& slot, int id, Vec2 point) {
  // Keeps the Lift below from clicking on behalf of the lost touch.
  slot.finger.mayClick = false;
  Lift(slot);  // in case the end of an earlier touch with this id got lost
  Object* target = Ui().ObjectAt(point);
  slot.finger = {.id = id, .start = point, .position = point, .target = target, .owner = nullptr};
  slot.finger.mayClick = !IsGuarded(point);
  slot.inUse = true;
  slot.lifted = false;
  slot.onScene = target == nullptr;
  slot.seconds = 0;
  // A closing window keeps the touch from all below it, and does nothing with it.
  if (target && !target->IsReachable()) return;
  for (Object* link = target; link; link = link->Parent()) slot.chain.emplace_back(link);
  for (const Ref<Object>& link : slot.chain) {
    if (link) link->OnFingerDown(slot.finger);
    // Asked anew, since the call before may have emptied the link.
    if (link) link->Raise(Trigger::TouchBegin, slot.finger.Context());
  }
  if (Object* pinched = Nearest(slot.chain, WantsPinch)) BeginPinch(slot, *pinched);
}

void TouchRouter::Move(Slot& slot, Vec2 point) {
  Finger& finger = slot.finger;
  finger.delta = point - finger.position;
  finger.position = point;
  if (finger.delta == Vec2()) return;
  for (const Ref<Object>& link : slot.chain) {
    if (link) link->OnFingerMoved(finger);
    if (link) link->Raise(Trigger::TouchMove, finger.Context());
    if (link && !finger.owner && !OtherFingerOn(*link, slot)) link->Raise(Trigger::Swipe, finger.Context());
  }
}

void TouchRouter::Lift(Slot& slot) {
  const Finger& finger = slot.finger;
  // Found before the loop, which empties the links.
  const Ref<Object> clicked = Nearest(slot.chain, [](const Object& object) { return object.WantsClick(); });
  for (Ref<Object>& link : slot.chain) {
    if (link) LetGo(slot, link, Ending::Lifted);
  }
  slot.chain.clear();
  slot.lifted = true;
  if (!finger.mayClick || !finger.target || !clicked || !clicked->IsReachable()) return;
  if (IsGuarded(clicked.Get())) return;  // another finger has just pressed it
  const bool isControl = clicked->IsControl();
  // Measured straight from start to end: 100 units still click a control, if the finger hasn't
  // slid off it, but not a plain box.
  if (Distance(finger.start, finger.position) >= (isControl ? kPressTravel : kClickTravel)) return;
  if (isControl && !clicked->Covers(finger.position, kSlideOffDistance)) return;
  // Stored before Click, so that a handler that calls DoubleTap::Guard guards this click and not
  // the one before.
  lastClick = {.point = finger.position, .pressed = clicked, .control = clicked, .secondsLeft = kDoubleTapSeconds};
  clicked->Click(finger.Context());
}

void TouchRouter::LetGo(Slot& slot, Ref<Object>& link, Ending ending) {
  // Emptied first, so that no object is let go twice, whatever the handlers do.
  const Ref<Object> object = std::exchange(link, nullptr);
  // What was pressed has gone: whatever lies around it was not meant.
  if (ending == Ending::Unreachable && object->WantsClick()) slot.finger.mayClick = false;
  object->OnFingerUp(slot.finger);
  if (slot.held == object) std::exchange(slot.held, nullptr)->Raise(Trigger::HoldEnd, slot.finger.Context());
  object->Raise(Trigger::TouchEnd, slot.finger.Context());
}

void TouchRouter::Hold(Slot& slot) {
  if (slot.chain.empty()) return;
  Object* object = Nearest(slot.chain, WantsHold);
  // Judged before this frame's time is added, so the first check of a touch sees 0. With
  // holdSeconds of 0.5 and frames of 0.25 s the hold begins at the third check.
  const bool isDue = object && slot.seconds >= object->holdSeconds;
  slot.seconds += Time().RealDelta();
  if (!slot.held && isDue && !slot.finger.owner && object->Covers(slot.finger.position, kSlideOffDistance)) {
    slot.held = object;
    object->Raise(Trigger::HoldBegin, slot.finger.Context());
  }
  if (slot.held) slot.held->Raise(Trigger::Hold, slot.finger.Context());
}

TouchRouter::Slot* TouchRouter::OtherFingerOn(const Object& object, const Slot& slot) {
  for (Slot& other : slots) {
    if (&other != &slot && Nearest(other.chain, [&](const Object& link) { return &link == &object; })) return &other;
  }
  return nullptr;
}

void TouchRouter::BeginPinch(Slot& slot, Object& object) {
  Slot* other = OtherFingerOn(object, slot);
  if (!other || pinch.object) return;
  // At least 1, because UpdatePinch divides by it.
  const float distance = std::max(1.f, Distance(slot.finger.position, other->finger.position));
  pinch = {&object, other, &slot, distance, distance};
  slot.finger.mayClick = other->finger.mayClick = false;
  object.Raise(Trigger::PinchBegin, slot.finger.Context());
}

void TouchRouter::UpdatePinch() {
  if (!pinch.object) return;
  EventContext context = pinch.first->finger.Context();
  context.position = (pinch.first->finger.position + pinch.second->finger.position) / 2;
  // Works because a lifted slot keeps its finger and flag until the next Update.
  if (pinch.first->lifted || pinch.second->lifted || !pinch.object->IsReachable()) {
    return std::exchange(pinch.object, nullptr)->Raise(Trigger::PinchEnd, context);
  }
  const float distance = Distance(pinch.first->finger.position, pinch.second->finger.position);
  // The change since the last frame as a share of the first distance: from 100 to 150 gives 0.5,
  // and on to 200 gives 0.5 again, so the amounts add up to the whole growth.
  context.amount = (distance - std::exchange(pinch.distance, distance)) / pinch.startDistance;
  if (context.amount != 0) pinch.object->Raise(Trigger::Pinch, context);
}

// The input counts notches away from the player; lists and zooms want them the other way round.
void TouchRouter::TurnWheel(float notches, Vec2 point) {
  Object* target = Ui().ObjectAt(point);
  if (target && !target->IsReachable()) return;
  for (Object* object = target; object; object = object->Parent()) {
    if (object->Listens(Trigger::Wheel)) {
      return object->Raise(Trigger::Wheel, {.target = target, .position = point, .amount = -notches});
    }
    // A true result means that the object used the wheel; otherwise it passes to the parent.
    if (object->OnWheel(-notches)) return;
  }
}

}  // namespace ui
