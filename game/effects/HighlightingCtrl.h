#pragma once

#include "engine/base/Math.h"
#include "engine/render/Outline.h"

// The outline of its object, shown or hidden. Made by `HighlightingMgr::InitHighlightingCtrl`.
class HighlightingCtrl : public Component {
 public:
  void Init();
  void Init(Color color);

  bool IsShown() const { return hlObject && hlObject->IsOn(); }
  // While it is shown these change nothing, not even the colour.
  void Show(Outline::Fade fade);
  void Show(Color color);
  void Hide();

 private:
  Ref<Outline> hlObject;
};
