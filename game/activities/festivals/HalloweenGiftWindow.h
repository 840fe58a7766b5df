#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ui/FairyUIBase.h"

// The showcase of the autumn event's launcher: it swings beside a pumpkin, and a film shows it at work.
class HalloweenGiftWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowLauncher();
  void PlayVideo();
  void StopVideo();

  Ref<SceneObject> video;  // only while it plays
};
