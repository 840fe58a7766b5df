/*
 * Looks after the district's scenery: it splits the meshes when created, makes room once a
 * mission's entities have loaded, and passes bullets on to the figures near their way as `Fright`.
 */
#include "game/mission/scenery/CityLife.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Neighbourhoods.h"
#include "engine/render/RenderWorld.h"
#include "game/combat/BulletFlight.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/mission/scenery/Figure.h"
#include "game/mission/scenery/Fright.h"
#include "game/mission/scenery/GivesWay.h"
#include "game/mission/scenery/Playground.h"

void CityLife::OnCreate() {
  Instance = this;
  EngineNotifications::MissionEntitiesLoaded.Add(this, &CityLife::MakeRoom);
  // Making room is registered before this, so it happens even where nothing is drawn.
  if (!Rendering().CanDraw()) return;
  constexpr float kNeighbourhood = 20;
  for (MeshRenderer* const strewn : Object().FindAllBelow<MeshRenderer>(Inactive::Include)) {
    if (strewn->mesh) SplitIntoNeighbourhoods(*strewn, kNeighbourhood);
  }
}

void CityLife::TakeFright(const BulletFlight& bullet) const {
  constexpr float kFrighteningMetres = 30;
  for (Figure* const person : Object().FindAllBelow<Figure>()) {
    const Vec3 feet = person->Object().Position();
    const float distance = bullet.DistanceTo(feet);
    // Measured from the bullet's way to the feet, not from the impact; only within an arm's length
    // does the figure count as very near.
    if (distance > kFrighteningMetres) continue;
    Fright::Strike(*person, bullet.to, distance < BulletFlight::kArmsLength);
  }
}

void CityLife::MakeRoom() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  // Without a campaign row the playground isn't asked, and everything that gives way goes.
  const bool isStaged = CurrentMode().CampaignRow() != nullptr;
  const Playground playground(*mission);
  for (GivesWay* const thing : Object().FindAllBelow<GivesWay>()) {
    if (!isStaged || playground.IsDisturbedBy(*thing)) Destroy(thing->Object());
  }
}
