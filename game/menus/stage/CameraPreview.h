#pragma once

#include <vector>

#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Range.h"

class PostEffect_PreviewCamera;

// The camera of the stage behind the menus. It drifts along straight runs with its eye on one point, cuts from one run
// to the next in a glitch, and lets a drag turn it a little.
class CameraPreview : public CameraBase {
 public:
  struct TransElement {
    Vec3 startPos;
    Vec3 endPos;

    DESCRIBE(TransElement, (), startPos, endPos)
  };

  inline static Ref<CameraPreview> Instance;

  std::vector<TransElement> transElements;
  Vec3 lookAt;
  float moveSpeed = 1;          // metres a second
  float glitchDuration = 0.5f;  // seconds, half of them before the cut
  float damper = 10;            // how fast the view follows a drag
  float sensitivity = 1;        // degrees for a unit of drag
  Range verticalRange{-20, 20};
  Range horizontalRange{-45, 45};

  CameraPreview() : CameraBase(CameraType::ScenePreview) {}

  void OnCreate() override;
  void OnFrame() override;

  void AroundByMobileInput(Vec2 direction);
  // Turns back from where the player has dragged it.
  void ResetCamTransform() { targetAngles = {0, 0}; }

 private:
  void PausePreviewsCallback(bool paused);
  void Drift();
  void ShowGlitch(float fade);

  Ref<PostEffect_PreviewCamera> postEffect;
  size_t curTransIndex = 0;
  bool hasCut = false;
  Vec2 targetAngles{0, 0};  // pitch and yaw, away from `lookAt`
  Vec2 currentAngles{0, 0};

  DESCRIBE(CameraPreview, (Component), transElements, lookAt, moveSpeed, glitchDuration, damper, sensitivity,
           verticalRange, horizontalRange)
};
