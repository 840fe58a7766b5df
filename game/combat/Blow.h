#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/combat/HitPos.h"
#include "game/combat/HitType.h"

class Collider;
class NpcController;

// What every `OnHit` takes, whoever hurts whom:
//   npc.OnHit({.damage = npc.curHp, .point = centre, .collider = chest, .hitType = HitType::Bomb});
struct Blow {
  float damage = 0;
  Vec3 point{};
  Ref<Collider> collider{};  // may be absent
  float force = 0;           // the impulse that a falling body gets, along `direction`
  Vec3 direction{};
  HitPos hitPos = HitPos::Body;
  HitType hitType = HitType::None;
  Ref<NpcController> attacker{};  // if it was a person who struck the player
};
