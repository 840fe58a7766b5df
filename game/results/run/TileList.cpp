/*
 * Sets the number of rows in a list, lets a callback fill each one, and makes a tap toggle the
 * selected row. ShowRewards builds on Show and supplies the filling for rewards.
 */
#include "game/results/run/TileList.h"

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIBase.h"

namespace TileList {

void Show(ui::List& list, int count, const std::function<void(int, ui::Panel&)>& fill) {
  list.SetCount(count);
  // A row left open by an earlier filling would otherwise stay open over new content.
  list.SetSelectedIndex(-1);
  for (int index = 0; index < count; ++index) {
    ui::Panel& tile = list.Row(index);
    fill(index, tile);
    // With row 2 open, a tap on 2 gives -1 and closes it, while a tap on 3 moves the selection
    // there. The list is held by reference and must outlive these handlers.
    tile.SetClick([&list, index] { list.SetSelectedIndex(list.SelectedIndex() == index ? -1 : index); });
  }
}

void ShowRewards(ui::List& list, std::span<const AgentRewardEntity> rewards) {
  // The lambda holds only a view, which is enough because Show calls it before returning; the
  // handlers of the tiles don't use it.
  Show(list, static_cast<int>(rewards.size()), [rewards](int index, ui::Panel& tile) {
    const AgentRewardEntity& reward = rewards[index];
    const std::string_view kind = NameOf(reward.type);
    tile.Child<ui::Loader>("gloader_di").SetUrl(ItemManager::GetRankIcon(reward.Code()));
    tile.Child<ui::Loader>("icon").SetUrl(ItemManager::GetItemAniURL(kind));
    tile.Child<ui::Text>("title").SetText("×" + FairyUIBase::NumConversion(reward.count));
    tile.Child<ui::Text>("text_desc").SetText(ItemManager::GetItemDesc(kind));
    tile.Child<ui::Object>("img_ex").SetVisible(reward.extra);
  });
}

}  // namespace TileList
