#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// The windows as a player sees them.
namespace ui {

class Object;

// The shown object of that path, the topmost if there are several; null if none. Each name lies anywhere below the one
// before, and a number is a list's row: "FightPanel/btn_fire", "MailPanel/list_mail/2/btn_claim".
Object* FindShown(std::string_view path);

// A point of the root at which a finger would touch the object, its middle if possible. None while it is covered,
// off the screen or takes no touches.
std::optional<Vec2> TouchPointOf(Object& object);

struct TouchSpot {
  std::string path;
  Vec2 spot;  // in the input's pixels
};

// All that takes clicks and is within a finger's reach.
std::vector<TouchSpot> TouchSpots();

// What a text says, or a label's title, without markup. None for other objects.
std::optional<std::string> TextOf(const Object& object);

}  // namespace ui
