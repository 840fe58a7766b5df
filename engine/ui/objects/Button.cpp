/*
 * Keeps the states of a button and fades its look from one to the next. A change of state notes
 * the look before it and hands it to OnStateChanged, which starts the fade and sets the state
 * controllers; Advance moves the fade on to 1. Fingers drive `pressed`, while a click switches
 * `selected` or turns the page of a tab, whose selection then follows the controller.
 */
#include "engine/ui/objects/Button.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/tween/Ease.h"
#include "engine/ui/stage/Finger.h"

namespace ui {
namespace {

constexpr float kFadeSeconds = 0.08f;
constexpr float kFadeAtPress = 0.5f;  // so that the very first picture answers the finger
constexpr float kPlainPressScale = 0.96f;

}  // namespace

void Button::SetSelected(bool newSelected) {
  if (selected == newSelected) return;
  // Must be taken before the change, since it depends on the state. In the midst of a fade it is
  // the blend, so the next fade goes on from there without a jump.
  const StateLook before = CurrentLook();
  selected = newSelected;
  OnStateChanged(before);
}

void Button::SetPressed(bool newPressed) {
  if (pressed == newPressed) return;
  const StateLook before = CurrentLook();
  pressed = newPressed;
  OnStateChanged(before);
  // Has to follow OnStateChanged, which sets the fade anew. From 0.5 the rest takes 0.04 of the
  // 0.08 seconds.
  if (pressed) fade = kFadeAtPress;
}

void Button::OnStateChanged(const StateLook& before) {
  fadeFrom = before;
  // A hidden button takes its new look at once.
  fade = IsShown() ? 0 : 1;
  if (IsShown()) KeepAdvancing();
  Repaint();
  UpdateControllers();
}

void Button::UpdateControllers() {
  for (const auto& [state, on] : {std::pair{"selected", selected}, {"pressed", pressed}, {"disabled", Greyed()}}) {
    // Asks the panel's version, which doesn't create: the button's own would make a controller for
    // each state and come back here.
    if (Controller* controller = Panel::OwnController(state)) controller->SetPage(on ? 1 : 0);
  }
}

Controller* Button::OwnController(std::string_view controllerName) {
  const bool isState = controllerName == "selected" || controllerName == "pressed" || controllerName == "disabled";
  // The controller of a state is made when it is first asked for, and set at once to the present
  // state: page 1 is on, page 0 off.
  if (isState && !Panel::OwnController(controllerName)) {
    AddController(std::string(controllerName), {"0", "1"});
    UpdateControllers();
  }
  return Panel::OwnController(controllerName);
}

void Button::SetPage(Controller& controller, int page) {
  // Leaves the former controller first, or its pages would go on changing the selection.
  if (tabs) tabs->changed.Remove(this, &Button::FollowPage);
  tabs = &controller;
  tabPage = page;
  controller.changed.Add(this, &Button::FollowPage);
  FollowPage();
}

void Button::FollowPage() { SetSelected(tabs && tabs->Page() == tabPage); }

bool Button::WantsClick() const { return toggles || tabs || Label::WantsClick(); }

void Button::Click(const EventContext& context) {
  // `selected` isn't touched here; it follows through FollowPage, which listens to the controller.
  if (tabs) tabs->SetPage(tabPage);
  if (toggles) {
    SetSelected(!selected);
    Raise(Trigger::Changed, context);
  }
  Label::Click(context);
}

void Button::OnFingerDown(Finger& finger) {
  Label::OnFingerDown(finger);
  if (finger.pressesControl) return;  // one inside this one
  // Claims the press only if it has a use for the click, so that a button around this one can
  // still take it.
  finger.pressesControl = WantsClick();
  SetPressed(finger.mayClick);
  if (!instant || !finger.mayClick) return;
  // Spends the finger's click before the game is called, so that lifting the finger doesn't click
  // again.
  finger.mayClick = false;
  Click(finger.Context());
}

void Button::OnFingerMoved(Finger& finger) {
  Label::OnFingerMoved(finger);
  // The press ends when something that is no control takes the finger over, or when the finger
  // slides off too far. Sliding back doesn't press again.
  const bool takenAway = finger.owner && !finger.owner->IsControl();
  if (takenAway || !Covers(finger.position, kSlideOffDistance)) SetPressed(false);
}

void Button::OnFingerUp(Finger& finger) {
  Label::OnFingerUp(finger);
  SetPressed(false);
}

StateLook Button::TargetLook() const {
  const ControlLook* control = GetDecor().control;
  if (!control) return {.box = {}, .scale = pressed ? kPlainPressScale : 1};
  if (Greyed()) return control->In(ControlState::Disabled);
  if (!selected) return control->In(pressed ? ControlState::Pressed : ControlState::Normal);
  // A selected button keeps its selected look under the finger and borrows just the scale, the
  // drop and the height of the rim from the pressed one.
  StateLook look = control->In(ControlState::Selected);
  if (pressed) {
    const StateLook& down = control->In(ControlState::Pressed);
    look.scale = down.scale;
    look.drop = down.drop;
    look.box.rim.height = down.box.rim.height;
  }
  return look;
}

StateLook Button::CurrentLook() const {
  return fade < 1 ? Blend(fadeFrom, TargetLook(), Eased(Ease::OutQuad, fade)) : TargetLook();
}

bool Button::Advance() {
  Restyle(fade, std::min(1.f, fade + Time().Delta(TimeBase::Real) / kFadeSeconds));
  // The label comes first, so that a running fade can't keep its Advance from being called.
  return Label::Advance() || fade < 1;
}

}  // namespace ui
