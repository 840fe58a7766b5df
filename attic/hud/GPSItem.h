#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Object;
}

// A marker over somebody's head that never leaves the screen, and goes at his death.
class GPSItem : public Component {
 public:
  void Init(SceneObject& followed, ui::Object& marker);

  void OnStart() override;
  void OnLateFrame() override;

 private:
  Ref<SceneObject> targetObj;
  Ref<ui::Object> gpsItem;
};
