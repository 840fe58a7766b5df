#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/combat/EventCue.h"

NAMED_ENUM(PhotoActionType, ON, OFF);

// Opens a moment in which its object is worth a picture, or closes it.
struct PhotoAction {
  enum class State { None, Delay, Photo, Complete };

  EventCues triggerEvents = FromStart();
  float delay = 0;
  PhotoActionType type = PhotoActionType::ON;
  int photoId = 0;
  float duration = 0;  // 0: until another action changes it

  State state = State::None;
  float timerAction = 0;

  DESCRIBE(PhotoAction, (), triggerEvents, delay, type, photoId, duration)
};

// Makes its object a subject for the camera, and tells the player so by `PhotoValid`. It only marks the moments: it
// runs beside the action that directs the actor, and the same events start both.
class Photo : public Component {
 public:
  using State = PhotoAction::State;
  using Type = PhotoActionType;

  std::vector<PhotoAction> photoActions;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void HandleNotifEvent(const MissionEvent& event);
  void Enter(PhotoAction& action);
  void ChangeState(State state);

  PhotoAction* curPhotoAction = nullptr;  // the last begun; only its timers run

  DESCRIBE(Photo, (Component), photoActions)
};
