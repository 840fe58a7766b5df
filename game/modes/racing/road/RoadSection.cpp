#include "game/modes/racing/road/RoadSection.h"

#include "engine/base/Random.h"
#include "game/core/GameObjectUtil.h"

void RoadSection::OnCreate() {
  if (looks.empty()) return;
  RandomGenerator byPlace(RoundToInt(Object().Position().z));
  const SceneObject& look = *looks[byPlace.Index(looks.size())];
  GameObjectUtil::SetLayer(GameObjectUtil::Clone(look, &Object()), Object().layer);
}
