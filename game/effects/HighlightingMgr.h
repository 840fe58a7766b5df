#pragma once

#include "engine/base/Math.h"
#include "engine/scene/TSingleton.h"
#include "game/core/MissionState.h"

class HighlightingCtrl;

// The game's outlines: their colours, and which cameras draw them. They go out when a mission is decided.
class HighlightingMgr : public TSingleton<HighlightingMgr> {
 public:
  bool apply = true;  // whether cameras get the effect
  Color enemyColor;
  Color alliedColor;
  Color scenePropColor;

  void OnCreate() override;

  // Lets the camera on that object draw outlines, in a campaign mission only. The numbers are those of `OutlineEffect`.
  void InitHighlightingEffect(SceneObject& camera, int downsampling, int iterations, float minSpread, float spread,
                              float intensity) const;

  static HighlightingCtrl& InitHighlightingCtrl(SceneObject& object);
  static HighlightingCtrl& InitHighlightingCtrl(SceneObject& object, Color color);

 private:
  void MissionStateChangedCallback(MissionState oldState, MissionState state);

  DESCRIBE(HighlightingMgr, (Component), apply, enemyColor, alliedColor, scenePropColor)
};
