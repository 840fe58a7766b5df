#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/render/Bend.h"
#include "engine/scene/SceneObject.h"

// What a track leads through, in sections of 50 m. The endless road begins it anew at its end.
struct RoadJourney {
  static constexpr float kSectionLength = 50;
  static constexpr float kStart = -10;         // where the first piece of road begins
  static constexpr int kSectionsOfFinish = 6;  // the last of a track: that with the finish, and what lies behind it

  // What comes only once.
  struct Sight {
    int section = 0;  // from 0
    Ref<SceneObject> look;

    DESCRIBE(Sight, (), section, look)
  };

  // The light in the middle of that section; between two of them it changes little by little.
  struct Light {
    int section = 0;
    std::string sky;  // a file of the packed folder
    Color fog;

    DESCRIBE(Light, (), section, sky, fog)
  };

  // What falls or blows around the camera, from the one section to just before the other.
  struct Weather {
    int section = 0;
    int end = 0;
    Ref<SceneObject> look;

    DESCRIBE(Weather, (), section, end, look)
  };

  std::vector<Ref<SceneObject>> sections;
  std::vector<float> slopes;  // where each of them begins: metres up for each metre ahead
  std::vector<Sight> sights;
  std::vector<Light> lights;
  std::vector<Weather> weathers;
  std::string route;  // the lands through which it leads, by the end of their texts' ids
  float winding = 1;  // how far its bends swing out
  float slide = 0;    // how hard bends carry a car outwards: metres a metre, at a radius of one

  // Of a piece of road that begins there.
  int SectionAt(float z) const {
    const int count = static_cast<int>(sections.size());
    const int number = static_cast<int>(std::lround((z - kStart) / kSectionLength)) % count;
    return number < 0 ? number + count : number;
  }
  // In sections.
  float PlaceAt(float z) const { return Repeat((z - kStart) / kSectionLength, static_cast<float>(sections.size())); }

  // Which way the picture has it lead there; the world's road is straight and level.
  Bend::Way WayAt(float z) const;
  // One by the bend's radius in metres; below zero to the left.
  float BendAt(float z) const;
  // Metres to the right for each metre of road, by which a car leaves its lane if nobody steers.
  float SlideAt(float z) const { return -slide * BendAt(z); }

 private:
  double PlaceOnSwings(float z) const;

  DESCRIBE(RoadJourney, (), route, sections, slopes, sights, lights, weathers, winding, slide)
};
