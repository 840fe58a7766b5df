#pragma once

#include "game/npc/sceneprops/ScenePropController.h"

class NpcCollider;
class NpcController;
class Rigidbody;

// A flowerpot, billboard or air conditioner on a ledge. It tumbles down along a fixed curve, and crushes each person
// whom it meets. When it touches ground or building its model stays there, while the object ends the curve alone.
class SceneDropPropController : public ScenePropController {
 public:
  enum class Type { 花盆, 广告牌, 空调 };  // flowerpot, billboard, air conditioner: the rows from 100 on
  enum class State { Ready, Dropping, Collide, End };

  float damage = 100;     // 0 is harmless, and anything else kills
  float dropOffsetX = 1;  // from the ledge to where it lands, along the world's axes
  float dropOffsetZ = 1;
  float dropHeight = 0;  // of that place, in the world
  float dropTime = 1;
  float rotateSpeed = 200;  // degrees a second
  float reboundForce = 0;   // metres a second, at which it bounces off the first person
  Vec3 reboundDir;

  void OnFrame() override;
  void OnContact(Collider& other) override;
  // At a cut: a billboard that still bounces about lies flat on the ground.
  void SettleDown();

 protected:
  void Init() override;
  void DoLogic() override;
  void ShowTips() override;

 private:
  void Crush(NpcCollider& bone);
  void FallAlong();
  void Land();
  void LetGo();
  void ChangeState(State newState);

  Type type = Type::花盆;
  State state = State::Ready;
  Vec3 startPos;
  Vec3 endPos;
  float tumbled = 0;  // degrees
  bool fallsAlong = false;
  Ref<Rigidbody> body;  // of the model
  std::vector<Ref<NpcController>> hitedList;

  DESCRIBE(SceneDropPropController, (ScenePropController), damage, dropOffsetX, dropOffsetZ, dropHeight, dropTime,
           rotateSpeed, reboundForce, reboundDir)
};
