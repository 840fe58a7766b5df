/*
 * Shows what each tier pays, in a list and in a separate row for the player's own tier. The
 * opening and both tabs go through ShowKind, which stores the chosen kind before any row is
 * filled, because ShowTier reads it from the member. OnInit has to fill tiers first, since the
 * list's renderer indexes it.
 */
#include "attic/modes/pvp/PvpRankAwardWindow.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/GuidManager.h"
#include "game/ui/pieces/PlayerLook.h"
#include "game/ui/pieces/RewardTile.h"

void PvpRankAwardWindow::OnInit() {
  // Only pointers are kept, so the config rows must stay in place while the window uses them.
  for (const PvpRankEntity& tier : ConfigManager::Instance().lstPvpRankEntity) tiers.push_back(&tier);
  // Levels 1, 3, 2 become 3, 2, 1, so that list index 0 is the highest tier.
  std::ranges::sort(tiers, std::greater(), &PvpRankEntity::level);
  GetChild<ui::List>("list_rank").SetRenderer([this](int index, ui::Panel& row) { ShowTier(row, *tiers[index]); });
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
  });
  GetChild("btn_award").SetClick([this] {
    PlaySound(UISound::Set);
    ShowKind(PvpRankRewardType::UpdradeReward);
  });
  GetChild("btn_season").SetClick([this] {
    PlaySound(UISound::Set);
    ShowKind(PvpRankRewardType::SeasonReward);
  });
}

void PvpRankAwardWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  ShowKind(PvpRankRewardType::UpdradeReward);
  GetTransition("show").Play();
  GuidManager::Instance().ShowGameTipOnce("tip023");
}

void PvpRankAwardWindow::ShowKind(PvpRankRewardType kind) {
  pvpRankRewardType = kind;
  GetChild<ui::Button>("btn_award").SetSelected(kind == PvpRankRewardType::UpdradeReward);
  GetChild<ui::Button>("btn_season").SetSelected(kind == PvpRankRewardType::SeasonReward);
  // The count is the same for both kinds; it is set again because nothing else here asks the list
  // for its rows anew.
  GetChild<ui::List>("list_rank").SetCount(static_cast<int>(tiers.size()));
  // The better mode decides: Solo at 3 and Multi at 5 show tier 5.
  const int level = std::max(PvpMgr::GetLevel(PvpMode::Solo), PvpMgr::GetLevel(PvpMode::Multi));
  const PvpRankEntity* const own = ConfigManager::Instance().GetPvpRankEntityByLevel(level);
  // Without a table row for that level, com_my keeps what it showed.
  if (own) ShowTier(GetChild("com_my"), *own);
}

void PvpRankAwardWindow::ShowTier(ui::Panel& row, const PvpRankEntity& tier) const {
  const bool isSeason = pvpRankRewardType == PvpRankRewardType::SeasonReward;
  const GetRewardItem reward = ItemManager::AnalysisCode(isSeason ? tier.seasonReward : tier.updradeReward);
  row.As<ui::Label>().SetTitle(PlayerLook::TierName(tier.level));
  row.As<ui::Label>().SetIcon(tier.iconUrl);
  row.Child<ui::Loader>("Gloader_award").SetUrl(RewardTile::PictureOf(reward));
  row.Child<ui::Text>("text_award").SetText(NumConversion(reward.getCount));
}
