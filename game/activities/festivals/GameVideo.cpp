/*
 * Runs a looping film of a launcher firing, shown on a UI image through the stage's own camera.
 * Play puts the weapon's model in the launcher, connects the camera to the screen and starts
 * KeepFiring. That routine then repeats aim, shot, flight and burst until its stage goes.
 */
#include "game/activities/festivals/GameVideo.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/tween/Tweener.h"
#include "game/core/AudioManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/ModelView.h"

namespace {

constexpr char kFilmLayer[] = "Layer_Weapon";
constexpr float kAimSeconds = 0.8f;
constexpr float kFlightSeconds = 0.9f;
constexpr float kBurstSeconds = 2.4f;
constexpr Vec3 kRecoil{0, 0.02f, -0.16f};
constexpr float kRecoilSeconds = 0.45f;

}  // namespace

void GameVideo::Play(const std::string& weaponId, ui::Image& screen) {
  if (const SceneObject* const model = WeaponManager::GetShopWeapon(weaponId)) {
    GameObjectUtil::Clone(*model, launcher.Get());
  }
  GameObjectUtil::SetLayer(Object(), kFilmLayer);
  ModelView::Of(screen).Film(*camera);
  StartRoutine(KeepFiring());
}

Routine GameVideo::KeepFiring() {
  // The model may have no part of this name, so each use is guarded.
  const Ref<SceneObject> loaded = launcher->Descendant("rocket");
  while (true) {
    if (loaded) loaded->SetActive(true);
    co_await Wait::Seconds(kAimSeconds);
    AudioManager::Instance().PlayGunShootAudio(shootAudioIndex);
    if (loaded) loaded->SetActive(false);
    // The launcher jumps back at once and then slides to zero, so each shot recoils from the same
    // rest position.
    launcher->SetLocalPosition(kRecoil);
    Tweens().LocalMove(*launcher, Vec3::Zero, kRecoilSeconds);
    const Ref<SceneObject> shot = &GameObjectUtil::AddChild(rocket->Parent(), *rocket);
    shot->SetActive(true);
    Tweens().Move(*shot, target->Position(), kFlightSeconds).SetEase(Ease::InQuad);

    co_await Wait::Seconds(kFlightSeconds);
    Destroy(*shot);
    AudioManager::Instance().PlaySound(GameSound::HalloWeenRPGSound);
    if (SceneObject* const burst = CloneTemplate(blast, target.Get())) GameObjectUtil::SetLayer(*burst, kFilmLayer);

    // With the waits before it this makes a round of 0.8 + 0.9 + 2.4 = 4.1 seconds. The burst is
    // cleared only now, so effects don't pile up under the target.
    co_await Wait::Seconds(kBurstSeconds);
    target->DestroyChildren();
  }
}
