#pragma once

#include <memory>

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

// Scrolls the picture of a material, for all who share it, and puts it back in the end.
class BraskUVAnim : public Component {
 public:
  Vec2 offsetSpeed{1, 1};  // pictures a second
  // An offset beyond these goes back by a whole picture.
  Vec2 offsetMin{-1, -1};
  Vec2 offsetMax{1, 1};

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override { PutBack(); }

  // One without a picture switches this off.
  void SetMaterial(std::shared_ptr<Material> material);

 private:
  void PutBack();

  std::shared_ptr<Material> animMaterial;  // when unset, the renderer's
  std::optional<Vec2> defOffset;           // while it scrolls

  DESCRIBE(BraskUVAnim, (Component), animMaterial, offsetSpeed, offsetMin, offsetMax)
};
