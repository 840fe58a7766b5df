#pragma once

#include <vector>

#include "engine/base/EnumWords.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/EventCue.h"
#include "game/core/MissionState.h"

class EffectController;

NAMED_ENUM(EffectMarkerType, 锁定特效, 表情特效);
ENUM_WORDS(EffectMarkerType, {锁定特效, "lock"}, {表情特效, "emoji"});

NAMED_ENUM(EffectOrder, 顺序播放, 随机播放);
ENUM_WORDS(EffectOrder, {顺序播放, "inOrder"}, {随机播放, "random"});

// Shows a lock marker or speech bubbles over its object, for a while after a mission event. It runs one action at a
// time, the last begun, and leaves the actor's other actions alone. His death, his event `effectOff`, and the pictures
// at a mission's end cut it short; begun again, it goes on where it was.
class Effect : public Component {
 public:
  enum class State { None, Delay, Effect, Complete };
  using Type = EffectMarkerType;

  struct EffectParam {
    bool once = false;   // left out of later rounds
    int id = 0;          // of the Emoji table
    float duration = 0;  // seconds

    bool Able = true;

    DESCRIBE(EffectParam, (), once, id, duration)
  };

  struct EffectElement {
    Type type = Type::锁定特效;
    EffectOrder mode = EffectOrder::顺序播放;
    bool perspective = false;  // bubbles are seen through walls
    bool warns = false;        // they are red
    float time = 0;            // seconds in all
    float scale = 1;
    Vec3 pos;  // on the object
    std::vector<EffectParam> effectParams;

    DESCRIBE(EffectElement, (), type, mode, perspective, warns, time, scale, pos, effectParams)
  };

  struct EffectAction {
    EventCues triggerEvents = FromStart();
    float delay = 0;  // only the first time
    EffectElement effectElement;

    State state = State::None;
    float timerAction = 0;  // seconds shown
    float timerEffect = 0;  // seconds left for the entry on show
    int effectIndex = 0;    // the next entry; negative when none is left

    DESCRIBE(EffectAction, (), triggerEvents, delay, effectElement)
  };

  std::vector<EffectAction> effectActions;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void HandleNotifEvent(const MissionEvent& event);
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void Enter(EffectAction& action);
  void LogicEffect(EffectAction& action);
  void Show(const EffectElement& element, const EffectParam& entry);
  void HideMarker();
  void Complete();

  EffectAction* curEffectAction = nullptr;
  Ref<EffectController> effectCtrl;  // from the pool, and ours only while it shows

  DESCRIBE(Effect, (Component), effectActions)
};
