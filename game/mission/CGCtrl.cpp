/*
 * Takes one cut-scene through loading, a delay, its play and its end. Init starts the load, which
 * ends by setting the phase to Delay; from then on OnFrame counts the time, first against
 * `cgDelay` and then against `cgDuration`. A skip only moves the timer on, so it leaves through
 * End like a full run.
 */
#include "game/mission/CGCtrl.h"

#include "engine/animation/SequencePlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/district/District.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneLoader.h"
#include "engine/storage/Preferences.h"
#include "game/core/AudioManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/PassCGAction.h"
#include "game/data/BundlesManager.h"
#include "game/player/cameras/CameraCG.h"

namespace {

constexpr float kSecondsAfterSkip = 0.2f;

std::string SeenKey(int id) { return Format("CG_SKIP{0}", id); }

}  // namespace

bool CGCtrl::HasBeenSeen(int id) { return Prefs().HasKey(SeenKey(id)); }

void CGCtrl::OnCreate() {
  // Also those that a later cue switches on.
  for (Camera* const camera : Object().FindAllBelow<Camera>(Inactive::Include)) camera->Object().FindOrAdd<CameraCG>();
  EngineNotifications::PassCGAction.Add(this, &CGCtrl::PassCGAction);
  GameObjectUtil::SetLayer(Object(), Layer_CG);
  // After the whole cut-scene, so that the set ends up on its own layer.
  if (SceneObject* const set = Object().Child("Set")) GameObjectUtil::SetLayer(*set, Layer_Scene);
  for (AudioSource* const source : Object().FindAllBelow<AudioSource>(Inactive::Include)) {
    source->mute = !AudioManager::Instance().Sound();
    source->volume *= GameManager::Instance().SoundValue();
  }
}

void CGCtrl::OnFrame() {
  if (phase != Phase::Delay && phase != Phase::Playing) return;
  timer += Time().Delta();
  if (phase == Phase::Playing) {
    if (timer >= cgDuration) End();
  } else if (timer >= cgDelay) {
    phase = Phase::Playing;
    // The same timer now measures the play, so it starts from zero.
    timer = 0;
    for (SequencePlayer* const sequence : Object().FindAllBelow<SequencePlayer>()) sequence->Play();
  }
}

void CGCtrl::Init(int id, CGMoment moment, Callback inited, Callback ended) {
  Object().SetLocalPosition(pos);
  CGIndex = id;
  endCallback = std::move(ended);
  StartRoutine(LoadScene(moment, std::move(inited)));
}

void CGCtrl::PassCGAction() {
  if (phase != Phase::Playing || std::exchange(isSkip, true)) return;
  // Leaves 0.2 seconds to run: with a duration of 15, a skip at 4 sets the timer to 14.8. At 14.9
  // it stays, since a skip must not turn the time back.
  timer = std::max(timer, cgDuration - kSecondsAfterSkip);
}

void CGCtrl::ReleaseScene() {
  // Both marks are cleared as they are read, so a second call does nothing.
  if (std::exchange(sceneIsBeside, false)) Scenes().UnloadAsync(ToText(additiveScene));
  if (bundleState_Scene) BundlesManager::Instance().BundleUnload(std::exchange(bundleState_Scene, nullptr));
}

// Without a scene of its own it never waits. When its scene can't be had, it plays without.
Routine CGCtrl::LoadScene(CGMoment moment, Callback inited) {
  const std::string scene = ToText(additiveScene);
  bool wanted = additiveScene != SceneName::None;
  if (wanted && GameController::Instance().applyAB) {
    const auto bundle = std::make_shared<Request>();
    const auto finish = [bundle](BundleState&) { bundle->Finish(true); };
    if (BundlesManager::Instance().LoadBundleScene(scene, finish)) co_await Wait::For(bundle);
    bundleState_Scene = BundlesManager::Instance().GetSceneBundleState(scene);
    wanted = Scenes().Exists(scene);
  }
  if (wanted) {
    const SceneMode mode = moment == CGMoment::Opening ? SceneMode::Beside : SceneMode::Replace;
    const std::shared_ptr<const Request> loading = Scenes().LoadAsync(scene, mode);
    co_await Wait::For(loading);
    // Only a scene beside the mission's is unloaded in ReleaseScene; one that replaced it is the
    // present scene.
    sceneIsBeside = loading->Succeeded() && mode == SceneMode::Beside;
    if (loading->Succeeded() && District::Instance && !lighting.empty()) District::Instance->SetScene(lighting);
  }
  if (inited) inited();
  phase = Phase::Delay;
}

void CGCtrl::End() {
  phase = Phase::Over;
  if (!endCallback) return;
  // Taken out before it runs, so that it can't be called again.
  std::exchange(endCallback, {})();
  Prefs().SetString(SeenKey(CGIndex), "TRUE");
  Prefs().Flush();
}
