#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/tween/Tween.h"
#include "game/progression/ItemType.h"

namespace ui {
class Text;
}

// A number of a status bar, which runs up or down to what the player owns of an item. It belongs to the window that
// has the field.
class ItemCounter {
 public:
  // The preference in which a reward window notes how much of an item it has granted and the bar has not yet shown.
  static std::string UncountedKey(ItemType type);

  // Shows what the player owns at once, but for what is still to be counted in.
  void Bind(ItemType itemType, ui::Text& text);
  void Refresh();

 private:
  void Show(int count);

  ItemType type = ItemType::None;
  Ref<ui::Text> field;
  int shown = 0;
  Tween counting;
};
