#include "game/npc/sceneprops/SceneTrapPropController.h"

#include "engine/animation/HumanBone.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"

namespace {

constexpr int kFirstTrapRow = 300;
constexpr float kTrippingForce = 30;

}  // namespace

void SceneTrapPropController::Init() {
  type = KindByRow(kFirstTrapRow, Type::木板);
  rigidbody = &Object().FindOrAdd<Rigidbody>();
  rigidbody->isKinematic = true;
  EventsManager::Instance().NotifEvent.Add(this, &SceneTrapPropController::HandleNotifEvent);
}

void SceneTrapPropController::HandleNotifEvent(const MissionEvent& event) {
  if (!PropLinks::Concerns(event, *this)) return;
  if (event.eventType == MissionEventType::陷阱类道具关联) trapRelateList.Follow(event);
  if (event.eventType == MissionEventType::触发类道具关联) triggerRelateList.FollowOrAnswer(event, *this);
}

void SceneTrapPropController::DoLogic() {
  if (Falls() || forceProp != Vec3::Zero) {
    rigidbody->isKinematic = false;
    rigidbody->useGravity = true;
    rigidbody->AddForce(forceProp);
  } else {
    Break();
  }
  for (const Ref<SceneObject>& linked : std::vector(trapRelateList.Objects())) {
    if (NpcController* const npc = linked ? linked->Find<NpcController>() : nullptr) ThrowOff(*npc);
  }
  if (Falls()) triggerRelateList.TellAll(*this);
}

void SceneTrapPropController::ThrowOff(NpcController& npc) const {
  const SceneObject* const shin = npc.BoneNode(HumanBone::RightLowerLeg);
  if (!shin) return;
  npc.OnHit({.damage = npc.curHp,
             .point = shin->Position(),
             .collider = shin->Find<Collider>(),
             .force = kTrippingForce,
             .direction = Normalize(forceNpc),
             .hitType = HitType::Drop});
}

void SceneTrapPropController::ShowTips() {
  if (showTips && Falls()) ShowOutline();
}
