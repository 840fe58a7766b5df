/*
 * Offers 10 stamina for 30 diamonds, with the same two constants in the deal and in its text.
 */
#include "attic/shop/PowerAddWindow.h"

#include "game/core/ConstsHelper.h"

namespace {

constexpr int kRefill = 10;
constexpr int kRefillPrice = 30;  // diamonds

}  // namespace

void PowerAddWindow::Fill() {
  Deal deal = Deal::ForDiamonds(Format("Item_Power_{0}", kRefill), kRefillPrice, CostType::购买体力);
  deal.mark = [] {
    // The tip appears only when stamina has reached Max_Power; below that the mark does nothing.
    if (ItemManager::Instance().GetItem(ItemType::Power) < ConstsHelper::Max_Power) return;
    FairyUIManager::UPController(FairyUIManager::Instance().Layer(GComNodeType::FrontTips),
                                 TranslateText("tip_energy_01"));
  };
  Write("text_desc", Format(TranslateText("popup_energy_desc"), kRefillPrice, kRefill));
  Present(deal);
}
