/*
 * Being shot breaks the prop, whatever its kind; the kind then decides whether water spouts,
 * whether people panic and whose outline is shown. Links are gathered from events for the
 * roadblock alone, so the closing TellAll has nothing from these events to pass on for the others.
 */
#include "game/npc/sceneprops/SceneTriggerPropController.h"

#include "engine/animation/Animator.h"
#include "game/core/EventsManager.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr int kFirstTriggerRow = 400;
constexpr char kWaterColumn[] = "183";

}  // namespace

void SceneTriggerPropController::Init() {
  type = KindByRow(kFirstTriggerRow, Type::铁网);
  EventsManager::Instance().NotifEvent.Add(this, &SceneTriggerPropController::HandleNotifEvent);
}

void SceneTriggerPropController::HandleNotifEvent(const MissionEvent& event) {
  if (!PropLinks::Concerns(event, *this)) return;
  if (type == Type::路障 && event.eventType == MissionEventType::触发类道具关联) {
    triggerRelateList.FollowOrAnswer(event, *this);
  } else if (type == Type::铁网 && event.eventType == MissionEventType::道具触发 && animator) {
    // The number goes to the animator as its state; other values leave the mesh as it is.
    if (event.parameters.front() == "1") animator->SetInteger("state", 1);
    if (event.parameters.front() == "2") animator->SetInteger("state", 2);
  }
}

void SceneTriggerPropController::DoLogic() {
  Break();
  // The column rises from the model's "effect" node; a hydrant without one breaks dry.
  if (SceneObject* const spout = type == Type::消防栓 && model ? model->Descendant("effect") : nullptr) {
    EffectManager::Instance().PlayEffect(kWaterColumn, nullptr, spout->Position(), Vec3::Zero, 1, 0);
  }
  if (IsLoud()) MakePanic();
  triggerRelateList.TellAll(*this);
}

void SceneTriggerPropController::ShowTips() {
  if (showTips && (IsLoud() || type == Type::路障)) ShowOutline();
}
