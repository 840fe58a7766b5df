/*
 * Fills one leaderboard row from a player and makes it open his details. StateOf first reduces the
 * board's mode to one of three states, and that state picks the row's page and decides what the
 * achievement and power texts hold. The other texts and icons are filled the same way for each
 * state.
 */
#include "game/menus/boards/lab_rankpart.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/menus/boards/UseDescWindowItem.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/UserDetailWindow.h"
#include "game/ui/pieces/PlayerLook.h"

namespace lab_rankpart {
namespace {

// The values are page numbers of the controller "state", so their order has to match the pages.
enum State { kAgent, kPvp, kRacing };

constexpr int kMedals = 3;

std::string CarName(const std::string& id) {
  // A car id with no config row gives an empty text.
  const RacingCarEntity* const car = ConfigManager::Instance().GetRacingCarEntity(id);
  return car ? FairyUIBase::TranslateText(car->nameKey) : "";
}

std::string AchievementOf(const Player& player, int state) {
  if (state == kAgent) return Format(FairyUIBase::TranslateText("event_levelnum"), player.agentMaxRound);
  if (state == kRacing) {
    // The distance is shown in thousands with two decimals: 3000 gives "3.00" and then the unit.
    return Format("{0:f2} {1}", player.racingBestDis / 1000, FairyUIBase::TranslateText("racing_unit"));
  }
  return PlayerLook::TierName(player.level);
}

}  // namespace

void Init(ui::Panel& row, RankMode mode, const Player& player) {
  const int state = StateOf(mode);
  row.GetController("state").SetPage(state);
  // Ranks 1 to 3 are their own page numbers. Rank 4 and beyond take page 0, and so does 0, which
  // stands for a player without a rank and gets words in place of a number below.
  row.GetController("medal").SetPage(player.rank <= kMedals ? player.rank : 0);
  row.Child<ui::Text>("text_ranknum")
      .SetText(player.rank == 0 ? FairyUIBase::TranslateText("text_norank") : ToText(player.rank));
  row.Child<ui::Loader>("gloader_flag").SetUrl(PlayerLook::Flag(player.country));
  row.Child<ui::Text>("text_name").SetText(player.nickname);
  row.Child<ui::Text>("text_powernum")
      .SetText(state == kRacing ? CarName(player.racingCarID) : FairyUIBase::NumConversion(player.fightPower));
  row.Child<ui::Loader>("gloader_divisionicon").SetUrl(PlayerLook::TierIcon(player.level));
  row.Child<ui::Text>("text_level").SetText(AchievementOf(player, state));
  row.Child<ui::Text>("text_rankpoint").SetText(FairyUIBase::NumConversion(player.score));
  // Player and mode are copied into the handler, as the reference passed in needn't last until the
  // tap.
  row.SetClick([player, mode] {
    AudioManager::Instance().PlaySound(UISound::Click);
    FairyUIManager::Instance().ShowPanelNew(PanelName::UserDetailWindow,
                                            std::make_shared<UseDescWindowItem>(player, mode));
  });
}

int StateOf(RankMode mode) {
  // Any mode but these two, NONE included, is drawn as a PvP board.
  if (mode == RankMode::AGENT_Normal) return kAgent;
  return mode == RankMode::Racing_Loop ? kRacing : kPvp;
}

}  // namespace lab_rankpart
