/*
 * Alternates a boss between idling and casting by one timer that both states share, and moves him
 * to another point after each cast. The state machine calls the On hooks, which reset the timer,
 * and the Do hooks, which count it up and ask for the next state.
 */
#include "game/npc/machine/BossTeleport.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr float kPuffSeconds = 2.5f;

}  // namespace

void BossTeleport::OnCreate() {
  NpcController::OnCreate();
  npcFSMMgr.emplace(*this);
}

void BossTeleport::OnFrame() {
  if (IsAlive()) DoLogic(Time().Delta());
}

void BossTeleport::Init() {
  InitHp();
  LoadModel();
  if (Collider* const own = Object().Find<Collider>()) Destroy(*own);
  if (npcModel) InitBody();
  InitAction();
  // Also records the point as the current one, so the first jump can't choose it.
  if (startPoint) UpdatePos(*startPoint);
}

void BossTeleport::InitAction() {
  // The machine must have been built by OnCreate when this runs. He may have died during the
  // frame, so that is checked again.
  After(Wait::NextFrame(), [this] {
    if (!IsAlive()) return;
    curAnimId.clear();
    npcFSMMgr->ChangeState(StateID::Idle);
  });
}

void BossTeleport::OnIdle() {
  timer = 0;
  ChangeAnim(idleAnimId);
}

void BossTeleport::DoIdle(float dt) {
  timer += dt;
  if (timer >= idleDuration) npcFSMMgr->ChangeState(StateID::Skill);
}

void BossTeleport::OnSkill() {
  timer = 0;
  ChangeAnim(skillAnimId);
}

void BossTeleport::DoSkill(float dt) {
  timer += dt;
  if (timer < skillDuration) return;
  // Puff reads his position when it is called, so one is played where he was and one where he
  // arrives. With no other point he stays without a puff and still returns to Idle.
  if (SceneObject* const point = GetNextPoint()) {
    Puff();
    UpdatePos(*point);
    Puff();
  }
  npcFSMMgr->ChangeState(StateID::Idle);
}

SceneObject* BossTeleport::GetNextPoint() const {
  // Works on a copy, since the authored list must keep the current point for later jumps.
  std::vector<Ref<SceneObject>> others = allPointList;
  std::erase_if(others, [this](const Ref<SceneObject>& point) { return !point || point == curPoint; });
  return others.empty() ? nullptr : others[Random().Index(others.size())].Get();
}

void BossTeleport::UpdatePos(SceneObject& point) {
  curPoint = &point;
  Object().SetPosition(point.Position());
}

void BossTeleport::Puff() const {
  if (puffEffectId.empty()) return;
  EffectManager::Instance().PlayEffect(puffEffectId, nullptr, Object().Position(), Vec3::Zero, 1, kPuffSeconds);
}
