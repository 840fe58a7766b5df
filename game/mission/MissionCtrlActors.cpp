// The part of MissionCtrl that knows who is on stage.

#include <algorithm>

#include "game/core/DebugUtil.h"
#include "game/mission/BulletFlight.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/scenery/CityLife.h"
#include "game/npc/IVehicle.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/progression/TaskMgr.h"

namespace {

// Says whether it is new to the list.
template <class T>
bool AddOnce(std::vector<Ref<T>>& list, const std::type_identity_t<Ref<T>>& member) {
  // A null member counts as not new: it is neither stored nor reported. A second call with the
  // same member returns false and leaves the list alone.
  const bool isNew = member && std::ranges::find(list, member) == list.end();
  if (isNew) list.push_back(member);
  return isNew;
}

}  // namespace

// The controller set on the mission goes before the global one. The result can still be null, so
// callers test it as CheckPlayerPhoto does.
PlayerController* MissionCtrl::PlayerCtrl() const {
  return (playerCtrl ? playerCtrl : PlayerController::Instance).Get();
}

bool MissionCtrl::CheckPlayerPhoto() const { return PlayerCtrl() && PlayerCtrl()->fightMode == FightMode::Photo; }

void MissionCtrl::RegisterNpc(NpcController* npc) { AddOnce(AllNpcList, npc); }

// Leaves DieBehaviorAbleList as it is, the list by which RegisterBehaviorAbleDie knows a death
// that was already counted.
void MissionCtrl::RemoveNpc(NpcController* npc) {
  std::erase(AllNpcList, npc);
  std::erase(DieNpcList, npc);
}

void MissionCtrl::RegisterVehicle(const Ref<IVehicle>& vehicle) { AddOnce(AllVehicleList, vehicle); }

void MissionCtrl::RegisterProp(const Ref<PropBase>& prop) { AddOnce(AllPropList, prop); }

void MissionCtrl::RegisterBehaviorAbleArrived(IBehaviorAble* actor) { AddOnce(ArrivedBehaviorAbleList, actor); }

void MissionCtrl::RegisterBehaviorAbleDie(IBehaviorAble* actor) {
  // A repeated report stops here, so one actor adds at most one entry to DieNpcList and one kill.
  if (!AddOnce(DieBehaviorAbleList, actor)) return;
  if (NpcController* const npc = dynamic_cast<NpcController*>(actor)) {
    DieNpcList.push_back(npc);
    // Traffic rolls on behind the picture of a loss.
    if (curMissionState != MissionState::Fail) CountKill(*npc);
  }
}

void MissionCtrl::CountKill(const NpcController& npc) {
  // The environment is asked first, so such a death is a prop kill even when CurHitPos is Head.
  // Either way MissionKillAdd follows as well.
  if (IsEnvironmental(npc.CurHitType())) {
    PropKillAdd();
  } else if (npc.CurHitType() == HitType::Bullet && npc.CurHitPos == HitPos::Head) {
    HeadKillAdd();
    TaskMgr::Instance().RegisterTask(TaskType::爆头, 1);
  }
  MissionKillAdd();
  TaskMgr::Instance().RegisterTask(TaskType::击杀, 1);
}

IVehicle* MissionCtrl::GetVehicle(const NpcController& npc) const {
  for (const Ref<IVehicle>& vehicle : AllVehicleList) {
    // The first match in order of registration wins.
    if (vehicle && vehicle->Carries(npc.Object())) return vehicle.Get();
  }
  return nullptr;
}

void MissionCtrl::CreateNearMiss(const BulletFlight& bullet) {
  // Walks a copy, because an NPC that is registered or removed during a reaction would otherwise
  // invalidate the loop's iterators.
  for (const Ref<NpcController>& npc : std::vector(AllNpcList)) {
    if (!npc || !npc->toolMan || !npc->invincible2Player) continue;
    const Vec3 feet = npc->Object().Position();
    if (bullet.DistanceTo(feet) > BulletFlight::kArmsLength) continue;
    npc->TryEffectedByPanic(PanicLevel::Level_3, bullet.NearestTo(feet));
  }
  if (CityLife::Instance) CityLife::Instance->TakeFright(bullet);
}

void MissionCtrl::CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source) {
  if (radius <= 0 || level == PanicLevel::None) return;
  DebugUtil::Log("恐慌源：{0} 恐慌范围：{1} 恐慌等级：{2}", position, radius, level);
  for (const Ref<NpcController>& npc : std::vector(AllNpcList)) {
    if (!npc || &npc->Object() == source || !npc->IsAlive()) continue;
    // The edge belongs to the circle: with a radius of 5, an NPC at a distance of 5 reacts and one
    // at 5.1 does not.
    if (Distance(npc->Object().Position(), position) <= radius) npc->TryEffectedByPanic(level, position);
  }
  // A blast, if it is anything that the city minds.
  if (level == PanicLevel::Level_3 && CityLife::Instance) CityLife::Instance->TakeFright({position, position});
}
