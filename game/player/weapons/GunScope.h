#pragma once

#include "engine/base/Math.h"
#include "game/player/weapons/GunPart.h"

// A scope's model. In a mission its lens mirrors what is around the player as he begins to play with it, and shows it
// to him as he raises it.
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
  void TakeUpSurroundings();

  EquipPos equipPos = EquipPos::UI;
  bool hasSurroundings = false;

  DESCRIBE(GunScope, (GunPart), mr_JingPian, scaleUI, glassTextureScale_UI, glassTextureOffset_UI, glassTextureScale,
           glassTextureOffset)
};
