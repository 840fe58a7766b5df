#pragma once

#include <functional>

#include "engine/scene/Component.h"

class PostEffect_BSC;

// Fades the scene to black and back, under the windows. Its template is "Prefabs/Mask".
class Mask : public Component {
 public:
  Ref<PostEffect_BSC> bsc;
  float maskSpeed = 1;  // whole fades a second, in game time

  // Each calls back once when it is done. A hide waits for a show that is under way.
  void ShowMask(std::function<void()> callback = {});
  void HideMask(std::function<void()> callback = {});

  void OnFrame() override;

 private:
  std::function<void()> showCallback;
  std::function<void()> hideCallback;
  bool show = false;
  bool hide = false;

  DESCRIBE(Mask, (Component), bsc, maskSpeed)
};
