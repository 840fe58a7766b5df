/*
 * Pays out rewards that were left uncollected and remembers them until they have been shown. `Pay`
 * and `PayPassPoints` grant at once and add codes to the saved record; `Show` grants nothing, it
 * empties the record into one window.
 */
#include "game/progression/daily/LateRewards.h"

#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/daily/PermitManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GetRewardWindow.h"
#include "game/ui/records/GetRewardWindowItem.h"

void LateRewards::Load(std::optional<LateRewardDatas> stored) {
  record = stored.value_or(LateRewardDatas());
  if (!stored) SaveManager::Instance().Save(*this);
}

void LateRewards::Pay(const std::vector<std::string>& codes) {
  // The codes are written from what `GrantCollected` returns, not from the argument, so the page
  // lists what was really granted.
  for (const GetRewardItem& reward : ItemManager::Instance().GrantCollected(codes)) {
    record.codes.push_back(RewardCode::Write(reward));
  }
  SaveManager::Instance().Save(*this);
}

void LateRewards::PayPassPoints(int points) {
  PermitManager& pass = PermitManager::Instance();
  if (points == 0) return;
  // Has to be asked before `SetPoint`, which may itself bring the pass to its top. Points that
  // reach the top are still shown; only those that come after it are not.
  if (!pass.IsAtTop()) record.codes.push_back(RewardCode::Write(RewardCode::OfPass(points)));
  pass.SetPoint(points);
  SaveManager::Instance().Save(*this);
}

void LateRewards::Show() {
  const auto page = std::make_shared<GetRewardWindowItem>();
  // Taking the codes out empties the record before the save below, so `IsToBeShown` turns false
  // and the page can't return after a restart. `Merge` works across several payments, as all their
  // codes are joined into one list first.
  page->listGetRewardItems = RewardCode::Merge(RewardCode::ParseList(Join(std::exchange(record.codes, {}), ",")));
  page->descString = FairyUIManager::Instance().GetLanguageStr("late_rewards");
  SaveManager::Instance().Save(*this);
  FairyUIManager::Instance().ShowPanelNew(PanelName::GetRewardWindow, page);
}
