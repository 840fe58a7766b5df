#pragma once

#include <string>
#include <string_view>

class ScriptedPlayer;
namespace ui {
class Object;
}

// How commands find the objects of windows by their names.

// As a player does, a command waits so many seconds for a window that is still coming in, or a number that counts up.
inline constexpr float kMoment = 3;

// On show and, if it takes clicks, within a finger's reach.
bool IsReady(std::string_view name);
std::string WhyNotReady(std::string_view name);
// Waits a moment until a finger would reach it. Throws the reason when none does.
ui::Object& Touchable(ScriptedPlayer& player, std::string_view name);
