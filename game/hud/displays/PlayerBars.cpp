/*
 * Shows the player's health, shield and invincibility on three bars. `Show` sets the values at
 * once when the HUD appears; after that, notifications drive the `Refresh` methods, which let the
 * bars glide. Health and shield are read afresh from `PlayerController::Instance` each time, and
 * without a player those methods do nothing. `Init` must run first to find the bars.
 */
#include "game/hud/displays/PlayerBars.h"

#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/Agentplayerbar.h"
#include "game/core/notifications/FightAddHpAction.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/core/notifications/agentPlayerArmor.h"
#include "game/player/PlayerController.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr float kFollowSeconds = 0.1f;
constexpr float kDesignWidth = 1280;
constexpr std::string_view kShieldEffect = "particles/UI/GuaDian_WanJiaHuDun";

// A bar grows with its greatest value, between two bounds. One without numbers is as wide as can be.
float WidthOf(float value, Vec2 values, Vec2 widths) {
  // With values from 100 to 300 and widths from 200 to 400, a greatest value of 200 gives a share
  // of 0.5 and a width of 300. On a stage 2560 wide, twice the design's, that becomes 600.
  const float share = CurrentMode().rules.showsHitPoints ? InverseLerp(values.x, values.y, value) : 1;
  return Lerp(widths.x, widths.y, share) * Ui().Size().x / kDesignWidth;
}

}  // namespace

void PlayerBars::Init(ui::Panel& bars) {
  panel = &bars;
  hpBar = &bars.Child<ui::ProgressBar>("bar_hp");
  armorBar = &bars.Child<ui::ProgressBar>("bar_armor");
  invincibleBar = &bars.Child<ui::ProgressBar>("bar_invincible");

  EngineNotifications::PlayerInjured.Add(this, &PlayerBars::RefreshHp);
  EngineNotifications::FightAddHpAction.Add(this, &PlayerBars::Healed);
  EngineNotifications::agentPlayerArmor.Add(this, &PlayerBars::RefreshShield);
  EngineNotifications::Agentplayerbar.Add(this, &PlayerBars::ShowInvincibility);
}

void PlayerBars::Show() {
  const PlayerController* const player = PlayerController::Instance.Get();
  if (!player) return;
  const TweenAnimationManager& sizes = TweenAnimationManager::Instance();
  const bool counts = CurrentMode().rules.showsHitPoints;
  // Unwounded and without numbers, the panel stays away until `RefreshHp` finds a wound.
  panel->SetVisible(showsFullHealth || counts || !player->CheckFullHp());

  hpBar->SetMax(player->maxHp);
  // Set directly, so the bar doesn't glide from the value of the last show when `RefreshHp`
  // follows.
  hpBar->SetValue(player->curHp);
  hpBar->SetWidth(WidthOf(player->maxHp, {sizes.MinHpValue, sizes.MaxHpValue}, {sizes.MinHpSize, sizes.MaxHpSize}));
  hpBar->Child<ui::Text>("title").SetVisible(counts);
  RefreshHp();

  // Allows the breaking effect once more for this show.
  AmeBroke = false;
  armorBar->SetValue(player->curShield);
  FitShield(*player);
  if (player->curShield > 0) PlayEffect("bar_armor/graph_fulleffect", kShieldEffect);
  ShowInvincibility(0);
}

void PlayerBars::RefreshHp() {
  const PlayerController* const player = PlayerController::Instance.Get();
  if (!player) return;
  // Only ever turns the panel on. Healing back to full doesn't hide it; the next `Show` decides
  // anew.
  if (!player->CheckFullHp()) panel->SetVisible(true);
  panel->GetController("low").SetPage(player->CheckHpWarn());
  // The share is scaled to the bar's own maximum, which `Show` has set: 0.25 on a bar of 200 goes
  // to 50.
  hpBar->TweenValue(player->HpPercent() * hpBar->Max(), kFollowSeconds);
  hpBar->SetTitle(player->HpPercentString());
}

void PlayerBars::Healed() {
  RefreshHp();
  PlayEffect("bar_hp/graph_hpeffect", "particles/UI/HPadd");
}

void PlayerBars::FitShield(const PlayerController& player) {
  const TweenAnimationManager& sizes = TweenAnimationManager::Instance();
  panel->GetController("armor").SetPage(player.maxShield > 0);
  armorBar->SetMax(player.maxShield);
  // Rounded up, so a remnant of 0.4 reads as 1 and a shield that still holds isn't shown as 0.
  panel->Child<ui::Text>("text_armor").SetText(Format("{0}/{1}", CeilToInt(player.curShield), ToInt(player.maxShield)));
  armorBar->SetWidth(
      WidthOf(player.maxShield, {sizes.MinAmrValue, sizes.MaxAmrValue}, {sizes.MinAmrSize, sizes.MaxAmrSize}));
}

void PlayerBars::RefreshShield() {
  const PlayerController* const player = PlayerController::Instance.Get();
  if (!player) return;
  // Read before the tween starts, since the bar's old value is what tells a shield that has just
  // come or gone from one that merely changed.
  const bool wasUp = armorBar->Value() > 0;
  FitShield(*player);
  armorBar->TweenValue(player->curShield, kFollowSeconds);
  // The full effect plays when the shield rises from nothing. The breaking effect plays on the
  // first fall to nothing; `exchange` sets `AmeBroke` in the same step, so later falls stay quiet
  // until the next `Show`.
  if (player->curShield > 0) {
    if (!wasUp) PlayEffect("bar_armor/graph_fulleffect", kShieldEffect);
  } else if (wasUp && !std::exchange(AmeBroke, true)) {
    PlayEffect("bar_armor/graph_breakeffect", "particles/UI/GuaDian_HuDunXiaoShi");
  }
}

void PlayerBars::ShowInvincibility(float share) {
  invincibleBar->SetVisible(share > 0);
  // `share` runs from 0 for hidden to 1 for a full bar.
  invincibleBar->SetValue(share * invincibleBar->Max());
}

void PlayerBars::PlayEffect(std::string_view graphPath, std::string_view templatePath) const {
  ui::Graph& graph = panel->Child<ui::Graph>(graphPath);
  // No effect is started on a graph that can't be seen, as when the panel is hidden.
  if (graph.IsShown()) WindowEffect::Play(graph, templatePath);
}
