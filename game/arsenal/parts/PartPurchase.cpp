/*
 * Carries out what PartOffer describes, against the current time and the player's purse. Pay and
 * Install each work out the offer afresh instead of trusting the one on screen, then change the
 * weapon; their result tells the window whether to redraw.
 */
#include "game/arsenal/parts/PartPurchase.h"

#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/LackItemWindow.h"

namespace {

void ShowShortageOf(WeaponData::Price price) {
  if (price.currency == ItemType::Token) {
    FairyUIManager::Instance().ShowPanelNew(PanelName::LackItemWindow);
  } else {
    ItemManager::Instance().ShowLackItem(price.amount, price.currency);
  }
}

}  // namespace

namespace PartPurchase {

PartOffer Offer(const WeaponData& weapon, ComponentCategory part) {
  PartOffer offer = PartOffer::Of(weapon, part, TimeMgr::Instance().UtcNow());
  // The page was chosen from the real price, so a diamond payment is still accepted and now costs
  // 0.
  if (UpgradeLesson::HasGift()) offer.diamonds = 0;
  return offer;
}

int RunningWaits(const WeaponData& weapon) {
  const DateTime now = TimeMgr::Instance().UtcNow();
  int count = 0;
  // A part without a wait yields an empty optional, which compares as less than any time and so
  // adds nothing. Arrived parts are not counted either.
  for (const ComponentCategory part : EnumValues<ComponentCategory>()) count += weapon.GetWaitTime(part) > now;
  return count;
}

bool Pay(WeaponData& weapon, ComponentCategory part, PartPayment payment) {
  const PartOffer offer = Offer(weapon, part);
  if (!offer.Accepts(payment)) return false;

  const WeaponData::Price price = offer.PriceOf(payment);
  // Captures by reference, so it has to run before Pay returns. Money may start a wait, whereas
  // the other payments raise the part at once.
  const auto deliver = [&] {
    if (payment == PartPayment::Diamonds && UpgradeLesson::HasGift()) UpgradeLesson::TakeGift();
    payment == PartPayment::Money ? weapon.UpgradeWithCoin(part) : weapon.Upgrade(part);
  };
  const auto refuse = [price] { ShowShortageOf(price); };
  if (!ItemManager::Instance().Cost(price.currency, price.amount, deliver, refuse, CostType::买配件)) return false;

  // Splits the price into the log's two columns; a payment in tokens gives 0 in both.
  const auto paidIn = [price](ItemType currency) { return price.currency == currency ? price.amount : 0; };
  QZSDKManager::Instance().WeaponLog(weapon.id, WeaponLogKind::Part, paidIn(ItemType::Diamond), paidIn(ItemType::Coin),
                                     0);
  return true;
}

bool Install(WeaponData& weapon, ComponentCategory part) {
  if (Offer(weapon, part).page != PricePage::Arrived) return false;
  weapon.Upgrade(part);
  return true;
}

}  // namespace PartPurchase
