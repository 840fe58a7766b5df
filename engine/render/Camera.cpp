/*
 * Answers where a point lands in a camera's picture, and which ray leads back from a pixel.
 * Projections and rays go through `View`, which is built anew at each call from the object's pose
 * and the fields, so a moved camera needs no update. Sizes come from the target texture if there
 * is one, else from the screen. While enabled, a camera stands in the render world's list.
 */
#include "engine/render/Camera.h"

#include "engine/render/RenderPipeline.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kNarrowestView = 0.01f;
constexpr float kWidestView = 179;
constexpr float kLeastDistance = 0.001f;

}  // namespace

int Camera::PixelWidth() const { return targetTexture ? targetTexture->Width() : Rendering().ScreenWidth(); }

int Camera::PixelHeight() const { return targetTexture ? targetTexture->Height() : Rendering().ScreenHeight(); }

float Camera::Aspect() const { return static_cast<float>(PixelWidth()) / static_cast<float>(PixelHeight()); }

ViewPoint Camera::View() const {
  const Quat rotation = Object().Rotation();
  // Perspective divides by depth, so its near plane stays in front of the eye; an orthographic one
  // may be zero or negative.
  const float nearPlane = orthographic ? nearClipPlane : std::max(nearClipPlane, kLeastDistance);
  // Half the height seen at a distance of 1: 60 degrees give tan(30°), about 0.58. The clamp keeps
  // the angle short of 180 degrees, where the tangent has no finite value.
  const float halfAngle = Radians(Clamp(fieldOfView, kNarrowestView, kWidestView)) / 2;
  return {.position = Object().Position(),
          .right = rotation * Vec3::Right,
          .up = rotation * Vec3::Up,
          .forward = rotation * Vec3::Forward,
          .orthographic = orthographic,
          .halfHeight = orthographic ? std::max(orthographicSize, kLeastDistance) : std::tan(halfAngle),
          .nearPlane = nearPlane,
          .farPlane = std::max(farClipPlane, nearPlane + kLeastDistance),
          .width = PixelWidth(),
          .height = PixelHeight()};
}

Vec3 Camera::WorldToViewportPoint(Vec3 point) const { return View().ToViewport(point); }

Vec3 Camera::WorldToScreenPoint(Vec3 point) const { return ViewportToScreenPoint(WorldToViewportPoint(point)); }

Vec3 Camera::ViewportToScreenPoint(Vec3 point) const {
  return {point.x * PixelWidth(), point.y * PixelHeight(), point.z};
}

Ray Camera::ViewportPointToRay(Vec2 point) const { return View().RayThrough(point); }

Ray Camera::ScreenPointToRay(Vec2 point) const {
  // The inverse of `ViewportToScreenPoint`: in a picture 1920 wide, x = 960 becomes 0.5.
  return ViewportPointToRay({point.x / PixelWidth(), point.y / PixelHeight()});
}

Vec2 Camera::ScreenCenter() const {
  // The division is done in integers before the cast, so a width of 1365 gives 682 and not 682.5.
  return {static_cast<float>(PixelWidth() / 2), static_cast<float>(PixelHeight() / 2)};
}

bool Camera::Render() {
  if (!targetTexture || !Rendering().CanDraw()) return false;
  Camera* const alone[] = {this};
  Rendering().Pipeline().DrawToTexture(alone, *targetTexture);
  Rendering().BindScreen();
  return true;
}

std::shared_ptr<Texture> Camera::RenderToCubemap(int size) {
  // Drawn with the next pictures, so that a run that makes none doesn't pay for it.
  return Rendering().CanDraw() ? Rendering().Pipeline().OrderCube(*this, size) : nullptr;
}

void Camera::OnEnable() { Rendering().cameras.push_back(this); }

// The list holds bare pointers, so a camera has to leave it before it is destroyed.
void Camera::OnDisable() { std::erase(Rendering().cameras, this); }
