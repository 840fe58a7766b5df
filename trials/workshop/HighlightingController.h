#pragma once

#include "engine/input/InputState.h"
#include "engine/render/Outline.h"
#include "engine/scene/SceneObject.h"

// Tries the outline of its object: Tab fades it in or out, Q switches it at once, Z switches it off.
class HighlightingController : public Component {
 public:
  void OnCreate() override { ho = &Object().FindOrAdd<Outline>(); }
  void OnFrame() override {
    if (Input().WasPressed(Key::Tab)) {
      ConstantSwitchFadeEditor();
    } else if (Input().WasPressed(Key::Q)) {
      ConstantSwitchImmediateEditor();
    }
    if (Input().WasPressed(Key::Z)) Hide();
  }

  void Show(Color color) {
    ho->color = color;
    ConstantSwitchFadeEditor();
  }
  void Hide() { ho->SetOn(false); }
  void ConstantSwitchFadeEditor() { ho->SetOn(!ho->IsOn(), Outline::Fade::Yes); }
  void ConstantSwitchImmediateEditor() { ho->SetOn(!ho->IsOn()); }

 private:
  Ref<Outline> ho;

  DESCRIBE(HighlightingController, (Component), Show, Hide, ConstantSwitchFadeEditor, ConstantSwitchImmediateEditor)
};
