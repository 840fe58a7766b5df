#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

class ScriptedPlayer;
namespace ui {
class Object;
class Slider;
}  // namespace ui

// How commands find the objects of windows by their names.

// As a player does, a command waits so many seconds for a window that is still coming in, or a number that counts up.
inline constexpr float kMoment = 3;

// On show and, if it takes clicks, within a finger's reach.
bool IsReady(std::string_view name);
std::string WhyNotReady(std::string_view name);
// Waits a moment until a finger would reach it. Throws the reason when none does.
ui::Object& Touchable(ScriptedPlayer& player, std::string_view name);
// Where a finger would touch it at this moment, in the input's pixels; none while no finger would.
std::optional<Vec2> TouchSpotOf(std::string_view name);
// Taps it if a finger reaches it at this moment, and says whether one did.
bool TapIfReady(ScriptedPlayer& player, std::string_view name);
// Null while no finger would reach one of that name.
ui::Slider* SliderNamed(std::string_view name);
// Drags its grip to that share of its way.
void SlideTo(ScriptedPlayer& player, ui::Slider& slider, float share);
// Their names, each behind a blank.
std::string ShownWindows();
