/*
 * Dresses one piece of road when it is created. Its z gives the number of a section in the race's
 * journey, and clones of that section's look, of the sights with the same number and, in a sharp
 * bend, of the boards are put below it. Without a race or with an empty journey it stays bare,
 * which also keeps SectionAt from dividing by zero.
 */
#include "game/modes/racing/road/RoadSection.h"

#include <cmath>

#include "engine/scene/Template.h"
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
  // Boards along the outer rail say early where one has to steer. Behind the finish they would only hide the winner.
  if (!race->infinite && number >= static_cast<int>(race->journey.sections.size()) - RoadJourney::kSectionsOfFinish) {
    return;
  }
  constexpr float kSharp = 1 / 150.0f;
  // Measured 25 m further on than the object. Sharp means a radius under 150 m: at a winding of 1
  // the two swings together reach about 0.0052, below the limit of 0.0067, so boards need a
  // winding of about 1.3.
  const float bend = race->journey.BendAt(Object().Position().z + RoadJourney::kSectionLength / 2);
  if (std::abs(bend) > kSharp) {
    const char* const boards = bend < 0 ? "art/props/racing/bend_left.glb" : "art/props/racing/bend_right.glb";
    if (const SceneObject* const look = LoadTemplate(boards)) add(*look);
  }
}
