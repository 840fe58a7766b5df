/*
 * Moves a door's leaf between two poses by tweens, each Trigger heading for the pose opposite to
 * doorState. That state changes when a tween completes, so a Trigger in mid-movement heads for the
 * same end again.
 */
#include "game/npc/props/PropDoor.h"

#include "engine/tween/Tweener.h"
#include "game/core/MissionEvent.h"

void PropDoor::OnCreate() {
  PropBase::OnCreate();
  if (!model) return;
  SceneObject* const node = Object().Descendant("door");
  leaf = node ? node : model.Get();
  // Taken before the first movement, since openPos and closePos are offsets from it; the angles
  // are used as they are.
  restPosition = leaf->LocalPosition();
  MoveTo(doorState, 0);
}

void PropDoor::Trigger() {
  MoveTo(doorState == DoorState::Close ? DoorState::Open : DoorState::Close, duration);
  ThrowTriggered();
}

void PropDoor::NotifEventCallback(const MissionEvent& event) {
  if (event.eventType == MissionEventType::道具开关 && event.sender == &Object()) Trigger();
}

void PropDoor::MoveTo(DoorState state, float seconds) {
  if (!leaf) return;
  const bool opens = state == DoorState::Open;
  const Tween movement = doorCatetory == DoorCategory::Rotate
                             ? Tweens().LocalRotate(*leaf, opens ? openEulerAngles : closeEulerAngles, seconds)
                             : Tweens().LocalMove(*leaf, restPosition + (opens ? openPos : closePos), seconds);
  movement.OnComplete([door = Ref(this), state] {
    if (door) door->doorState = state;
  });
}
