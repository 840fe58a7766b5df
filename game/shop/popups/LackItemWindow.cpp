/*
 * Fills up to three slots of the window with ways to get more of the item that the show's record
 * names. DoShowAnimation copies the record, hides the slots and picks the offers by the item's
 * type. The offer methods fill a slot through FillSlot and give its button a click that starts a
 * payment. Delivery makes the callback for the time after it: add the reward, hide the window, run
 * the record's own callback. The copy must come before the offers, because they and Delivery read
 * it.
 */
#include "game/shop/popups/LackItemWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/ShopManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/shop/Deal.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

// The values are cast to page numbers of the controller "item", so their order must match its
// pages.
enum class LackPage { Coin, Diamond, Power, Other };

constexpr std::string_view kVideoSlot = "btn_lackpart_ads";
constexpr std::string_view kSmallSlot = "btn_lackpart_1";
constexpr std::string_view kLargeSlot = "btn_lackpartgold";

constexpr int kStaminaForAVideo = 1;
constexpr int kStaminaInAPack = 8;
constexpr int kStaminaPackPrice = 60;  // diamonds

int AmountIn(const NewShopEntity& pack) { return ItemManager::AnalysisCode(pack.code).getCount; }

}  // namespace

void LackItemWindow::OnInit() {
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
  });
}

void LackItemWindow::DoShowAnimation() {
  const auto item = Argument<LackItemBase>();
  // Without a fitting record an empty one takes its place, so that nothing of an earlier show is
  // offered again.
  lack = item ? *item : LackItemBase();
  FairyUIBase::DoShowAnimation();
  // FillSlot turns a slot on again. One without an offer in this show stays hidden, even if an
  // earlier show had filled it.
  for (const std::string_view slot : {kVideoSlot, kSmallSlot, kLargeSlot}) GetChild(slot).SetVisible(false);

  const QZSDKManager& sdk = QZSDKManager::Instance();
  LackPage page = LackPage::Other;
  if (lack.type == ItemType::Coin) {
    page = LackPage::Coin;
    // The plain video comes before the packs, because a pack paid by video may fill the same slot
    // over it. The other way round, the plain one would replace the better.
    OfferVideo(sdk.videoCoin, "coin_one");
    OfferPacks(sdk.videoCoin);
  } else if (lack.type == ItemType::Diamond) {
    page = LackPage::Diamond;
    OfferVideo(sdk.videoDiamond, "diamond_one");
    OfferPacks(sdk.videoDiamond);
  } else if (lack.type == ItemType::Power) {
    page = LackPage::Power;
    OfferVideo(kStaminaForAVideo, "power_one");
    OfferStamina();
  }
  GetController("item").SetPage(static_cast<int>(page));
  GetTransition("show").Play();
}

ui::Panel& LackItemWindow::FillSlot(std::string_view slotName, std::string_view picture, int count,
                                    std::string_view nameId) const {
  ui::Panel& slot = GetChild(slotName);
  slot.SetVisible(true);
  slot.Child<ui::Loader>("gloader_icon").SetUrl(picture);
  slot.Child<ui::Text>("text_number").SetText("×" + NumConversion(count));
  slot.Child<ui::Text>("text_costname").SetTextId(nameId);
  return slot.Child("btn_buy");
}

void LackItemWindow::OfferVideo(int count, std::string_view nameId) {
  const GetRewardItem reward = RewardCode::OfItem(lack.type, count);
  FillSlot(kVideoSlot, RewardTile::PictureOf(reward), count, nameId)
      .SetClick([deliver = Delivery(RewardCode::Write(reward))] {
        PlaySound(UISound::Click);
        QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kShortage, deliver);
      });
}

// Of two videos only the one that pays more is offered, or the shop's, which may be free today. It may have one pack
// only.
void LackItemWindow::OfferPacks(int videoCount) {
  const auto offer = [&](std::string_view slot, const NewShopEntity& pack) {
    const bool isForVideo = pack.priceType == NameOf(ShopPriceType::Ads);
    // With a videoCount of 100, a video pack of 80 is dropped, while one of 100 or more takes over
    // the video slot. A pack with another price goes to its own slot whatever its amount.
    if (!isForVideo || AmountIn(pack) >= videoCount) OfferPack(isForVideo ? kVideoSlot : slot, pack);
  };
  if (lack.littleEntity) offer(kSmallSlot, *lack.littleEntity);
  if (lack.MoreEntity && lack.MoreEntity != lack.littleEntity) offer(kLargeSlot, *lack.MoreEntity);
}

void LackItemWindow::OfferPack(std::string_view slotName, const NewShopEntity& pack) {
  ui::Panel& button = FillSlot(slotName, ShopManager::GetShopIconByShopId(pack.id), AmountIn(pack), pack.name);
  Deal::Of(pack).ShowPrice(button);
  // The row is held by reference, so it must stay in place as long as the button can be pressed.
  // Its code is already copied into the delivery.
  button.SetClick([&pack, deliver = Delivery(pack.code)] {
    PlaySound(UISound::Click);
    QZSDKManager::Instance().BuyShopEntity(pack, deliver);
  });
}

void LackItemWindow::OfferStamina() {
  const GetRewardItem reward = RewardCode::OfItem(ItemType::Power, kStaminaInAPack);
  ui::Panel& button = FillSlot(kSmallSlot, RewardTile::PictureOf(reward), kStaminaInAPack, "power_full");
  PriceButton::Show(button, ItemType::Diamond, kStaminaPackPrice);
  button.SetClick([this, reward] {
    PlaySound(UISound::Click);
    const auto refuse = [this] { ShowTip(TranslateText("noDia_desc")); };
    // If the diamonds don't suffice, the refusal shows a tip and the window stays open for the
    // other offers.
    ItemManager::Instance().Cost(ItemType::Diamond, kStaminaPackPrice, Delivery(RewardCode::Write(reward)), refuse,
                                 CostType::购买体力);
  });
}

// The callback comes last, because it may run into the next shortage.
LackItemWindow::Callback LackItemWindow::Delivery(std::string code) {
  // The callback is copied, so a later show with another record doesn't change what this payment
  // leads to. The window is held by a Ref and tested, as it may be gone by then.
  return [window = Ref(this), code = std::move(code), then = lack.yesCallback] {
    ItemManager::Instance().AddAllReward(code, Popup::Yes);
    if (window) window->HideCurPanel();
    if (then) then();
  };
}
