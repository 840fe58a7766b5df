#pragma once

#include <optional>

#include "engine/scene/Component.h"

class TrailRenderer;

// Keeps a trail from streaking across the world when its object is used again elsewhere: after a short absence, the
// trail is all but gone for a moment.
class TrailRendererClear : public Component {
 public:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<TrailRenderer> rend;
  float time = 0;  // the trail's own length
  std::optional<double> hideTime;

  DESCRIBE(TrailRendererClear, (Component))
};
