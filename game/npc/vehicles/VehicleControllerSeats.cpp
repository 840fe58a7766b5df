// Who rides in a vehicle, and how they get in and out.
#include <algorithm>

#include "engine/tween/Tweener.h"
#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/GameUtil.h"
#include "game/data/rows/VehicleEntity.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/npc/vehicles/VehicleModelController.h"

namespace {

constexpr float kSecondsWithoutDriver = 0.15f;  // until the vehicle is lost
constexpr float kSecondsToFallOver = 0.6f;
constexpr float kDegreesFallen = 78;
constexpr float kSlipsAside = 0.6f;    // metres, from under him
constexpr float kSteeringFallen = 70;  // degrees, or one end of it would stand up

bool IsPlayer(const Ref<SceneObject>& passenger) { return passenger && passenger->FindBelow<IPlayer>(); }

}  // namespace

bool VehicleController::Carries(const SceneObject& passenger) const {
  // This pool, not the scene's tree, decides who is aboard.
  return std::find(behaviorAblePool.begin(), behaviorAblePool.end(), &passenger) != behaviorAblePool.end();
}

bool VehicleController::CheckDriver(const SceneObject& passenger) const {
  // A paraglider has no driver in this sense, so the death of whoever hangs on it takes the path
  // of the event instead.
  return !IsParaglider() && curDriver == &passenger;
}

bool VehicleController::CheckPlayer() const { return std::ranges::any_of(behaviorAblePool, IsPlayer); }

std::vector<NpcController*> VehicleController::Riders() const {
  std::vector<NpcController*> riders;
  for (const Ref<SceneObject>& passenger : behaviorAblePool) {
    // Passengers who are gone or aren't people of this kind are left out, but the order of
    // boarding is kept.
    if (NpcController* const rider = passenger ? passenger->Find<NpcController>() : nullptr) riders.push_back(rider);
  }
  return riders;
}

// ---- Getting in

void VehicleController::BoardThoseAboard() {
  // These passengers already hang below the cabin, so they board without being moved; only a
  // driver is then put in his place.
  for (const IPlayer* const player : Cabin().FindAllBelow<IPlayer>()) Board(player->CurTransform());
  for (const NpcController* const person : Cabin().FindAllBelow<NpcController>()) Board(person->Object());
}

void VehicleController::AddBehaviorAble(SceneObject& passenger, const VehicleSeat& seat) {
  // Set ahead of both the test and the boarding: someone already aboard can become the driver
  // without changing seats, and a newcomer is known as the driver when Board looks.
  if (seat.isDriver) curDriver = &passenger;
  if (Carries(passenger)) return;
  GameObjectUtil::SetParent(passenger, &Cabin(), seat.position, seat.scale, seat.eulerAngle);
  Board(passenger);
}

void VehicleController::Board(SceneObject& passenger) {
  // Guards against a second entry, which would make him count twice among the riders.
  if (Carries(passenger)) return;
  behaviorAblePool.emplace_back(&passenger);
  NpcController* const rider = passenger.Find<NpcController>();
  // The player ends here: he is in the pool, but isn't told of the vehicle and doesn't affect the
  // outline.
  if (!rider) return;

  if (curDriver == &passenger) SeatDriver();
  rider->HandleVehicleRelation(this);
  HandleGpsEffect();
}

// Riders never hang on the model itself, which may be replaced under them.
void VehicleController::SeatDriver() {
  const SceneObject* const place = vehicleModelCtrl ? vehicleModelCtrl->OnPoint() : nullptr;
  // A player who drives keeps the seat he was given, as does a driver whose model has no such
  // point.
  if (!place || !curDriver || IsPlayer(curDriver) || !Carries(*curDriver)) return;
  curDriver->SetPose(place->Position(), place->Rotation());
  curDriver->SetLocalScale(Vec3::One);
}

// ---- Getting out

void VehicleController::RemoveBehaviorAble(SceneObject& passenger) {
  if (!Carries(passenger)) return;
  std::erase(behaviorAblePool, &passenger);
  // Once he is out, his death no longer costs the vehicle its driver.
  if (curDriver == &passenger) curDriver = nullptr;

  NpcController* const rider = passenger.Find<NpcController>();
  const MissionCtrl* const mission = MissionCtrl::Current();
  // People and players go back to separate containers; without a mission the passenger has no
  // parent.
  passenger.SetParent(mission ? (rider ? mission->NpcContainer : mission->PlayerContainer).Get() : nullptr);
  if (rider) rider->HandleVehicleRelation(nullptr);
  HandleGpsEffect();
}

void VehicleController::HandleNotifEvent(const MissionEvent& event) {
  if (event.eventType != MissionEventType::脱离载具 || event.target != &Object()) return;
  if (IsParaglider()) {
    // A paraglider lets go only of the one who is named, and leaves him where he hangs.
    if (event.sender) RemoveBehaviorAble(*event.sender);
    return;
  }

  const int index = event.parameters.empty() ? VehicleModelController::kOwnPlace : GameUtil::ToInt(event.parameters[0]);
  const SceneObject* const exit = vehicleModelCtrl ? vehicleModelCtrl->GetOffPoint(index) : nullptr;
  if (!exit) return;
  // A copy, because each removal erases from the pool that would be walked.
  for (const Ref<SceneObject>& passenger : std::vector(behaviorAblePool)) {
    // No sender means that everybody gets out, all at the same exit.
    if (!passenger || !(event.sender.IsEmpty() || event.sender == passenger)) continue;
    passenger->SetPosition(exit->Position());
    RemoveBehaviorAble(*passenger);
  }
}

void VehicleController::OnRiderDied(NpcController& rider, Corpse corpse) {
  if (IsParaglider()) {
    // The event comes back to HandleNotifEvent, which takes the rider off.
    EventsManager::Instance().ThrowEvent(MissionEventType::脱离载具, &Object(), &rider.Object());
  } else if (CheckDriver(rider.Object())) {
    // The health is read when the delay is over, so the blow takes whatever is left by then.
    After(Wait::Seconds(kSecondsWithoutDriver), [this] { OnHit({.damage = curHp, .hitType = HitType::Npc}); });
  } else if (corpse == Corpse::Loose) {
    // A body that stays seated skips this and remains aboard; only the outline is looked at again.
    RemoveBehaviorAble(rider.Object());
    if (entity->topples) {
      // It waits for the body to go limp, or to be gone altogether.
      After(Wait::Until([dead = Ref(&rider)] { return !dead || dead->IsLimp(); }), [this] { FallOver(); });
    }
  }
  HandleGpsEffect();
}

// The shot pushes its rider off to the far side, so it falls to the near one.
void VehicleController::FallOver() {
  // The wait may have outlasted the model or the vehicle's life.
  if (!vehicleModelCtrl || !IsAlive()) return;
  SceneObject& model = vehicleModelCtrl->Object();
  // The load hangs on the vehicle, not on the model, and would otherwise stay upright.
  if (SceneObject* const load = Object().Child("Load")) load->SetParent(&model);
  const Ref<IPlayer> player = IPlayer::Current;
  const bool fallsRight = player && Dot(player->CurTransform().Position() - Object().Position(), Object().Right()) > 0;
  // With the player on the right, side is 1: it rolls by -78 degrees and slips 0.6 metres to the
  // right. Without a player it falls to the left.
  const float side = fallsRight ? 1 : -1;
  Tweens().LocalRotate(model, {0, 0, -side * kDegreesFallen}, kSecondsToFallOver).SetEase(Ease::InQuad);
  Tweens().LocalMove(model, model.LocalPosition() + Vec3::Right * (side * kSlipsAside), kSecondsToFallOver);
  if (SceneObject* const steering = model.Descendant("handlebar")) {
    Tweens().LocalRotate(*steering, {0, kSteeringFallen, 0}, kSecondsToFallOver);
  }
  // The shadow isn't part of the model either, so it wouldn't tip along with it.
  if (shadow) shadow->SetActive(false);
}

void VehicleController::HandleGpsEffect() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!IsCar() || !hlCtrl || !mission) return;

  // The order of boarding decides between several. A rider who is no target of either kind is
  // passed over, and if nobody qualifies the outline goes away.
  for (const NpcController* const rider : Riders()) {
    if (!rider->IsFoundByGps() || !rider->IsAlive()) continue;
    if (mission->CheckKillTarget(rider)) return hlCtrl->Show(HighlightingMgr::Instance().enemyColor);
    if (mission->CheckProtectTarget(rider)) return hlCtrl->Show(HighlightingMgr::Instance().alliedColor);
  }
  hlCtrl->Hide();
}
