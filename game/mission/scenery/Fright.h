#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Figure;

// What a `Figure` does when a bullet comes near: he throws himself down if it was within an arm's length, or else may
// stare first; runs off and cowers for a minute, and in the end walks back to what he was doing. He has this only for
// so long.
class Fright : public Component {
 public:
  // One who is still frightened of the last bullet doesn't mind another.
  static void Strike(Figure& figure, Vec3 impact, bool isVeryNear);

  void OnCreate() override;
  void OnDestroy() override;

 private:
  Routine Flee(Vec3 impact, bool isVeryNear);
  Routine GoTo(Vec3 place, float speed);
  void Play(const std::string& animId) const;
  void HoldProcession(bool held) const;

  std::vector<Vec3> trail;  // of where he has been since, the first last
  Quat heading;             // that he had
  bool isSeated = false;
  bool isGoingBack = false;
};
