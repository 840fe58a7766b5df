#pragma once

#include <vector>

#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Range.h"

class PlayerNvCollider;
class PostEffect_Bokeh;

// The camera of the stage behind the menus. It drifts along straight runs with its eye on one point, and lets a drag
// turn it a little. While a lead is chosen it stands back to see them all, and turns taps on them into choices.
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
  Vec3 choicePos;  // where it stands while a lead is chosen
  Vec3 rowPos;     // the same before the first choice, when all of them wait in a row
  Vec3 choiceLookAt;
  float moveSpeed = 1;    // metres a second
  float damper = 10;      // how fast the view follows a drag
  float sensitivity = 1;  // degrees for a unit of drag
  Range verticalRange{-20, 20};
  Range horizontalRange{-45, 45};

  CameraPreview() : CameraBase(CameraType::ScenePreview) {}

  void OnCreate() override;
  void OnFrame() override;

  void AroundByMobileInput(Vec2 direction);
  // Turns back from where the player has dragged it.
  void ResetCamTransform() { targetAngles = {0, 0}; }
  static bool CheckLeadPanel();

 private:
  void PausePreviewsCallback(bool paused);
  void Drift();
  void Place();
  void HandleTaps();
  // Whether the tap is used up.
  static bool Tap(const PlayerNvCollider& hit);

  Ref<PostEffect_Bokeh> lens;
  Ref<Camera> leadsCamera;
  float usualFieldOfView = 0;
  size_t curTransIndex = 0;
  Vec3 runPos;              // how far the drift has come
  float choiceShare = 0;    // 0 on the run, 1 at `choicePos`
  float rowShare = 0;       // 1 at `rowPos` instead
  Vec2 targetAngles{0, 0};  // pitch and yaw, away from `lookAt`
  Vec2 currentAngles{0, 0};

  DESCRIBE(CameraPreview, (Component), transElements, lookAt, choicePos, rowPos, choiceLookAt, moveSpeed, damper,
           sensitivity, verticalRange, horizontalRange)
};
