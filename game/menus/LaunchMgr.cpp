/*
 * Runs the launch as a routine and returns at once with the progress object that the routine
 * updates. Launch waits for Preload unless an earlier launch has finished it, then starts the
 * music.
 */
#include "game/menus/LaunchMgr.h"

#include <vector>

#include "game/core/AudioManager.h"
#include "game/data/BundlesManager.h"
#include "game/menus/stage/PreviewMgr.h"

LoadRequest LaunchMgr::LaunchAsync() {
  const auto progress = std::make_shared<LoadProgress>();
  StartRoutine(RunLoad(Launch(progress), progress, "LaunchMgr"));
  return progress;
}

Routine LaunchMgr::Launch(std::shared_ptr<LoadProgress> progress) {
  if (!launched) co_await Preload(progress);
  // Set only once Preload is through, so a launch requested during the first one doesn't skip the
  // loading.
  launched = true;
  AudioManager& audio = AudioManager::Instance();
  audio.PlayMusic_UI(audio.uiMusic);
}

Routine LaunchMgr::Preload(std::shared_ptr<LoadProgress> progress) {
  // The start screen gets its first picture before anything heavy.
  co_await Wait::NextFrame();

  std::vector<Routine> steps;
  BundlesManager& bundles = BundlesManager::Instance();
  for (BundleState& state : bundles.bundlesStatesDic) {
    if (state.bundle.Preload && state.IsOnDevice()) steps.push_back(bundles.LoadBundle(state));
  }
  for (Routine& step : PreviewMgr::Instance().LoadSteps()) steps.push_back(std::move(step));

  for (size_t done = 0; done < steps.size(); ++done) {
    // Steps run one after another and count equally, whatever their size: four steps report 0,
    // 0.25, 0.5 and 0.75.
    progress->Progress = static_cast<float>(done) / static_cast<float>(steps.size());
    co_await std::move(steps[done]);
  }
}
