#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"
#include "game/hud/BoardColor.h"

class TweenAnimation;

// A board of target practice. It lies towards the player, rises, may slide across its place, and lies down again. One
// that is hit flies off backwards, head over heels. It turns about its z, which runs sideways.
class TargetBase : public Component, public IHitAble {
 public:
  enum class State { None, Enter, Reveal, Hide, Hited, End };

  struct Course {
    float slideSeconds = 0;  // to the mirrored side of its place; 0 for a board that stands still
    std::function<void(const TargetBase&, bool bullsEye)> hitedCallback;
    std::function<void()> endCallback;  // may destroy it
  };

  static constexpr float kLyingDegrees = 90;

  BoardColor type = BoardColor::Gray;
  Ref<TweenAnimation> tweenAnim;
  Ref<SceneObject> model;

  void OnFrame() override;

  void Init(Course newCourse);
  State CurState() const { return curState; }
  bool IsUp() const { return curState == State::Enter || curState == State::Reveal; }
  void ChangeState(State state);

  // Counts only while it stands.
  void OnHit(const Blow& blow) override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return Object().name; }
  Collider* CurCollider() const override;
  bool Splinters() const override { return true; }

 private:
  bool IsBullsEye(Vec3 point) const;
  void TipTowards(float degrees, float rate) const;
  void FlyOff() const;
  void GoOnAfter(float seconds, State next);
  void Slide() const;

  Course course;
  State curState = State::None;
  float timer = 0;

  DESCRIBE(TargetBase, (Component), type, tweenAnim, model)
};
