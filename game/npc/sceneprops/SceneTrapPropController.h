#pragma once

#include "game/npc/sceneprops/PropLinks.h"
#include "game/npc/sceneprops/ScenePropController.h"

class NpcController;
class Rigidbody;

// A thing that people trust their weight to. When it is shot away, all who are linked to it fall to their deaths: by
// the event `linkTrap`, which a climber throws by himself. Ladder and plank also fall, and answer `linkProp`. The
// others break, or fall whole if there is a force on them.
class SceneTrapPropController : public ScenePropController {
 public:
  enum class Type { 无, 竖梯, 井盖, 栏杆, 木板 };  // none, ladder, manhole cover, railing, plank: the rows from 300 on

  // Along the world's axes.
  Vec3 forceProp;    // newtons for one step
  Vec3 forceNpc;     // the direction in which people are thrown
  float spread = 0;  // degrees, from one of them to the next: or many would land in a heap

 protected:
  void Init() override;
  void DoLogic() override;
  void ShowTips() override;

 private:
  bool Falls() const { return type == Type::竖梯 || type == Type::木板; }
  void HandleNotifEvent(const MissionEvent& event);
  // It keeps the colliders of its whole shape, or it would fall through whatever it comes to lie on.
  void ShowSplit() const;
  static void ThrowOff(NpcController& npc, Vec3 direction, float force);

  Type type = Type::无;
  PropLinks trapRelateList;
  PropLinks triggerRelateList;
  Ref<Rigidbody> rigidbody;

  DESCRIBE(SceneTrapPropController, (ScenePropController), forceProp, forceNpc, spread)
};
