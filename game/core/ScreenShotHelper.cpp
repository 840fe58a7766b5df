/*
 * Renders a camera into a new texture on demand, and withholds the picture above a certain Android
 * level.
 */
#include "game/core/ScreenShotHelper.h"

#include <utility>

#include "engine/render/Camera.h"
#include "game/core/DebugUtil.h"
#include "game/sdk/LAndroidHelper.h"

std::shared_ptr<RenderTexture> ScreenShotHelper::Capture(Camera* camera, int width, int height) {
  const auto picture = std::make_shared<RenderTexture>(width, height, DepthBuffer::Yes);
  if (!camera) return picture;
  const std::shared_ptr<RenderTexture> usualTarget = std::exchange(camera->targetTexture, picture);
  camera->Render();
  // Without this the camera would go on drawing into the picture.
  camera->targetTexture = usualTarget;
  return picture;
}

std::shared_ptr<RenderTexture> ScreenShotHelper::CaptureCamera(Camera* camera, int width, int height) {
  // Level 30 is Android 11; from 31 on the caller gets null and has to cope with it.
  constexpr int kLastSdkLevel = 30;
  const int level = LAndroidHelper::getAndroidSystemVersion();
  DebugUtil::Log("AndroidSystemVersion______{0}", level);
  return level > kLastSdkLevel ? nullptr : Capture(camera, width, height);
}
