#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameSound.h"
#include "game/player/pad/UavMode.h"

class Camera;
class UavGatling;
enum class PadPicType;

NAMED_ENUM(UavMoveType, Once, Loop, PingPong);
enum class UavViewType { None, FirstView, ThirdView };
enum class UavStateEnum { Idle, Move };

// The drone of a mission, or its toy car. While the player has the controls it follows its path by itself, in arcs,
// and he looks through its attachment: a `UavMonitor` or a `UavGatling`. A level places it after the player, from one
// of the templates in Prefabs/Drone.
class UavBase : public Component {
 public:
  struct PathElement {
    Vec3 point;            // in the world
    float speedRatio = 0;  // on the way there; 0 is read as 1

    DESCRIBE(PathElement, (), point, speedRatio)
  };

  // ---- Authored, in metres and seconds
  UavMode default_Mode = UavMode::Monitor;  // opened when it is engaged; it also chooses the mission's judge
  bool isCar = false;
  UavMoveType moveType = UavMoveType::Once;
  std::vector<PathElement> pathElements;
  float horizontalSpeed = 1;
  float verticalSpeed = 1;
  float rotateSpeed = 10;   // the share of what is left of a turn that a second takes
  float idleDuration = 2;   // until it sets off
  Ref<Camera> cameraFView;  // its own cameras, for when no mode is open; each may be absent
  Ref<Camera> cameraTView;
  Ref<UavGatling> uavGatling;

  bool isEngine = false;  // the player has the controls
  int nextPointIndex = 0;
  Event<UavMode> ModeChanged;

  void OnCreate() override;
  void OnLateFrame() override;

  UavMode Mode() const { return m_Mode; }
  UavStateEnum State() const { return state; }
  PadPicType GetPicType() const;
  bool CheckPath() const { return !pathElements.empty(); }

  // Does nothing unless it is engaged.
  void RaiseModeChanged(UavMode mode);
  // Does nothing while a mode is open.
  void ChangeCamera(UavViewType viewType);
  // Takes an attachment along, which keeps its own rotation: the player's view doesn't swing round with the drone.
  void Carry(SceneObject& attachment);

 private:
  void UavStateCallback(bool open);
  void SetCameraEnable(UavViewType viewType);
  void ChangeState(UavStateEnum newState);
  void DoIdle(float seconds);
  void DoMove(float seconds);
  void TakeNextPoint();
  int LastIndex() const { return static_cast<int>(pathElements.size()) - 1; }
  bool CheckArrivedTarget(Vec3 position) const;
  bool CheckArrivedEndPoint() const;
  GameSound MoveSound() const { return isCar ? GameSound::CarMove : GameSound::UavMove; }

  UavMode m_Mode = UavMode::None;
  UavStateEnum state = UavStateEnum::Idle;
  bool pingpongBack = false;
  float timer = 0;
  Ref<SceneObject> carried;

  DESCRIBE(UavBase, (Component), default_Mode, isCar, moveType, pathElements, horizontalSpeed, verticalSpeed,
           rotateSpeed, idleDuration, cameraFView, cameraTView, uavGatling)
};
