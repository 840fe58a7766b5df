#pragma once

#include <cstdint>
#include <functional>

struct Spot;

// Drags a finger until the spot is where a shot would go, following it if it moves. Like a player it knows
// nothing of the camera's rules: it tries how far a drag turns the view, and corrects by what it sees. Throws the
// reason when it doesn't get there. It ends early when the view closes, as a drone's does once its task is done.
void AimByDragging(const Spot& spot, std::int64_t finger, const std::function<void()>& passFrame);
