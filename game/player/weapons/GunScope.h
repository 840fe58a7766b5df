#pragma once

#include "engine/base/Math.h"
#include "game/core/MissionState.h"
#include "game/player/weapons/GunPart.h"

// A scope's model. In a mission its lens mirrors what is around the player when play begins.
class GunScope : public GunPart {
 public:
  enum class EquipPos { UI, GAME };

  Ref<Renderer> mr_JingPian;  // the lens
  float scaleUI = 1;
  // Of the picture on the lens: on a display stand, and in a mission.
  Vec2 glassTextureScale_UI{1, 1};
  Vec2 glassTextureOffset_UI;
  Vec2 glassTextureScale{1, 1};
  Vec2 glassTextureOffset;

  void Init(EquipPos pos);
  void OnStart() override;

 private:
  void OnMissionStateChanged(MissionState oldState, MissionState newState);

  EquipPos equipPos = EquipPos::UI;

  DESCRIBE(GunScope, (GunPart), mr_JingPian, scaleUI, glassTextureScale_UI, glassTextureOffset_UI, glassTextureScale,
           glassTextureOffset)
};
