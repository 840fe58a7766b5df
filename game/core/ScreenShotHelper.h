#pragma once

#include <memory>

class Camera;
class RenderTexture;

namespace ScreenShotHelper {

// A new picture of that size by the camera, live or not; without one, an empty picture.
std::shared_ptr<RenderTexture> Capture(Camera* camera, int width, int height);

// The same, but none on Android above version 11.
std::shared_ptr<RenderTexture> CaptureCamera(Camera* camera, int width, int height);

}  // namespace ScreenShotHelper
