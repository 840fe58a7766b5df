#include "game/npc/LetFall.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"

namespace {

// A piece is thrown clear of its wearer, up and backwards, and tumbles. It soon stops rolling.
constexpr Vec3 kToss{0.3f, 1.4f, -0.9f};  // metres a second, in the wearer's axes
constexpr Vec3 kTumble{-5, 1.5f, 1};      // radians a second
constexpr float kRollingDrag = 0.6f;

}  // namespace

// It gets its body only now: while it is worn, the simulation needn't know of it.
void LetFall(SceneObject& thing, Quat wearer) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  thing.SetParent(mission ? &mission->Object() : nullptr);
  // On the layer of the dead it would be wedged inside the head that wore it.
  GameObjectUtil::SetLayer(thing, Layer_NpcEquip);
  for (Collider* const collider : thing.FindAllBelow<Collider>(Inactive::Include)) {
    collider->Object().SetActive(true);
    collider->SetEnabled(true);
  }

  Rigidbody& body = thing.FindOrAdd<Rigidbody>();
  body.angularDrag = kRollingDrag;
  body.velocity = wearer * kToss;
  body.angularVelocity = wearer * kTumble;
}
