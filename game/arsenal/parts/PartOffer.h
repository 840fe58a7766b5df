#pragma once

#include <string>

#include "engine/base/DateTime.h"
#include "game/progression/weapons/WeaponData.h"

// What a window shows in the place of a part's price. The numbers are the pages of the parts window's buttons.
enum class PricePage { Money, Diamonds, Both, Waiting, LastLevel, Arrived, NoPart };

// The ways to pay for a part's next level: with coins or tokens and perhaps a wait, with diamonds at once, or with
// diamonds for the rest of a wait.
enum class PartPayment { Money, Diamonds, SpeedUp };

// How the next level of one part of a weapon can be had at one moment.
struct PartOffer {
  PricePage page = PricePage::NoPart;
  WeaponData::Price money;  // coins, or else tokens
  int diamonds = 0;
  int waitMinutes = 0;  // from the payment on
  TimeSpan timeLeft;    // of a running wait
  int speedUpDiamonds = 0;

  // `now` is universal, like the ends of waits.
  static PartOffer Of(const WeaponData& weapon, ComponentCategory part, DateTime now);

  bool Accepts(PartPayment payment) const;
  WeaponData::Price PriceOf(PartPayment payment) const;
  // "04:09". Whole hours are left out.
  std::string TimerText() const;
};
