#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Ease.h"

NAMED_ENUM(Limb, Head, LeftHand, RightHand);
NAMED_ENUM(Expression, Calm, Smile, Grin, Surprise, Dismay, Worry, Frown, Smug, Doubt, Wince, Blow, Asleep);

// Plays a cut-scene in game time: a list of cues, each of which does to one object whatever it names.
//
//   <Cue at="4" object="CloseCamera" active="true" position="0 1.2 0.3" seconds="5"/>
//   <Cue at="9" object="Odile" clip="612" sound="true"/>
//   <Cue at="9" object="Odile" face="Doubt" limb="Head" target="Pim/**/head" seconds="1"/>
class SequencePlayer : public Component {
 public:
  // A component that knows clips by names of its own, and has limbs and a face.
  class Performer {
   public:
    virtual void Perform(const std::string& clip) = 0;
    // Within `seconds` the limb finds the target, and stays with it. Null gives it back to the clip.
    virtual void Direct(Limb limb, Ref<SceneObject> target, float seconds) = 0;
    virtual void Show(Expression face) = 0;

   protected:
    ~Performer() = default;
  };

  struct Cue {
    float at = 0;  // seconds from the start
    Ref<SceneObject> object;
    std::optional<bool> active;
    // Local; reached after `seconds`.
    std::optional<Vec3> position;
    std::optional<Vec3> angles;
    std::optional<Vec3> scale;
    float seconds = 0;
    Ease ease = Ease::InOutSine;
    std::string clip;                           // for its `Performer`
    std::optional<Limb> limb;                   // likewise
    Ref<SceneObject> target;                    // of the limb
    std::optional<Expression> face;             // likewise
    OrderedMap<std::string, float> parameters;  // of its animator
    bool sound = false;                         // plays its audio source

    DESCRIBE(Cue, (), at, object, active, position, angles, scale, seconds, ease, clip, limb, target, face, parameters,
             sound)
  };

  std::vector<Cue> cues;

  // From the start.
  void Play();
  // Since then; 0 before.
  float Seconds() const;

 private:
  Routine Run();

  std::optional<double> start;

  DESCRIBE(SequencePlayer, (Component), cues)
};
