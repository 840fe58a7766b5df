/*
 * Shows a score within its tier and, after a match, counts it from the old value to the new.
 * DoShowAnimation first settles which scores are valid, and RunScore, KeepsTier and Continue all
 * rely on that result in `change`. A new tier leads on to PVPScorePanel by itself after a pause;
 * within the same tier the player chooses between leaving and the next match.
 */
#include "game/modes/pvp/results/PVPupPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/lobby/StartMatch.h"
#include "game/modes/pvp/results/LeaveMatch.h"
#include "game/modes/pvp/results/TierRange.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PVPScorePanel.h"
#include "game/ui/panels/PvpAccomplishWindow.h"
#include "game/ui/pieces/PlayerLook.h"

void PVPupPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &PVPupPanel::Continue);
  GetChild("btn_next").SetClick([this] {
    // The result window is still open beneath this panel, and goes only if the next match really
    // starts.
    if (StartMatch(change.mode)) FairyUIManager::Instance().HidePanelNew(PanelName::PvpAccomplishWindow);
  });
}

void PVPupPanel::DoShowAnimation() {
  const auto item = Argument<PVPupPanelItem>();
  change = item ? *item : PVPupPanelItem();
  const int stored = PvpMgr::GetScore(change.mode);
  // If the match changed the score but the stored one is still the old, the result did not count.
  // From 120 to 145, a stored 120 is not counted and a stored 145 is.
  isCounted = change.newScore == change.oldScore || stored != change.oldScore;
  // With both ends equal the score stands still and the tier is kept, so an uncounted match cannot
  // announce a new one.
  if (!isCounted || !change.isPvpOver) change.oldScore = change.newScore = stored;

  FairyUIBase::DoShowAnimation();
  GetChild<ui::Text>("text_mode").SetTextId(Format("pvp_mode{0}", static_cast<int>(change.mode)));
  // Page 2 also covers a counted match that changed nothing.
  GetController("change").SetPage(!change.isPvpOver || !isCounted ? 0 : change.addScore > 0 ? 1 : 2);
  GetChild<ui::Text>("text_change").SetText(Format(change.addScore > 0 ? "+{0}" : "{0}", change.addScore));
  GetChild("btn_next").SetVisible(change.isPvpOver && KeepsTier());
  GetTransition("show").Play();
  // A run left from an earlier showing would write to the same texts as the new one.
  StopAllRoutines();
  StartRoutine(RunScore());
}

Routine PVPupPanel::RunScore() {
  constexpr float kWaitSeconds = 0.5f;
  constexpr float kSecondsPerPoint = 0.03f;
  constexpr float kLingerSeconds = 2;

  int score = change.oldScore;
  ShowScore(score);
  co_await Wait::RealSeconds(kWaitSeconds);
  while (score != change.newScore) {
    score += score < change.newScore ? 1 : -1;
    ShowScore(score);
    co_await Wait::RealSeconds(kSecondsPerPoint);
  }
  if (!change.isPvpOver || KeepsTier()) co_return;  // the choice is his
  co_await Wait::RealSeconds(kLingerSeconds);
  Continue();
}

bool PVPupPanel::KeepsTier() const {
  const ConfigManager& tables = ConfigManager::Instance();
  return tables.GetPvpRankLevel(change.oldScore) == tables.GetPvpRankLevel(change.newScore);
}

// The ladder of the tiers comes up only when it has something to tell.
void PVPupPanel::Continue() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  // From the lobby the way leads to the ladder even if the tier is the same.
  if (change.isPvpOver && KeepsTier()) return LeaveMatch();
  FairyUIManager::Instance().ShowPanelNew(PanelName::PVPScorePanel, std::make_shared<PVPupPanelItem>(change));
}

void PVPupPanel::ShowScore(int score) {
  const ConfigManager& tables = ConfigManager::Instance();
  const int level = tables.GetPvpRankLevel(score);
  GetChild<ui::Text>("text_score").SetText(NumConversion(score));
  GetChild<ui::Text>("text_tier").SetText(PlayerLook::TierName(level));
  GetChild<ui::Label>("com_tier").SetIcon(PlayerLook::TierIcon(level));

  float share = 1;
  std::string outlook = TranslateText("pvp_top_tier");
  const PvpRankEntity* const tier = tables.GetPvpRankEntityByLevel(level);
  if (tier && tables.GetPvpRankEntityByLevel(level + 1)) {
    const TierRange range(*tier);
    // A score of 130 in a tier from 100 to 200 fills 0.3 of the bar and lacks 70. The max keeps a
    // tier without width from dividing by zero.
    share = static_cast<float>(score - range.min) / static_cast<float>(std::max(1, range.max - range.min));
    outlook = Format(TranslateText("pvp_to_next"), range.max - score, PlayerLook::TierName(level + 1));
  }
  GetChild<ui::ProgressBar>("bar_tier").SetValue(share);
  GetChild<ui::Text>("text_next").SetText(isCounted ? outlook : TranslateText("pvp_not_counted"));
}
