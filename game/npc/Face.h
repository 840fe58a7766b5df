#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Component.h"
#include "game/npc/PoseShift.h"

class Animator;
class SkinnedMeshRenderer;

// What a face does, on the root of a person's model: it blinks and looks about, speaks while its clip does, and shows
// what befalls its owner. Each has a temper, by which he looks at the world, aims, takes fright and dies.
class Face : public Component {
 public:
  // What each part does, from 0 to 1; the other way where that makes sense, down to -1.
  struct Look {
    float open = 0;    // the mouth
    float wide = 0;    // the mouth, or pursed
    float smile = 0;   // its corners, up or down
    float brows = 0;   // raised, or drawn together
    float lids = 0;    // closed, or torn open
    float worry = 0;   // the brows' inner ends, up
    float squint = 0;  // lower lids and cheeks, up
    float sneer = 0;   // the upper lip and the nose's wings, up
    float skew = 0;    // the corner of his mouth on his left goes up and the other down, or the reverse
    float cock = 0;    // and so his brows
  };
  struct Temper;

  std::optional<Look> atEase;  // in place of his temper's
  std::optional<Look> joyful;  // in place of everybody's, when he has won
  std::optional<Look> dead;    // in place of his temper's
  Ref<SceneObject> watched;    // his eyes keep coming back to it, unless he would have to turn his head
  float attention = 0;         // how far he does turn it, from 0 to 1

  bool isInPain = false;  // unless he aims or is busy otherwise
  std::string whose;      // whose it is, where several stand on equally named objects: or all would blink at once

  // Struck or startled, for a moment, whatever his clip shows.
  void Gasp();
  // He sees it come, even while all else stands still.
  void WatchInHorror(SceneObject& thing) {
    watched = &thing;
    isAghast = true;
  }
  // Dead at once, before he has fallen.
  void GoSlack() { isSlack = true; }

  void OnStart() override;
  void OnLateFrame() override;

 private:
  enum class Mood {
    Calm,
    Wary,
    Intent,
    Cheerful,
    Triumphant,
    Relieved,
    Talking,
    Scolding,
    Afraid,
    Struck,
    Hurt,
    Limp,
    Asleep,
    Beaten
  };

  static Mood MoodOf(const std::string& clip);
  Mood PresentMood() const;
  bool HasGoneLimp() const;
  Look LookOf(Mood mood) const;
  // A win shows in a face that lights up, and then only smiles on.
  Look LookOfWinner(bool isRelieved) const;
  void LookAbout(float seconds);
  Vec2 GazeAtWatched() const;
  void TurnHead(float seconds);
  void Speak(Look& look) const;

  Ref<Animator> animator;
  std::vector<Ref<SkinnedMeshRenderer>> bodies;
  RandomGenerator chance;
  const Temper* temper = nullptr;
  float side = 1;  // of his face that does more than the other

  std::string clip;
  Mood mood = Mood::Calm;
  bool isDying = false;
  bool isSlack = false;
  bool isAghast = false;
  Look shown;
  float clock = 0;
  float gaspLeft = 0;
  float untilBlink = 0;
  float untilGlance = 0;
  Vec2 gaze{0, 0};  // to his right and up, from -1 to 1
  Vec2 glance{0, 0};
  PoseShift pose;
  float turned = 0;  // how far his head is turned to what he watches

  DESCRIBE(Face, (Component))
};
