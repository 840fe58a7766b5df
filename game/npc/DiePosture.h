#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/EnumWords.h"
#include "engine/base/Math.h"
#include "game/combat/HitType.h"
#include "game/npc/DieDir.h"

class SceneObject;

// The values are animation ids.
NAMED_ENUM(DieAnim, 死亡触电 = 501, 死亡向后倒, 死亡被砸1, 死亡360, 死亡捂档, 死亡被砸2);
ENUM_WORDS(DieAnim, {死亡触电, "electrocuted"}, {死亡向后倒, "backwards"}, {死亡被砸1, "struckDown"}, {死亡360, "spin"},
           {死亡捂档, "clutch"}, {死亡被砸2, "struckDown2"});

// How a person dies. Unless a list applies, the body falls as a ragdoll; an empty list that applies has a default.
struct DiePostureElement {
  struct Anim {
    bool apply = false;
    std::vector<DieAnim> bulletAnimList;
    std::vector<DieAnim> hitAnimList;  // for one who is struck by something

    DESCRIBE(Anim, (), apply, bulletAnimList, hitAnimList)
  };

  struct Bone {
    bool apply = false;
    std::vector<DieAnim> hipAnimList;

    DESCRIBE(Bone, (), apply, hipAnimList)
  };

  Anim anim;
  Bone bone;

  // The id of an animation, drawn from the list that applies; empty for a ragdoll.
  std::string Choose(HitType type, bool onHips) const;

  DESCRIBE(DiePostureElement, (), anim, bone)
};

// Of a victim who is turned so, for a shot that flies along `shot`.
DieDir DieDirOf(Quat victim, Vec3 shot);
// The way in which he falls, if he has room for any; it needn't be that of the shot. `halfWidth`, in metres, is that of
// the room.
std::optional<DieDir> DieDirWithRoom(const SceneObject& victim, Vec3 shot, float halfWidth = 0.55f);
// That way in the world.
Vec3 WayOfFall(const SceneObject& victim, DieDir dir);
