/*
 * Moves a climber towards his goal in a straight line, and tells the prop through mission events
 * when he gets on and off.
 */
#include "game/npc/actions/Climb.h"

#include "engine/base/Clock.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"

bool Climb::Prepare() {
  if (!Movement::Prepare()) return false;
  if (Route().waypoints.empty()) return Refuse("Climb Waypoints null!");
  if (!Prop()) DebugUtil::LogWarning("Climb Prop null!=>{0}", behaviorAble->Name());
  // Comes after the checks, so a refused climb never links. Without a prop the climb still runs,
  // and `LinkToProp` does nothing.
  LinkToProp(Link::On);
  if (npcCtrl) npcCtrl->SetShadowVisable(false);
  return true;
}

void Climb::LogicMove() {
  const Vec3 target = Goal().Position();
  if (behaviorAble->ReachTarget(Nearness::InHeight, target)) {
    ArriveAtGoal();
  } else {
    SceneObject& body = behaviorAble->CurTransform();
    // `MoveTowards` stops at the target, so a long frame can't carry him past it.
    body.SetPosition(MoveTowards(body.Position(), target, Speed() * Time().Delta()));
  }
}

void Climb::DoComplete() {
  Movement::DoComplete();
  LinkToProp(Link::Off);
}

void Climb::LinkToProp(Link link) {
  if (!npcCtrl || !Prop()) return;
  EventsManager::Instance().ThrowEvent(MissionEventType::陷阱类道具关联, &Object(), Prop().Get(),
                                       {link == Link::On ? "1" : "0"});
}
