#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/script/Words.h"
#include "app/script/marksman/Sightings.h"
#include "app/script/marksman/Spot.h"
#include "engine/base/Random.h"

class Camera;
class Condition;
class Follower;
class IMonitored;
class ScriptedPlayer;

// A decent human at the HUD. He reacts after 0.4 s, drags at a thumb's speed, misses his mark by a few pixels, allows
// for wind and drop by the reticle, and fires only at what he can see, with nobody else in the line. Each of his deeds
// ends with the mission, and throws the reason when it gets nowhere.
//
// The gun is in Marksman.cpp; cameras, the gatling and photos are in MarksmanRemote.cpp.
class Marksman {
 public:
  // "Guard*,Cook head when it stands": whom, the first before the others; where; and at which moments.
  struct Order {
    std::vector<std::string> patterns;
    std::string part;
    Arguments condition;

    static Order Read(Arguments words);
  };

  explicit Marksman(ScriptedPlayer& player);

  // With it he saves pictures of what he looks and fires at, numbered.
  bool takesPictures = false;

  void Await(Arguments condition);
  // Holds the scope on it for a moment, as one does who has to tell people apart.
  void Look(const Order& order);
  void ShootOnce(const Order& order);
  // Until none of them lives.
  void Kill(const Order& order);
  // Whoever of them comes, until the mission ends.
  void Defend(const Order& order);

  // Until a surveillance camera, fixed or flying, has locked them all.
  void Mark(const Order& order);
  void Hack(const Order& order);
  // With the drone's gatling, until none of them lives.
  void Strafe(const Order& order);
  // The wanted subjects of a photo mission, as their moments come. He needs so long to find each.
  void Photograph(float seconds, int slips);

  // Of the next frame, if he takes any. Says whether he did.
  bool TakePicture(std::string_view subject);

 private:
  // Called in each frame in which he has the spot and the condition holds; says whether he is done with it.
  using Deed = std::function<bool(const Spot&, Vec3 eye)>;
  using Goal = std::function<bool()>;

  // Whether there is anything left to do for him.
  bool IsPlaying() const;
  // Lets a frame pass, and throws when he has got nowhere for too long.
  void Idle(std::string_view obstacle);
  void CheckPatience(std::string_view obstacle) const;
  void Progress();

  // Finds, follows and zooms on the order's targets, until the deed is done once or the goal is reached.
  void Engage(const Order& order, const Deed& deed, const Goal& isReached);
  static std::optional<Spot> Choose(const Order& order, const Condition& condition, Vec3 eye);
  void FitZoom(const Camera& camera, Follower& follower);

  Deed Firing(const Order& order);
  static bool IsSafe(const Order& order, const Spot& spot, Vec3 eye);
  static void CheckSize(const Spot& spot, Vec3 eye);
  Vec2 DrawMiss();

  // Turns the surveillance cameras on whomever `isWanted`, until it wants none of them or they close.
  void Survey(const Order& order, const std::function<bool(const IMonitored&)>& isWanted);

  ScriptedPlayer& player;
  Sightings sightings;
  RandomGenerator nerves;
  Vec2 miss;  // for the next shot, in multiples of his usual error
  double lastProgress = 0;
  int pictures = 0;
};
