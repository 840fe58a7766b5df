#include "game/npc/NpcPropController.h"

#include <algorithm>
#include <utility>

#include "engine/audio/AudioClip.h"
#include "engine/base/Random.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/combat/IPlayer.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/ClearUnloadedProp.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/effects/EffectManager.h"
#include "game/effects/rockets/MissileSetting.h"
#include "game/npc/DiePosture.h"
#include "game/npc/FallClip.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropManager.h"
#include "game/npc/NpcShot.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// How a shot looks and sounds from afar.
struct Report {
  const char* flash;
  float flashSeconds;
  GameSound sound;
  float volume;
  int silentOneIn;  // so that a burst doesn't drone; 0: always heard
};

constexpr Report kRifleReport{"129", 0.15f, GameSound::RifleShoot, 0.3f, 3};
constexpr Report kPistolReport{"129", 0.15f, GameSound::PistolShoot, 0.4f, 0};
constexpr Report kSniperReport{"122", 0.2f, GameSound::SniperShoot, 1, 0};

// Where it must give the shooter away to the naked eye, but not blind who stands beside him.
constexpr float kMostFlashInMatches = 3;
constexpr float kMetresOfPlainFlash = 12;

constexpr char kLaunchSound[] = "Audios/Gun/rocket_3d";
constexpr float kMissileScale = 2.5f;

constexpr float kDestroyInterval = 3;  // seconds

// How a dropped thing's toss is turned. It would fly through him if it didn't go forwards, lie under him if it didn't
// go aside, and stay at his shoulder while his arms sink if it didn't go down. But it would come to rest on top of a
// cover that he aimed over.
const Quat kAheadAndAside = Quat::Euler(-110, 125, 0);
const Quat kFromRaisedHand = Quat::Euler(-110, -92, 0);  // to the hand's side, or it would pass through his face
const Quat kBackAndAside = Quat::Euler(-24, -35, 0);
constexpr float kForceFromCover = 1.7f;  // or a long gun would balance on it
constexpr float kForceOfLongGun = 1.7f;  // or he would fall through it
constexpr float kForceBesideHead = 2.2f;
constexpr float kForceUnderXRay = 4.8f;  // his arm has sunk by the end of it, and it would hang over his head

bool IsBehindCover(const SceneObject& person) {
  constexpr Vec3 kBelt{0, 0.8f, 0};
  constexpr float kReachOfGun = 1.2f;  // metres
  return Physics()
      .RayNearest({person.Position() + kBelt, person.Forward()}, kReachOfGun, LayerMask::Of({Layer_Scene}))
      .has_value();
}

// The hand that holds things is the right one.
bool IsBesideHead(const SceneObject& thing, const NpcModelController& holder) {
  const SceneObject* const head = holder.npcCtrl ? holder.npcCtrl->animator->Bone(HumanBone::Head) : nullptr;
  constexpr float kNeck = 0.15f;  // metres
  return head && thing.Position().y > head->Position().y - kNeck;
}

bool IsUnderXRay(const NpcModelController& holder) {
  const HumanSkeleton* const bones = holder.npcCtrl ? holder.npcCtrl->humanSkeleton.Get() : nullptr;
  return bones && bones->hitArea != HitArea::None;
}

// As one kneels over an open case.
bool BendsOver(const SceneObject& thing, const NpcController& person) {
  constexpr float kNear = 0.6f;  // metres from his head
  return Distance(thing.Position(), person.animator->Bone(HumanBone::Head)->Position()) < kNear;
}

// From a raised hand it would come down between him and his film's lens, and over what he bends he would fall with his
// face. Once the X-ray is over, it lies there.
bool WouldHideHim(const SceneObject& thing, const NpcModelController& holder) {
  constexpr float kTurnedToLens = 0.5f;
  const NpcController* const person = holder.npcCtrl.Get();
  if (!person || !person->filmedFrom || !IsUnderXRay(holder)) return false;
  if (!IsBesideHead(thing, holder)) return BendsOver(thing, *person);
  const Vec3 toLens = Normalize(Flat(*person->filmedFrom - holder.Object().Position()));
  return Dot(toLens, holder.Object().Right()) > kTurnedToLens;
}

// The X-ray hides it meanwhile, and leaves it on the ground.
bool LiesAfterXRay(SceneObject& thing, const NpcModelController& holder) {
  const NpcController& person = *holder.npcCtrl;
  const Ref<IPlayer> player = IPlayer::Current;
  if (!player || person.CurVehicle()) return false;
  const Vec3 own = FallClip::WayOfLying(*person.animator, person.dieAnimXRay);
  if (own != Vec3::Zero) return LetLieBehind(thing, Normalize(Flat(own)));
  const Vec3 shot = person.Object().Position() - player->CurTransform().Position();
  const auto dir = DieDirWithRoom(person.Object(), shot);
  return LetLieBehind(thing, Normalize(Flat(dir ? WayOfFall(person.Object(), *dir) : shot)));
}

// From there it would come down on his shoes.
bool IsBehindBack(const SceneObject& thing, const SceneObject& holder) {
  constexpr float kBack = -0.05f;  // metres
  return holder.ToLocal(thing.Position()).z < kBack;
}

bool IsLong(const SceneObject& thing) {
  constexpr float kLong = 0.8f;  // metres
  const auto* const shown = thing.FindBelow<MeshRenderer>();
  return shown && shown->mesh && shown->mesh->LocalBounds().Size().z > kLong;
}

const char* MissileOf(std::string_view propId) {
  const bool isGuided = propId == "222" || propId == "224";
  return isGuided ? "Prefabs/Bullet/NpcMissile_02" : "Prefabs/Bullet/NpcMissile_01";
}

const WeaponEntity* CatalogueWeaponOf(const NpcPropEntity& row) {
  return row.pvp ? ConfigManager::Instance().GetWeaponEntityByName(row.name) : nullptr;
}

void Flash(const Report& report, const SceneObject& muzzle, float scale = 1) {
  EffectManager::Instance().PlayEffect(report.flash, nullptr, muzzle.Position(), muzzle.Angles(), scale,
                                       report.flashSeconds);
}

float FlashScaleInMatches(Vec3 muzzle) {
  const Ref<IPlayer> player = IPlayer::Current;
  const float metres = player ? Distance(player->CurTransform().Position(), muzzle) : 0;
  return std::clamp(metres / kMetresOfPlainFlash, 1.0f, kMostFlashInMatches);
}

void Play(const Report& report, const SceneObject& muzzle, float leastVolume) {
  Flash(report, muzzle);
  const bool isSilent = report.silentOneIn > 0 && Random().Range(0, report.silentOneIn) == 0;
  if (isSilent && leastVolume == 0) return;
  AudioManager& audio = AudioManager::Instance();
  audio.PlayShot3D(audio.GetGameClip(report.sound), muzzle.Position(), report.volume, leastVolume);
}

// Of a lamp that breaks as it falls.
void PutOut(const SceneObject& thing) {
  for (Light* const light : thing.FindAllBelow<Light>()) light->SetEnabled(false);
  for (ParticleSystem* const glow : thing.FindAllBelow<ParticleSystem>()) glow->Object().SetActive(false);
}

// What the X-ray leaves of a thing in his hand. In the air, it would be taken for a third arm.
void HideOutline(const SceneObject& thing) {
  for (MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) {
    if (part->Object().name == "glass") part->Object().SetActive(false);
  }
}

}  // namespace

const SceneObject* NpcPropController::ModelOf(const NpcPropEntity& row) {
  if (!row.pvp) return NpcContent::Load(row.prefab);
  const WeaponEntity* const weapon = CatalogueWeaponOf(row);
  return weapon ? WeaponManager::GetWeaponPrefab(weapon->id, WeaponDisplayPos::Prop) : nullptr;
}

void NpcPropController::Init(const NpcPropEntity& row, NpcModelController& holder) {
  if (&row == npcPropEntity) return;
  npcPropEntity = &row;
  parent = &holder;
  Destroy(propModel);
  muzzlePoint = nullptr;
  shootClip = nullptr;

  if (const WeaponEntity* const weapon = CatalogueWeaponOf(row)) {
    shootClip = WeaponManager::GetShootClip(weapon->id);
  } else if (NpcContent::TypeByProp(row.id) == NpcType::RPG) {
    shootClip = Resources().Load<AudioClip>(kLaunchSound);
  }
  const SceneObject* const original = ModelOf(row);
  if (!original) return DebugUtil::LogError("Npc Prop Prefab not Found！");

  const auto place = NpcPropManager::GetTransElement(holder.GetModelType(), row.id);
  propModel = place ? &GameObjectUtil::Clone(*original, &Object(), place->pos, place->scale, place->eulerAngle)
                    : &Clone(*original, &Object());
  GameObjectUtil::SetLayer(*propModel, Layer_Npc);
  muzzlePoint = propModel->Descendant("muzzle");
}

void NpcPropController::TakeAgain() {
  if (propModel || !npcPropEntity || !parent) return;
  Init(*std::exchange(npcPropEntity, nullptr), *parent);
}

void NpcPropController::UnloadPorp(Holder holder) {
  if (!parent || !propModel || !propModel->IsActive() || (holder == Holder::Alive && !npcPropEntity->abandon)) return;
  const Ref<SceneObject> dropped = std::exchange(propModel, nullptr);
  muzzlePoint = nullptr;
  if (npcPropEntity->id == NpcContent::kBomb) return Destroy(dropped);
  HideOutline(*dropped);
  const bool mustLie = holder == Holder::Dead && WouldHideHim(*dropped, *parent);
  if (mustLie && !LiesAfterXRay(*dropped, *parent)) return Destroy(dropped);
  if (holder == Holder::Dead) PutOut(*dropped);

  if (mustLie) {
    // Nobody has seen it fall.
  } else if (holder == Holder::Dead && slipsAside != 0) {
    LetSlip(*dropped, parent->Object().Rotation(), slipsAside);
  } else {
    LetGo(*dropped);
  }
  // It outlasts the body, and so this component.
  EngineNotifications::ClearUnloadedProp.Add(dropped.Get(),
                                             [dropped, owner = parent->npcCtrl](const NpcController* npc) {
                                               if (npc == owner.Get()) Destroy(dropped);
                                             });
  if (CurrentMode().rules.droppedPropsVanish) {
    Schedule().After(*dropped, Wait::Seconds(kDestroyInterval), [dropped] { Destroy(dropped); });
  }
}

void NpcPropController::LetGo(SceneObject& thing) const {
  const Quat turn = parent->Object().Rotation();
  if (IsBehindCover(parent->Object())) {
    LetFall(thing, turn * kBackAndAside, kForceFromCover);
  } else if (NpcContent::TypeByProp(npcPropEntity->id) == NpcType::RPG) {
    LetSlip(thing, turn, 1);  // on the tip of its rocket it would stand
  } else if (IsBesideHead(thing, *parent) || IsBehindBack(thing, parent->Object())) {
    LetFall(thing, turn * kFromRaisedHand, IsUnderXRay(*parent) ? kForceUnderXRay : kForceBesideHead);
  } else {
    LetFall(thing, turn * kAheadAndAside, IsLong(thing) ? kForceOfLongGun : 1);
  }
}

void NpcPropController::DoShoot(const std::function<void()>& onArrival) {
  if (!muzzlePoint) return;

  const NpcController* const shooter = parent ? parent->npcCtrl.Get() : nullptr;
  const float leastVolume = LeastVolumeOfShotAt(shooter ? shooter->killTarget.Get() : nullptr);
  NpcGunCategory category = NpcGunCategory::Sniper;
  switch (NpcContent::TypeByProp(npcPropEntity->id)) {
    case NpcType::Rifle:
      category = NpcGunCategory::Rifle;
      Play(kRifleReport, *muzzlePoint, leastVolume);
      break;
    case NpcType::Pistol:
      category = NpcGunCategory::Pistol;
      Play(kPistolReport, *muzzlePoint, leastVolume);
      break;
    case NpcType::Sniper: Play(kSniperReport, *muzzlePoint, leastVolume); break;
    case NpcType::RPG: return;  // its action fires the rocket
    default:
      if (npcPropEntity->pvp) Flash(kSniperReport, *muzzlePoint, FlashScaleInMatches(muzzlePoint->Position()));
      AudioManager::Instance().PlayShot3D(shootClip, muzzlePoint->Position(), 1, leastVolume);
  }
  if (shooter) FireAtKillTarget(*shooter, category, muzzlePoint->Position(), onArrival);
}

void NpcPropController::RPGShoot(float damage, SceneObject& target, const MissileParam& flight) {
  if (!muzzlePoint) return;
  const MissileSetting setting{LoadTemplate(MissileOf(npcPropEntity->id)), kMissileScale, muzzlePoint};
  NpcMissileCtrl::Launch(setting, damage, target, flight);
  AudioManager::Instance().PlayShot3D(shootClip, muzzlePoint->Position(), 1, LeastVolumeOfShotAt(&target));
}
