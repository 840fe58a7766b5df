/*
 * Reads the settings over a default-constructed struct, whose own values serve as the fallbacks.
 */
#include "game/sdk/local/LocalSettings.h"

#include "engine/storage/Json.h"

LocalSettings LocalSettings::From(const Json& standIn) {
  LocalSettings settings;
  settings.online = standIn["online"].AsBool(settings.online);
  // The fallback of -1 fails the test, so a missing number and a negative one both keep the
  // default; zero is accepted.
  if (const float seconds = standIn["videoSeconds"].AsFloat(-1); seconds >= 0) settings.videoSeconds = seconds;
  settings.videoResult = EnumFromName<VideoResult>(standIn["videoResult"].AsText()).value_or(settings.videoResult);
  for (const auto& [pack, seconds] : standIn["heldPacks"].AsMap()) settings.heldPacks[pack] = seconds.AsFloat();
  return settings;
}
