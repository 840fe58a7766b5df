/*
 * Carries a shot from the trigger to its consequences. A press that passes the checks uses up the
 * budget, closes the gate of the rate of fire and sends a ray through the sight; what lies on it
 * becomes records, which feed panic, damage and the exploding bullet. The blow may land later than
 * the shot, with a film or at the end of a tracer, so it travels as a closure with its own copies.
 * Whom and what it struck stays in `lstHitInfo` for the queries. While sniping goes on,
 * `ShootCompleted` opens the gate again or starts the wait that `AdvanceGate` counts out.
 */
#include <algorithm>
#include <utility>

#include "engine/audio/AudioMixer.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "game/combat/BulletFlight.h"
#include "game/combat/IHitAble.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/GunBtnEnable.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/PlayerBulletExhaust.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/core/notifications/WeaponShootAnimation.h"
#include "game/effects/Burst.h"
#include "game/effects/EffectManager.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/PoolManager.h"
#include "game/npc/sceneprops/ScenePropCollider.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/weapons/BulletBomb.h"
#include "game/player/weapons/BulletPath.h"
#include "game/player/weapons/GunMuzzle.h"
#include "game/player/weapons/HitManager.h"
#include "game/player/weapons/ShotEcho.h"
#include "game/player/weapons/ShotEffects.h"
#include "game/player/weapons/WeaponController.h"

namespace {

// Also the length of the near-miss line when the bullet leaves no record.
constexpr float kReach = 500;

constexpr char kFlashEffect[] = "110";
constexpr char kSlowFlashEffect[] = "165";
constexpr float kFlashSeconds = 2;

constexpr char kBombEffect[] = "101";
constexpr float kBombScale = 0.5f;

// Null for anything but a person.
NpcController* VictimOf(const HitInfo& record) {
  // A cast of a null pointer gives null, so a record without a target needs no test of its own
  // here.
  const auto* const bone = dynamic_cast<NpcCollider*>(record.hitAble.Get());
  return bone ? bone->GetNpcCtrl() : nullptr;
}

// In a film one sees a window burst before whoever is behind it.
HitInfo SeenToStrike(HitInfo struck, const RayHit& first) {
  // `struck` is a copy: only the film is told of the glass, while the record that deals the damage
  // keeps its own point and collider.
  if (!first.object || first.object->tag != Tag_Glass) return struck;
  struck.point = first.point;
  struck.collider = first.collider;
  return struck;
}

}  // namespace

// ---- The trigger

void WeaponController::PullTrigger() {
  // `DoShoot` uses `playerCtrl` without testing it and knows nothing of pauses, so both are
  // settled here. A time scale of 0 refuses the press.
  const bool inHand = playerCtrl && playerCtrl->Occupation() == PlayerOccupation::Weapon;
  if (inHand && MissionCtrl::IsSniping() && Time().Scale() > 0) DoShoot();
}

void WeaponController::DoShoot(Action callback) {
  // Only the two resting states let a shot through: a press during a shot, a reload, a bolt cycle
  // or a movement of the scope is dropped, not queued. Such a press costs nothing, because the
  // budget is counted down after this line.
  if (!playerCtrl->IsAlive() || (state != State::Idle && state != State::Open) || !isAtkable) return;
  if (--BulletAmount <= 0) {
    EngineNotifications::RaisePlayerBulletExhaust();
    return;
  }

  shootCallback = std::move(callback);
  // The HUD lowers `CurBulletNum` inside this call, so the test below sees what is left after this
  // shot. With one round in the clip it reads 0 and a reload falls due; raised later, the shot
  // would be judged by the old count.
  EngineNotifications::RaiseShootEnter();
  if (CurBulletNum <= 0) {
    // From here `IsBusy` holds, so the zoom bar no longer moves the scope until the reload is
    // done. An empty clip takes precedence over the bolt: a bolt gun's last round leads to the
    // reload alone.
    waitReload = true;
  } else if (lsGun) {
    waitLS = true;
    EngineNotifications::RaiseGunBtnEnable(false);
  }
  isAtkable = false;

  const Camera& eye = *playerCtrl->playerCamera;
  const Vec2 offset = playerCtrl->sightCtrl ? playerCtrl->sightCtrl->GetShootOffset() : Vec2();
  LogicShoot(eye.ScreenPointToRay(eye.ScreenCenter() + offset), playerCtrl->shootMask);
  // Asked only after `LogicShoot`, because a film may have begun inside it. Without one the shot
  // is shown at once.
  if (EngineNotifications::IsKillShowNull()) return OnShoot();
  // After the kill camera the mission is over, and nobody works the bolt over the corpse.
  EngineNotifications::KillShow.Add(this, [this](bool isFilmed) {
    if (!isFilmed) OnShoot();
  });
}

void WeaponController::OnShoot() {
  ChangeState(State::Fire);
  EngineNotifications::RaiseWeaponShootAnimation();
  if (CameraPlayer* const view = playerCtrl->PlayerCameraCtrl()) view->StartRecoil();
  // The member is emptied before the call, so a callback that sets `shootCallback` anew does not
  // have it wiped afterwards.
  if (const Action callback = std::exchange(shootCallback, {})) callback();
}

void WeaponController::ShootCompleted() {
  // The next round brings a new gun. Until then he keeps his eye on whom he has defeated.
  if (!CurrentMode().rules.killCamEndsMission && !MissionCtrl::IsSniping()) {
    return EngineNotifications::RaiseGunBtnEnable(true);
  }
  if (CurBulletNum <= 0) {
    DoReload();
    // The gate may open at once, since the reload's own states refuse a shot until the gun is at
    // rest again. The same goes for the bolt cycle below, so neither waits for `atkInterval`.
    isAtkable = true;
  } else if (lsGun) {
    ChangeState(State::LS);
    isAtkable = true;
  } else {
    // Starts the wait; the gate stays shut until `AdvanceGate` has seen it through.
    atkTimer = 0;
    // `SetCross` does not act during Fire, so a bar that was lowered meanwhile is obeyed here.
    if (state == State::Open && !CheckOpenAgain()) PutDown();
  }
}

// Counts in whole frames and drops the excess: with an interval of 1 second and frames of 0.4, the
// sum goes 0.4, 0.8, 1.2 and the gate opens on the third. An interval of 0 opens it on the first
// call.
void WeaponController::AdvanceGate() {
  if (!atkTimer) return;
  *atkTimer += Time().Delta();
  if (*atkTimer < atkInterval) return;
  atkTimer.reset();
  isAtkable = true;
}

bool WeaponController::CheckBulletInfinity() const {
  if (CurrentMode().Buff(FightAdditionType::子弹无限) > 0) return true;
  const MissionCtrl* const mission = MissionCtrl::Current();
  // The card counts only where the mode's rules admit it, and needs a running mission; the buff
  // above needs neither.
  return CurrentMode().rules.ammoCardCounts && mission && mission->GetFightAdd(FightAdditionType::子弹无限);
}

// ---- The bullet

void WeaponController::LogicShoot(const Ray& ray, LayerMask mask) {
  const std::vector<RayHit> hits = CastBullet(ray, mask);
  // The records are complete before anything is dealt, so panic, film and damage all work from the
  // same list.
  Discharge(ray, hits, RecordHits(hits));
}

std::vector<RayHit> WeaponController::CastBullet(const Ray& ray, LayerMask mask) {
  std::vector<RayHit> hits;
  Physics().RayAll(ray, kReach, mask, hits);
  return hits;
}

void WeaponController::Discharge(const Ray& ray, const std::vector<RayHit>& hits, const HitInfos& records) {
  AudioManager::Instance().PlayGunShootAudio(IsMuffled() ? muffledAudioIndex : shootAudioIndex);
  if (!IsMuffled()) {
    Audio().MakeWay();
    EchoShot(*this, ray.origin);
  }
  // Stands before the test for hits, so a bullet that meets nothing still counts as a near miss.
  CreateNearMiss(ray, records);
  if (hits.empty()) return PlayShootEffect(ray, hits, *this);

  const Vec3 impact = hits.front().point;
  // The chance is drawn now, but the burst comes a frame later. By then the locals are gone, hence
  // the copies of point and records.
  if (CheckBulletBomb()) After(Wait::NextFrame(), [this, impact, records] { OnBulletRadiusDmg(impact, records); });
  CreatePanic(records);

  const MissionCtrl* const mission = MissionCtrl::Current();
  const Ref<CameraKill> film = mission ? mission->cameraKill : nullptr;
  // Looks for the first target that would give way to this blow; without one, `thing` stays null
  // and no film is offered.
  const auto struck = std::ranges::find_if(records, [](const std::shared_ptr<HitInfo>& record) {
    return record->hitAble && record->hitAble->GivesWay(*record);
  });
  const Ref<Collider> thing = struck == records.end() ? nullptr : (*struck)->collider;
  // May run long after this method has returned, so it owns all it needs and checks that the gun
  // still exists. If the film reports where the blow was seen, the first hit is moved there, but
  // only when that hit is the filmed thing itself and not, say, a pane in front of it.
  const auto strike = [gun = Ref(this), ray, records, hits, thing](std::optional<Vec3> seenAt) {
    if (gun) gun->CalculateDamage(records);
    std::vector<RayHit> seen = hits;
    if (seenAt && seen.front().collider == thing) seen.front().point = *seenAt;
    if (gun) PlayShootEffect(ray, seen, *gun);
  };
  // `struck` may be dereferenced because `thing` is tested first and is null when nothing was
  // found. From here `strike` goes one of three ways: to the film, straight through for a person,
  // or to the tracer as its callback.
  const bool isFilmed = thing && film && film->ShowConsequence(SeenToStrike(**struck, hits.front()), strike);
  // A person has a tracer of his own sent after the blow, and falls when that arrives.
  if (!isFilmed && IsOnPerson(hits.front())) {
    strike(std::nullopt);
  } else if (!isFilmed) {
    PoolManager::Instance().PlayFireLine(PoolManager::FireLineType::PlayerSniper, GetFireLineStartPos(), impact,
                                         [strike] { strike(std::nullopt); });
  }
  // `CreateMuzzleFire` asks about kill camera and slow motion when it runs, so it judges by the
  // frame after the shot.
  After(Wait::NextFrame(), [this] { CreateMuzzleFire(); });
}

WeaponController::HitInfos WeaponController::RecordHits(const std::vector<RayHit>& hits) const {
  HitInfos records;
  // Hits without a target get a record too: they do no damage, but their points serve
  // `CreatePanic` and `CreateNearMiss`.
  for (const auto [hit, target] : FollowBullet(hits, bulletPenetrate ? Penetration::Yes : Penetration::No)) {
    // A target is pushed the way the camera looks. Anything else is pushed away from the gun, by
    // the position of the object and not by the point of impact.
    const Vec3 direction = target ? playerCtrl->playerCamera->Object().Forward()
                                  : Normalize(Flat(hit->object->Position() - Object().Position()));
    const Blow blow{.damage = BulletDamage(),
                    .point = hit->point,
                    .collider = hit->collider,
                    .force = ConstsHelper::PlayerBulletForce,
                    .direction = direction,
                    .hitType = HitType::Bullet};
    records.push_back(HitManager::InitHitInfo(target, blow, hit->normal));
  }
  return records;
}

float WeaponController::BulletDamage() const { return weaponProperty.GetRealDamage(); }

// A record is listed before it is applied: the kill camera asks for it from inside the blow.
void WeaponController::CalculateDamage(const HitInfos& records) {
  if (records.empty()) return;
  lstHitInfo.clear();
  for (const std::shared_ptr<HitInfo>& record : records) {
    // Only records with a target are listed, so the queries below never meet a bare wall.
    if (!record->hitAble) continue;
    lstHitInfo.push_back(record);
    record->hitAble->OnHit(*record);
  }
}

// Fear has two sources, the gun and the point of impact. A muffler takes away only the first.
void WeaponController::CreatePanic(const HitInfos& records) const {
  MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !CurrentMode().rules.shotsFrighten) return;
  if (!IsMuffled()) {
    mission->CreatePanic(Object().Position(), playerCtrl->shotPanicRadius, playerCtrl->shotPanicLevel);
  }
  if (playerCtrl->bulletPanicAble && !records.empty()) {
    // A penetrating bullet frightens where its path ends, any other where it first struck: with
    // records at 50 and 80 metres, that is 80 and 50.
    const HitInfo& impact = bulletPenetrate ? *records.back() : *records.front();
    mission->CreatePanic(impact.point, playerCtrl->bulletPanicRaius, playerCtrl->bulletPanicLevel);
  }
}

void WeaponController::CreateNearMiss(const Ray& ray, const HitInfos& records) const {
  MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !CurrentMode().rules.shotsFrighten) return;
  const Vec3 end = records.empty() ? ray.origin + ray.direction * kReach : records.back()->point;
  mission->CreateNearMiss({ray.origin, end});
}

std::vector<NpcController*> WeaponController::LastVictims() const {
  std::vector<NpcController*> victims;
  for (const std::shared_ptr<HitInfo>& record : lstHitInfo) {
    NpcController* const victim = VictimOf(*record);
    // Death is read from the layer at the moment of asking, so the answer can change while a blow
    // is being dealt. Each record is judged alone: a victim with two records appears twice.
    if (victim && victim->Object().layer == Layer_Dead) victims.push_back(victim);
  }
  return victims;
}

std::shared_ptr<HitInfo> WeaponController::GetLastNpcHitInfo() const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const bool anybodyCounts = CurrentMode().rules.killCamFilmsAnybody;
  // Searches from the back, since later blows stand later in the list. Without a mission there are
  // no targets to be killed, and only a mode that films anybody can find one.
  const auto last = std::find_if(lstHitInfo.rbegin(), lstHitInfo.rend(), [&](const auto& record) {
    const NpcController* const victim = VictimOf(*record);
    return victim && (anybodyCounts || (mission && mission->CheckKillTarget(victim)));
  });
  return last == lstHitInfo.rend() ? nullptr : *last;
}

std::shared_ptr<HitInfo> WeaponController::GetLastPropHitInfo() const {
  const auto last = std::find_if(lstHitInfo.rbegin(), lstHitInfo.rend(), [](const auto& record) {
    return dynamic_cast<const ScenePropCollider*>(record->hitAble.Get()) != nullptr;
  });
  return last == lstHitInfo.rend() ? nullptr : *last;
}

Vec3 WeaponController::GetFireLineStartPos() const {
  // Goes by `mode` and not by `isOpen`: the start moves to the scope only once the picture has
  // switched to it.
  const Ref<SceneObject> start = mode == AimMode::Scope ? scopeBornPoint : bulletBornPoint;
  return start ? start->Position() : Object().Position();
}

void WeaponController::CreateMuzzleFire() {
  if (const GunMuzzle* const muzzle = !firePoint && muzzlePoint ? muzzlePoint->FindBelow<GunMuzzle>() : nullptr) {
    // Kept in `firePoint`, so later shots skip the search.
    firePoint = muzzle->fireEffectPoint;
  }
  if (!firePoint) return;
  const bool isSlowed = MissionCtrl::CurrentState() == MissionState::KillCam || KillMgr::IsSlowMotion();
  // In slow motion one would see the barrel kick away from under it.
  if (isSlowed) {
    // Tied to the barrel, the flash would take on its scale; the inverse cancels that. A scale of
    // 0.5 asks for 2, which comes out as 1.
    EffectManager::Instance().PlayEffect(kSlowFlashEffect, firePoint.Get(), Vec3::Zero, Vec3::Zero,
                                         1 / firePoint->Scale().x, kFlashSeconds);
  } else {
    EffectManager::Instance().PlayEffect(kFlashEffect, nullptr, firePoint->Position(), firePoint->Angles(), 1,
                                         kFlashSeconds);
  }
}

// ---- Exploding bullets

bool WeaponController::CheckBulletBomb() const {
  if (CurrentMode().Buff(FightAdditionType::子弹范围伤害) > 0) return true;
  // Capped at 100, so a larger sum of buffs means no more than certainty.
  const float percent = std::min(CurrentMode().Buff(FightAdditionType::狙击枪概率范围伤害), 100.0f);
  if (percent <= 0) return false;
  DebugUtil::Log("狙击枪范围伤害概率：{0}%", percent);
  // At 30 percent a draw of 29 explodes and a draw of 30 does not.
  return percent > static_cast<float>(Random().Range(0, 100));
}

void WeaponController::OnBulletRadiusDmg(Vec3 point, const HitInfos& directHits) {
  CreateBulletBombEffect(point);
  BulletBomb bomb{.point = point, .radius = bulletDmgRadius, .damage = [this] { return BulletDamage(); }};
  // Whoever was hit directly is put on the bomb's `spared` list. Records of other things add a
  // null there.
  for (const std::shared_ptr<HitInfo>& record : directHits) bomb.spared.push_back(VictimOf(*record));
  if (const MissionCtrl* const mission = MissionCtrl::Current()) bomb.Burst(*mission);
}

void WeaponController::CreateBulletBombEffect(Vec3 point) {
  PlayBurst(kBombEffect, point, kBombScale);
  AudioManager::Instance().PlaySound3D(GameSound::YoutongBomb, point);
}
