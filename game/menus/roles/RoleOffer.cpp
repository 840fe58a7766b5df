/*
 * Draws a lead's card and price and carries out his purchase. A lead without a currency is granted
 * at once; for the others ItemManager decides between the grant and the shortage window.
 */
#include "game/menus/roles/RoleOffer.h"

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/ui/pieces/PriceButton.h"

namespace RoleOffer {

void Describe(ui::Panel& card, const std::string& roleId) {
  card.Child<ui::Loader>("gloader_lead").SetUrl(PlayerRoleMgr::GetRolePathImage(roleId));
  card.Child<ui::Text>("text_name").SetText(PlayerRoleMgr::GetRoleName(roleId));
  card.Child<ui::Text>("text_buff").SetText(PlayerRoleMgr::GetRoleBuffTranslate(roleId));
}

void ShowPrice(ui::Panel& button, const std::string& roleId) {
  PriceButton::Show(button, PlayerRoleMgr::GetType(roleId), PlayerRoleMgr::GetPrice(roleId));
}

void Buy(const std::string& roleId, std::function<void()> closeAction) {
  PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  // For a lead already owned nothing is paid or presented, and `closeAction` isn't called.
  if (roles.CheckRoleUnlock(roleId)) return;  // the second tap of a double tap

  // Holds references to the arguments and locals of Buy, so it has to run before Buy returns. It
  // moves `closeAction` away, so it can serve one time only.
  const auto grant = [&] {
    roles.RoleUnlock(roleId, PlayerRoleMgr::Select::Yes);
    PlayerRoleMgr::ShowObtained(roleId, std::move(closeAction));
  };
  const ItemType currency = PlayerRoleMgr::GetType(roleId);
  if (currency == ItemType::None) return grant();

  ItemManager& items = ItemManager::Instance();
  const int price = PlayerRoleMgr::GetPrice(roleId);
  items.Cost(
      currency, price, grant, [&] { items.ShowLackItem(price, currency); }, CostType::None);
}

}  // namespace RoleOffer
