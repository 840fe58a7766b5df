/*
 * Turns each message of the pack service into a status and a number, then calls the pack's own
 * listener and the global one.
 */
#include "game/data/AppBundleUtilsListener.h"

#include "engine/base/DateTime.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/storage/Json.h"

namespace {

constexpr float kDownloadedPerCent = 100;

// Lets a member be written either way: the number 4 and the text "4" both come out as "4".
std::string TextOf(const Json& member) { return member.IsText() || member.IsNull() ? member.AsText() : member.Write(); }

int ParameterOf(AppBundleDownloadStatus status, const std::string& text) {
  switch (status) {
    // The service sends a fraction: "0.5" becomes 50, and "1.2" is held at 100.
    case AppBundleDownloadStatus::DOWNLOADING: return ToInt(Clamp01(ParseFloat(text)) * kDownloadedPerCent);
    case AppBundleDownloadStatus::WAITING_FOR_WIFI: return ParseInt(text);
    default: return -1;
  }
}

}  // namespace

AppBundleUtilsListener& AppBundleUtilsListener::newListener() {
  // The ticks set the name apart from other objects', since messages are addressed by name.
  SceneObject& object = Objects().Create(Format("____appbundel_listener____{0}", DateTime::Now().Ticks()));
  Objects().MakePersistent(object);
  return object.Add<AppBundleUtilsListener>();
}

void AppBundleUtilsListener::OnMessage(const std::string& message) {
  const Json json = Json::Parse(message).value_or(Json());
  const std::string packName = TextOf(json["packName"]);
  // A code that is no number becomes -1, and the message is dropped below.
  const int code = TryParse<int>(TextOf(json["code"])).value_or(-1);
  if (code < 0 || packName.empty()) return;

  const auto status = static_cast<AppBundleDownloadStatus>(code);
  const int parameter = ParameterOf(status, TextOf(json["msg"]));
  // Copies: a listener may replace itself by asking for its pack again.
  const auto found = listenerMap.find(packName);
  // A pack without a listener of its own still reaches the global one. A global listener that is
  // set during the first call hears the next message, not this one.
  for (const auto& listener : {found == listenerMap.end() ? nullptr : found->second, globalListener}) {
    if (listener) listener(status, parameter);
  }
}
