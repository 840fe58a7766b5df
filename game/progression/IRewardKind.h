#pragma once

#include <optional>
#include <string>

#include "game/progression/GetRewardItem.h"
#include "game/progression/ItemType.h"

// What the player gets in place of something that he owns already.
struct RewardConversion {
  std::string thingName;  // as shown to the player
  ItemType currency = ItemType::None;
  int amount = 0;
};

// Grants the rewards of one `GetRewardType`. The manager that owns such things implements it and announces itself in
// its `OnCreate`: `ItemManager::Instance().RegisterRewardKind(GetRewardType::Weapon, this);`
class IRewardKind {
 public:
  // Grants and saves. False, with nothing changed, when the id names nothing; the caller logs that.
  virtual bool Grant(const GetRewardItem& reward) = 0;

  // For things that can be owned only once: the currency paid instead when this one is owned already.
  virtual std::optional<RewardConversion> ConversionIfOwned(const std::string& /*id*/) { return std::nullopt; }

 protected:
  ~IRewardKind() = default;
};
