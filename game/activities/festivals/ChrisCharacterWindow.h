#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ui/FairyUIBase.h"

// The hub of the winter event: its two suits on a turntable, and the ways to the candy shop, the boxes and its
// missions.
class ChrisCharacterWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void ShowFigures();
  void OpenCandyShop();
  void OpenBoxes();

  Ref<SceneObject> turntable;
};
