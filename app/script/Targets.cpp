#include "app/script/Targets.h"

#include <algorithm>

#include "app/script/Words.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/World.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"
#include "game/modes/target/TargetBase.h"
#include "game/npc/IBehaviorAble.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/sceneprops/ScenePropController.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/BulletPath.h"

namespace {

// Whether a bullet for that point meets nothing else first. Glass doesn't hide anybody; a bystander does.
bool IsInSight(const SceneObject& target, Vec3 point, Vec3 eye, LayerMask layers) {
  std::vector<RayHit> hits;
  Physics().RayAll({eye, Normalize(point - eye)}, Distance(eye, point), layers, hits);
  const std::vector<BulletImpact> impacts = FollowBullet(hits, Penetration::Yes);
  return impacts.empty() || IsPartOf(&*impacts.front().hit->object, target);
}

// His own, unless a surveillance camera or a drone has taken the screen.
Vec3 EyeOf(const PlayerController& player) {
  const auto showsPeople = [](const Camera* camera) {
    return !camera->targetTexture && camera->cullingMask.Has(Layer_Npc);
  };
  const auto& live = Rendering().Cameras();
  const auto remote = std::ranges::find_if(live, showsPeople);
  const bool isRemote = player.Occupation() == PlayerOccupation::Remote && remote != live.end();
  return (isRemote ? **remote : *player.playerCamera).Object().Position();
}

SceneObject* PointToAimAt(SceneObject& target, std::string_view part) {
  if (!part.empty()) return target.Descendant(part);
  SceneObject* const chest = target.Descendant("chest");
  return chest ? chest : &target;
}

}  // namespace

bool CanLive(const SceneObject& object) {
  return object.Find<IBehaviorAble>() || object.Find<PropBase>() || object.Find<ScenePropController>() ||
         object.Find<NpcMissileCtrl>() || object.Find<TargetBase>();
}

bool IsLiving(const SceneObject& object) {
  if (const IBehaviorAble* const actor = object.Find<IBehaviorAble>()) return actor->IsAlive();
  if (const ScenePropController* const piece = object.Find<ScenePropController>()) return !piece->isActive;
  if (object.Find<NpcMissileCtrl>()) return true;
  if (const TargetBase* const board = object.Find<TargetBase>()) return board->CurState() == TargetBase::State::Reveal;
  const PropBase* const prop = object.Find<PropBase>();
  return prop && !prop->IsTrigger();
}

bool IsPartOf(const SceneObject* part, const SceneObject& whole) {
  while (part && part != &whole) part = part->Parent();
  return part != nullptr;
}

// The level's comes first: the district's traffic has a "Car" too.
SceneObject* FindNamed(std::string_view name) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  SceneObject* const object = mission ? mission->Object().Descendant(name) : nullptr;
  return object ? object : Objects().FindObject(name);
}

std::vector<SceneObject*> LivingMatches(std::string_view pattern) {
  std::vector<SceneObject*> matches;
  Objects().Walk(Inactive::Skip, [&](SceneObject& object) {
    if (Matches(object.name, pattern) && IsLiving(object)) matches.push_back(&object);
    return false;
  });
  return matches;
}

SceneObject* NearestInSight(std::string_view pattern, std::string_view part) {
  const Ref<PlayerController> player = PlayerController::Instance;
  if (!player || !player->playerCamera) return nullptr;
  const Vec3 eye = EyeOf(*player);

  std::vector<SceneObject*> matches = LivingMatches(pattern);
  std::ranges::stable_sort(matches, {}, [eye](const SceneObject* match) { return Distance(eye, match->Position()); });
  for (SceneObject* const match : matches) {
    SceneObject* const point = PointToAimAt(*match, part);
    if (point && IsInSight(*match, point->Position(), eye, player->shootMask)) return point;
  }
  return nullptr;
}
