/*
 * Runs the player through a mission: it equips him, measures the distance to what he aims at,
 * applies cards and takes blows. OnCreate fills his hit points and puts a weapon in his hands;
 * OnStart adds the Gps and begins to listen for cards. A card leads back into the same equipping
 * code, or raises his hit points. Blows pass through the card that lowers damage, and the last one
 * makes him fall and fails the mission. Other systems learn of these changes through
 * EngineNotifications.
 */
#include "game/player/PlayerController.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/combat/Blow.h"
#include "game/combat/MissionCtrl.h"
#include "game/combat/MissionFailType.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/Layers.h"
#include "game/core/ScreenShotHelper.h"
#include "game/core/notifications/CardUsed.h"
#include "game/core/notifications/MissionFail.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/core/notifications/WeaponChanged.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/effects/EffectManager.h"
#include "game/player/FallDown.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/Gps.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/weapons/BulletPath.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr LayerMask kShootMask = LayerMask::Of({Layer_Npc, Layer_Prop, Layer_Vehicle, Layer_Scene, Layer_Missile});
constexpr float kRangeFinderReach = 1000;
// Sent to the reticle in place of a distance; a real hit can't be negative.
constexpr float kNothingInRange = -1;
// Even the strongest card lets one hundredth of the damage through.
constexpr float kLeastShareOfDamage = 0.01f;

// Null outside a mission as well as without such a card, so callers need a single check.
const FightAddition* EquippedCard(FightAdditionType type) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission ? mission->GetFightAdd(type) : nullptr;
}

// From the kill camera onwards the mission counts as won, and OnHit ignores blows.
bool HasWon() {
  const MissionState state = MissionCtrl::CurrentState();
  return state == MissionState::KillCam || state == MissionState::DeathCam || state == MissionState::Pass;
}

// Only blows of type Npc are softened. A card of 30 turns 50 damage into 35; one of 120 would make
// the factor negative, so the floor leaves 0.5.
float DamageAfterCard(const Blow& blow) {
  const FightAddition* const card = EquippedCard(FightAdditionType::敌人伤害降低);
  if (blow.hitType != HitType::Npc || !card || card->value <= 0) return blow.damage;
  DebugUtil::Log("敌人伤害降低{0}%", card->value);
  return blow.damage * std::max(kLeastShareOfDamage, 1 - card->value / 100);
}

// Null if the template can't be cloned or holds no T. The clone stays below the parent either way.
template <class T>
T* ClonePart(std::string_view path, SceneObject& parent) {
  SceneObject* const part = CloneTemplate(path, &parent);
  return part ? part->Find<T>() : nullptr;
}

}  // namespace

// ---- Set-up

void PlayerController::OnCreate() {
  // Both are set before any weapon is made, so its Init can already find the player through them.
  Instance = this;
  IPlayer::Current = this;
  InitHp();
  InitShield();
  shootMask = kShootMask;
  if (!specialCamera) specialCamera = ClonePart<Camera>("Prefabs/SpecialCamera", Object());
  // The weapon's Init runs while sightCtrl may still be null, because a missing reticle is cloned
  // only afterwards.
  LoadWeapon();
  if (!sightCtrl) sightCtrl = ClonePart<SightCtrl>("Prefabs/SightCtrl", Object());
}

void PlayerController::OnStart() {
  // The Gps hangs below the camera and so moves with it. The camera must be present here.
  if (!m_Gps) m_Gps = ClonePart<Gps>("Prefabs/Gps", playerCamera->Object());
  if (m_Gps) m_Gps->Init(*this);
  EngineNotifications::CardUsed.Add(this, &PlayerController::CardUsedCallback);
}

CameraPlayer* PlayerController::PlayerCameraCtrl() const {
  return playerCamera ? playerCamera->Object().Find<CameraPlayer>() : nullptr;
}

CameraWeapon* PlayerController::WeaponCameraCtrl() const {
  return weaponCamera ? weaponCamera->Object().Find<CameraWeapon>() : CameraWeapon::Instance.Get();
}

// Speech bubbles are meant for the player, and no film sees them.
std::shared_ptr<Texture> PlayerController::CaptureCamera() const {
  if (!playerCamera) return nullptr;
  EffectManager::Instance().ShowBubbles(false);
  const auto picture =
      ScreenShotHelper::Capture(playerCamera.Get(), playerCamera->PixelWidth(), playerCamera->PixelHeight());
  EffectManager::Instance().ShowBubbles(true);
  return picture;
}

void PlayerController::Occupy(PlayerOccupation newOccupation) {
  // The new value is stored before the event is raised, so a listener that asks Occupation() gets
  // the new one. Repeating the current occupation raises nothing.
  if (std::exchange(occupation, newOccupation) != newOccupation) occupationChanged(occupation);
}

// Depends on how far the place is from the camera, not on its direction. Without a camera the
// answer is 0.
float PlayerController::HeightOfView(Vec3 place) const {
  const CameraPlayer* const view = PlayerCameraCtrl();
  return view ? view->HeightAt(Distance(view->Object().Position(), place)) : 0;
}

bool PlayerController::LooksThroughScope() const {
  const CameraPlayer* const view = PlayerCameraCtrl();
  return view && view->IsLive() && weaponCtrl && weaponCtrl->Mode() == AimMode::Scope;
}

// ---- The gun

std::optional<Vec3> PlayerController::Muzzle() const {
  return weaponCtrl ? std::optional(weaponCtrl->GetFireLineStartPos()) : std::nullopt;
}

// On a photo mission he carries the camera. Otherwise he gets his own gun once level 3 of chapter
// 1 is passed, and until then the guide weapon at its highest level.
void PlayerController::LoadWeapon() {
  WeaponManager& weapons = WeaponManager::Instance();
  if (fightMode == FightMode::Photo) {
    Equip(weapons.InitWeaponData(ConstsHelper::PHOTOGRAPH_CAMERA_ID, WeaponData::kMaxLevel));
  } else if (CampaignRoute::IsPassed(1, kLastLevelWithLentRifle)) {
    // A copy, so that replacing values in the mission's WeaponData leaves the manager's object as
    // it was. curWeaponData must be set by then.
    Equip(std::make_shared<WeaponData>(*weapons.curWeaponData));
  } else {
    Equip(weapons.InitWeaponData(ConstsHelper::GUIDE_WEAPONID, WeaponData::kMaxLevel));
  }
}

// Everything that can fail is checked before the old weapon is destroyed, so after false he still
// holds what he held.
bool PlayerController::Equip(std::shared_ptr<WeaponData> data) {
  if (!data || !weaponContainer) return false;
  const SceneObject* const model = WeaponManager::GetWeaponPrefab(data->weaponEntity->id, WeaponDisplayPos::Game);
  const WeaponController* const original = model ? model->Find<WeaponController>() : nullptr;
  if (!original) return false;

  weaponContainer->DestroyChildren();
  // The container goes back to a neutral pose and scale, so that nothing left over from the
  // previous weapon shifts the new one.
  weaponContainer->SetLocalPose(Vec3::Zero, Quat());
  weaponContainer->SetLocalScale(Vec3::One);
  weaponCtrl = &Clone(*original, weaponContainer.Get());
  weaponCtrl->Init(*this, std::move(data));
  return true;
}

// The notification goes out after the swap, so listeners find the new weapon in weaponCtrl. A
// failed swap raises nothing.
bool PlayerController::ChangeWeapon(std::shared_ptr<WeaponData> data) {
  if (!Equip(std::move(data))) return false;
  EngineNotifications::RaiseWeaponChanged();
  if (MissionCtrl::IsSniping()) weaponCtrl->Ready2Idle();
  return true;
}

// Without a weapon, or before it has its data, he counts as a sniper.
WeaponType PlayerController::GetWeaponType() const {
  return weaponCtrl && weaponCtrl->weaponData ? weaponCtrl->weaponData->WeaponTypeGet() : WeaponType::Sniper;
}

void PlayerController::OnFrame() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  // The ray is cast each frame, but only in missions that use ballistics.
  if (mission && mission->UseBallistics) ComputeDistance();
}

void PlayerController::ComputeDistance() {
  if (!sightCtrl) return;
  const SceneObject& eye = playerCamera->Object();
  const std::optional<RayHit> hit = Physics().RayNearest({eye.Position(), eye.Forward()}, kRangeFinderReach, shootMask);
  // His own rocket in flight would read as a very near target, so a ray that meets it leaves the
  // last distance standing. A miss within 1000 is reported as -1.
  if (!hit || !IsPlayersRocket(*hit)) sightCtrl->SetCurrentDistance(hit ? hit->distance : kNothingInRange);
}

// ---- Cards

void PlayerController::CardUsedCallback() {
  TryWeaponTrial();
  TryUpdateHp();
}

void PlayerController::TryWeaponTrial() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (const WeaponTrial* const trial = mission ? mission->GetWeaponTrial() : nullptr) {
    // The trial weapon goes through ChangeWeapon, so the change is announced like any other.
    ChangeWeapon(WeaponManager::Instance().InitWeaponData(ToText(trial->id), trial->level));
  }
}

// Raises the maximum and also heals him fully: at 40 of 100, a card of 20 gives 120 of 120.
void PlayerController::TryUpdateHp() {
  const FightAddition* const card = EquippedCard(FightAdditionType::自身血量提升);
  if (!card) return;
  maxHp *= 1 + card->value / 100;
  curHp = maxHp;
  DebugUtil::Log("自身血量提升{0}%", card->value);
}

// ---- Hit points

std::string PlayerController::HpPercentString() const { return Format("{0}/{1}", CeilToInt(curHp), maxHp); }

// Relative to the maximum, while CheckHpError compares with a fixed number of hit points.
bool PlayerController::CheckHpWarn() const { return curHp <= maxHp * ConstsHelper::AGENT_HP_WARN_PERCENT / 100; }

bool PlayerController::CheckHpError() const { return curHp <= ConstsHelper::AGENT_HP_ERROR; }

// With 37 of 100 left he has lost 6.3 tenths, which gives 6.
int PlayerController::GetRageRatio() const { return ToInt((maxHp - curHp) * 10 / maxHp); }

void PlayerController::OnHit(const Blow& blow) {
  // Ignoring blows at zero keeps his death, and with it the failed mission, from being raised
  // again by later bullets.
  if (blow.hitType == HitType::None || blow.hitPos == HitPos::None || curHp <= 0 || HasWon()) return;
  curHp = std::max(0.0f, curHp - DamageAfterCard(blow));
  if (curHp > 0) {
    OnHurt();
  } else {
    AudioManager::Instance().PlaySound(GameSound::PlayerDie);
    // He falls before the failure is announced, so listeners to MissionFail find him already down.
    // PlayerInjured comes last, for the deadly blow as for the others, when curHp is final.
    FallDown(*this, blow);
    EngineNotifications::RaiseMissionFail(MissionFailType::玩家死亡);
  }
  EngineNotifications::RaisePlayerInjured();
}
