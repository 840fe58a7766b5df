/*
 * Gives the last picture of a lost mission something to show. `ShowWhoGetsAway` gathers the
 * targets that are not yet done, takes the first that the death camera can watch, and lets him
 * make off if he was to be killed. `LetGoOn` keeps the one who arrived last moving ahead. Both
 * test the ground stride by stride in `WayAlong` and hand the points to a `Getaway`, a movement
 * with a single entry. A way of one point means that there is nowhere to go.
 */
#include "game/mission/Getaway.h"

#include <algorithm>
#include <optional>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/mission/MainController.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/Movement.h"
#include "game/npc/props/PropDecorate.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr char kWaves[] = "620";

// Metres.
constexpr float kHipsOfStanding = 0.7f;
constexpr float kChest = 1.1f;
constexpr float kStride = 0.8f;
constexpr float kHighestStep = 0.3f;
// The start is not counted: 12 strides of 0.8 m are 13 points and 9.6 m.
constexpr std::size_t kLongestWay = 12;  // in strides
constexpr std::size_t kLongestRide = 40;
constexpr std::size_t kWorthRunning = 4;
constexpr float kHalfVehicle = 2.5f;
constexpr int kHeadings = 16;
// A cosine: headings within about 78 degrees of the camera's direction are ruled out.
constexpr float kTowardsCamera = 0.2f;

constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});

// The ray starts at chest height and is 1.4 m long, so it finds ground down to 0.3 m below
// `place`.
std::optional<RayHit> GroundBelow(Vec3 place) {
  return Physics().RayNearest({place + Vec3::Up * kChest, -Vec3::Up}, kChest + kHighestStep, kGround);
}

// A ship that the level brings along may turn away under him.
bool IsOnFirmGround(Vec3 feet) {
  // Ground that hangs below a `MissionCtrl` belongs to the level and not to the district, and
  // doesn't count as firm.
  const auto ground = GroundBelow(feet);
  return ground && !ground->object->FindAbove<MissionCtrl>();
}

std::optional<Vec3> GroundAt(Vec3 place) {
  const auto ground = GroundBelow(place);
  const bool isDry = ground && !Water::Covers(ground->point);
  // The point returned lies on the ground, and the next stride is measured from there. So a slope
  // can be followed to any height, while a single step of 0.3 m or more, up or down, ends the way.
  return isDry && std::abs(ground->point.y - place.y) < kHighestStep ? std::optional(ground->point) : std::nullopt;
}

// As far as he could go that way. `ownRoom` is what his vehicle takes up ahead of him.
std::vector<Vec3> WayAlong(Vec3 from, Vec3 direction, std::size_t longest = kLongestWay, float ownRoom = 0) {
  std::vector<Vec3> way{from};
  if (!IsOnFirmGround(from)) return way;
  while (way.size() <= longest) {
    const std::optional<Vec3> next = GroundAt(way.back() + direction * kStride);
    // Clear of his own body.
    const Vec3 ahead = way.back() + Vec3::Up * kChest + direction * (kStride + ownRoom);
    // The probe starts one stride ahead of the last point, at 0.8 m for a person and at 3.3 m for
    // a vehicle with 2.5 m of its own.
    if (!next || Vantage::Obstacle(ahead, direction, kStride)) break;
    way.push_back(*next);
  }
  const Vec3 chest = Vec3::Up * kChest;
  // The strides were tested one at a time; here the whole line from start to end must be free as
  // well, or the way is dropped altogether.
  return Vantage::IsDrawnFree(from + chest, way.back() + chest) ? way : std::vector{from};
}

class Getaway : public Movement {
 public:
  Getaway() : Movement("Getaway") {}

  void Begin(std::vector<Vec3> way, const Movement* likeBefore = nullptr) {
    run.points.points = std::move(way);
    // Animation and speed are taken over from the movement before, so that no change of gait
    // shows. Without one the defaults of `MoveAction` hold.
    if (likeBefore) {
      run.moveAnimId = likeBefore->MoveAnim();
      run.speedMul = likeBefore->SpeedFactor();
    }
    // The points follow the ground, so their heights differ and have to be kept.
    run.keepHorizontal = false;
    Enter(run);
  }

 private:
  std::vector<ActionEntry*> Entries() override { return {&run}; }
  StateID Gait() const override { return StateID::Run; }

  MoveAction run;
};

// Who hides in a thing is found in it now, and does what the level has him do then.
bool LeaveHidingPlace(const NpcController& person) {
  constexpr float kTouch = 0.05f;
  const auto vesselAt = [&person](HumanBone bone) -> PropBase* {
    const SceneObject* const node = person.BoneNode(bone);
    std::vector<Ref<Collider>> touched;
    if (node) Physics().SphereAll(node->Position(), kTouch, LayerMask::Of({Layer_Scene, Layer_Prop}), touched);
    for (const Ref<Collider>& part : touched) {
      if (auto* const vessel = part->Object().FindAbove<PropDecorate>()) return vessel;
    }
    return nullptr;
  };
  PropBase* const vessel = vesselAt(HumanBone::Hips);
  // Hips and head must touch the same vessel: one who merely leans on it touches it with one of
  // them at most. A vessel already triggered is left alone, and he may run instead.
  if (!vessel || vessel != vesselAt(HumanBone::Head) || vessel->IsTrigger()) return false;
  vessel->Trigger();
  return true;
}

// Who sits, rides or hangs somewhere stays there. Nobody runs into the camera.
void MakeOff(NpcController& person, Vec3 camera) {
  if (LeaveHidingPlace(person)) return;
  const Vec3 feet = person.Object().Position();
  const SceneObject* const hips = person.BoneNode(HumanBone::Hips);
  // Hips less than 0.7 m above the feet mean that he sits or lies. `GroundAt` also turns away one
  // who hangs in the air or stands in water.
  if (!hips || person.CurVehicle() || hips->Position().y < feet.y + kHipsOfStanding || !GroundAt(feet)) return;

  const Vec3 towardsCamera = Normalize(Flat(camera - feet));
  std::vector<Vec3> best;
  for (int i = 0; i < kHeadings; ++i) {
    // Sixteen headings, 22.5 degrees apart; i = 4 gives 90 degrees.
    const Vec3 direction = Quat::Euler(0, 360.0f * static_cast<float>(i) / kHeadings, 0) * Vec3::Forward;
    if (Dot(direction, towardsCamera) > kTowardsCamera) continue;
    std::vector<Vec3> way = WayAlong(feet, direction);
    if (way.size() > best.size()) best = std::move(way);
  }
  // Where no way is long enough he stays, turns to the player and plays `kWaves`.
  if (best.size() > kWorthRunning) return person.Object().Add<Getaway>().Begin(std::move(best));
  if (PlayerController::Instance) person.LookAtTarget(Turning::AtOnce, PlayerController::Instance->Object().Position());
  person.ChangeAnim(kWaves);
}

// A prop is done once triggered, an actor once dead or arrived. A target that is neither is never
// done.
bool IsDone(const MainController& mission, const SceneObject& target) {
  if (const auto* const prop = target.Find<PropBase>()) return prop->IsTrigger();
  const auto* const actor = target.Find<IBehaviorAble>();
  return actor && (!actor->IsAlive() ||
                   std::ranges::count(mission.ArrivedBehaviorAbleList, actor, &Ref<IBehaviorAble>::Get) > 0);
}

std::vector<SceneObject*> WhoIsLeft(const MainController& mission) {
  std::vector<SceneObject*> left;
  const auto add = [&](const Ref<SceneObject>& target) {
    if (target && target->IsActive() && !IsDone(mission, *target)) left.push_back(target.Get());
  };
  // Whom the gatling was to stop comes before whoever waits for the rifle.
  for (const GatlingPassElement& element : mission.gatlingPassElements) std::ranges::for_each(element.Targets, add);
  for (const PassElement& element : mission.passElements) std::ranges::for_each(element.Targets, add);
  for (const PhotoElement& element : mission.photoPassElement.photoElementList) {
    if (mission.photoJudgeCtrl && mission.photoJudgeCtrl->CheckPassElement(element)) add(element.obj);
  }
  return left;
}

}  // namespace

void ShowWhoGetsAway(MainController& mission) {
  const std::vector<SceneObject*> left = WhoIsLeft(mission);
  // The order of `left` decides, not the distance. If nobody can be watched, the camera is left as
  // it is.
  const auto seen = std::ranges::find_if(left, [&](SceneObject* one) { return mission.cameraDeath->CanWatch(*one); });
  if (seen == left.end()) return;
  mission.cameraDeath->WatchLoss();
  auto* const person = (*seen)->Find<NpcController>();
  // Only a person who was to be killed runs; a vehicle, a prop or anybody else is merely shown.
  if (person && mission.CheckKillTarget(person)) MakeOff(*person, mission.cameraDeath->Object().Position());
}

void LetGoOn(const MainController& mission) {
  if (mission.ArrivedBehaviorAbleList.empty()) return;
  const Ref<IBehaviorAble> actor = mission.ArrivedBehaviorAbleList.back();
  // One who arrived by anything but a `Movement` has no gait to go on with, and stays.
  const auto* const before = actor ? dynamic_cast<Movement*>(actor->CurAction()) : nullptr;
  if (!before || !actor->IsAlive()) return;
  SceneObject& body = actor->CurTransform();
  const Vec3 ahead = Normalize(Flat(body.Forward()));
  // A vehicle may go 40 strides, or 32 m, and needs its own length free ahead.
  std::vector<Vec3> way = body.Find<VehicleController>() ? WayAlong(body.Position(), ahead, kLongestRide, kHalfVehicle)
                                                         : WayAlong(body.Position(), ahead);
  if (way.size() > 1) body.Add<Getaway>().Begin(std::move(way), before);
}
