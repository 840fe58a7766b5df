#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/input/Key.h"

struct StreetHour {
  Key key = Key::Digit1;
  std::string scene;  // of the district
  std::shared_ptr<AudioClip> air;

  DESCRIBE(StreetHour, (), key, scene, air)
};

// Changes the trial street's light and the sound of its air by key.
class StreetHours : public Component {
 public:
  std::vector<StreetHour> hours;
  Ref<AudioSource> air;

  void OnFrame() override;

  DESCRIBE(StreetHours, (Component), hours, air)
};
