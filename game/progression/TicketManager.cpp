/*
 * Starts the ticket refill on the server's time and passes item changes on to it.
 */
#include "game/progression/TicketManager.h"

#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/ItemChanged.h"

void TicketManager::OnCreate() {
  EngineNotifications::GotServerTime.Add(this, [this] { Begin(ConstsHelper::Max_PvpTicket_Normal); });
  EngineNotifications::ItemChanged.Add(this, &TicketManager::OnItemChanged);
}
