#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "game/npc/Tableau.h"

class LyingFigure;
class SceneObject;

// Where the camera of a last picture stands, and how much of the dead it shows.
struct LastShotPlace {
  // What must be seen of him. Of a bust, the legs may run out of the picture.
  enum class Extent { Whole, Bust };

  // What one has seen of him until the cut.
  struct Previous {
    Vec3 eye;
    float heading = 0;  // see `LyingFigure::HeadingFrom`; 0 of who was not seen to fall
  };

  Vec3 place;
  float size = 1;  // of what the picture shows at least, against a near one
  Extent extent = Extent::Whole;
  float worth = 0;

  // The best for him: one sees his face and all of him, nothing stands before him, and behind him is the backdrop if
  // there is one, else as much of the town as can be. `size` is that of a usual picture, and `taste` a number that
  // differs between missions which follow one another. None where too little of him would be seen.
  static std::optional<LastShotPlace> For(const LyingFigure& figure, const SceneObject* backdrop, float size,
                                          const Previous& previous, int taste);

  static constexpr float kPoor = 70;  // a picture that is worth less
  static constexpr float kLeastOfHimSeen = 0.7f;
  static constexpr float kHalfHeight = 0.86f;  // metres in a near picture, where he lies

  // What it is worth that one sees him lie so, and not the other way round than before. Less where the mission says
  // what is to be seen behind him.
  static float WorthOfHeading(const Previous& previous, float heading, bool hasBackdrop);

  // Each kind of picture is seen with his head on either side, and with him lying in each way.
  static Tableau::HeadAt HeadIn(int taste);
  static int TasteInPoses(int taste);
  // See `Vantage`.
  static float ShareOfForeground(Vec3 place, Vec3 subject, float size);
};
