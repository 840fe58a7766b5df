/*
 * Shows the reward of a reached level and pays it once. DoShowAnimation() finds the level's row,
 * decodes its reward and sets up one list row, or two if the level also offers a video. Either
 * button goes through Claim(), which fills the stamina, to Grant(), which pays and closes the
 * panel. The row index runs through all of this: it picks the page, the amount and the way of
 * claiming.
 */
#include "game/results/LevelUpPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/data/rows/PlayerExpEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/LevelUpItem.h"

namespace {

constexpr int kPlainRow = 0;
constexpr int kVideoRow = 1;

// Tops up and never takes away: with a cap of 60, a stock of 45 gains 15 and a stock of 70 stays
// as it is.
void FillStamina() {
  ItemManager& items = ItemManager::Instance();
  const int missing = QZSDKManager::Instance().powerCap - items.GetItem(ItemType::Power);
  if (missing > 0) items.AddItem(ItemType::Power, missing);
}

}  // namespace

void LevelUpPanel::OnInit() {
  ui::List& list = GetChild<ui::List>("list_reward");
  list.SetRenderer(this, &LevelUpPanel::RenderReward);
  // The rows play their own transitions when the panel's transition reaches "listShow", not when
  // they are rendered.
  GetTransition("levelUpShow").SetHook("listShow", [&list] {
    for (int i = 0; i < list.Count(); ++i) list.Row(i).GetTransition("rewardShow").Play();
  });
}

void LevelUpPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<LevelUpItem>();
  const int level = item ? item->level : GameManager::Instance().PlayerLevel();
  const PlayerExpEntity* const entity = GameManager::ReturnLevelEntity(level);
  // A level without a row has no reward to show, so the panel hides itself before any sound or
  // state changes.
  if (!entity) return HideCurPanel();

  AudioManager::Instance().FadeOutSound(UISound::Win);  // one fanfare at a time
  PlaySound(UISound::PlayerLevelUp);
  // Set before the list gets its count, because RenderReward() reads it.
  reward = ItemManager::AnalysisCode(entity->Reward);
  isClaimed = false;
  GetChild<ui::Text>("com_levelpart/text_number").SetText(ToText(level));
  // kVideoRow + 1 makes two rows, kPlainRow + 1 just the plain one.
  GetChild<ui::List>("list_reward").SetCount((entity->ads ? kVideoRow : kPlainRow) + 1);
  GetTransition("levelUpShow").Play();
  WindowEffect::Play(GetChild<ui::Graph>("burst"), "particles/UI/UI_laselizi");
}

// Works on a copy, so `reward` keeps the plain amount: a count of 50 is 50 in the first row and
// 100 in the video row. Display and payment both ask here, so they agree.
GetRewardItem LevelUpPanel::RewardOf(int row) const {
  GetRewardItem offered = reward;
  if (row == kVideoRow) offered.getCount *= 2;
  return offered;
}

void LevelUpPanel::RenderReward(int index, ui::Panel& row) {
  row.GetController("rewardType").SetPage(index);
  row.Child<ui::Loader>("gloader_bigicom").SetUrl(RewardTile::PictureOf(RewardOf(index)));
  row.Child<ui::Loader>("gloader_icon").SetUrl(ItemManager::GetItemURL(reward.id));
  row.Child<ui::Text>("text_number").SetText(NumConversion(RewardOf(index).getCount));
  row.Child("btn_receive").SetClick([this] { Claim(kPlainRow); });
  row.Child("btn_ads").SetClick([this] { Claim(kVideoRow); });
}

// The stamina is filled before the video starts, so it doesn't depend on the video's outcome. A
// second claim finds nothing missing unless stamina was spent in between.
void LevelUpPanel::Claim(int row) {
  PlaySound(UISound::Click);
  FillStamina();
  if (row == kPlainRow) return Grant(row);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kDoubleLevelUpReward, [window = Ref(this), row] {
    if (window) window->Grant(row);
  });
}

// The reward is marked as taken in the frame that pays it: a game that ends here must not pay it again.
void LevelUpPanel::Grant(int row) {
  // exchange() returns the old value, so the first call goes on and a later one, such as a second
  // tap during the closing transition, returns before it pays.
  if (std::exchange(isClaimed, true)) return;
  GameManager::Instance().SetRewardReceive();
  PlaySound(UISound::Reward);
  ItemManager::Instance().AddAllReward(RewardCode::Write(RewardOf(row)), Popup::No);
  GetTransition("claimed").Play([this] { HideCurPanel(); });
}
