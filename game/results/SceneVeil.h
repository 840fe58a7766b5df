#pragma once

#include "engine/scene/Component.h"

class PostEffect_GaussianBlur;

// Beside a window's behaviour: while the window is on show, the mission behind it is out of focus and its HUD unseen.
class SceneVeil : public Component {
 public:
  void OnEnable() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  Ref<PostEffect_GaussianBlur> blur;
};
