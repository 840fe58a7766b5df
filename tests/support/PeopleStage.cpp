/*
 * Builds a floor and a mission that is already in the Sniping state, places people under it and
 * lets a test shoot at their bones. The mission keeps the events it is handed, and Heard filters
 * them by type and sender.
 */
#include "tests/support/PeopleStage.h"

#include <algorithm>

#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/combat/IHitAble.h"
#include "game/core/Layers.h"
#include "game/player/weapons/HitManager.h"

bool PeopleStage::Mission::CheckKillTarget(const NpcController* npc) const {
  return std::ranges::any_of(targets, [&](const Ref<NpcController>& target) { return target == npc; });
}

PeopleStage::PeopleStage() {
  SceneObject& floor = Objects().Create("Floor");
  floor.layer = Layer_Scene;
  floor.tag = Tag_Ground;
  BoxCollider& slab = floor.Add<BoxCollider>();
  // The slab is 1 thick and its centre lies 0.5 down, so its top is level with the floor object's
  // origin.
  slab.center = {0, -0.5f, 0};
  slab.size = {200, 1, 200};

  mission = &Objects().Create("Mission").Add<Mission>();
  mission->SetCurMissionState(MissionState::Sniping);
}

NpcController& PeopleStage::Place(Vec3 position, std::string_view templatePath) {
  SceneObject& person = Clone(*LoadTemplate(templatePath), &mission->Object(), position);
  person.name = Format("Person{0}", ++placed);
  return *person.Find<NpcController>();
}

void PeopleStage::Shoot(NpcController& npc, HumanBone bone, float damage) {
  SceneObject& node = *npc.BoneNode(bone);
  IHitAble& target = *node.Find<IHitAble>();
  // People face +z, so a shot from the front flies along -z, while the Forward passed on below
  // points back to the shooter.
  const Blow blow{.damage = damage,
                  .point = node.Position(),
                  .collider = target.CurCollider(),
                  .force = 30,
                  .direction = -Vec3::Forward,
                  .hitType = HitType::Bullet};
  target.OnHit(*HitManager::InitHitInfo(&target, blow, Vec3::Forward));
}

std::vector<std::string> PeopleStage::Heard(MissionEventType type, const Component& sender) const {
  std::vector<std::string> parameters;
  for (const MissionEvent& event : mission->heard) {
    if (event.eventType != type || event.sender != &sender.Object()) continue;
    // Events without parameters still add an entry, so the size of the result is the number of
    // matching events.
    parameters.push_back(event.parameters.empty() ? "" : event.parameters.front());
  }
  return parameters;
}
