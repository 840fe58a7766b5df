#pragma once

#include <string>
#include <vector>

#include "game/progression/home/HomeData.h"
#include "game/ui/records/ActionItemBase.h"

struct BlackMarketShopEntity;
struct EntrustTask;

// What the home base's windows open each other with.

// The argument of BMBuyWindow.
struct BuyBmWindowItem : ActionItemBase {
  explicit BuyBmWindowItem(const BlackMarketShopEntity& row) : entity(&row) {}

  const BlackMarketShopEntity* entity;  // the goods
};

enum class RefreshType { BlackShop, EntrustTask };

// The argument of RefreshWindow.
struct RefreshWindowItem : ActionItemBase {
  RefreshWindowItem() = default;  // the market is to be restocked
  explicit RefreshWindowItem(const EntrustTask& errand) : type(RefreshType::EntrustTask), task(&errand) {}

  RefreshType type = RefreshType::BlackShop;
  const EntrustTask* task = nullptr;  // the errand to be exchanged
};

// The argument of TaskGunWindow.
struct TaskGunWindowItem : ActionItemBase {
  explicit TaskGunWindowItem(const EntrustTask& errand) : task(&errand) {}

  const EntrustTask* task;
};

// The argument of ChooseGunWindow.
struct ChooseGunItem : ActionItemBase {
  ChooseGunItem() = default;
  ChooseGunItem(EntrustTaskData errand, std::vector<std::string> weapons)
      : data(std::move(errand)), weaponids(std::move(weapons)) {}

  EntrustTaskData data;
  std::vector<std::string> weaponids;  // those that may go on the errand
};

// The argument of CancelTaskWindow.
struct CancelTaskWindowItem : ActionItemBase {
  explicit CancelTaskWindowItem(EntrustTaskData errand) : data(std::move(errand)) {}

  EntrustTaskData data;
};
