#pragma once

#include <string>
#include <string_view>
#include <variant>

#include "engine/scene/Component.h"
#include "game/progression/ItemType.h"
#include "game/progression/home/HomeItemType.h"

namespace ui {
class Panel;
}

// Writes a price on a button of the skins `price`, `price_primary` or `price_video`, or on a `price_tag`, and keeps it
// red for as long as the player can't pay it. What a press does is its window's business.
class PriceButton : public Component {
 public:
  static void Show(ui::Panel& button, ItemType currency, int amount);
  static void Show(ui::Panel& button, HomeItemType currency, int amount);
  static void ShowVideo(ui::Panel& button);
  static void ShowFree(ui::Panel& button);
  // In place of a price: "Bought".
  static void ShowWords(ui::Panel& button, std::string_view words);

  // The price of a row of either shop table in words; empty for an unknown price type.
  static std::string TextOf(std::string_view priceType, float price);

  void OnCreate() override;
  void OnEnable() override { MarkIfTooDear(); }

 private:
  using Currency = std::variant<ItemType, HomeItemType>;

  static void Write(ui::Panel& button, Currency currency, int amount, std::string_view icon, std::string_view text);
  bool CanPay() const;
  void MarkIfTooDear() const;

  Ref<ui::Panel> button;
  Currency currency = ItemType::None;
  int amount = 0;
};
