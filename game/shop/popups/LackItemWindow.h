#pragma once

#include <functional>
#include <string>

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/LackItemBase.h"

// Offers more of what the player is short of: for a video, and up to two packs of the shop, or stamina for diamonds.
// For anything but coins, diamonds and stamina, and without a record, it can only be closed.
class LackItemWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  using Callback = std::function<void()>;

  // Gives the slot's button.
  ui::Panel& FillSlot(std::string_view slotName, std::string_view picture, int count, std::string_view nameId) const;
  void OfferVideo(int count, std::string_view nameId);
  void OfferPacks(int videoCount);
  void OfferPack(std::string_view slotName, const NewShopEntity& pack);
  void OfferStamina();
  // What follows a payment. It needs neither the window nor its record, which a video may outlast.
  Callback Delivery(std::string code);

  LackItemBase lack;
};
