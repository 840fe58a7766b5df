#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"

class AudioSource;

// People of the city beside the road, who come when the car does. They cheer, each in his own way; whoever stands at
// the kerb leaps aside if it comes close. The object faces the road.
class RoadCrowd : public Component {
 public:
  Ref<SceneObject> cast;  // a template with one of each kind below it
  int people = 8;
  float length = 14;  // metres along the road that they take up
  float depth = 2;    // and away from it

  void OnFrame() override;

 private:
  struct Person {
    Ref<SceneObject> body;
    bool isAtKerb = false;
  };

  void Gather();
  void Leap(Person& person);

  std::vector<Person> present;
  bool hasCheered = false;

  DESCRIBE(RoadCrowd, (Component), cast, people, length, depth)
};
