#pragma once

#include <map>
#include <string>

#include "engine/base/Vector.h"

class NpcController;

// Watches the people of a mission who are on their own feet, and remarks in the log on each who floats, is sunk in the
// ground, passes through a wall or stands inside another. It knows only what rays know, so a remark is a reason to
// look at a picture, and no verdict.
class CrowdWatch {
 public:
  // In every frame.
  void Look();

 private:
  void Remark(const NpcController& person, const std::string& fault);

  double nextLook = 0;
  std::map<std::string, Vec3> lastPlaces;
  std::map<std::string, int> faultyLooks;  // by remark
};
