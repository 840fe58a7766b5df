#pragma once

// Whether the player sees the world over the gun or through its scope.
enum class AimMode { Normal, Scope };
