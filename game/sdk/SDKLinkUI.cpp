/*
 * Routes each platform answer back to whoever asked. `Open` files the callback under a new id,
 * `Answer` sends that id and the text as a message, and `OnReply` looks the id up and runs the
 * callback.
 */
#include "game/sdk/SDKLinkUI.h"

#include "engine/base/Log.h"
#include "engine/scene/MessageQueue.h"
#include "engine/scene/World.h"
#include "game/sdk/local/LocalPlatform.h"

namespace {

constexpr const char* kObjectName = "SDKLinkUI";
constexpr char kIdSeparator = ':';

}  // namespace

void PlatformRequest::Answer(std::string_view text) const {
  Messages().Send(kObjectName, "OnReply", ToText(id) + kIdSeparator + std::string(text));
}

SDKLinkUI& SDKLinkUI::Instance() {
  if (!instance) {
    SceneObject& object = Objects().Create(kObjectName);
    Objects().MakePersistent(object);
    instance = &object.Add<SDKLinkUI>();
    instance->SetPlatform(std::make_unique<LocalPlatform>());
  }
  return *instance;
}

PlatformRequest SDKLinkUI::Open(ReplyCallback callback) {
  openRequests[++lastRequestId] = std::move(callback);
  return {lastRequestId};
}

void SDKLinkUI::OnReply(const std::string& message) {
  const size_t separator = message.find(kIdSeparator);
  if (separator == std::string::npos) return;
  // Taken out before it runs, so a second answer with the same id finds nothing.
  const auto request = openRequests.extract(ParseInt(message.substr(0, separator)));
  if (!request || !request.mapped()) return;
  // The first ":" ends the id, so the answer may hold more of them.
  Guarded("The callback of a platform request", [&] { request.mapped()(message.substr(separator + 1)); });
}
