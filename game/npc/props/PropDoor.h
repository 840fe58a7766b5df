#pragma once

#include "engine/base/Enum.h"
#include "game/npc/props/PropBase.h"

// Opens or closes at every switch event, and without `shieldPlayer` at every shot too; it is never used up. The poses
// are those of a node "door", or else of the whole model. The model brings that node, or the level, with whatever and
// whoever is to move along.
class PropDoor : public PropBase {
 public:
  NAMED_MEMBER_ENUM(DoorCategory, Rotate, Translate);
  NAMED_MEMBER_ENUM(DoorState, Open, Close);

  DoorCategory doorCatetory = DoorCategory::Rotate;
  DoorState doorState = DoorState::Close;  // changes when a movement has ended
  Vec3 closeEulerAngles;
  Vec3 openEulerAngles;
  Vec3 closePos;
  Vec3 openPos;
  float duration = 2;

  // Shots would set most doors against their cues.
  PropDoor() { shieldPlayer = true; }

  void OnCreate() override;
  void Trigger() override;

 protected:
  bool Pulses() const override { return false; }
  void NotifEventCallback(const MissionEvent& event) override;

 private:
  void MoveTo(DoorState state, float seconds);

  Ref<SceneObject> leaf;
  Vec3 restPosition;

  DESCRIBE(PropDoor, (PropBase), doorCatetory, doorState, closeEulerAngles, openEulerAngles, closePos, openPos,
           duration)
};
