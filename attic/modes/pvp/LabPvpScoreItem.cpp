/*
 * Fills one step of the ladder from a tier's row: the reward's name, pictures and count, and a
 * badge with the tier's icon, name and lowest score. The player's score only chooses the step's
 * page.
 */
#include "attic/modes/pvp/LabPvpScoreItem.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/results/TierRange.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/PlayerLook.h"

namespace LabPvpScoreItem {

void Init(ui::Panel& step, const PvpRankEntity& tier, PvpMode mode, int score) {
  const TierRange range(tier);
  // Holds gives a bool, so page 1 marks the tier whose range contains the score and page 0 the
  // others.
  step.GetController("contro_sc").SetPage(range.Holds(score));
  step.As<ui::Label>().SetTitle(GetTitleStr(tier.updradeReward));
  step.Child<ui::Loader>("gloader_bg").SetUrl(tier.updradeRewardBg);
  step.Child<ui::Loader>("gloader_icon").SetUrl(tier.updradeRewardIcon);
  step.Child<ui::Text>("text_num").SetText(Format("x{0}", ItemManager::AnalysisCode(tier.updradeReward).getCount));
  step.Child<ui::Object>("gloader_get").SetVisible(PvpMgr::CheckLevelUpReward(mode, tier.level));

  ui::Label& badge = step.Child<ui::Label>("lable_score");
  badge.SetIcon(tier.iconUrl);
  badge.SetTitle(PlayerLook::TierName(tier.level));
  badge.Child<ui::Text>("text_num").SetText(ToText(range.min));
}

std::string GetTitleStr(std::string_view code) {
  const GetRewardItem reward = ItemManager::AnalysisCode(code);
  // Weapons are known by the parsed type, coins and diamonds by how the code starts:
  // "Item_Coin_500" gets the text "pvp_shop_title02". Any other reward has an empty title, yet
  // Init still shows its icon and count.
  if (reward.getRewardType == GetRewardType::Weapon) return WeaponManager::GetWeaponName(reward.id);
  if (code.starts_with("Item_Coin_")) return FairyUIManager::GetLanguageStr("pvp_shop_title02");
  return code.starts_with("Item_Diamond_") ? FairyUIManager::GetLanguageStr("pvp_shop_title03") : "";
}

}  // namespace LabPvpScoreItem
