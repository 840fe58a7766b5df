#pragma once

#include <vector>

#include "engine/base/Describe.h"

// Where the road raises the car's cruising speed.
struct TrackSpeedElements {
  struct TrackSpeedElement {
    int trackIndex = 0;  // the piece that is entered, from 1
    float speedAdd = 0;

    DESCRIBE(TrackSpeedElement, (), trackIndex, speedAdd)
  };

  float speedLimit = 80;
  std::vector<TrackSpeedElement> trackSpeedElementList;

  DESCRIBE(TrackSpeedElements, (), speedLimit, trackSpeedElementList)
};
