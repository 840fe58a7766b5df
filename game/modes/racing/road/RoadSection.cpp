#include "game/modes/racing/road/RoadSection.h"

#include "game/core/GameObjectUtil.h"
#include "game/modes/racing/RacingCtrl.h"

void RoadSection::OnCreate() {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  if (!race || race->journey.sections.empty()) return;
  const int number = race->journey.SectionAt(Object().Position().z);
  const auto add = [this](const SceneObject& look) {
    GameObjectUtil::SetLayer(GameObjectUtil::Clone(look, &Object()), Object().layer);
  };
  add(*race->journey.sections[number]);
  for (const RoadJourney::Sight& sight : race->journey.sights) {
    if (sight.section == number) add(*sight.look);
  }
}
