#pragma once

#include <functional>

#include "game/core/IAnimListener.h"
#include "game/player/PlayerOccupation.h"
#include "game/player/pad/Pad.h"

class Camera;

// The player's arms with the tablet, "Prefabs/Player/FPlayer": the short scene before and after he looks through
// surveillance cameras or a drone. It hangs under his camera, beside the animator whose clip events it takes.
class FPlayer : public Component, public IAnimListener {
 public:
  using Callback = std::function<void()>;

  // Also the animator's parameter "state", and the ids that its states report.
  enum class State { None, TakeOut, Idle, Operate, PutAway };

  Ref<Camera> m_Cam;
  Ref<SceneObject> padContainer;  // the model's screen
  Ref<Animator> animator;
  float idleDuration = 1;  // seconds that he looks at the tablet before the next step

  Ref<Pad> pad;

  void OnCreate() override;
  void OnFrame() override;

  // The pad keeps the picture of its first creation.
  void CreatePad(Pad::PicType kind);

  // Each calls back once, at the moment for the change of views; a later call takes the place of an earlier one.
  void EngineMonitorON(Callback callback) { Begin(Errand::OpenMonitor, std::move(callback)); }
  void EngineUavON(Callback callback) { Begin(Errand::StartUav, std::move(callback)); }
  void EngineMonitorOFF(Callback callback) { Begin(Errand::PutAway, std::move(callback)); }
  void EngineUavOFF(Callback callback) { Begin(Errand::PutAway, std::move(callback)); }

  State CurState() const { return m_State; }

  void OnAnimStart(int /*stateId*/) override {}
  void OnAnimUpdate(int stateId, float progress) override;
  void OnAnimEnd(int stateId) override;

  // Named as the clips call them.
  void TakeOutPad() {}
  void DragPadMenu();
  void TouchPadMenu() {}

 private:
  enum class Errand { None, OpenMonitor, StartUav, PutAway };

  void Begin(Errand newErrand, Callback callback);
  void Finish(Errand done);
  void ChangeState(State state);
  void OccupationChangedCallback(PlayerOccupation occupation);

  State m_State = State::None;
  Errand errand = Errand::None;
  Callback errandCallback;
  float timerIdle = 0;

  DESCRIBE(FPlayer, (Component), m_Cam, padContainer, animator, idleDuration, TakeOutPad, DragPadMenu, TouchPadMenu)
};
