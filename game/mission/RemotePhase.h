#pragma once

#include <functional>

#include "engine/scene/Component.h"

class MainController;
class PlayerController;

// The first part of a campaign mission in which the player works through his pad, with surveillance cameras or a drone,
// before he takes up the rifle. `MainController::Init` adds one beside itself. This base leads into the remote view and
// out of it; a subclass says how its view is opened, and when its task is done.
//
// The mission's own judge and its time limit run all along. After their verdict no further step is taken.
class RemotePhase : public Component {
 public:
  using Callback = std::function<void()>;

  // When play begins.
  void Begin();

 protected:
  MainController& Mission() const;
  PlayerController& Player() const;

  // A moment later the screen fades, the view closes, the pad goes away, and the rifle's part begins.
  void TaskPassed();

  virtual void TakeOutPad(Callback done) = 0;
  virtual void PutAwayPad(Callback done) = 0;
  // Opens or closes the view with its HUD. The player's own cameras are seen to.
  virtual void Engage(bool open) = 0;

 private:
  using Step = void (RemotePhase::*)();

  bool IsUndecided() const;
  Callback Then(Step step);

  void OpenView();
  void FadeOut();
  void CloseView();
  void LowerPad();
  void End();
};
