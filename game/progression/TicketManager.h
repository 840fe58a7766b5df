/*
 * Binds the shared ItemRefill logic to PVP tickets and steps it once a frame.
 */
#pragma once

#include <string>

#include "engine/scene/TSingleton.h"
#include "game/core/ConstsHelper.h"
#include "game/progression/ItemRefill.h"

// Refills PVP tickets. It must exist before the clock is first settled.
class TicketManager : public TSingleton<TicketManager>, public ItemRefill {
 public:
  static constexpr std::string_view NEXTGETTICKETTIME_KEY = "NextGetTicketTime";

  // The refill starts out with a cap of 0; the real one comes with Begin or RefreshCap.
  TicketManager() : ItemRefill(ItemType::Ticket, NEXTGETTICKETTIME_KEY, 0) {}

  void OnCreate() override;
  void OnFrame() override { Step(); }

  std::string GetTicketNum() const { return ToText(Count()); }
  void RefreshCap() { maxNum = ConstsHelper::Max_PvpTicket_Normal; }

 private:
  DESCRIBE(TicketManager, (Component))
};
