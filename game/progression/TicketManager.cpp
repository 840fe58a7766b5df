#include "game/progression/TicketManager.h"

#include "game/core/EngineNotifications.h"

void TicketManager::OnCreate() {
  EngineNotifications::GotServerTime.Add(this, [this] { Begin(ConstsHelper::Max_PvpTicket_Normal); });
  EngineNotifications::ItemChanged.Add(this, &TicketManager::OnItemChanged);
}
