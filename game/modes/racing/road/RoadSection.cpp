#include "game/modes/racing/road/RoadSection.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "game/core/GameObjectUtil.h"
#include "game/modes/racing/RacingCtrl.h"

void RoadSection::OnCreate() {
  if (looks.empty()) return;
  std::vector<Ref<SceneObject>> fitting = looks;
  if (const Ref<RacingCtrl> race = RacingCtrl::Instance) {
    std::erase_if(fitting,
                  [&](const auto& look) { return std::ranges::find(race->roadside, look) == race->roadside.end(); });
  }
  if (fitting.empty()) fitting = looks;
  RandomGenerator byPlace(RoundToInt(Object().Position().z));
  const SceneObject& look = *fitting[byPlace.Index(fitting.size())];
  GameObjectUtil::SetLayer(GameObjectUtil::Clone(look, &Object()), Object().layer);
}
