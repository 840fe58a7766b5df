/*
 * Empties a stage into the race: it lays a new piece of road from the bundled template and moves
 * the stage's zombies, obstacles and effects over. Each thing is switched off, put below its new
 * owner and then registered there, so it waits until that owner activates it.
 */
#include "game/modes/racing/road/RacingStageCtrl.h"

#include "engine/scene/Clone.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/data/BundledTemplate.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/road/RacingEffectCtrl.h"
#include "game/modes/racing/road/RacingObstacleCtrl.h"
#include "game/modes/racing/road/RacingTrackCtrl.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"

namespace {

constexpr float kZombieScale = 1.3f;

void HandOver(const Component& thing, const Component& owner) {
  // Switched off before it moves, so it does not become active below its new owner.
  thing.Object().SetActive(false);
  thing.Object().SetParent(&owner.Object());
}

}  // namespace

RacingTrackCtrl* RacingStageCtrl::CopyTrack(RacingCtrl& race) const {
  const SceneObject* const prefab = LoadBundledTemplate("Bundles/Racing/Prefabs/", ConstsHelper::RACING_TRACK_NAME);
  if (!prefab) {
    DebugUtil::LogError("trackPrefab null:{0}", ConstsHelper::RACING_TRACK_NAME);
    return nullptr;
  }
  return Clone(*prefab, &race.Object(), Object().LocalPosition()).Find<RacingTrackCtrl>();
}

void RacingStageCtrl::CopyZombies(RacingCtrl& race) const {
  // Inactive ones are included, or those switched off in the template would be lost with the
  // shell.
  for (RacingZombieCtrl* const zombie : Object().FindAllBelow<RacingZombieCtrl>(Inactive::Include)) {
    HandOver(*zombie, race);
    // Set after the move, because a local scale is relative to the new parent.
    zombie->Object().SetLocalScale(Vec3::One * kZombieScale);
    race.RegisterZombie(*zombie);
  }
}

void RacingStageCtrl::CopyObstacles(RacingCtrl& race) const {
  for (RacingObstacleCtrl* const obstacle : Object().FindAllBelow<RacingObstacleCtrl>(Inactive::Include)) {
    HandOver(*obstacle, race);
    race.RegisterObstacle(*obstacle);
  }
}

void RacingStageCtrl::CopyEffects(RacingCtrl& race) const {
  for (RacingEffectCtrl* const effect : Object().FindAllBelow<RacingEffectCtrl>(Inactive::Include)) {
    if (effect->parentObstacle) {
      HandOver(*effect, *effect->parentObstacle);
      // The race is not told of this one; its obstacle activates it through `ShowChildEffects`.
      effect->parentObstacle->RegisterChildEffect(*effect);
    } else {
      HandOver(*effect, race);
      race.RegisterEffect(*effect);
    }
  }
}
