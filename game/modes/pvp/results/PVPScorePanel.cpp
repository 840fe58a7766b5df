/*
 * Shows a tier with the one below and the one above it, and says whether a match has moved the
 * player up or down. With a PVPupPanelItem the levels come from its old and new scores; without
 * one the stored solo level serves for both, which gives the neutral title and no sound. Continue
 * ends the match if a scene was loaded, and otherwise goes back to the lobby panel.
 */
#include "game/modes/pvp/results/PVPScorePanel.h"

#include "engine/ui/Ui.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/results/LeaveMatch.h"
#include "game/modes/pvp/results/PVPupPanelItem.h"
#include "game/modes/pvp/results/TierRange.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/pieces/PlayerLook.h"

void PVPScorePanel::OnInit() { GetChild("btn_continue").SetClick(this, &PVPScorePanel::Continue); }

void PVPScorePanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<PVPupPanelItem>();
  const ConfigManager& tables = ConfigManager::Instance();
  const int level = item ? tables.GetPvpRankLevel(item->newScore) : PvpMgr::GetLevel(PvpMode::Solo);
  const int former = item ? tables.GetPvpRankLevel(item->oldScore) : level;

  ShowStep("com_below", level - 1);
  ShowStep("com_own", level);
  ShowStep("com_above", level + 1);
  GetChild<ui::Text>("text_title")
      .SetTextId(level > former   ? "pvp_rank_up"
                 : level < former ? "pvp_rank_down"
                                  : "pvp_your_rank");
  if (level > former) PlaySound(UISound::RankUp);
  GetTransition("show").Play();
}

void PVPScorePanel::ShowStep(std::string_view name, int level) {
  // There is no tier below the lowest or above the highest, so a null here hides that step instead
  // of showing it empty.
  const PvpRankEntity* const tier = ConfigManager::Instance().GetPvpRankEntityByLevel(level);
  ui::Panel& step = GetChild(name);
  step.SetVisible(tier != nullptr);
  if (!tier) return;
  step.Child<ui::Label>("com_tier").SetIcon(tier->iconUrl);
  step.Child<ui::Text>("text_name").SetText(PlayerLook::TierName(level));
  step.Child<ui::Text>("text_from")
      .SetText(Format(TranslateText("pvp_tier_from"), NumConversion(TierRange(*tier).min)));
}

void PVPScorePanel::Continue() {
  PlaySound(UISound::Click);
  // This panel is hidden first, whichever way leads on.
  HideCurPanel();
  if (LoadingSceneManager::Instance().loadType == SceneLoadType::Scene) return LeaveMatch();
  ShowPanel(PanelName::PVPPanel);
}
