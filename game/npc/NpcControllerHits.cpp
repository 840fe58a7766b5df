// How a person takes a blow.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/physics/Collider.h"
#include "game/combat/HitInfo.h"
#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/AgentStatistics.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/BehaviorAbleNotKill.h"
#include "game/core/notifications/HitTargetShowAni.h"
#include "game/core/notifications/KillItemHurtNumAction.h"
#include "game/core/notifications/KillShow.h"
#include "game/npc/Face.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/PoolManager.h"
#include "game/npc/PositionMgr.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/progression/AgentStatisticsType.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// Takes a blow from its landing to its wounds, sounds and statistics. OnHit lowers curHp at once
// and then branches: SurviveHit frightens the victim, TakeLethalHit leads to OnDead. What a bullet
// shows waits for its tracer or for the KillShow notification, so health and looks can disagree
// for a while. The delayed steps therefore carry their own copy of the blow or its point.
constexpr float kPercent = 100;

void Grimace(const NpcController& person) {
  if (person.npcModelCtrl) person.npcModelCtrl->Object().FindOrAdd<Face>().Gasp();
}

// Who takes fright runs by a clip of his own; whoever doesn't bends under the blow, and so does a boss each time.
void ShowPain(const NpcController& person) {
  Grimace(person);
  const bool bends = person.affectedPanicLevel == PanicLevel::None || person.npcType == NpcType::Boss;
  // In a vehicle, or where levels time hits, only the face changes.
  if (bends && !person.CurVehicle() && !CurrentMode().rules.levelsTimeHits) {
    person.Object().FindOrAdd<Flinch>().Startle(person.Object().Position());
  }
}

}  // namespace

void NpcController::OnHit(const Blow& dealt) {
  // The dead are refused here too, so nobody dies twice.
  if (Ignores(dealt.hitType)) return;

  Blow blow = dealt;
  // From here on the blow carries the adjusted damage, which health, numbers on screen and
  // statistics share.
  blow.damage = DamageOf(dealt);
  const float oldHp = curHp;
  // Health stops at zero, but the blow keeps its full damage: 50 against 30 health leaves 0 and
  // still counts as 50.
  curHp = std::max(0.0f, oldHp - blow.damage);
  // Set before the branches below, because GoLimp and the choice of the bleeding part read it
  // during the death.
  curHitType = blow.hitType;
  CurHitPos = blow.hitPos;
  UpdateHpBar(oldHp);

  if (IsAlive()) {
    SurviveHit(blow);
  } else {
    TakeLethalHit(blow);
  }

  if (blow.hitType == HitType::Bullet || blow.hitType == HitType::RPG) {
    // Fractions are cut off, so 12.7 counts as 12.
    EngineNotifications::RaiseAgentStatistics(AgentStatisticsType::Damage, std::trunc(blow.damage));
    EngineNotifications::RaiseHitTargetAction();
  }
}

void NpcController::OnHit(const Blow& dealt, const DeathCallback& dieCallback) {
  const bool wasAlive = IsAlive();
  OnHit(dealt);
  // Compared with the state before, so a blow to a dead man doesn't report his death again. For a
  // bullet, the callback may run before OnDead, which waits for the tracer.
  if (wasAlive && !IsAlive() && dieCallback) dieCallback(*this);
}

void NpcController::Succumb(HitType type, HumanBone bone) {
  const SceneObject* const node = BoneNode(bone);
  // The damage is just the health left, but it takes the usual way through OnHit, so invincibility
  // and the limit for a boss still apply.
  OnHit({.damage = curHp,
         .point = (node ? *node : Object()).Position(),
         .collider = node ? node->Find<Collider>() : nullptr,
         .hitType = type});
}

bool NpcController::Ignores(HitType type) const {
  if (!IsAlive() || invincible2All || (invincible2Player && IsPlayerWeapon(type))) return true;

  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return false;
  const MissionState state = mission->CurMissionState();
  // Under this rule people can be hurt only while the state is Sniping; otherwise in every state
  // but KillCam and Pass. Without a mission neither limit applies.
  if (CurrentMode().rules.peopleHurtOnlyInPlay) return state != MissionState::Sniping;
  return state == MissionState::KillCam || state == MissionState::Pass;
}

float NpcController::DamageOf(const Blow& blow) const {
  float damage = blow.damage;
  if (blow.hitType == HitType::Bullet &&
      (blow.hitPos == HitPos::Head || CurrentMode().Buff(FightAdditionType::伤害必暴击) > 0)) {
    // A bonus of 50 turns 40 damage into 60, while a negative one counts as zero.
    damage *= 1 + std::max(0.0f, WeaponManager::GetHeadDamageBuff()) / kPercent;
  }
  const bool endsFall = blow.hitType == HitType::Drop && isDrop;
  const float most = maxHp * ConstsHelper::BOSS_HURT_MAX_PERCENT / kPercent;
  // The limit comes after the bonus, so a shot to the head can't exceed it. The landing that ends
  // a boss's fall is exempt.
  if (npcType == NpcType::Boss && !endsFall) damage = std::min(damage, most);
  return damage;
}

void NpcController::SurviveHit(const Blow& blow) {
  const auto takeFright = [this, blow] {
    EngineNotifications::RaiseBehaviorAbleNotKill();
    TryEffectedByPanic(PanicLevel::Level_3, Object().Position());
    ShowDamage(blow);
  };
  // A rocket has no tracer to wait for, so fright comes at once.
  if (blow.hitType == HitType::RPG) takeFright();
  if (blow.hitType == HitType::RPG || blow.hitType == HitType::BulletSpread) {
    NpcWounds::PlayImpact(NodeHitBy(blow).Position());
  }
  if (blow.hitType == HitType::Bullet) {
    AfterTracer(blow.point, [this, takeFright, point = blow.point] {
      takeFright();
      // Another blow may have killed him while the tracer flew. Fright comes first, since ShowPain
      // reads the panic level.
      if (IsAlive()) ShowPain(*this);
      NpcWounds::PlayImpact(point);
    });
  }
}

void NpcController::TakeLethalHit(const Blow& blow) {
  MissionCtrl* const mission = MissionCtrl::Current();
  if (blow.hitType != HitType::Bullet) {
    // Only a bullet has a flight to wait for; other deaths happen on the spot.
    OnDead(blow);
  } else if (mission && mission->CheckTarget(this) && mission->CurMissionState() != MissionState::Fail) {
    DieAtKillShow(blow);
  } else {
    DieWhenTracerArrives(blow);
  }

  if (npcModelCtrl) npcModelCtrl->ResetHighlight();
  // Done as soon as health is gone, even if he still stands until the bullet arrives.
  GameObjectUtil::SetLayer(Object(), Layer_Dead);
  if (mission) mission->RegisterBehaviorAbleDie(this);
  EngineNotifications::RaiseBehaviorAbleDie(this, blow.hitType);
}

void NpcController::DieAtKillShow(const Blow& blow) {
  EngineNotifications::KillShow.Add(this, [this, blow](bool killCam) {
    // Without a kill camera he dies like anyone else, when the tracer gets there. With one, no
    // tracer is played and he dies at once.
    if (!killCam) return DieWhenTracerArrives(blow);
    AudioManager::Instance().StopSound(GameSound::BulletFly);
    DieOfBullet(blow);
  });
}

void NpcController::DieWhenTracerArrives(const Blow& blow) {
  AfterTracer(blow.point, [this, blow] {
    if (!filmedFrom) NpcWounds::PlayImpact(blow.point);  // a film has its own, seen from near
    DieOfBullet(blow);
  });
}

void NpcController::DieOfBullet(const Blow& blow) {
  OnDead(blow);
  Grimace(*this);
  // A film paints its own on him, and not always just there.
  const bool isPainted = filmedFrom && KillMgr::CheckBloodEffect();
  if (!isPainted && npcModelCtrl && npcModelCtrl->curHitInfo) NpcWounds::PlayBulletHole(*npcModelCtrl->curHitInfo);
  AudioManager::Instance().PlaySound(GameSound::HitNpc);
}

void NpcController::AfterTracer(Vec3 point, std::function<void()> onArrival) {
  const std::optional<Vec3> muzzle = IPlayer::Current ? IPlayer::Current->Muzzle() : std::nullopt;
  // With no muzzle to draw from, the callback runs before this returns, so callers can't count on
  // a delay.
  if (!muzzle) return onArrival();

  PoolManager::Instance().PlayFireLine(PoolManager::FireLineType::PlayerSniper, *muzzle, point,
                                       [victim = Ref(this), onArrival = std::move(onArrival)] {
                                         // The callback holds a bare pointer to the victim, who
                                         // may be gone by the time the line arrives.
                                         if (victim) onArrival();
                                       });
}

SceneObject& NpcController::NodeHitBy(const Blow& blow) const {
  // Falls back from the struck collider to the spine, then to the person himself, so callers
  // always get a node.
  if (blow.collider) return blow.collider->Object();
  SceneObject* const chest = BoneNode(HumanBone::Spine);
  return chest ? *chest : Object();
}

void NpcController::ShowDamage(const Blow& blow) const {
  if (toolMan) return;
  EngineNotifications::RaiseKillItemHurtNumAction(ToInt(blow.damage), blow.hitPos == HitPos::Head,
                                                  PositionMgr::GetLocalPosHited(NodeHitBy(blow).Position()));
}
