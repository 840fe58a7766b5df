#pragma once

#include "engine/base/Enum.h"

// The shop tables hold these by name, in the columns `category`, `priceType` and `countType`.
NAMED_ENUM(ShopType, Coin, Diamond, Gift, Prop, OutPanel = 5, SpecialDiscount);
NAMED_ENUM(ShopPriceType, Ads, Coin, Diamond, Free = 4);
NAMED_ENUM(ShopCountType, Once, Day, Month);
