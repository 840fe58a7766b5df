/*
 * Forms the names and parameters of analytics events and passes them to the platform. Most go
 * through Send, which marks none as a new user's event; the first visit to the role page also goes
 * out as an app event.
 */
#include "game/sdk/GameEvents.h"

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/storage/Preferences.h"
#include "game/sdk/SDKLinkUI.h"

namespace GameEvents {
namespace {

constexpr const char* kRolePageSeenKey = "tag_FirstLoginRole";

void Send(std::string_view name, std::string_view parameter) { Platform().SendStreamEvent(name, parameter, false); }

// 500, not 500.0.
Json NumberOf(double value) { return value == ToInt(value) ? Json(ToInt(value)) : Json(value); }

}  // namespace

void sendGameStart(int level) { Send("zLevelStart", Format("lv_{0}", level)); }

void sendGameResult(int level, bool success) {
  if (success) Send("zLevelSuccess", Format("lv_{0}", level));
}

void sendEarnVirtualCurrency(std::string_view name, double value) {
  // An event that can't be built or sent is logged and dropped, so that analytics never interrupts
  // the purchase or reward being reported.
  try {
    const Json event = Json::Map{{"value", NumberOf(value)}, {"virtual_currency_name", name}};
    Send("earn_virtual_currency", event.Write());
  } catch (const std::exception& error) {
    Log::Error("sendEarnVirtualCurrency: {0}", error.what());
  }
}

void sendEnterRolePage() {
  if (Prefs().GetInt(kRolePageSeenKey) == 1) return;
  // Marked and flushed before sending: if the game dies in between, the event is lost rather than
  // sent twice.
  Prefs().SetInt(kRolePageSeenKey, 1);
  Prefs().Flush();
  Send("FirstLoginRole", "");
  Platform().SendAppEvent("FirstLoginRole");
}

}  // namespace GameEvents
