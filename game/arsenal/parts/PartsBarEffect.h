#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Graph;
}

// The sparks on a stat's bar when a part has made it grow: they glow for a moment, and end in a burst.
class PartsBarEffect : public Component {
 public:
  // The one of that graph; made at the first call.
  static PartsBarEffect& In(ui::Graph& holder);

  // Cuts a running play short.
  void SetLevelUp();
  void OnDisable() override;

 private:
  Routine Sparkle();

  Ref<SceneObject> bar;
  Ref<SceneObject> boom;
  RoutineHandle playing;
};
