/*
 * Grants the reward codes it was opened with, and lists them as tiles.
 */
#include "game/menus/profile/AnnoWindow.h"

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/AnnoWindowItem.h"

void AnnoWindow::OnInit() {
  GetChild("btn_yes").SetClick([this] { Dismiss(UISound::Reward); });
}

void AnnoWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<AnnoWindowItem>();
  if (!item || item->rewardCode.empty()) return;
  // The codes are taken out of the argument before they are granted, so showing the window again
  // with the same item finds them empty and grants nothing twice.
  const std::string codes = std::exchange(item->rewardCode, {});
  ItemManager::Instance().AddAllReward(codes, Popup::No);

  const std::vector<GetRewardItem> rewards = ItemManager::GetCodeRewardList(codes);
  ui::List& list = GetChild<ui::List>("list_reward");
  list.SetRenderer([rewards](int index, ui::Panel& tile) { RewardTile::Show(tile, rewards[index]); });
  list.SetCount(std::ssize(rewards));
}
