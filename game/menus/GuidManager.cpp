/*
 * Opens the tip window by packing the configured tip and the callback into one shared record that
 * travels with the panel request.
 */
#include "game/menus/GuidManager.h"

#include "game/data/ConfigManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GameTipWindowItem.h"

void GuidManager::ShowGameTipWindow(const std::string& tipId, std::function<void()> closeAction) {
  auto item = std::make_shared<GameTipWindowItem>();
  item->tipEntity = ConfigManager::Instance().GetGameTipEntity(tipId);
  item->closeAction = std::move(closeAction);
  FairyUIManager::Instance().ShowPanelNew(PanelName::GameTipWindow, item);
}
