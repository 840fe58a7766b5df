#pragma once

#include <string>

#include "game/ui/records/ActionItemBase.h"

struct TipWindowItem : ActionItemBase {
  std::string languageID;
  std::string key;  // takes the place of {0} in the text, unless empty
};
