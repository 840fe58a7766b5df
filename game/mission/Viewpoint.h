#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class XmlElement;
struct MissionEntity;

// Where the player looks from, and how closely he can look. The level check holds each target against the viewpoint
// from which it has to be found: the rifle's, or that of a camera or a drone.
struct Viewpoint {
  static constexpr float kHeightOfMan = 1.8f;
  static constexpr float kLeastShareOfScreen = 0.1f;

  std::string name;  // in complaints: "a scope of level 2"
  Vec3 eye;
  float fieldOfView = 0;  // the narrowest, in degrees from top to bottom
  float leastShare = kLeastShareOfScreen;

  // Through the scope that he is sure to have in that mission.
  static Viewpoint OfRifle(Vec3 eye, const MissionEntity& mission);
  static Viewpoint OfMonitor(Vec3 eye);

  // All points of his routes.
  static std::vector<Vec3> WaysOf(const SceneObject& actor);
  // His start, and each waypoint at which he waits.
  static std::vector<Vec3> StopsOf(const SceneObject& actor);

  // The distance at which a man fills the least share of the screen's height.
  float Reach() const;
  // Complains at the rule when the actor is out of reach at his start or at any of his stops.
  void CheckSize(const XmlElement& rule, const SceneObject& actor) const;
};
