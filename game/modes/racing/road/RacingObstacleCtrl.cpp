/*
 * Runs an obstacle from its set-up to its removal. Each physics step first asks whether it is left
 * behind, then whether the car has just missed it, and then moves it if it travels. A blow from
 * the car ends the travel and the chance of a near miss, swaps the model, lights the fire and
 * throws the body aside. Zombies that touch its trigger are turned back or scraped off.
 * `hasPassed` and the emptied template names keep these events from happening twice.
 */
#include "game/modes/racing/road/RacingObstacleCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/AudioManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/data/rows/RacingObstacleEntity.h"
#include "game/effects/CarParts.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/road/ObstaclePush.h"
#include "game/modes/racing/road/RacingEffectCtrl.h"
#include "game/modes/racing/windows/RacingFightPanel.h"
#include "game/modes/racing/zombies/ZombieContact.h"
#include "game/progression/modes/RacingMgr.h"

namespace {

constexpr float kScrapingForce = 100;
constexpr float kSetsOffAhead = 180;  // so that it is always met in the same place, however far one sees
constexpr float kKerb = 8.8f;
constexpr float kLeastThatWhistles = 10;  // of `SlowDownValue`: cones and bins don't
constexpr float kCarriedAlong = 0.85f;    // of the car's speed, have the parts of what it strikes
constexpr const char* kRushOfAir = "Audios/world/near_miss";

// Needs a race that has a car, so the physics step asks `IsSniping` before it comes here.
RacingCarCtrl& TheCar() { return *RacingCtrl::Instance->carCtrl; }

}  // namespace

void RacingObstacleCtrl::OnCreate() {
  // A kind without a row leaves `entity` null: `HurtValue` then stays as the template set it, and
  // a blow plays no hit sound.
  entity = RacingMgr::GetObstacleEntity(GetObstacleType());
  if (entity) HurtValue = entity->damage;
  Object().tag = Tag_Obstacle;
  GameObjectUtil::SetLayer(Object(), Layer_Obstacle);
}

void RacingObstacleCtrl::OnStep() {
  // The object is destroyed here, so nothing below may run for it.
  if (RacingCtrl::IsLeftBehind(Object())) return Recycle();
  WhistleBy();
  if (travel == Vec3::Zero || !RacingCtrl::IsSniping()) return;
  Rigidbody* const body = Object().Find<Rigidbody>();
  const bool isNear = Object().Position().z < TheCar().Object().Position().z + kSetsOffAhead;
  if (body && isNear) body->MovePosition(PlaceAfter(Clock::kStepLength));
}

// What the car misses by a hand's breadth is heard, felt and paid.
void RacingObstacleCtrl::WhistleBy() {
  constexpr float kNearMiss = 1.2f;  // metres from side to side
  constexpr int kPay = 10;           // energy
  constexpr float kLeastSpeed = 45;
  const bool isSolid = HurtValue > 0 && SlowDownValue >= kLeastThatWhistles;
  if (!isSolid || hasPassed || !RacingCtrl::IsSniping()) return;
  const Vec3 way = Object().Position() - TheCar().Object().Position();
  if (way.z > 0) return;
  // Set before the remaining tests, so that an obstacle is judged in the one step in which the car
  // draws level, and a car that is too slow then gets no second chance.
  hasPassed = true;
  const BoxCollider* const box = Object().Find<BoxCollider>();
  const BoxCollider* const body = TheCar().Object().Find<BoxCollider>();
  if (!box || !body || TheCar().State != RacingCarCtrl::CarState::Running || TheCar().Speed.z < kLeastSpeed) return;
  // The free space between the two sides: boxes 2 and 1.8 wide whose centres are 2.5 apart leave
  // 2.5 - 1.9 = 0.6, a near miss. At 3.2 apart they leave 1.3, which is too far. A negative gap
  // means that the two overlap from side to side, which is no miss either.
  const float gap = std::abs(way.x) - (box->size.x + body->size.x) / 2;
  if (gap < 0 || gap > kNearMiss || TheCar().IsReeling()) return;
  AudioManager::Instance().PlaySound3D(Resources().Load<AudioClip>(kRushOfAir), Object().Position());
  if (const Ref<CameraRacing> view = RacingCtrl::Instance->cameraRacing) {
    view->ShakeRotation(CameraRacing::ShakeLevel::LEVEL_1);
  }
  // A near miss during a burst is heard and felt, but brings neither energy nor a message.
  if (TheCar().IsBursting()) return;
  TheCar().AddEnergy(kPay);
  if (const Ref<RacingFightPanel> hud = RacingCtrl::Instance->fightPanel) hud->ShowNearMiss(way.x < 0);
}

Vec3 RacingObstacleCtrl::PlaceAfter(float seconds) const {
  Vec3 place = Object().Position() + travel * seconds;
  // One that crosses stops at the kerb: from x 8.7 at 3 metres a second it would be at 11.7 after
  // a second, and is held at 8.8. One that just comes along the road keeps its x, even beyond the
  // kerb.
  if (travel.x != 0) place.x = Clamp(place.x, -kKerb, kKerb);
  return place;
}

void RacingObstacleCtrl::Recycle() {
  if (RacingCtrl::Instance) RacingCtrl::Instance->RemoveObstacle(*this);
  Destroy(Object());
}

RacingObstacleType RacingObstacleCtrl::GetObstacleType() const {
  // The order of the enum decides where several names fit, so a kind whose name is contained in
  // another's must come after that one.
  for (const EnumTable::Member& kind : EnumTable::Of<RacingObstacleType>().Members()) {
    const auto type = static_cast<RacingObstacleType>(kind.value);
    if (type != RacingObstacleType::None && Object().name.find(kind.name) != std::string::npos) return type;
  }
  return RacingObstacleType::None;
}

CameraRacing::ShakeLevel RacingObstacleCtrl::GetShakeLevel2Car() const {
  using enum RacingObstacleType;
  using enum CameraRacing::ShakeLevel;
  const RacingObstacleType type = GetObstacleType();
  const auto isOneOf = [type](auto... kinds) { return ((type == kinds) || ...); };
  if (isOneOf(JZX, Car03, Car04, LZ01)) return LEVEL_3;
  if (isOneOf(Car01, Car02, Car05, Car07, Car08, Car09, Car10, Car11, Car12)) return LEVEL_2;
  if (isOneOf(LJX01, LJX02, LuZhui01, LZ02, LZ03, TieWang, TieZhaLan)) return LEVEL_1;
  // Kinds not listed above, and objects of no known kind, leave the camera still.
  return NONE;
}

float RacingObstacleCtrl::GetCurMassForceProportion() const {
  // Read at the moment of the blow, so a burst that has already ended counts as ordinary driving.
  return TheCar().IsBursting() ? MassForceProportionBurst : MassForceProportion;
}

void RacingObstacleCtrl::CollideWithCar() {
  // Otherwise `OnStep` would go on moving the body along its old way, against the push it gets
  // below.
  travel = Vec3::Zero;
  hasPassed = true;
  if (entity) AudioManager::Instance().PlaySound(static_cast<GameSound>(entity->hitSound));
  // Must be read before `wreck` is emptied below. An obstacle that has no wreck of its own counts
  // as burnt out when its parts are thrown.
  const bool isBurntOut = wreck.empty();
  if (SceneObject* const whole = isBurntOut ? nullptr : Object().Descendant("Model")) {
    // The exchange empties the name, so a second blow does not put another wreck into the first.
    // The wreck takes the old model's rotation, so it must be made before that model is destroyed.
    SceneObject* const dented = CloneTemplate(std::exchange(wreck, {}), &Object());
    if (dented) dented->SetLocalRotation(whole->LocalRotation());
    Destroy(*whole);
  }
  if (!fire.empty()) {
    SceneObject& middle = Object().AddChild("Fire");
    middle.SetLocalPosition(Vec3::Up);
    CloneTemplate(std::exchange(fire, {}), &middle);
    GameObjectUtil::SetLayer(middle, Layer_Scene);
    // Parts fly forward with the car: at a speed of 60 they get 51.
    ThrowCarParts(Object(), Vec3::Forward * (TheCar().Speed.z * kCarriedAlong), isBurntOut);
  }
  // It would fly along, as a black sheet under the wheels.
  for (Renderer* const part : Object().FindAllBelow<Renderer>()) {
    if (part->Object().name == "VehicleShadow") part->Object().SetActive(false);
  }
  if (Rigidbody* const body = Object().Find<Rigidbody>()) {
    PushObstacle(*body, GetCurMassForceProportion(), ExplosionDirection, TheCar().Object().Position());
  }
  if (TheCar().IsBursting()) {
    // A burst takes it out of the obstacles' layer at once, while it stays visible for
    // `hideDuration` seconds as it flies off.
    GameObjectUtil::SetLayer(Object(), Layer_Dead);
    After(Wait::Seconds(hideDuration), [this] { Vanish(); });
  }
}

void RacingObstacleCtrl::Vanish() {
  // This hides and stills the object but does not destroy it: `OnStep` still recycles it once it
  // is left behind. Inactive renderers are switched off too, so a part that is activated later
  // stays unseen.
  for (Collider* const box : Object().FindAll<Collider>()) box->SetEnabled(false);
  if (Rigidbody* const body = Object().Find<Rigidbody>()) body->isKinematic = true;
  for (Renderer* const part : Object().FindAllBelow<Renderer>(Inactive::Include)) part->SetEnabled(false);
}

void RacingObstacleCtrl::OnTriggerContact(Collider& other) { TriggerEnterLogic(other); }

void RacingObstacleCtrl::TriggerEnterLogic(Collider& other) {
  RacingZombieCtrl* const zombie = ZombieContact::OwnerOf(other);
  if (!zombie) return;
  // Both conditions are needed for scraping off: a chaser that is not immune to the car's hit
  // turns aside like a walker.
  if (zombie->type == RacingZombiesType::Chase && zombie->immuneCarHit) {
    ScrapeOff(*zombie);
  } else {
    zombie->AvoidObstacle();
  }
}

void RacingObstacleCtrl::ScrapeOff(RacingZombieCtrl& zombie) {
  // The pool belongs to this obstacle, so that touching the same zombie again does not repeat the
  // sound, the shake and the kill.
  if (!ZombieContact::IsFirst(hitedZombiesPool, zombie)) return;
  AudioManager::Instance().PlaySound(GameSound::ChaseZombieHited);
  TheCar().ShakeDownZombie(zombie);
  ZombieContact::Kill(zombie, HumanBone::Spine, Object().Position(), kScrapingForce, HitType::Collide);
}

void RacingObstacleCtrl::RegisterChildEffect(RacingEffectCtrl& effect) {
  // Registering the same effect again changes nothing.
  if (std::ranges::find(childEffectList, Ref(&effect)) == childEffectList.end()) childEffectList.emplace_back(&effect);
}

void RacingObstacleCtrl::ShowChildEffects() const {
  for (const Ref<RacingEffectCtrl>& effect : childEffectList) {
    if (effect) effect->Object().SetActive(true);
  }
}
