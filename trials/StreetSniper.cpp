/*
 * Turns touches, wheel and keys into a sniper's view from a nest, and fires along it. OnStart
 * finds the nest, aims at the first sight and switches the component off if something it needs is
 * lacking. Each frame then takes in drag and zoom, lets the kick settle, clamps the turn and sets
 * the angles, and fires only after that. The reticle is drawn by the camera's callback.
 */
#include "trials/StreetSniper.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/district/District.h"
#include "engine/input/InputState.h"
#include "engine/render/ScreenLines.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kZoomOfWheelNotch = 1.25f;
constexpr float kZoomRate = 14;  // a second, like the next
constexpr float kSettlingRate = 9;
constexpr float kKickShareOfView = 0.06f;
constexpr float kLongestTapPixels = 6;

// Shares of the screen's height.
constexpr float kReticleGap = 0.008f;
constexpr float kReticleArm = 0.03f;

// The share of the remaining way to go in this frame. Two frames of 1/60 s bring one as far as a
// single one of 1/30 s, so the motion doesn't depend on the frame rate.
float ShareGone(float rate) { return 1 - std::exp(-rate * Time().RealDelta()); }

}  // namespace

void StreetSniper::OnStart() {
  camera = Object().Find<Camera>();
  const Place* found = District::Instance ? District::Instance->GetPlaces().Find("nests", nest) : nullptr;
  if (!camera || !found || !rifle || zoomSteps.empty()) {
    Log::Error("The street's sniper lacks a camera, a rifle, zoom steps or the nest '{0}'", nest);
    SetEnabled(false);
    return;
  }
  place = *found;
  Object().SetPosition(place.position);
  const Vec3 angles = Quat::LookRotation(firstSight - place.position).EulerAngles();
  // Kept as offsets from the nest's yaw and from level, the short way round: from 350 to 10
  // degrees is 20, not -340.
  turn = {DeltaAngle(place.yaw, angles.y), DeltaAngle(0, angles.x)};
  // The camera's field of view at the start counts as zoom 1.
  wideFieldOfView = camera->fieldOfView;

  line.SetColor("_Color", {1, 1, 1, 0.95f});
  lineEdge.SetColor("_Color", {0, 0, 0, 0.55f});
  camera->drawLines.Add(this, &StreetSniper::DrawReticle);
}

void StreetSniper::OnFrame() {
  FollowTouches();
  FollowZoom();
  kick = Lerp(kick, 0, ShareGone(kSettlingRate));
  turn.x = Clamp(turn.x, place.yawLimits.x, place.yawLimits.y);
  turn.y = Clamp(turn.y, place.pitchLimits.x, place.pitchLimits.y);
  // The kick is added after clamping and never enters `turn`, so the view comes back to where it
  // was aimed.
  Object().SetAngles({turn.y - kick, place.yaw + turn.x, 0});

  const std::span<const Touch> touches = Input().Touches();
  const bool isTap = touches.size() == 1 && touches[0].phase == TouchPhase::Ended && pixelsDragged < kLongestTapPixels;
  if (isTap || Input().WasPressed(Key::Space)) {
    rifle->Fire({Object().Position(), Object().Forward()});
    // Comes after the shot, so it moves the view from the next frame on and not this bullet. As a
    // share of the view it looks alike at each zoom: 0.6 degrees of 10.
    kick += camera->fieldOfView * kKickShareOfView;
  }
}

void StreetSniper::FollowTouches() {
  const std::span<const Touch> touches = Input().Touches();
  if (touches.size() == 1) {
    const Touch& finger = touches[0];
    // Sums the path, so a finger that goes out and back has dragged too.
    pixelsDragged = (finger.phase == TouchPhase::Began ? 0 : pixelsDragged) + Length(finger.delta);
    // Pixels to degrees: with a view of 40 degrees over 800 pixels, a drag of 20 turns by one.
    turn += Vec2{finger.delta.x, -finger.delta.y} * (camera->fieldOfView / static_cast<float>(camera->PixelHeight()));
  } else if (touches.size() > 1) {
    const Vec2 spread = touches[1].position - touches[0].position;
    // Taking off this frame's movement gives the earlier spread: from 160 to 200 pixels the zoom
    // grows by 1.25.
    const float spreadBefore = Length(spread - (touches[1].delta - touches[0].delta));
    if (spreadBefore > 0) wantedZoom *= Length(spread) / spreadBefore;
    pixelsDragged = kInfinity;  // lifting the last finger of a pinch is no tap
  }
}

void StreetSniper::FollowZoom() {
  if (Input().WasPressed(Key::Z)) {
    // Needs the steps in rising order. With 4, 8 and 16, a zoom of 5 goes to 8, and 16 goes round
    // to 4.
    const auto next = std::ranges::upper_bound(zoomSteps, wantedZoom);
    wantedZoom = next == zoomSteps.end() ? zoomSteps.front() : *next;
  }
  wantedZoom *= std::pow(kZoomOfWheelNotch, Input().MouseState().wheel);
  wantedZoom = Clamp(wantedZoom, zoomSteps.front(), zoomSteps.back());
  // Moves by ratio: halfway from 4 to 16 is 8.
  zoom *= std::pow(wantedZoom / zoom, ShareGone(kZoomRate));
  // Divides the tangent of the half angle, not the angle, so that zoom 2 doubles sizes on the
  // screen: 60 degrees become about 32.
  camera->fieldOfView = 2 * Degrees(std::atan(std::tan(Radians(wideFieldOfView / 2)) / zoom));
}

// A light cross with a dark edge, to be seen on any ground.
void StreetSniper::DrawReticle(ScreenLines& lines) {
  constexpr float kLineWidth = 2;
  constexpr float kEdgeWidth = 4;
  const auto height = static_cast<float>(camera->PixelHeight());
  // The edge goes first, so that the light line lies on top of it.
  for (const auto& [material, width] : {std::pair(&lineEdge, kEdgeWidth), std::pair(&line, kLineWidth)}) {
    for (const Vec2 side : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}}) {
      const Vec2 inner = camera->ScreenCenter() + side * (kReticleGap * height);
      lines.Add(inner, inner + side * (kReticleArm * height), *material, width);
    }
  }
}
