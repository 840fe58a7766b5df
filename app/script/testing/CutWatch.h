#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

class Camera;
class NpcController;
class Renderer;

// Looks at what lies and stands about the dead as a film of him goes on, and tells what one frame has shown and the
// next has lost, moved or brought along: at a cut most of all, one takes that for a slip.
class CutWatch : public Tracked {
 public:
  CutWatch();

  // After each frame.
  void Look();
  // The largest first.
  void Report() const;

 private:
  struct Thing {
    Ref<Renderer> part;
    std::string name;
    Vec3 middle;
    float size = 0;  // metres
  };
  struct Eye {
    Vec3 place;
    Quat rotation;
    float slope = 0;  // from its middle to its upper edge, one metre before the lens
    float aspect = 1;

    // How high it is in the picture, as a share of that: 0 if it is outside, or hidden.
    float SizeOf(const Thing& thing) const;
  };
  struct Frame {
    Eye eye;
    std::vector<Thing> things;
    std::vector<Vec3> limbs;  // of the dead
  };
  struct Slip {
    std::string story;
    float size = 0;
  };

  Frame Shown(const Camera& view) const;
  void Compare(const Frame& before, const Frame& after);

  Ref<NpcController> fallen;
  Frame last;
  std::vector<Slip> slips;
  double hitAt = 0;
  bool isCut = false;  // his last picture has just begun
};
