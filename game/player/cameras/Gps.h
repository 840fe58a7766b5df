#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/core/MissionState.h"

class CameraGps;
class NpcController;
class PlayerController;

// The gadget that reveals the targets: the view goes dark, they glow through walls, the view comes back, and the
// notification `Gps` has people and props put up their lasting markers. It follows game time.
class Gps : public Component {
 public:
  enum class State { IDLE, ENTER, RUNNING, EXIT };

  Ref<CameraGps> cameraGps;
  float engineONSpeed = 1;    // brightness lost in a second
  float engineOFFSpeed = 1;   // and regained
  float runningDuration = 1;  // seconds of full darkness
  int usedCount = 0;

  void Init(PlayerController& player);
  // Does nothing while it runs.
  void UseGps();
  State CurState() const { return state; }

  void OnStart() override;
  void OnFrame() override;

 private:
  void ChangeState(State newState);
  void Dim();
  void HandleTargetsHighlight(bool on);
  void HandleTargetsVisible(bool throughWalls);
  void MissionStateChanged(MissionState oldState, MissionState curState);

  Ref<PlayerController> playerCtrl;
  std::vector<Ref<NpcController>> targetNpcList;  // as of the first frame
  State state = State::IDLE;
  float brightness = 1;
  float runningTimer = 0;
  bool cameraRetired = false;  // a kill or death camera has taken over

  DESCRIBE(Gps, (Component), cameraGps, engineONSpeed, engineOFFSpeed, runningDuration)
};
