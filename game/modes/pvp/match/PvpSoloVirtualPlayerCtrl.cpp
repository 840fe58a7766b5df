#include "game/modes/pvp/match/PvpSoloVirtualPlayerCtrl.h"

#include "engine/base/Random.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/KillShow.h"
#include "game/mission/MissionCtrl.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/npc/NpcWounds.h"
#include "game/player/PlayerController.h"

namespace {

constexpr float kAimSeconds = 2;
constexpr float kAimRotateSpeed = 1.5f;

}  // namespace

PvpSoloVirtualPlayerCtrl::PvpSoloVirtualPlayerCtrl()
    : PvpVirtualPlayerCtrl({.restAnims = {"102", "103"}, .strikeBackAnim = "103", .attackSeconds = 0.5f}) {}

void PvpSoloVirtualPlayerCtrl::Init(const Player& record, const PvpAIEntity& row, const BornPoint* limits) {
  Cast(record, row, PvpCamp::Enemy);
  Init();
  const float yaw = Repeat(Object().LocalAngles().y, 360);
  lookAround.minYaw = yaw - (limits ? limits->eulerAnglesLeft : BornPoint::kAllRound);
  lookAround.maxYaw = yaw + (limits ? limits->eulerAnglesRight : BornPoint::kAllRound);
}

void PvpSoloVirtualPlayerCtrl::OnHit(const Blow& dealt) {
  if (!IsAlive() || !MissionCtrl::IsSniping()) return;
  const Blow blow = Suffer(dealt);
  if (IsAlive()) {
    AfterTracer(blow.point, [point = blow.point] { NpcWounds::PlayImpact(point); });
    return Flinch();
  }
  glint->Clear();
  MissionCtrl::Current()->SetCurMissionState(MissionState::KillCam);
  EngineNotifications::KillShow.Add(this, [this, blow] {
    AudioManager::Instance().StopSound(GameSound::BulletFly);
    DieOfBullet(blow);
  });
}

void PvpSoloVirtualPlayerCtrl::OnDead(const Blow& blow) {
  PvpVirtualPlayerCtrl::OnDead(blow);
  DieCallback(blow.hitPos);
}

void PvpSoloVirtualPlayerCtrl::SeekTarget() {
  const PlayerController* const rival = MissionCtrl::Current()->PlayerCtrl();
  if (rival && rival->IsAlive()) killTarget = &rival->Object();
}

void PvpSoloVirtualPlayerCtrl::HitTarget() {
  if (auto* const rival = killTarget->Find<PlayerController>()) HitPlayer(*rival, HitType::Bullet);
}

void PvpSoloVirtualPlayerCtrl::OnSeek() {
  seekDuration = Random().Range(aiEntity.seekDurationMin, aiEntity.seekDurationMax);
  lookAround.Rest();
}

void PvpSoloVirtualPlayerCtrl::OnAim() { glint->Restart(); }

void PvpSoloVirtualPlayerCtrl::DoAim(float dt) {
  if (killTarget) RotateToTarget(killTarget->Position(), kAimRotateSpeed);
  if (HasSpent(dt, kAimSeconds)) ChangeState(StateID::Attack);
}

void PvpSoloVirtualPlayerCtrl::OnAttack() {
  glint->Stop();
  PvpVirtualPlayerCtrl::OnAttack();
}
