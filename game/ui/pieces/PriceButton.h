#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "game/progression/ItemType.h"

struct NewShopEntity;

namespace ui {
class Panel;
}

// Writes a price on a button of the skins `price`, `price_primary` or `price_video`, or on a `price_tag`, and keeps it
// red for as long as the player can't pay it. What a press does is its window's business.
class PriceButton : public Component {
 public:
  static void Show(ui::Panel& button, ItemType currency, int amount);
  static void Show(ui::Panel& button, const NewShopEntity& row);
  static void ShowVideo(ui::Panel& button);
  static void ShowFree(ui::Panel& button);
  // In place of a price: "Bought".
  static void ShowWords(ui::Panel& button, std::string_view words);

  // The price of a row of either shop table in words; empty for an unknown price type.
  static std::string TextOf(std::string_view priceType, float price);

  void OnCreate() override;
  void OnEnable() override { MarkIfTooDear(); }

 private:
  static void Write(ui::Panel& button, ItemType currency, int amount, std::string_view icon, std::string_view text);
  void MarkIfTooDear() const;

  Ref<ui::Panel> button;
  ItemType currency = ItemType::None;
  int amount = 0;
};
