#pragma once

#include <optional>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

class Camera;
class SceneObject;
struct Blow;

// The player, as his enemies and the effects around him know him. It is a component on his object.
class IPlayer {
 public:
  inline static Ref<IPlayer> Current;

  virtual ~IPlayer() = default;

  virtual SceneObject& CurTransform() const = 0;
  virtual bool IsAlive() const = 0;
  // What his enemies aim at: the drone that he flies, else himself.
  virtual SceneObject& UnderFire() const = 0;
  virtual void OnHit(const Blow& blow) = 0;

  // Null when it is absent.
  virtual const Camera* Eye() const = 0;
  // How much of the world at that place he sees from top to bottom, in metres; 0 without an eye.
  virtual float HeightOfView(Vec3 place) const = 0;
  virtual bool LooksThroughScope() const = 0;
  // Where his tracers begin; none without a gun.
  virtual std::optional<Vec3> Muzzle() const = 0;
};
