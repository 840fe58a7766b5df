#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/scene/LayerMask.h"

// What a camera is for, and so which layers it draws.
NAMED_ENUM(CameraType, None, CG, Player, Weapon, CrossHair, Kill, Sky, Special, Move, Racing, ScenePreview, Monitor,
           UavMonitor, UavGatling, Gps, UI);

// None for the roles whose layers are authored.
std::optional<LayerMask> CullingMaskOf(CameraType type);

// The order in which the cameras of a mission draw.
namespace CameraDepth {
inline constexpr float kSky = 0;
inline constexpr float kWorld = 1;
inline constexpr float kWeapon = 2;  // and the special layer
inline constexpr float kKill = 3;    // and the GPS
inline constexpr float kCutScene = 4;
}  // namespace CameraDepth
