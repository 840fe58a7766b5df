/*
 * Runs a load and shows its progress as two separate routines that meet only in a shared
 * LoadProgress.
 */
#include "game/core/LoadRequest.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/RenderWorld.h"

namespace {

constexpr int kFull = 100;
constexpr int kFirstDrawnPercent = 97;
constexpr float kPercentPerSecond = 250;

}  // namespace

Routine RunLoad(Routine work, std::shared_ptr<LoadProgress> progress, const char* owner) {
  try {
    co_await std::move(work);
    // The work may have called Fail itself; Finish would then set Progress to 1.
    if (!progress->HasFailed) progress->Finish();
  } catch (const std::exception& error) {
    Log::Error("{0}:{1}", owner, error.what());
    progress->Fail();
  }
}

Routine FollowLoad(LoadRequest request, std::function<void(int percent)> show) {
  int shown = 0;
  while (shown < kFull && !request->HasFailed) {
    const bool isDrawn = shown >= kFirstDrawnPercent;
    if (!isDrawn) Rendering().SkipNextScene();
    co_await Wait::EndOfFrame();
    // A frame of 0.03 s allows 7 steps, cut down from 7.5; the minimum of 1 keeps the bar moving
    // in very short frames.
    const int steps = std::max(static_cast<int>(Time().RealDelta() * kPercentPerSecond), 1);
    const int allowed = isDrawn ? shown + 1 : std::min(shown + steps, kFirstDrawnPercent);
    // The bar waits at the load's own progress: kUnderWay, 2 / 3, holds it at 66.
    const int goal = std::min(allowed, static_cast<int>(request->Progress * kFull));
    while (shown < goal) show(++shown);
  }
}
