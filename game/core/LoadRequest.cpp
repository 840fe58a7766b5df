#include "game/core/LoadRequest.h"

#include "engine/base/Log.h"
#include "engine/render/RenderWorld.h"

namespace {

constexpr int kFull = 100;
constexpr int kFirstDrawnPercent = 97;

}  // namespace

Routine RunLoad(Routine work, std::shared_ptr<LoadProgress> progress, const char* owner) {
  try {
    co_await std::move(work);
    if (!progress->HasFailed) progress->Finish();
  } catch (const std::exception& error) {
    Log::Error("{0}:{1}", owner, error.what());
    progress->Fail();
  }
}

Routine FollowLoad(LoadRequest request, std::function<void(int percent)> show) {
  int shown = 0;
  while (shown < kFull && !request->HasFailed) {
    if (shown < kFirstDrawnPercent) Rendering().SkipNextScene();
    co_await Wait::EndOfFrame();
    if (shown < static_cast<int>(request->Progress * kFull)) show(++shown);
  }
}
