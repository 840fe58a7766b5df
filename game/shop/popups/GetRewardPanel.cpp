/*
 * Shows the rewards of a record as tiles, then leads through the popups of those that have their
 * own. `Present` decides reward by reward whether there is a tile, and notes currencies for the
 * status bar. `Continue` links the remaining popups into one chain through their `closeAction`,
 * with the record's own action at its end.
 */
#include "game/shop/popups/GetRewardPanel.h"

#include "engine/storage/Preferences.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/menus/ItemCounter.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetLeadPanel.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/GetGunPanelItem.h"
#include "game/ui/records/GetLeadPanelBase.h"

namespace {

using Sequel = std::function<void()>;

// The status bar counts up by this much.
void NoteUncounted(const GetRewardItem& reward) {
  const ItemType type = ItemManager::GetItemType(reward.id);
  if (reward.getRewardType != GetRewardType::Item || !ItemManager::IsBox(type)) return;
  const std::string key = ItemCounter::UncountedKey(type);
  // Added to what is stored, so grants that the bar hasn't counted yet pile up: 20 waiting and 30
  // new make 50. The notification comes after, so that its listeners find the new sum.
  Prefs().SetInt(key, Prefs().GetInt(key, 0) + reward.getCount);
  EngineNotifications::RaiseItemyChanged(type, 0);
}

// Opens the reward's own popup, if it has one, and goes on with `then` when that has closed.
Sequel WithOwnPopup(const GetRewardItem& reward, Sequel then) {
  const auto opener = [](PanelName::Id panel, std::shared_ptr<ActionItemBase> item) {
    return [panel, item] { FairyUIManager::Instance().ShowPanelNew(panel, item); };
  };
  if (reward.getRewardType == GetRewardType::Weapon) {
    const auto gun = std::make_shared<GetGunPanelItem>();
    gun->gunID = reward.id;
    // This is the link of the chain: closing the gun's popup opens whatever comes next.
    gun->closeAction = std::move(then);
    return opener(PanelName::GetGunPanel, gun);
  }
  if (reward.getRewardType == GetRewardType::Role) {
    const auto lead = std::make_shared<GetLeadPanelBase>();
    lead->id = reward.id;
    lead->closeAction = std::move(then);
    return opener(PanelName::GetLeadPanel, lead);
  }
  // Other rewards add no link and hand the sequel on unchanged.
  return then;
}

}  // namespace

bool GetRewardPanel::Present(const GetRewardItem& reward, ui::Panel& tile) {
  if (reward.getRewardType == GetRewardType::Weapon || reward.getRewardType == GetRewardType::Role) return false;
  RewardTile::Show(tile, reward);
  // This changes a stored number, so presenting the same grant twice would count it twice.
  NoteUncounted(reward);
  return !RewardTile::CountOf(reward).empty();
}

void GetRewardPanel::Continue(const GetRewardWindowItem& shown) {
  const std::vector<GetRewardItem>& rewards = shown.listGetRewardItems;
  Sequel sequel = shown.closeAction;
  // Goes from the last reward to the first, because each popup must know its successor when it is
  // made. For a weapon, coins and a lead, the lead's popup wraps `closeAction` and the weapon's
  // wraps the lead's, so they run as weapon, lead, `closeAction`.
  for (auto reward = rewards.rbegin(); reward != rewards.rend(); ++reward) sequel = WithOwnPopup(*reward, sequel);
  // Empty when no reward has its own popup and the record has no action.
  if (sequel) sequel();
}
