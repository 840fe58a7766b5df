#pragma once

#include <optional>
#include <string>

#include "game/combat/HitPos.h"
#include "game/combat/HitType.h"

// An entry of the kill feed. Either field may be empty.
struct KillTipElement {
  std::string icon;  // an address
  std::string desc;  // a text id

  // None for the ways to die that the feed passes over.
  static std::optional<KillTipElement> Of(HitType hitType, HitPos hitPos);
};
