#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "game/sdk/IPlatformService.h"

class Json;

// How the stand-in behaves: the member "standIn" of its parameter file.
struct LocalSettings {
  bool online = true;  // false is the game as it is without a network
  float videoSeconds = 5;
  VideoResult videoResult = VideoResult::complete;  // any other ends every video at once
  // Asset packs that count as missing until they have been asked for, with the real seconds that each then takes.
  OrderedMap<std::string, float> heldPacks;

  // A setting that is missing or of the wrong kind keeps its default.
  static LocalSettings From(const Json& standIn);
};
