#pragma once

#include <vector>

#include "game/core/NotificationArguments.h"
#include "game/mission/MissionRules.h"

class MissionDirector;
struct MissionEvent;

// Decides when a mission with the rifle is won or lost, by the pass and fail elements of its controller, and
// raises `MissionPass` or `MissionFail`. It looks one frame after each cause, when every other listener has had its
// turn. Of several elements of one kind all must be complete to pass; every other question asks only the first.
class MissionJudgeController : public Component {
 public:
  using PassType = MissionPassType;
  using FailType = MissionFailType;
  using PassElement = ::PassElement;
  using FailElement = ::FailElement;

  FailType CurFailType = FailType::None;  // what ended the mission; the controller enters it
  // The text's id that the broken rule names; empty when it names none. A later element of its kind may list some of
  // its targets once more, with a reason of their own.
  std::string FailReason() const;

  void Init(MissionDirector& controller);
  void OnStart() override;
  void OnFrame() override;

  // After a fail that the player has bought off: the rule that he broke no longer holds, and judging goes on.
  void Forgive();

  // Whether the actor is one of those to be killed.
  bool CheckTarget(const IBehaviorAble* actor) const;
  // See `MissionCtrl`.
  std::vector<Ref<SceneObject>> LastTargets() const;
  bool CheckPassAddition(PassType type) const { return FirstOf(type) != nullptr; }
  // When not, it also tells whoever waits on the last shot that no kill camera follows. Never true without elements.
  bool PassElementsCompleted() const;

 private:
  PassElement* FirstOf(PassType type) const;
  const FailElement* FirstOf(FailType type) const;
  bool IsComplete(const PassElement& element) const;
  bool IsBroken(FailType type) const;
  bool IsBroken(const FailElement& element) const;
  bool HasBystanderDied() const;
  void Record(FailType type);

  void NextFrame(void (MissionJudgeController::*judge)());
  void HandleNotifEvent(const MissionEvent& event);
  void JudgeDeath();
  void JudgeArrival();
  void JudgeProp();
  void JudgeTimeOut();
  void JudgeLastBullet();
  void PassIfCompleted() const;
  void ReportPanicOf(const Ref<SceneObject>& actor) const;
  void AddKillTarget(const Ref<SceneObject>& target);

  Ref<MissionDirector> missionCtrl;
  FailType recordedFail = FailType::None;  // the first that was found
  bool ableJudge = true;                   // until that has been raised
};
