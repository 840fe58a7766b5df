#pragma once

#include "engine/scene/Component.h"

class PostEffect_GaussianBlur;

// Beside a window's behaviour: while the window is on show, the mission behind it is out of focus and its HUD unseen.
// Of several veils at once, the last to go lifts it.
class SceneVeil : public Component {
 public:
  void OnEnable() override { OnLateFrame(); }
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  // The one that does the work.
  inline static Ref<SceneVeil> drawn;

  Ref<PostEffect_GaussianBlur> blur;
};
