#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace ui {
class Object;
class Panel;
}  // namespace ui

// Stains at the edges of the screen: the children of a panel, of which any comes on show as a zombie bursts.
class bianyuanxueji : public Component {
 public:
  static constexpr float HideTime = 0.7f;  // real seconds

  // Hides them all.
  static bianyuanxueji& Of(ui::Panel& stains);

  // Does nothing while enough of them are on show.
  void ShowBlood();

 private:
  std::vector<Ref<ui::Object>> bloodList;
  int latest = 0;  // which of them was shown last
};
