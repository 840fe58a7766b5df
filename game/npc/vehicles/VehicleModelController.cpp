/*
 * Gives a bare vehicle model its behaviour by the names of its nodes, moves it while it drives,
 * and makes a wreck of it. Setup comes first and hands the controller on to the parts; from then
 * on each late frame reads the speed back from it, to turn wheels and blades and to switch the
 * lights. Damage goes the other way: a hit on the vital part arrives as a notification and is
 * passed to the controller. Once that dies, it has the body made fit to be thrown, then blackened
 * for 0.1 seconds, then burnt out.
 */
#include "game/npc/vehicles/VehicleModelController.h"

#include "engine/physics/SphereCollider.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/VitalPartHited.h"
#include "game/npc/vehicles/VehicleAttackTrigger.h"
#include "game/npc/vehicles/VehicleCollider.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/npc/vehicles/VitalPartCtrl.h"

namespace {

constexpr float kWheelDegreesPerMetre = 100;
constexpr float kPropellerDegreesPerMetre = 500;

// One light stands for the pool that both lamps throw on the road.
constexpr Vec3 kHeadlightsFromLamps{0, 0.6f, 3.5f};
constexpr Color kHeadlightsColor{1, 0.93f, 0.75f, 1};
constexpr float kHeadlightsIntensity = 2.5f;
constexpr float kHeadlightsRange = 7;

constexpr float kSooty = 0.25f;       // of a wreck's paint
constexpr float kDents = 0.17f;       // metres
constexpr float kScratches = 0.005f;  // of what turns

bool IsWheel(const SceneObject& node) { return node.name.starts_with("wheel"); }
bool IsPropeller(const SceneObject& node) { return node.name.starts_with("propeller"); }

// The bare name spins about the way ahead and the tail about the side; any other, such as
// "propeller_top", about the upright.
Vec3 AxisOfPropeller(std::string_view name) {
  if (name == "propeller") return Vec3::Forward;
  return name == "propeller_tail" ? Vec3::Right : Vec3::Up;
}

}  // namespace

void VehicleModelController::Init(VehicleController& vehicle) {
  vehicleCtrl = &vehicle;
  GameObjectUtil::SetLayer(Object(), Layer_Vehicle);
  for (Collider* const collider : Object().FindAllBelow<Collider>(Inactive::Include)) InitCollider(*collider);
  // Wheels and blades are looked for among the direct children alone: one nested deeper would not
  // turn.
  for (SceneObject& node : Object().Children()) InitRotor(node);
  InitHeadlights();
  EngineNotifications::VitalPartHited.Add(this, &VehicleModelController::VitalPartHitedCallback);
}

void VehicleModelController::InitCollider(Collider& collider) {
  SceneObject& node = collider.Object();
  if (node.name.starts_with("release")) return;  // the vehicle is told of its dead, and needs no zone to find them
  collider.SetEnabled(true);
  // Off while the vehicle is whole; `BecomeWreck` turns it on.
  collider.seeksContacts = false;

  if (node.name.starts_with("ram")) {
    node.Add<VehicleAttackTrigger>().Init(*vehicleCtrl, collider);
  } else if (node.name.starts_with("vital")) {
    node.FindOrAdd<VitalPartCtrl>();
  } else {
    // A template may tag a part as one that only marks the vehicle.
    if (node.tag == Tag_VehicleOff) {
      collider.isTrigger = true;
    } else {
      // `BurnInWindows` finds the cabin by its glass tag.
      node.tag = node.name.starts_with("glass") ? Tag_Glass : Tag_Vehicle;
    }
    node.Add<VehicleCollider>().vehicleCtrl = vehicleCtrl;
  }
}

void VehicleModelController::InitRotor(SceneObject& node) {
  if (IsWheel(node)) rotors.push_back({&node, Vec3::Right, kWheelDegreesPerMetre});
  if (IsPropeller(node)) {
    rotors.push_back({&node, AxisOfPropeller(node.name), kPropellerDegreesPerMetre});
  }
}

void VehicleModelController::InitHeadlights() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const SceneObject* const lamp = Object().Child("light_1");
  if (!lamp || !mission || !mission->CheckNightScene()) return;

  SceneObject& pool = Object().AddChild("Headlights");
  // A lamp at (0.7, 0.6, 2) puts the light at (0, 1.2, 5.5): how far the lamp sits to one side is
  // dropped.
  pool.SetLocalPosition(Vec3(0, lamp->LocalPosition().y, lamp->LocalPosition().z) + kHeadlightsFromLamps);
  headlights = &pool.Add<Light>();
  headlights->kind = LightKind::Point;
  headlights->color = kHeadlightsColor;
  headlights->intensity = kHeadlightsIntensity;
  headlights->range = kHeadlightsRange;
}

void VehicleModelController::OnLateFrame() {
  if (!vehicleCtrl) return;
  const float speed = vehicleCtrl->CurMoveSpeed();
  if (headlights) headlights->SetEnabled(speed > 0);
  if (speed <= 0) return;
  for (const Rotor& rotor : rotors) {
    // At 10 metres a second, a frame of 0.02 seconds turns a wheel by 20 degrees and a propeller
    // by 100.
    rotor.node->Turn(Quat::AngleAxis(speed * Time().Delta() * rotor.degreesPerMetre, rotor.axis));
  }
}

SceneObject* VehicleModelController::GetOffPoint(int index) const {
  return index == kOwnPlace ? &Object() : Object().Child("off_point_" + std::to_string(index));
}

SceneObject* VehicleModelController::GetVitalPart() const {
  const VitalPartCtrl* const part = Object().FindBelow<VitalPartCtrl>();
  return part ? &part->Object() : nullptr;
}

void VehicleModelController::BecomeWreck() {
  for (const VehicleAttackTrigger* const ram : Object().FindAllBelow<VehicleAttackTrigger>()) {
    ram->Object().SetActive(false);
  }
  for (Collider* const collider : Object().FindAllBelow<Collider>()) collider->seeksContacts = true;
  // Until now the wheels only seemed to carry it. Their hubs stand as high as they are big.
  for (SceneObject& node : Object().Children()) {
    if (!IsWheel(node)) continue;
    node.tag = Tag_Vehicle;
    // A hub 0.35 up gets a radius of 0.35, so the ball just reaches down to the height of the
    // model's root. `GoDownWithoutWheels` may switch it off later, where the wheel is no longer
    // drawn.
    node.Add<SphereCollider>().radius = node.LocalPosition().y;
  }
}

void VehicleModelController::Blacken(float share) {
  constexpr float kCharred = 0.04f;
  for (MeshRenderer* const part : Object().FindAllBelow<MeshRenderer>()) {
    for (const std::shared_ptr<Material>& paint : part->Materials()) {
      // The square root darkens it fast at first: at a share of 0.25 the value is already 0.52,
      // halfway from 1 to 0.04.
      paint->SetFloat("_Value", Lerp(1, kCharred, std::sqrt(share)));
    }
  }
}

// Runs once for a model: it leaves null where the panes were, and its first loop reads each
// surface through its pointer. For the same reason the panes go last.
void VehicleModelController::BurnOut() {
  for (MeshRenderer* const part : Object().FindAllBelow<MeshRenderer>()) {
    for (std::shared_ptr<Material>& surface : part->sharedMaterials) {
      if (surface->ShaderName() == "Coat") surface = Material::ForSurface("palette");  // its polish is burnt
    }
    for (const std::shared_ptr<Material>& paint : part->Materials()) {
      paint->SetFloat("_Value", kSooty);
      // Dented blades would come off their hub.
      const bool turned = IsWheel(part->Object()) || IsPropeller(part->Object());
      paint->SetFloat("_Wrecked", turned ? kScratches : kDents);
    }
    for (std::shared_ptr<Material>& surface : part->sharedMaterials) {
      const bool isPane = surface->ShaderName() == "Glass" || surface->ShaderName() == "Tinted";
      if (isPane) surface = nullptr;  // they have burst
    }
  }
}

// Raised for the parts of all vehicles, so each body answers only for a part below its own root.
// Whatever struck it is passed on as a bullet: `invincible2Player`, which stops only an RPG,
// doesn't hold it back, while `invincible2All` does.
void VehicleModelController::VitalPartHitedCallback(VitalPartCtrl* part, float hitDamage) {
  if (vehicleCtrl && part->Object().IsBelow(Object())) {
    vehicleCtrl->OnHit({.damage = hitDamage, .hitType = HitType::Bullet});
  }
}
