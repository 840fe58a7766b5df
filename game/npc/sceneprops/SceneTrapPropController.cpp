/*
 * Events that arrive before the shot fill two lists, one of linked people and one of linked props.
 * DoLogic then spends them: it frees or breaks the prop, throws the linked people off, and, if the
 * prop is of a kind that falls, passes the news on to the other list.
 */
#include "game/npc/sceneprops/SceneTrapPropController.h"

#include "engine/animation/HumanBone.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"

namespace {

constexpr int kFirstTrapRow = 300;
constexpr float kTrippingForce = 30;
constexpr float kScatteringForce = 45;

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
    // A kinematic body ignores forces, so it is released before the push.
    rigidbody->isKinematic = false;
    rigidbody->useGravity = true;
    rigidbody->AddForce(forceProp);
    ShowSplit();
  } else {
    Break();
  }
  // The copy keeps size and indices fixed while the blows are dealt.
  const std::vector linked(trapRelateList.Objects());
  for (std::size_t i = 0; i < linked.size(); ++i) {
    NpcController* const npc = linked[i] ? linked[i]->Find<NpcController>() : nullptr;
    // The last to come, who is the lowest, straight back, and the others to either side in turn.
    const auto after = static_cast<int>(linked.size() - 1 - i);
    // With a spread of 20 and four linked, `after` runs 3, 2, 1, 0 and the turns are -40, 20, -20
    // and 0 degrees. An entry without a person still uses up its turn.
    const float turn = spread * static_cast<float>((after + 1) / 2) * (after % 2 == 0 ? 1 : -1);
    const float force = spread != 0 && after > 0 ? kScatteringForce : kTrippingForce;
    if (npc) ThrowOff(*npc, Quat::Euler(0, turn, 0) * Normalize(forceNpc), force);
  }
  if (Falls()) triggerRelateList.TellAll(*this);
}

void SceneTrapPropController::ShowSplit() const {
  // Both nodes must exist before anything changes, or the prop would vanish with nothing in its
  // place.
  SceneObject* const broken = model ? model->Descendant("broken") : nullptr;
  SceneObject* const whole = broken ? model->Descendant("whole") : nullptr;
  if (!whole) return;
  for (Renderer* const part : whole->FindAllBelow<Renderer>()) part->SetEnabled(false);
  broken->SetActive(true);
}

void SceneTrapPropController::ThrowOff(NpcController& npc, Vec3 direction, float force) {
  const SceneObject* const shin = npc.BoneNode(HumanBone::RightLowerLeg);
  if (!shin) return;
  // The damage equals the health that is left, whatever that is at the time.
  npc.OnHit({.damage = npc.curHp,
             .point = shin->Position(),
             .collider = shin->Find<Collider>(),
             .force = force,
             .direction = direction,
             .hitType = HitType::Drop});
}

void SceneTrapPropController::ShowTips() {
  if (showTips && Falls()) ShowOutline();
}
