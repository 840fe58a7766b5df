/*
 * Wires the stamina refill to the game: the server's time starts it, and item changes are passed
 * on to it.
 */
#include "game/progression/PowerManager.h"

#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/sdk/QZSDKManager.h"

namespace {

constexpr int kCapBeforeTheClockIsSettled = 12;

}  // namespace

PowerManager::PowerManager() : ItemRefill(ItemType::Power, "NextGetPowerTime", kCapBeforeTheClockIsSettled) {}

void PowerManager::OnCreate() {
  // The platform's cap is read when the event fires, not at this subscription.
  EngineNotifications::GotServerTime.Add(this, [this] { Begin(QZSDKManager::Instance().powerCap); });
  EngineNotifications::ItemChanged.Add(this, &PowerManager::OnItemChanged);
}

void PowerManager::RefreshCap() { maxNum = QZSDKManager::Instance().powerCap; }
