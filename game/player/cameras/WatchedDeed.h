#pragma once

#include <optional>

#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "game/player/cameras/FilmStar.h"

class NpcController;
class PropLoad;
class VehicleController;

// How a mission ended when no bullet of the player's won it: to whom or to what, and in what manner. Tells where that
// is by now, and from where one would watch it.
class WatchedDeed {
 public:
  enum class Manner {
    SlowMotion,  // an accident
    Buried,      // likewise, and told by what lies on the target
    Wreck,       // likewise, from far enough for a blast, and the camera follows wherever the target is thrown
    AsItHappens,
    Saved,           // likewise, from before him and aside: he may have come to somebody
    AsPhotographed,  // likewise, and from the front
    Shattered        // a thing that was shot: it bursts before the lens, and then one sees what that does
  };

  static constexpr float kAboveHips = 0.25f;  // metres: what one watches of him, also when he lies

  Ref<SceneObject> target;
  Manner manner = Manner::SlowMotion;
  bool isLoss = false;
  Vec3 placeAtFirst;          // of the target
  std::optional<Vec3> burst;  // of the rocket that did it

  // ---- The target

  // Null for a thing.
  NpcController* Person() const;
  // A blast throws a body off its feet. A thing that has come down lies on the ground, though its body may fall on.
  Vec3 Place() const;
  FilmStar::State State() const;
  // What he gets away in, or burns with as its driver. Who is shot aboard tells of it himself.
  VehicleController* Vehicle() const;
  // Of who dies in a vehicle, one must see more than him.
  bool IsBodyInOpen() const;
  // By a blast, a shot or the like: where he stands, and neither by a load nor from on high.
  bool IsStruckDown() const;
  bool IsBlast() const;
  // By a barrel, a pram or the like that has got loose.
  bool IsRunOver() const;
  // None if nothing has burst beside him.
  std::optional<Vec3> AwayFromBlasts(Vec3 watched) const;
  bool HasFriendsAbout() const;
  // What has fallen on it, there.
  PropLoad* Load(Vec3 watched) const;

  // ---- How to watch it

  // What the mission names to be seen behind who is saved.
  const SceneObject* Backdrop() const;
  // From there to where it would be seen from, if nothing was in the way. `usual`: of an accident, from his feet.
  Vec3 Wish(Vec3 watched, Vec3 usual) const;
  // `vessel`: metres of what it may stand in.
  FilmStar Star(Vec3 watched, float vessel) const;

  // The larger side of all that is seen of it, on the ground.
  static float SizeOf(const SceneObject& thing);
};
