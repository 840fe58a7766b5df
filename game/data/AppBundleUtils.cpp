/*
 * Passes the game's calls to the platform's service class. `initEngine` creates `receiver` if that
 * class exists, and downloads and listeners depend on it: without it they are dropped silently.
 * Answers about downloads come back later through the receiver, whereas a pack's location is
 * returned at once.
 */
#include "game/data/AppBundleUtils.h"

#include "engine/scene/SceneObject.h"
#include "engine/storage/Json.h"
#include "engine/storage/PlatformClassList.h"
#include "game/data/AppBundleUtilsListener.h"

namespace AppBundleUtils {
namespace {

Ref<AppBundleUtilsListener> receiver;  // absent without the service

std::string Call(std::string_view function, const std::vector<std::string>& arguments) {
  PlatformClass* const service = PlatformClasses().Find(kServiceClass);
  return service ? service->CallStatic(function, arguments) : std::string();
}

}  // namespace

void initEngine() {
  if (!PlatformClasses().Find(kServiceClass)) return;
  if (!receiver) receiver = &AppBundleUtilsListener::newListener();
  // The service is told the object's name and the method's, by which it delivers its messages.
  Call("init", {receiver->Object().name, "OnMessage"});
}

void downloadAssets(const std::string& packName, Listener listener) {
  if (!receiver) return;
  // Stored before the call, so that a message which comes during it finds its listener.
  receiver->listenerMap[packName] = std::move(listener);
  Call("downloadAssets", {packName});
}

void addGlobalListener(Listener listener) {
  if (receiver) receiver->globalListener = std::move(listener);
}

std::optional<AssetLocation> getAssetsPath(const std::string& packName, const std::string& assetPath) {
  // Without the service the reply is an empty text, which ends as no map and so as no location.
  const Json reply = Json::Parse(Call("getAssetsPath", {packName, assetPath})).value_or(Json());
  if (!reply.IsMap()) return std::nullopt;
  return AssetLocation{reply["path"].AsText(), reply["offset"].AsInt64(), reply["size"].AsInt64()};
}

}  // namespace AppBundleUtils
