/*
 * Writes a changed copy of the installed parameter file, in which only the `standIn` part differs.
 */
#include "app/script/StandIn.h"

#include "engine/storage/FileStore.h"
#include "engine/storage/Json.h"
#include "game/sdk/local/InstalledJson.h"
#include "game/sdk/local/LocalPlatform.h"

void OverrideStandIn(const OrderedMap<std::string, std::string>& settings) {
  if (settings.empty()) return;
  Json file = ReadInstalledJson(LocalPlatform::kParameterFile);
  Json standIn = file["standIn"];
  // A value that parses as JSON keeps its type, so "true" becomes a boolean. Others become
  // strings.
  for (const auto& [name, value] : settings) standIn.Set(name, Json::Parse(value).value_or(Json(value)));
  file.Set("standIn", standIn);
  Files().Put(LocalPlatform::kParameterFile, file.Write());
}
