#pragma once

#include <string>
#include <vector>

#include "game/npc/NpcController.h"

// A boss who stands, casts his spell and is somewhere else, round and round until he is dead. He is not among the
// mission's people: no blast or gas reaches him, and his bar comes with the first hit.
class BossTeleport : public NpcController {
 public:
  Ref<SceneObject> startPoint;  // without one he begins where he stands
  std::vector<Ref<SceneObject>> allPointList;
  float idleDuration = 3;
  float skillDuration = 3;
  std::string idleAnimId = "103";
  std::string skillAnimId = "116";
  std::string puffEffectId;  // of the Effect table: where he goes, and where he comes

  void OnCreate() override;
  void OnFrame() override;

  void OnIdle() override;
  void DoIdle(float dt) override;
  void OnSkill() override;
  void DoSkill(float dt) override;

 protected:
  void Init() override;
  void InitAction() override;

 private:
  // Any point but the one that he stands on; null when there is none.
  SceneObject* GetNextPoint() const;
  void UpdatePos(SceneObject& point);
  void Puff() const;

  Ref<SceneObject> curPoint;
  float timer = 0;  // seconds in the present state

  DESCRIBE(BossTeleport, (NpcController), startPoint, allPointList, idleDuration, skillDuration, idleAnimId,
           skillAnimId, puffEffectId)
};
