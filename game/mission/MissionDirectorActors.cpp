// The part of MissionDirector that answers those on stage.

#include <algorithm>

#include "game/combat/BulletFlight.h"
#include "game/core/DebugUtil.h"
#include "game/mission/MissionDirector.h"
#include "game/mission/scenery/CityLife.h"
#include "game/mission/scenery/Skittish.h"
#include "game/npc/NpcController.h"
#include "game/npc/Startled.h"
#include "game/player/PlayerController.h"
#include "game/progression/TaskMgr.h"

PlayerController* MissionDirector::PlayerCtrl() const {
  return (playerCtrl ? playerCtrl : PlayerController::Instance).Get();
}

bool MissionDirector::CheckPlayerPhoto() const { return PlayerCtrl() && PlayerCtrl()->fightMode == FightMode::Photo; }

void MissionDirector::RegisterBehaviorAbleDie(IBehaviorAble* actor) {
  // Null and repeated actors end here, before a list or a counter is touched, so a death counts
  // once.
  if (!actor || std::ranges::count(DieBehaviorAbleList, Ref(actor)) > 0) return;
  DieBehaviorAbleList.emplace_back(actor);
  // Actors of other kinds are listed as dead but add no kill.
  if (NpcController* const npc = dynamic_cast<NpcController*>(actor)) {
    DieNpcList.emplace_back(npc);
    // Traffic rolls on behind the picture of a loss.
    if (CurMissionState() != MissionState::Fail) CountKill(*npc);
  }
}

void MissionDirector::CountKill(const NpcController& npc) {
  if (IsEnvironmental(npc.CurHitType())) {
    PropKillAdd();
  } else if (npc.CurHitType() == HitType::Bullet && npc.CurHitPos == HitPos::Head) {
    HeadKillAdd();
    TaskMgr::Instance().RegisterTask(TaskType::爆头, 1);
  }
  // Comes on top of the branches above: a head shot counted there raises HeadKillNum and
  // MissionKillNum by one each, unless the mode overrides the counters.
  MissionKillAdd();
  TaskMgr::Instance().RegisterTask(TaskType::击杀, 1);
}

void MissionDirector::CreateNearMiss(const BulletFlight& bullet) {
  constexpr float kStartlingMetres = 9;
  // The copy keeps the loop valid if a startled NPC changes AllNpcList.
  for (const Ref<NpcController>& npc : std::vector(AllNpcList)) {
    if (!npc) continue;
    const Vec3 feet = npc->Object().Position();
    const float distance = bullet.DistanceTo(feet);
    // Two ranges apply. An NPC nearer than 9 is struck, even one that the next line passes over,
    // while panic needs both flags and arm's length. Strike gets the end of the flight, panic the
    // point nearest to the NPC.
    if (distance < kStartlingMetres) Startled::Strike(*npc, bullet.to);
    if (!npc->toolMan || !npc->invincible2Player || distance > BulletFlight::kArmsLength) continue;
    npc->TryEffectedByPanic(PanicLevel::Level_3, bullet.NearestTo(feet));
  }
  // Told once per bullet, even if no NPC was near.
  Skittish::Alarmed(bullet);
  if (CityLife::Instance) CityLife::Instance->TakeFright(bullet);
}

void MissionDirector::CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source) {
  if (radius <= 0 || level == PanicLevel::None) return;
  DebugUtil::Log("恐慌源：{0} 恐慌范围：{1} 恐慌等级：{2}", position, radius, level);
  for (const Ref<NpcController>& npc : std::vector(AllNpcList)) {
    if (!npc || &npc->Object() == source || !npc->IsAlive()) continue;
    if (Distance(npc->Object().Position(), position) > radius) continue;
    npc->TryEffectedByPanic(level, position);
    // Panic of a lower level affects the NPC without alarming it; from Level_2 on both happen, in
    // this order.
    if (level >= PanicLevel::Level_2) Startled::Alarm(*npc, position);
  }
  // A blast, if it is anything that the city minds.
  if (level == PanicLevel::Level_3 && CityLife::Instance) CityLife::Instance->TakeFright({position, position});
}

// Null while there is no CityLife, so callers must test it.
const SceneObject* MissionDirector::CityAround() const {
  return CityLife::Instance ? &CityLife::Instance->Object() : nullptr;
}
