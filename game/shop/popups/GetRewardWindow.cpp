/*
 * Shows each reward as a tile and, on closing, queues a flight to the status bar for each currency
 * among them. The flights start from the icons of the tiles, so they are queued before the base
 * class hides the window. `Continue` has nothing to chain and runs the record's action directly.
 */
#include "game/shop/popups/GetRewardWindow.h"

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/panels/ZhuangtaiWindow.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

// Weapons, leads and other rewards that aren't items give `None`, so the callers needn't check the
// kind first.
ItemType ItemTypeIn(const GetRewardItem& reward) {
  return reward.getRewardType == GetRewardType::Item ? ItemManager::GetItemType(reward.id) : ItemType::None;
}

}  // namespace

void GetRewardWindow::DoHideAnimation() {
  const auto shown = Argument<GetRewardWindowItem>();
  // Without the status bar on screen there is nowhere to fly to, and nothing is queued.
  if (shown && FairyUIManager::Instance().PanelIsShow(PanelName::ZhuangtaiWindow)) QueueFlights(*shown);
  RewardPopup::DoHideAnimation();
}

bool GetRewardWindow::Present(const GetRewardItem& reward, ui::Panel& tile) {
  RewardTile::Show(tile, reward);
  // Comes after `RewardTile::Show`, so that this title is the one that stays.
  if (record->fullpowerShow && ItemTypeIn(reward) == ItemType::Power) {
    tile.Child<ui::Text>("title").SetText(TranslateText("fullPower_tip"));
  }
  return !RewardTile::CountOf(reward).empty();
}

void GetRewardWindow::Continue(const GetRewardWindowItem& shown) {
  if (shown.closeAction) shown.closeAction();
}

void GetRewardWindow::QueueFlights(const GetRewardWindowItem& shown) const {
  const ui::List& list = GetChild<ui::List>("list_all");
  for (int index = 0; index < list.Count(); ++index) {
    // Tile and reward are matched by index alone, so the list must hold one row for each reward,
    // in the record's order.
    const GetRewardItem& reward = shown.listGetRewardItems[index];
    if (!ItemManager::IsBox(ItemTypeIn(reward))) continue;
    // Measured in the main UI and not in the list, as the flight leaves this window.
    const Vec2 start = list.Row(index).Child("gloader_icon").CenterIn(*mainUI);
    TweenAnimationManager::Instance().showitemList.push_back({.num = reward.getCount,
                                                              .startPos = start,
                                                              .itemtype = ItemTypeIn(reward),
                                                              .url = RewardTile::PictureOf(reward)});
  }
}
