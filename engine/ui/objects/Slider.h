#pragma once

#include "engine/ui/objects/ProgressBar.h"

namespace ui {

// A bar whose value the player drags. The middle of its child "grip" runs from end to end of the grip's parent.
// It raises `Changed` for the player's changes, never for those of code, and `Released` when the finger goes.
class Slider : public ProgressBar {
 public:
  bool jumps = true;  // a touch beside the grip brings the grip there

  // Further children that travel with the grip: a read-out.
  void SetRiders(std::vector<std::string> names);
  // Where the middle of the grip is at that value, in the root's units.
  Vec2 GripPoint(float atValue);

  bool IsControl() const override { return true; }
  void OnFingerDown(Finger& finger) override;
  void OnFingerMoved(Finger& finger) override;
  void OnFingerUp(Finger& finger) override;

 protected:
  void Show() override;
  bool IsOpaqueByNature() const override { return true; }

 private:
  Object& Track();
  float ShareAt(Vec2 rootPoint);
  void Ride(Object* rider) const;

  std::vector<std::string> riders;
  std::optional<int> fingerId;
  float gripShift = 0;  // from the finger to the middle of the grip, as a share
};

}  // namespace ui
