#pragma once

#include "engine/scene/SceneObject.h"

class RacingCtrl;
class RacingTrackCtrl;

// The root of a stage's template: what stands on one piece of road. Its clone is only a shell, which hands all that it
// holds to the race, inactive and where it stands, and is then destroyed.
class RacingStageCtrl : public Component {
 public:
  // A new piece of road that begins where the stage does; null without its template.
  RacingTrackCtrl* CopyTrack(RacingCtrl& race) const;
  void CopyZombies(RacingCtrl& race) const;
  void CopyObstacles(RacingCtrl& race) const;
  // One that has a `parentObstacle` goes to that instead.
  void CopyEffects(RacingCtrl& race) const;

  DESCRIBE(RacingStageCtrl, (Component))
};
