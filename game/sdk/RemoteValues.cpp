/*
 * Turns the last remote parameter list into a typed record. Each field starts at its default and
 * is overwritten if the list holds a number within that field's range, so one bad entry leaves the
 * others untouched. The result is a snapshot that a later list doesn't change.
 */
#include "game/sdk/RemoteValues.h"

#include <limits>

#include "engine/base/Log.h"
#include "game/core/ConstsHelper.h"
#include "game/sdk/USDKUtils.h"

namespace {

// The largest int, so a value that passes the default range can be cast to an int field without
// overflow.
constexpr double kNoLimit = std::numeric_limits<int>::max();
constexpr double kAllPerCent = 100;

std::optional<double> NumberOf(std::string_view key, double least, double most) {
  const std::string text = USDKUtils::UServerData::GetServerParamS(key, "");
  if (text.empty()) return std::nullopt;
  const std::optional<double> number = TryParse<double>(text);
  // NaN fails both comparisons, so it is refused like a number out of range.
  if (number && *number >= least && *number <= most) return number;
  Log::Warning("The remote value {0} is no number from {1} to {2}, and keeps its default", key, least, most);
  return std::nullopt;
}

template <class Number>
void Take(Number& field, std::string_view key, double least = 0, double most = kNoLimit) {
  // The cast drops the fraction for an int field: 2.9 becomes 2.
  if (const std::optional<double> number = NumberOf(key, least, most)) field = static_cast<Number>(*number);
}

void TakeSwitch(bool& field, std::string_view key) {
  // Any number except 1 turns the switch off, even 2 or -1.
  if (const std::optional<double> number = NumberOf(key, -kNoLimit, kNoLimit)) field = *number == 1;
}

}  // namespace

RemoteValues RemoteValues::FromParameterList() {
  RemoteValues values;
  TakeSwitch(values.logDebug, "logDebug");
  TakeSwitch(values.bloodEffect, "bloodEffect");
  Take(values.mapAdsTime, "mapAdsTime");
  Take(values.mapAdsSkipTime, "mapAdsSkipTime");
  Take(values.mapAdsDiaCount, "mapAdsDiaCount");
  Take(values.rewardCoefficient, "rewardCoefficient");
  Take(values.rewardReduce, "rewardReduce", 0, kAllPerCent);
  Take(values.adWaitTime, "adWaitTime");
  Take(values.videoCoin, "videoCoin");
  Take(values.videoDiamond, "videoDiamond");
  Take(values.targetFreeTime, "targetFreeTime");
  Take(values.roleRecomTime, "roleRecomTime");
  // A cap of 0 is refused, which leaves the default of 10.
  Take(values.powerCap, "powerCap", 1, ConstsHelper::Max_Power);
  Take(values.agentTrialOdds, "agentTrialOdds", 0, kAllPerCent);
  TakeSwitch(values.agentTrialAD, "agentTrialAD");
  return values;
}
