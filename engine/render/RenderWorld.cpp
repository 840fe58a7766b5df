/*
 * Decides which cameras draw into which target in a frame, and has the pipeline do it: textures
 * before the screen. Until `Attach` has made that pipeline, drawing does nothing and reading gives
 * an empty image. `SkipNextScene` and `CoverSides` merely note frame numbers, which `DrawCameras`
 * compares with the clock's.
 */
#include "engine/render/RenderWorld.h"

#include "engine/base/Clock.h"

#include <algorithm>

#include "engine/platform/Display.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderPipeline.h"

namespace {

// Cameras of equal depth keep their order. Unlike std::stable_sort, this allocates nothing.
void SortByDepth(std::vector<Camera*>& cameras) {
  for (auto next = cameras.begin(); next != cameras.end(); ++next) {
    // Moves a camera in front of the first one that is deeper: of depths 0, 2, 1 the last goes
    // between the others. Cameras of equal depth aren't passed.
    std::rotate(std::ranges::upper_bound(cameras.begin(), next, (*next)->depth, {}, &Camera::depth), next, next + 1);
  }
}

Image ReadOpaque(const gl::Target& target) {
  Image picture = ReadPixels(target);
  for (std::size_t alpha = 3; alpha < picture.pixels.size(); alpha += Image::kChannels) picture.pixels[alpha] = 0xFF;
  return picture;
}

}  // namespace

RenderWorld::RenderWorld() = default;

// Stands here because the header knows `RenderPipeline` only by name, and deleting it takes the
// whole type.
RenderWorld::~RenderWorld() = default;

void RenderWorld::Attach(Display& newDisplay) {
  display = &newDisplay;
  using enum RenderPipeline::Drawer;
  pipeline = std::make_unique<RenderPipeline>(stats, display->DrawsInSoftware() ? Processor : GraphicsCard);
}

int RenderWorld::ScreenWidth() const { return display ? display->Width() : screenWidth; }

int RenderWorld::ScreenHeight() const { return display ? display->Height() : screenHeight; }

void RenderWorld::SetScreenSize(int width, int height) {
  screenWidth = std::max(width, 1);
  screenHeight = std::max(height, 1);
}

void RenderWorld::SetQualityLevel(int level) { qualityLevel = Clamp(level, kLowQuality, kHighQuality); }

void RenderWorld::DrawCameras() {
  if (!pipeline) return;
  stats = {};
  pipeline->DrawNextCubeFace();
  SortByDepth(cameras);
  const auto gather = [this](const RenderTexture* target) {
    sameTarget.clear();
    std::ranges::copy_if(cameras, std::back_inserter(sameTarget),
                         [target](const Camera* camera) { return camera->targetTexture.get() == target; });
  };

  // Textures first: the scene may show them.
  for (const Camera* camera : cameras) {
    if (!camera->targetTexture) continue;
    gather(camera->targetTexture.get());
    // Several cameras may share a texture, and the first of them draws for all. If the first and
    // third camera share one, the third finds the first in front and is passed over.
    if (sameTarget.front() == camera) pipeline->DrawToTexture(sameTarget, *camera->targetTexture);
  }
  gather(nullptr);
  // Called in frame 10, `SkipNextScene` empties the screen up to frame 11. Textures are still
  // drawn.
  if (Time().FrameCount() <= lastSkippedFrame) sameTarget.clear();
  // A width from an earlier frame no longer counts, so a window must call `CoverSides` again in
  // each frame.
  const float seenWidth = coveredInFrame == Time().FrameCount() ? uncoveredWidth : kInfinity;
  pipeline->DrawToScreen(sameTarget, {0, ScreenWidth(), ScreenHeight()}, seenWidth);
  pipeline->EndFrame();

  BindScreen();
}

void RenderWorld::SkipNextScene() { lastSkippedFrame = Time().FrameCount() + 1; }

void RenderWorld::CoverSides(float seenWidth) {
  uncoveredWidth = seenWidth;
  coveredInFrame = Time().FrameCount();
}

void RenderWorld::BindScreen() {
  if (pipeline) gl::BindTarget({0, ScreenWidth(), ScreenHeight()});
}

void RenderWorld::DrawObject(SceneObject& root, const ViewPoint& view) {
  if (pipeline) pipeline->DrawObject(root, view);
}

void RenderWorld::Rehearse(ImageEffect& effect) {
  if (pipeline) pipeline->Rehearse(effect);
  BindScreen();
}

Image RenderWorld::ReadScreen() { return pipeline ? ReadOpaque({0, ScreenWidth(), ScreenHeight()}) : Image(); }

Image RenderWorld::Capture(std::span<Camera* const> chosenCameras) {
  if (!pipeline) return {};
  pipeline->DrawNextCubeFace();
  // Sorts a copy, so the caller's order stays as it was.
  std::vector<Camera*> sorted(chosenCameras.begin(), chosenCameras.end());
  SortByDepth(sorted);
  RenderTexture picture(ScreenWidth(), ScreenHeight(), DepthBuffer::Yes);
  pipeline->DrawToScreen(sorted, picture.AsTarget());
  BindScreen();
  return ReadOpaque(picture.AsTarget());
}
