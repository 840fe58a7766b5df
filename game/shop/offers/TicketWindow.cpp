/*
 * Stocks one ticket for 10 diamonds and six for 50, ten less than six single ones.
 */
#include "game/shop/offers/TicketWindow.h"

void TicketWindow::Fill() {
  const auto refuse = [this] { ShowTip(TranslateText("popup_diamond_title")); };
  Stock("lab_item", Deal::ForDiamonds("Item_Ticket_1", 10, CostType::None, refuse));
  Stock("lab_ticket", Deal::ForDiamonds("Item_Ticket_6", 50, CostType::None, refuse));
}
