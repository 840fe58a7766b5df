#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Ref.h"
#include "engine/tween/Ease.h"
#include "engine/ui/motion/Property.h"

namespace ui {

class Object;
class Panel;

// A movement of a panel's elements, as its file describes it. It goes on while its panel is hidden, and ends without
// its callback when the panel is disposed. An absent one calls back at once: no window waits for it in vain.
class Transition : public Tracked {
 public:
  using Callback = std::function<void()>;
  static constexpr int kEndless = -1;

  struct Options {
    int times = 0;  // or kEndless; 0: as its file says
    float delay = 0;
    bool backwards = false;
  };
  struct Track {
    Property property = Property::Alpha;
    std::vector<float> values;  // evenly spread over the step; a single one is reached from the present value
  };
  struct Step {
    Ref<Object> target;
    bool eachChild = false;  // of the target, as they are when it plays
    float at = 0;
    float stagger = 0;  // from child to child
    float seconds = 0;
    Ease ease = kDefaultEase;
    std::vector<Track> tracks;
    std::function<void(Object&)> action;
    std::string label;
    Callback hook;
  };

  Transition();  // an absent one
  Transition(Panel& owner, std::string name);
  ~Transition() override;

  TimeBase clock = TimeBase::Real;
  float speed = 1;
  int times = 1;
  bool closes = false;          // its panel swallows touches meanwhile; its tweens are undone once that is hidden
  bool playsWhenShown = false;  // and stops when its panel is hidden

  explicit operator bool() const { return owner != nullptr; }
  const std::string& Name() const { return name; }

  // Shows its first values at once. Playing it again restarts it; without a new callback the old one stays.
  void Play(Callback onEnd = {}) { Play(Options(), std::move(onEnd)); }
  void Play(Options options, Callback onEnd = {});
  void PlayEndless() { Play({.times = kEndless}); }
  void Stop();      // in its end state, without hooks and callback
  void Complete();  // in its end state, with them
  void SetPaused(bool newPaused) { paused = newPaused; }
  bool IsPlaying() const { return playing; }

  // Called whenever the step with that label begins; replaces the hook before.
  void SetHook(std::string_view label, Callback hook);
  // Replaces the values that the tween with that label goes through.
  void SetValues(std::string_view label, Property property, std::vector<float> values);

  // For the builder and its panel.
  void AddStep(Step step) { steps.push_back(std::move(step)); }
  bool IsClosing() const { return playing && closes; }
  void OnOwnerShown(bool shown);
  void Advance();
  void EndWithOwner();

 private:
  enum class Hooks { Skip, Call };
  // One step on one object.
  struct Run {
    const Step* step = nullptr;
    Ref<Object> target;
    float start = 0;
    size_t firstOrigin = 0;  // in `origins`
    bool begun = false;
    bool over = false;
  };

  Step* Labelled(std::string_view label);
  void BeginRound();
  void Schedule(const Step& step);
  bool RunUntil(float moment, Hooks hooks);
  void Sample(const Run& run, float share) const;
  void Finish(Hooks hooks);
  void ShowFirstValues() const;
  void UndoClosing();

  Panel* owner = nullptr;
  bool missing = false;
  std::string name;
  std::vector<Step> steps;

  std::vector<Run> runs;       // by their start
  std::vector<float> origins;  // of each run's tracks, the value that they found
  Callback callback;
  float time = 0;
  float duration = 0;
  int roundsLeft = 0;
  unsigned interruptions = 0;  // tells a round that a hook has restarted or stopped it
  bool backwards = false;
  bool playing = false;
  bool paused = false;
};

}  // namespace ui
