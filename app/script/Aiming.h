#pragma once

#include <cstdint>
#include <functional>

class SceneObject;

// Drags a finger until the target is where a shot would go, following it if it moves. Like a player it knows
// nothing of the camera's rules: it tries how far a drag turns the view, and corrects by what it sees. Throws the
// reason when it doesn't get there. It ends early when the view closes, as a drone's does once its task is done.
void AimByDragging(SceneObject& target, std::int64_t finger, const std::function<void()>& passFrame);
