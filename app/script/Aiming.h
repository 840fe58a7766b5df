#pragma once

#include <cstdint>
#include <functional>

class SceneObject;

// Drags a finger until the target is where a shot would go, following it if it moves. Like a player it knows
// nothing of the camera's rules: it tries how far a drag turns the view, and corrects by what it sees. Throws the
// reason when it doesn't get there.
void AimByDragging(SceneObject& target, std::int64_t finger, const std::function<void()>& passFrame);
