#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/progression/GetRewardItem.h"
#include "game/progression/ItemType.h"

// The grammar of reward codes: "Item_Coin_500", "Weapon_205_1", and with a level "Prop_Gps_1_5". A list of codes is
// joined by ",".
namespace RewardCode {

// Nothing for an unknown kind, a missing field or a count that is no number. Surplus fields are ignored.
std::optional<GetRewardItem> Parse(std::string_view code);

// The codes of a list in order. A malformed one is logged and ends the list; an empty text is an empty list.
std::vector<GetRewardItem> ParseList(std::string_view codes);

std::string Write(const GetRewardItem& reward);

GetRewardItem OfItem(ItemType type, int count);
// Points of the game pass: only ever shown, never granted by a code.
GetRewardItem OfPass(int points);
bool IsOfPass(const GetRewardItem& reward);

// Weapons and suit pieces: a second one is worth currency.
bool IsOwnedOnce(const GetRewardItem& reward);

// Sums the counts of equal things, in the order of their first appearance. Those that are owned once stay apart.
std::vector<GetRewardItem> Merge(const std::vector<GetRewardItem>& rewards);

}  // namespace RewardCode
