#include "game/player/weapons/ShotEcho.h"

#include "engine/audio/AudioClip.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"

namespace {

constexpr char kEchoSound[] = "Audios/Gun/echo";
constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});
constexpr int kSides = 8;
constexpr float kNearestWall = 20;  // what comes back from nearer ones is no echo yet
constexpr float kFarthestWall = 250;
constexpr float kLeastVolume = 0.25f;
constexpr float kSpeedOfSound = 343;

}  // namespace

void EchoShot(Component& gun, Vec3 muzzle) {
  for (int side = 0; side < kSides; ++side) {
    const Vec3 way = Quat::Euler({0, 360.0f / kSides * static_cast<float>(side), 0}) * Vec3::Forward;
    const auto wall = Physics().RayNearest({muzzle + way * kNearestWall, way}, kFarthestWall - kNearestWall, kWalls);
    if (!wall) continue;
    // In real time, as all that is heard: the film of the last bullet slows the world.
    const float wayAndBack = 2 * (kNearestWall + wall->distance);
    gun.After(Wait::RealSeconds(wayAndBack / kSpeedOfSound), [wall = wall->point] {
      AudioManager::Instance().PlayShot3D(Resources().Load<AudioClip>(kEchoSound), wall, /*volume=*/1, kLeastVolume);
    });
  }
}
