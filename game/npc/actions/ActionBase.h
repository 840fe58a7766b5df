#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/npc/actions/ActionEntry.h"

class IBehaviorAble;
class NpcController;

// The base of the scripted actions, which sit on the object of the actor whom they direct. Each kind holds entries; an
// entry begins one frame after a mission event that matches one of its triggers, and throws events of its own when it
// is done, so that a level's script chains from actor to actor. An actor follows one entry at a time: the last begun.
//
// This class leads an entry through its delay and its first pose; the kind does the work, and calls `Complete`.
class ActionBase : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  bool IsActive() const { return active; }
  // Stops directing the actor. The entry keeps its stage and its timers.
  void Exit() { active = false; }
  // Whether a person whose current action this is takes no notice of a panic.
  virtual bool BlocksPanic() const { return false; }
  // The verdict ends attacks. All else goes on behind the last picture.
  bool IsTooLate() const { return current && IsTooLate(*current); }

 protected:
  using Stage = ActionEntry::Stage;

  // As the log calls it.
  explicit ActionBase(std::string_view kind) : kind(kind) {}

  // Begins that entry, in place of whatever the actor does.
  void Enter(ActionEntry& entry);
  // Asked once, at the creation.
  virtual std::vector<ActionEntry*> Entries() = 0;
  virtual void Init(ActionEntry& entry);
  // Whether it is in the middle of something that can't be broken off. Its triggers are ignored meanwhile.
  virtual bool IsUnderWay() const { return false; }
  virtual bool IsAttack(const ActionEntry& /*entry*/) const { return false; }
  // Makes the current entry ready to run; false if it can't.
  virtual bool Prepare();
  virtual void LogicDelay();
  virtual void LogicOrigin();
  // The work begins; then `LogicWork` runs in every frame until `Complete`.
  virtual void BeginWork() {}
  virtual void LogicWork() {}

  void Complete(ActionEntry& entry);
  void LookAtTargetLooked();
  void PlayIdleAnim();
  // Logs why the current entry can't run, and gives false.
  bool Refuse(std::string_view reason) const;

  template <class Entry>
  static std::vector<ActionEntry*> AllOf(std::vector<Entry>& list) {
    std::vector<ActionEntry*> all;
    for (Entry& entry : list) all.push_back(&entry);
    return all;
  }

  Ref<IBehaviorAble> behaviorAble;
  Ref<NpcController> npcCtrl;      // the same actor, if it is a person
  ActionEntry* current = nullptr;  // one of `entries`

 private:
  void HandleNotifEvent(const MissionEvent& event);
  bool IsTooLate(const ActionEntry& entry) const;
  void LeaveDelay();
  void LeaveOrigin();

  std::string_view kind;
  std::vector<ActionEntry*> entries;
  bool active = false;
};

// Whether it is a dead person, or a scene prop that has gone off: what sits on it begins nothing more.
bool IsSpent(const SceneObject& bearer);
// Counts game time on the timer; when that reaches `seconds`, sets it back to 0 and gives true.
bool RunsOut(float& timer, float seconds);
