/*
 * Fires a gun that is worn as a piece of equipment. `Init` enters it as the wearer's `npcGun`,
 * through which the body's `DoShoot` finds it when no prop is in hand. Each shot then plays flash
 * and sound at the muzzle, and hands `onArrival` on with the bullet.
 */
#include "game/npc/NpcGun.h"

#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcShot.h"

namespace {

constexpr const char* kFlash = "163";
constexpr float kFlashScale = 0.1f;
constexpr float kFlashSeconds = 0.5f;
constexpr float kPistolVolume = 0.4f;

// Whatever is neither rifle nor pistol sounds like a sniper's gun.
GameSound SoundOf(NpcGunCategory category) {
  if (category == NpcGunCategory::Rifle) return GameSound::RifleShoot;
  return category == NpcGunCategory::Pistol ? GameSound::PistolShoot : GameSound::SniperShoot;
}

}  // namespace

void NpcGun::Init(NpcController& npc, const NpcEquipEntity& row, std::string_view param) {
  NpcEquip::Init(npc, row, param);
  npc.npcGun = this;
}

void NpcGun::DoShoot(const std::function<void()>& onArrival) {
  if (!npcCtrl) return;
  if (!transMuzzle) return DebugUtil::LogError("{0}枪口挂点为空！", npcCtrl->Name());

  if (!muzzleFire) {
    // Made at the first shot and played again at later ones. If it can't be made, the gun still
    // fires, without a flash.
    muzzleFire = EffectManager::Instance().InitEffect(kFlash, transMuzzle.Get(), Vec3::Zero, Vec3::Zero, kFlashScale,
                                                      kFlashSeconds);
  }
  if (muzzleFire) muzzleFire->Play();

  const Vec3 muzzle = transMuzzle->Position();
  AudioManager& audio = AudioManager::Instance();
  audio.PlayShot3D(audio.GetGameClip(SoundOf(category)), muzzle, category == Category::Pistol ? kPistolVolume : 1,
                   LeastVolumeOfShotAt(npcCtrl->killTarget.Get()));
  FireAtKillTarget(*npcCtrl, category, muzzle, onArrival);
}
