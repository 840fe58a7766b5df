/*
 * Gathers what the platform reports between frames and turns it into one steady state per frame.
 * Finger reports wait in a queue, while mouse, keys and text collect in the `next` members.
 * `BeginFrame` ages the touches, applies reports in order and then swaps the collected values in.
 */
#include "engine/input/InputState.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace {

// No real finger may have this number, or it and the mouse would share one touch.
constexpr std::int64_t kMouseFinger = std::numeric_limits<std::int64_t>::min();

}  // namespace

InputState::InputState() { touches.reserve(kMostTouches); }

const Touch* InputState::FindTouch(int id) const {
  const auto found = std::ranges::find(touches, id, &Touch::id);
  return found == touches.end() ? nullptr : &*found;
}

void InputState::MouseMove(Vec2 position) {
  nextMouse.position = position;
  if (nextMouse.held) FingerMove(kMouseFinger, position);
}

void InputState::MouseButton(bool down) {
  if (std::exchange(nextMouse.held, down) == down) return;
  (down ? nextMouse.pressed : nextMouse.released) = true;
  reports.push_back({kMouseFinger, down ? TouchPhase::Began : TouchPhase::Ended, nextMouse.position});
}

void InputState::CancelTouches() {
  // Fingers whose start was still waiting are dropped with the queue and never become touches.
  reports.clear();
  nextMouse.held = false;
  for (const Touch& touch : touches) reports.push_back({fingerOfId[touch.id], TouchPhase::Canceled, touch.position});
}

void InputState::BeginFrame() {
  std::erase_if(touches, [](const Touch& touch) { return touch.IsOver(); });
  for (Touch& touch : touches) touch = {touch.id, TouchPhase::Stationary, touch.position, {}};
  auto waiting = reports.begin();
  while (waiting != reports.end() && Apply(*waiting)) ++waiting;
  // The first report that must wait holds back all behind it, which keeps their order. A tap
  // reported whole between two frames begins in the next one and ends in the one after.
  reports.erase(reports.begin(), waiting);

  nextMouse.delta = nextMouse.position - mouse.position;
  mouse = std::exchange(nextMouse, {.position = nextMouse.position, .held = nextMouse.held});
  keys = std::exchange(nextKeys, 0);
  text = std::exchange(nextText, {});
}

bool InputState::Apply(const Report& report) {
  const auto touch = std::ranges::find(touches, report.finger, [this](const Touch& one) { return fingerOfId[one.id]; });
  if (touch == touches.end()) {
    if (report.phase == TouchPhase::Began) Begin(report);
    return true;
  }
  // A frame shows one phase of a finger.
  if (touch->phase == TouchPhase::Began || touch->IsOver()) return false;
  touch->delta += report.position - touch->position;
  touch->position = report.position;
  // A second start of a finger that is already down counts as a move.
  touch->phase = report.phase == TouchPhase::Began ? TouchPhase::Moved : report.phase;
  return true;
}

void InputState::Begin(const Report& report) {
  int id = 0;
  while (FindTouch(id)) ++id;
  // With ids 0 to 4 taken the finger is ignored, and `Apply` drops its later reports.
  if (id == kMostTouches) return;
  fingerOfId[id] = report.finger;
  touches.push_back({id, TouchPhase::Began, report.position, {}});
}
