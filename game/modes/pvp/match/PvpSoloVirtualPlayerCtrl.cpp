/*
 * Plays the opponent of a duel, whose states are driven from the match's frame. He searches from
 * cover, aims, lets off a hasty shot that strikes the player's cover, and then attacks. Shots that
 * miss come in through OnMiss and can cut his search or his aim short. A fatal hit is held back
 * until the kill has been shown, and then DieCallback tells the match. Init runs again for each
 * round and resets his wariness and the shots he has to waste.
 */
#include "game/modes/pvp/match/PvpSoloVirtualPlayerCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/base/Random.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/combat/BulletFlight.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/KillShow.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpRules.h"
#include "game/npc/NpcWounds.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/ShotEffects.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// What he bears, in bullets of the player's rifle in the body. His row asks for one that fits his rank.
constexpr float kLeastHealth = 1.6f;
constexpr float kMostHealth = 3.8f;
constexpr float kSurpriseCounts = 1.5f;  // times another hit in the body: below `kLeastHealth`, it doesn't end a round
constexpr float kAimSeconds = 2;
constexpr float kAimRotateSpeed = 5;  // he looks at the player before his first, hasty shot
constexpr float kHastyShotAt = 0.5f;  // seconds since he began to aim
constexpr float kSteadyFrom = 1.1f;
constexpr float kWideOfSight = 5;  // degrees
constexpr float kNarrowly = 1.5f;  // metres by which a bullet misses whom it makes duck
constexpr float kLastMetres = 4;   // of that shot's way, in which it meets the player's cover

}  // namespace

PvpSoloVirtualPlayerCtrl::PvpSoloVirtualPlayerCtrl() : PvpVirtualPlayerCtrl(/*attackSeconds=*/0.5f) {
  lookAround.alwaysHides = true;
}

void PvpSoloVirtualPlayerCtrl::Init(const Player& record, const PvpAIEntity& row, const BornPoint* limits) {
  Cast(record, row, PvpCamp::Enemy);
  Init();
  const PvpRules::Manner manner = PvpRules::MannerOf(row.level);
  // Level 4 gives 4 % 3 = 1, the quick manner, and level 3 gives 0, the patient one. The steady
  // manner keeps the shares as they are.
  if (manner == PvpRules::Manner::Quick) shareOfMoves = 1;
  if (manner == PvpRules::Manner::Patient) {
    shareOfMoves = 0;
    shareOfKneeling = 1;
  }
  const float yaw = Repeat(Object().LocalAngles().y, 360);
  lookAround.minYaw = yaw - (limits ? limits->eulerAnglesLeft : BornPoint::kAllRound);
  // The limits aren't wrapped at 360: facing 350 with 30 degrees to each side gives 320 to 380, so
  // the least stays below the most.
  lookAround.maxYaw = yaw + (limits ? limits->eulerAnglesRight : BornPoint::kAllRound);
  isNew = isUnwary = true;
  misses = PvpRules::MissesOf(row.level);
  if (const SceneObject* const next = NextCover()) Object().SetPosition(next->Position());
}

void PvpSoloVirtualPlayerCtrl::InitHp() {
  const float bullet = WeaponManager::Instance().GetCurWeaponProperty().GetRealDamage();
  // With a bullet of 100 his health lies between 160 and 380, whatever his row asks for. A
  // stronger rifle raises both bounds with it.
  curHp = maxHp = std::clamp(aiEntity.hp, kLeastHealth * bullet, kMostHealth * bullet);
}

void PvpSoloVirtualPlayerCtrl::OnHit(const Blow& dealt) {
  if (!IsAlive() || !MissionCtrl::IsSniping()) return;
  Blow blow = dealt;
  // The first hit uses up the surprise wherever it lands, but a hit in the head gets no extra
  // damage.
  if (std::exchange(isUnwary, false) && blow.hitPos != HitPos::Head) blow.damage *= kSurpriseCounts;
  blow = Suffer(blow);
  if (IsAlive()) {
    AfterTracer(blow.point, [point = blow.point] { NpcWounds::PlayImpact(point); });
    return Flinch();
  }
  MissionCtrl::Current()->SetCurMissionState(MissionState::KillCam);
  // He has no health left but doesn't fall yet: DieOfBullet, and with it the match's count, waits
  // for this notification.
  EngineNotifications::KillShow.Add(this, [this, blow] {
    AudioManager::Instance().StopSound(GameSound::BulletFly);
    DieOfBullet(blow);
  });
}

void PvpSoloVirtualPlayerCtrl::OnMiss(const BulletFlight& bullet) {
  const bool isClose = bullet.DistanceTo(Object().Position()) <= kNarrowly;
  const bool isAiming = CurState() == StateID::Aim || isUp;
  // In his search any shot alerts him. When he aims or is up, only one that passes within 1.5
  // metres does, and in other states he ignores it.
  if (CurState() != StateID::Seek && !(isAiming && isClose)) return;
  SeekTarget();
  if (!isClose) return ChangeState(StateID::Aim);
  glint->Stop();
  ChangeState(StateID::StrikeBack);
}

void PvpSoloVirtualPlayerCtrl::OnDead(const Blow& blow) {
  // The base goes first, so that the match hears of his death after the base has dealt with it.
  PvpVirtualPlayerCtrl::OnDead(blow);
  DieCallback(blow.hitPos);
}

void PvpSoloVirtualPlayerCtrl::SeekTarget() {
  const PlayerController* const rival = MissionCtrl::Current()->PlayerCtrl();
  if (rival && rival->IsAlive()) killTarget = &rival->Object();
}

void PvpSoloVirtualPlayerCtrl::HitTarget() {
  // On level 1 the first two attacks of a round strike the cover, and the third can hurt. The
  // hasty shot in DoAim uses up none of these.
  if (misses > 0) {
    --misses;
    return StrikeCover();
  }
  isUnwary = false;
  if (auto* const rival = killTarget->Find<PlayerController>()) HitPlayer(*rival, HitType::Bullet);
}

void PvpSoloVirtualPlayerCtrl::OnStrikeBack() {
  SeekTarget();
  ChangeCover();
}

bool PvpSoloVirtualPlayerCtrl::DaresToLook() const {
  // The patient one keeps down while the player's scope points within 5 degrees of him; the other
  // manners look out regardless.
  return PvpRules::MannerOf(aiEntity.level) != PvpRules::Manner::Patient || !IsBeforeScope(kWideOfSight);
}

void PvpSoloVirtualPlayerCtrl::Arrive() {
  // On the first arrival of a round he rises at once; later ones go the base's way.
  if (std::exchange(isNew, false)) {
    lookAround.Rise(*this);
  } else {
    PvpVirtualPlayerCtrl::Arrive();
  }
}

void PvpSoloVirtualPlayerCtrl::OnSeek() {
  seekDuration = Random().Range(aiEntity.seekDurationMin, aiEntity.seekDurationMax);
  lookAround.Rest(*this);
}

void PvpSoloVirtualPlayerCtrl::DoSeek(float dt) {
  if (lookAround.IsUp()) {
    Glint();
  } else {
    glint->Stop();
  }
  Seek(dt, StateID::Aim);
}

void PvpSoloVirtualPlayerCtrl::OnAim() {
  isHasty = true;
  kneels = false;
  Rise();
}

void PvpSoloVirtualPlayerCtrl::Rise() {
  PvpVirtualPlayerCtrl::Rise();
  Glint();
}

void PvpSoloVirtualPlayerCtrl::DoAim(float dt) {
  if (killTarget) RotateToTarget(killTarget->Position(), kAimRotateSpeed);
  // This call alone adds the frame's time; those below pass 0 and test the same clock. Thus the
  // hasty shot falls at 0.5 seconds, KeepAim starts at 1.1, and at 2 he attacks.
  if (HasSpent(dt, kAimSeconds)) return ChangeState(StateID::Attack);
  if (HasSpent(0, kHastyShotAt) && std::exchange(isHasty, false)) {
    Fire([self = Ref(this)] {
      // Asked again when the shot goes off, as he, his target or the round may be gone by then.
      if (self && self->killTarget && MissionCtrl::IsSniping()) self->StrikeCover();
    });
  }
  if (HasSpent(0, kSteadyFrom)) KeepAim();
}

void PvpSoloVirtualPlayerCtrl::StrikeCover() {
  const Vec3 belt = killTarget->Position();
  const Vec3 way = Normalize(belt - Object().Position());
  // Starts 4 metres short of the player on the line between them: from 30 metres away, the last 4
  // are searched, so that the shot strikes what is close before him and not something near the
  // shooter.
  const Ray shot{belt - way * kLastMetres, way};
  if (const auto hit = Physics().RayNearest(shot, kLastMetres, LayerMask::Of({Layer_Scene}))) {
    PlayShootEffect(shot, {&*hit, 1}, *this);
  }
  ShowAsAttacker();
}
