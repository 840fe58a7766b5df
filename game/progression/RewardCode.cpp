/*
 * Turns the text of reward codes into GetRewardItem values and back, and adds up equal rewards.
 * ParseList cuts a list at its commas and hands each piece to Parse, while Write produces the form
 * that Parse reads. Merge relies on IsOwnedOnce to keep some kinds apart.
 */
#include "game/progression/RewardCode.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"

namespace RewardCode {
namespace {

constexpr const char* kPassPoints = "PassPoint";

bool AddsUp(const GetRewardItem& a, const GetRewardItem& b) {
  return !IsOwnedOnce(a) && a.getRewardType == b.getRewardType && a.id == b.id && a.level == b.level;
}

}  // namespace

std::optional<GetRewardItem> Parse(std::string_view code) {
  const std::vector<std::string_view> fields = SplitViews(code, '_');
  const std::optional<GetRewardType> kind = EnumFromName<GetRewardType>(fields[0]);
  // Only a Prop has a level, and it stands before the count: "Prop_Gps_1_5" has level 1 in field 2
  // and count 5 in field 3, while "Item_Coin_500" has its count in field 2.
  const bool hasLevel = kind == GetRewardType::Prop;
  const size_t countField = hasLevel ? 3 : 2;
  if (!kind || fields.size() <= countField || fields[1].empty()) return std::nullopt;

  GetRewardItem reward{.getRewardType = *kind, .id = std::string(fields[1])};
  if (hasLevel && !FromText(fields[2], reward.level)) return std::nullopt;
  if (!FromText(fields[countField], reward.getCount)) return std::nullopt;
  return reward;
}

std::vector<GetRewardItem> ParseList(std::string_view codes) {
  std::vector<GetRewardItem> rewards;
  if (codes.empty()) return rewards;
  for (const std::string_view code : SplitViews(codes, ',')) {
    std::optional<GetRewardItem> reward = Parse(code);
    if (!reward) {
      Log::Error("\"{0}\" is no reward code", code);
      break;
    }
    rewards.push_back(std::move(*reward));
  }
  return rewards;
}

std::string Write(const GetRewardItem& reward) {
  // The arguments keep one order, and the pattern picks from them: {3} before {2} puts the level
  // ahead of the count. For other kinds the level is dropped.
  const char* const pattern = reward.getRewardType == GetRewardType::Prop ? "{0}_{1}_{3}_{2}" : "{0}_{1}_{2}";
  return Format(pattern, reward.getRewardType, reward.id, reward.getCount, reward.level);
}

GetRewardItem OfItem(ItemType type, int count) {
  return {.getRewardType = GetRewardType::Item, .id = ToText(type), .getCount = count};
}

bool IsOwnedOnce(const GetRewardItem& reward) {
  return reward.getRewardType == GetRewardType::Weapon || reward.getRewardType == GetRewardType::Equipment;
}

GetRewardItem OfPass(int points) {
  return {.getRewardType = GetRewardType::Other, .id = kPassPoints, .getCount = points};
}

bool IsOfPass(const GetRewardItem& reward) {
  return reward.getRewardType == GetRewardType::Other && reward.id == kPassPoints;
}

std::vector<GetRewardItem> Merge(const std::vector<GetRewardItem>& rewards) {
  std::vector<GetRewardItem> merged;
  for (const GetRewardItem& reward : rewards) {
    const auto same = std::ranges::find_if(merged, [&](const GetRewardItem& other) { return AddsUp(other, reward); });
    if (same == merged.end()) {
      merged.push_back(reward);
    } else {
      // Added as doubles, because the sum of two large int counts may not fit an int.
      same->getCount = ToInt(static_cast<double>(same->getCount) + reward.getCount);
    }
  }
  return merged;
}

}  // namespace RewardCode
