#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/progression/GetRewardItem.h"

// A letter as the platform lists it. Nothing of it is saved.
struct Mail {
  std::string id;
  std::string title;  // a text id, or plain text
  std::string content;
  int type = 0;
  std::string time;  // when it was sent, as the server put it: it may be no date
  std::vector<std::string> rewardList;

  // None for a reply that reports a failure, or can't be read.
  static std::optional<std::vector<Mail>> ParseList(std::string_view reply);
  // "x_<MailReward row>_<count>". None for a malformed text or an unknown row.
  static std::optional<GetRewardItem> ParseReward(std::string_view text);

  // Those of `rewardList` that can be granted.
  std::vector<GetRewardItem> Rewards() const;
};
