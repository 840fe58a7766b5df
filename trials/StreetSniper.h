#pragma once

#include <string>
#include <vector>

#include "engine/district/Places.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "trials/StreetRifle.h"

// The player of the trial street, on its camera. Dragging looks around; Z, the wheel or a pinch zooms; Space or a tap
// shoots.
class StreetSniper : public Component {
 public:
  std::string nest;
  Vec3 firstSight;                     // the point that the view begins on
  std::vector<float> zoomSteps = {1};  // rising
  Ref<StreetRifle> rifle;

  void OnStart() override;
  void OnFrame() override;

 private:
  void FollowTouches();
  void FollowZoom();
  void DrawReticle(ScreenLines& lines);

  Ref<Camera> camera;
  Place place;
  Vec2 turn;  // degrees from the nest's heading: x to the right, y down
  float wideFieldOfView = 0;
  float zoom = 1;
  float wantedZoom = 1;
  float pixelsDragged = 0;  // since the first finger came down
  float kick = 0;           // degrees by which the last shot still lifts the view
  Material line{"Particle"};
  Material lineEdge{"Particle"};

  DESCRIBE(StreetSniper, (Component), nest, firstSight, zoomSteps, rifle)
};
