#pragma once

#include <memory>

#include "engine/base/Enum.h"
#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/ViewPoint.h"
#include "engine/scene/Component.h"
#include "engine/scene/LayerMask.h"

class ScreenLines;

// `Depth` keeps the picture of the cameras before and draws over it; with `Nothing`, what they drew still hides what
// lies behind it.
NAMED_ENUM(CameraClear, Skybox, Color, Depth, Nothing);
// `Studio` is an even light without fog, whatever the scene's time of day: for things on show in windows.
NAMED_ENUM(CameraLighting, Scene, Studio);

// Takes a picture each frame while it is live: enabled, on an active object. It looks along the object's forward axis;
// the object's scale doesn't count. Projections work without a display.
class Camera : public Component {
 public:
  float fieldOfView = 60;  // vertical, in degrees
  float nearClipPlane = 0.3f;
  float farClipPlane = 1000;  // a district's background is drawn however far it is
  bool orthographic = false;
  float orthographicSize = 5;  // half the height of what it sees

  float depth = 0;  // lower ones draw first
  CameraClear clear = CameraClear::Skybox;
  Color backgroundColor{0, 0, 0, 0};
  LayerMask cullingMask = LayerMask::All();
  float coarseness = 1;  // how much farther than elsewhere its thinned meshes may stray
  bool films = false;    // its shots are short, and all moves in them, so a processor draws them less finely
  CameraLighting lighting = CameraLighting::Scene;
  // Draws onto the finished picture of all other cameras, untouched by their glow and effects: for a reticle.
  bool overlay = false;
  std::shared_ptr<RenderTexture> targetTexture;  // none: the screen

  // Raised for each of its pictures; the lines come over the scene and under the image effects.
  Event<ScreenLines&> drawLines;

  // The size of its target.
  int PixelWidth() const;
  int PixelHeight() const;
  float Aspect() const;
  ViewPoint View() const;
  // Nothing is left of what cameras before it drew.
  bool ClearsPicture() const { return clear == CameraClear::Skybox || clear == CameraClear::Color; }

  // Screen points are pixels and viewport points run from 0 to 1, both from the bottom left. z is the depth in metres:
  // negative behind the camera, where points still project.
  Vec3 WorldToViewportPoint(Vec3 point) const;
  Vec3 WorldToScreenPoint(Vec3 point) const;
  Vec3 ViewportToScreenPoint(Vec3 point) const;
  // Rays start on the near plane.
  Ray ViewportPointToRay(Vec2 point) const;
  Ray ScreenPointToRay(Vec2 point) const;
  // Whole halves of width and height.
  Vec2 ScreenCenter() const;

  // Draws into `targetTexture` now, live or not. Says whether it could.
  bool Render();
  // A picture of all directions around the camera, for a lens's "_Cube"; none without a display.
  std::shared_ptr<Texture> RenderToCubemap(int size);

  void OnEnable() override;
  void OnDisable() override;

  DESCRIBE(Camera, (Component), fieldOfView, nearClipPlane, farClipPlane, orthographic, orthographicSize, depth, clear,
           backgroundColor, cullingMask, coarseness, lighting, overlay, targetTexture)
};
