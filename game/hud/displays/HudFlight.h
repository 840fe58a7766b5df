#pragma once

#include <functional>

namespace ui {
class Object;
}

namespace HudFlight {

// Something that the player has won appears where it stands, flies to the middle of `goal`, shrinks away there and is
// disposed. Its position must mean its pivot. All in game time, by the timings of `TweenAnimationManager`.
void Fly(ui::Object& prize, ui::Object& goal, std::function<void()> arrived = {});

}  // namespace HudFlight
