#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

// A pane of a building beside the road, and where it was set.
struct WindowTrans {
  Ref<SceneObject> windowObj;
  Vec3 pos;
  Vec3 rot;

  DESCRIBE(WindowTrans, (), windowObj, pos, rot)
};

// One piece of road. It tells the race when the car reaches its end, and when it is no longer needed.
class RacingTrackCtrl : public Component {
 public:
  Ref<SceneObject> EndPoint;
  // These stand `windowOffset` out of their walls, with which they would flicker.
  std::vector<WindowTrans> windowTransList;
  float windowOffset = 0.05f;

  void OnCreate() override;
  void OnStep() override;

  // Where the next piece begins.
  Vec3 End() const { return Object().Position() + EndPoint->LocalPosition(); }

 private:
  void PlacePane(const WindowTrans& pane) const;

  bool carPassing = false;

  DESCRIBE(RacingTrackCtrl, (Component), EndPoint, windowTransList, windowOffset)
};
