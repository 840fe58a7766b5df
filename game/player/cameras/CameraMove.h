#pragma once

#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/PlayerView.h"

// The view of a player who walks from post to post: swaying through his eyes, or steady from behind him.
class CameraMove : public CameraBase {
 public:
  inline static Ref<CameraMove> Instance;

  BreathingSetting breathingSetting;

  CameraMove() : CameraBase(CameraType::Move) {}

  void OnCreate() override;
  void OnFrame() override;

  // Switches it on or off.
  void Apply(bool apply, PlayerView view);

  void StartBreathing() { breathingSetting.StartBreathing(); }
  void EndBreathing() { breathingSetting.EndBreathing(); }

 private:
  void TakeView(PlayerView view);

  Vec2 targetAngles;
  Vec2 currentAngles;
  bool active = false;

  DESCRIBE(CameraMove, (CameraBase), breathingSetting)
};
