#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/storage/Json.h"
#include "game/sdk/IPlatformService.h"
#include "game/sdk/ReplyCallback.h"

// The game's end of the line to the platform: it owns the service, and hands each answer to the callback of its
// request. It lives on the permanent object "SDKLinkUI". Only the facades of this room use it.
class SDKLinkUI : public Component {
 public:
  // Made on first use, with the local stand-in as its service.
  static SDKLinkUI& Instance();

  IPlatformService& Platform() const { return *platform; }
  void SetPlatform(std::unique_ptr<IPlatformService> service) { platform = std::move(service); }

  PlatformRequest Open(ReplyCallback callback);
  // Called by name with the request's id, ":" and the answer.
  void OnReply(const std::string& message);

  Json parameters;  // the last list of remote parameters; null until one has come

 private:
  inline static Ref<SDKLinkUI> instance;

  std::unique_ptr<IPlatformService> platform;
  std::map<int, ReplyCallback> openRequests;
  int lastRequestId = 0;

  DESCRIBE(SDKLinkUI, (Component), OnReply)
};

inline IPlatformService& Platform() { return SDKLinkUI::Instance().Platform(); }
