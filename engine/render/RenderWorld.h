#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Service.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Image.h"

class Camera;
class Display;
class ImageEffect;
class Light;
class Outline;
class RenderPipeline;
class Renderer;
class SceneObject;
struct ViewPoint;

// What the cameras' last frame cost, shadows and effects included.
struct RenderStats {
  int drawCalls = 0;
  int triangles = 0;
};

// Knows the live cameras, lights and renderers, and has them drawn. Without a display it only keeps its lists.
class RenderWorld : public Service<RenderWorld> {
 public:
  static constexpr int kLowQuality = 0;
  static constexpr int kMiddleQuality = 2;
  static constexpr int kHighQuality = 5;

  RenderWorld();
  ~RenderWorld();

  Atmosphere atmosphere;
  std::vector<Lamp> lamps;
  Fog fog;
  // Of the sea or, where there is none, of streets that rain has made a mirror.
  float mirrorLevel = -kInfinity;  // nothing mirrors
  Vec2 tremor;  // by which the picture of the scene has jumped aside, in its heights; nothing else has

  // From now on there are pictures, and the screen has the display's size.
  void Attach(Display& display);
  bool CanDraw() const { return pipeline != nullptr; }
  // Only if it can draw.
  RenderPipeline& Pipeline() { return *pipeline; }

  // 1280 by 720 until a display or a test says otherwise.
  int ScreenWidth() const;
  int ScreenHeight() const;
  void SetScreenSize(int width, int height);

  int QualityLevel() const { return qualityLevel; }
  void SetQualityLevel(int level);

  // Draws all live cameras by depth, and leaves the screen bound for the windows. Nothing but the picture depends on
  // it: a run without a screen calls it only in the frames that it wants to see.
  void DrawCameras();
  // Up to the next frame's picture the cameras leave the screen empty: for as long as a window covers all of it.
  void SkipNextScene();
  // In this frame a window hides all of the scene but its middle, which is so many heights of the screen wide.
  void CoverSides(float seenWidth);
  // Makes the screen the target again, with its whole viewport. It has no depths.
  void BindScreen();
  // Draws the renderers of an object and all below it, of any layer, in studio light, over what the bound target holds
  // and within its scissor rectangle: effects inside windows. Changes program, buffers and `gl::State`.
  void DrawObject(SceneObject& root, const ViewPoint& view);

  // Applies the effect to a tiny picture that nobody sees. Drivers finish building a program when it first draws, which
  // would else be in the midst of play.
  void Rehearse(ImageEffect& effect);

  // What has been drawn this frame, windows included; call it before `Display::Present`. Empty without a display.
  Image ReadScreen();
  // A new opaque picture of the screen's size by these cameras, live or not, in their order of depth. Empty without a
  // display.
  Image Capture(std::span<Camera* const> chosenCameras);

  const RenderStats& Stats() const { return stats; }

  const std::vector<Camera*>& Cameras() const { return cameras; }
  const std::vector<Light*>& Lights() const { return lights; }
  const std::vector<Outline*>& Outlines() const { return outlines; }
  const std::vector<Renderer*>& Renderers() const { return renderers; }

 private:
  friend class Camera;
  friend class Light;
  friend class Outline;
  friend class Renderer;

  std::vector<Camera*> cameras;
  std::vector<Light*> lights;
  std::vector<Outline*> outlines;
  std::vector<Renderer*> renderers;
  std::vector<Camera*> sameTarget;

  Display* display = nullptr;
  std::unique_ptr<RenderPipeline> pipeline;
  int screenWidth = 1280;
  int screenHeight = 720;
  int qualityLevel = kHighQuality;
  std::int64_t lastSkippedFrame = -1;
  std::int64_t coveredInFrame = -1;
  float uncoveredWidth = 0;
  RenderStats stats;
};

inline RenderWorld& Rendering() { return RenderWorld::Current(); }
