#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Component.h"

class Animator;
class SkinnedMeshRenderer;

// What a face does, on the root of a person's model: it blinks and looks about, speaks while its clip does, and shows
// what befalls its owner. Everybody takes fright in his own way.
class Face : public Component {
 public:
  // What each part does, from 0 to 1; the other way where that makes sense, down to -1.
  struct Look {
    float open = 0;   // the mouth
    float wide = 0;   // the mouth, or pursed
    float smile = 0;  // its corners, up or down
    float brows = 0;  // raised, or drawn together
    float lids = 0;   // closed, or torn open
    float worry = 0;  // the brows' inner ends, up
  };

  // Struck or startled, for a moment, whatever his clip shows.
  void Gasp();

  void OnStart() override;
  void OnLateFrame() override;

 private:
  enum class Mood { Calm, Intent, Cheerful, Talking, Scolding, Afraid, Hurt, Limp, Asleep };

  static Mood MoodOf(const std::string& clip);
  Look LookOf(Mood mood) const;
  void LookAbout();
  void Speak(Look& look) const;

  Ref<Animator> animator;
  std::vector<Ref<SkinnedMeshRenderer>> bodies;
  RandomGenerator chance;
  int manner = 0;  // his way to take fright, and to be hurt
  float rest = 0;  // the corners of his mouth when nothing happens

  std::string clip;
  Mood mood = Mood::Calm;
  bool isDying = false;
  Look shown;
  float clock = 0;
  float gaspLeft = 0;
  float untilBlink = 0;
  float untilGlance = 0;
  Vec2 gaze{0, 0};  // to his right and up, from -1 to 1
  Vec2 glance{0, 0};

  DESCRIBE(Face, (Component))
};
