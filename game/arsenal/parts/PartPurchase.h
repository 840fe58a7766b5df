#pragma once

#include "game/arsenal/parts/PartOffer.h"

// Paying for the parts of a weapon. A window shows `Offer`, calls `Pay` or `Install`, and redraws if that says so.
namespace PartPurchase {

// As things stand now. The lesson on upgrades waives the diamonds once.
PartOffer Offer(const WeaponData& weapon, ComponentCategory part);
// How many of its parts are on their way.
int RunningWaits(const WeaponData& weapon);
// Raises the part or starts its wait. False, with nothing changed, for a payment that is not on offer, and for one that
// the player can't afford: that opens the shortage window.
bool Pay(WeaponData& weapon, ComponentCategory part, PartPayment payment);
// Raises a part whose wait is over, for nothing. False for any other.
bool Install(WeaponData& weapon, ComponentCategory part);

}  // namespace PartPurchase
