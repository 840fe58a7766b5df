#pragma once

#include <string_view>

#include "game/shop/Deal.h"
#include "game/ui/FairyUIManager.h"

// A popup that sells one deal (skin `offer_window`) or a few side by side (`deals_window`), and closes after a
// purchase. A subclass says only what it sells, in `Fill`; the texts that never change stand in its file.
class OfferWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() final;

 protected:
  struct Habits {
    std::string_view buyButton = "btn_buy";
    std::string_view closeButton = "btn_close";
    HideMode whenDeclined = HideMode::Destroy;
    HideMode whenBought = whenDeclined;
    bool closesAtThePress = false;  // of the price, whatever comes of it
  };
  enum class Outcome { Declined, Bought };

  OfferWindow() = default;
  explicit OfferWindow(const Habits& habits) : habits(habits) {}

  // At every show and change of language.
  virtual void Fill() = 0;
  virtual void Buy(const Deal& deal);
  // When the window has faded, just before it is hidden or destroyed.
  virtual void OnClosed(Outcome) {}

  // The window's one deal: picture, goods and price.
  void Present(const Deal& deal);
  // The same for a row of the Shop table, with its name as the title.
  Deal Present(const ShopEntity& row);
  // One of several, in a child of the skin `offer`.
  void Stock(std::string_view slot, const Deal& deal, std::string_view button = "btn_buy");
  void Write(std::string_view field, std::string_view text) const;
  // Crossed out beside the price.
  void ShowFormerPrice(int price) const;
  void Close(Outcome outcome);

  // Throws if the Shop table lacks it.
  static const ShopEntity& ShopRow(std::string_view id);

 private:
  void Sell(ui::Panel& button, const Deal& deal);

  Habits habits;
};
