/*
 * Works out what can be done about a part's next level at a given moment: pay, wait, shorten the
 * wait or collect. Of takes prices and wait from the weapon and settles on one page; Accepts and
 * PriceOf then answer from that snapshot alone, so an offer grows stale as time passes.
 */
#include "game/arsenal/parts/PartOffer.h"

#include <algorithm>

#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "game/progression/weapons/PartWaits.h"

namespace {

constexpr int kSecondsAMinute = 60;
constexpr int kMinutesAnHour = 60;

// It falls with the time left, and is never more than the full price, wherever the clock has been set.
int SpeedUpPrice(TimeSpan left, int listedMinutes, int fullPrice) {
  if (listedMinutes <= 0) return fullPrice;
  // With 30 of 60 listed minutes left and a full price of 20, the worth is 10 and the price 11.
  // With all 60 left it is 20, the cap. The added 1 keeps the last seconds from being free.
  const double worth = left.TotalSeconds() / listedMinutes / kSecondsAMinute * fullPrice;
  return worth < fullPrice ? ToInt(worth) + 1 : fullPrice;
}

// Diamonds are offered beside coins, but not beside tokens.
PricePage PageOfPrices(WeaponData::Price money, int diamonds) {
  // No price in either currency is taken to mean that there is no further level.
  if (money.amount <= 0) return diamonds > 0 ? PricePage::Diamonds : PricePage::LastLevel;
  return money.currency == ItemType::Coin && diamonds > 0 ? PricePage::Both : PricePage::Money;
}

}  // namespace

PartOffer PartOffer::Of(const WeaponData& weapon, ComponentCategory part, DateTime now) {
  PartOffer offer;
  if (part == ComponentCategory::none) return offer;

  const PartLevel next = weapon.GetNextLevelData1(part);
  offer.money = weapon.NextLevelPrice(part).value_or(WeaponData::Price());
  offer.diamonds = ToInt(next.diamCost);
  // Whole minutes: a wait of 90 seconds is given as 1.
  offer.waitMinutes = ToInt(PartWaits::LengthOf(next).TotalSeconds()) / kSecondsAMinute;

  const std::optional<DateTime> arrival = weapon.GetWaitTime(part);
  // A wait counts only while there is a next level to deliver; otherwise the prices decide the
  // page.
  if (!arrival || !weapon.GetNextLevelData(part)) {
    offer.page = PageOfPrices(offer.money, offer.diamonds);
  } else if (*arrival <= now) {
    offer.page = PricePage::Arrived;
  } else {
    offer.page = PricePage::Waiting;
    offer.timeLeft = *arrival - now;
    offer.speedUpDiamonds = SpeedUpPrice(offer.timeLeft, ToInt(next.waitTime), ToInt(next.accCost));
  }
  return offer;
}

bool PartOffer::Accepts(PartPayment payment) const {
  if (payment == PartPayment::SpeedUp) return page == PricePage::Waiting;
  // Both admits either payment; any other page admits just the payment of its own name.
  return page == PricePage::Both || page == (payment == PartPayment::Money ? PricePage::Money : PricePage::Diamonds);
}

WeaponData::Price PartOffer::PriceOf(PartPayment payment) const {
  if (payment == PartPayment::Money) return money;
  return {ItemType::Diamond, payment == PartPayment::SpeedUp ? speedUpDiamonds : diamonds};
}

std::string PartOffer::TimerText() const {
  const int seconds = ToInt(timeLeft.TotalSeconds());
  // 3849 seconds are 64 minutes and 9 seconds, and the remainder by 60 turns that into "04:09".
  return Format("{0:D2}:{1:D2}", seconds / kSecondsAMinute % kMinutesAnHour, seconds % kSecondsAMinute);
}
