#pragma once

#include <string_view>

#include "game/core/MissionState.h"

namespace ui {
class Panel;
class Slider;
}  // namespace ui

// What works alike in every HUD of a campaign mission: over the rifle, a camera or a drone.
namespace HudControls {

// The pause button.
void Pause();
// Whether a HUD leaves the screen when the mission comes into that state.
bool HidesHud(MissionState state);
// Turns the panel's "controlType" to the hand that the player has chosen.
void FitHand(ui::Panel& panel);
// Moves the slider by this frame's turn of the mouse wheel, and says whether it has moved.
bool ZoomByWheel(ui::Slider& slider, float stepsPerNotch = 12.5f);
// Shows a text in the tutorial's box, which has a "text_tip" and a transition "show". An empty id takes it away.
void Say(ui::Panel& tip, std::string_view textId);

}  // namespace HudControls
