#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "game/npc/props/PropLoad.h"

class AudioClip;

// A load that drops straight down. It bursts if its model can, and only the legs of its victims are left to be seen, or
// their heads.
class PropDrop2 : public PropLoad {
 public:
  // So long it only slips before it falls: time for the player to work the bolt and have the scope up again.
  float slipSeconds = 0;
  std::shared_ptr<AudioClip> slipSound;
  bool leavesHeads = false;
  float thickness = 1;  // of those who lie under it: a low frame is to cover them
  bool splinters = true;
  bool isForetold = false;  // one sees the target under it before it comes down

  // A load that `isForetold` has slipped, and falls on him now.
  inline static Event<SceneObject&> LoomsOver;

  void OnLateFrame() override;

 protected:
  void ShowRing() override;
  void Release() override;
  HitType GetHitType() const override { return HitType::JZX; }
  void OnLanded() override;

 private:
  void Sink();
  void Bury(NpcController& victim) const;
  Vec3 SideTowards(Vec3 place) const;
  void Fall();

  DESCRIBE(PropDrop2, (PropLoad), slipSeconds, slipSound, leavesHeads, thickness, splinters, isForetold)
};

// A container on a crane.
class PropJZX : public PropDrop2 {};
