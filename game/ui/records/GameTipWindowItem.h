/*
 * Pairs a pointer to a tip with an action, both empty at first.
 */
#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

struct GameTipEntity;

struct GameTipWindowItem : ActionItemBase {
  const GameTipEntity* tipEntity = nullptr;
  std::function<void()> closeAction;  // may be empty
};
