#pragma once

#include "engine/base/Math.h"

// The part of the screen in which a subject counts, a little left of the middle. The finder in
// content/windows/Fight/CameraFightPanel.xml is drawn over it.
namespace PhotoFrame {

// As shares of the screen, from its bottom left.
inline constexpr Vec2 kLowerLeft{0.2f, 0.2f};
inline constexpr Vec2 kUpperRight{0.7f, 0.8f};
inline constexpr Vec2 kCenter{0.45f, 0.5f};
// Of something other than a person.
inline constexpr Vec3 kMiddle{0, 0.95f, 0};

// Both take a point of the viewport, with its depth in metres.
bool Holds(Vec3 point);
// How much of the height between the two is in the frame, 0 to 1.
float ShareHeld(float bottom, float top);
// Of who is in the frame, by his middle: 100 in the ring at its centre, 50 far from it, and the more in between the
// nearer he is and the more of him is shown. Depth counts as distance, so that a far subject never gets full marks.
int Score(Vec3 point, float aspect, float shareShown = 1);

}  // namespace PhotoFrame
