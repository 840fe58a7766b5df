/*
 * Presents the result of a match: the outcome, the duellists or the podium, the rounds, the worth
 * of the armour and the pay. Everything is read from the PvpResultItem passed as the argument, and
 * without one the window closes at once. BtnNextClick reads that argument again and turns it into
 * the score change that PVPupPanel then plays.
 */
#include "game/modes/pvp/results/PvpAccomplishWindow.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/modes/pvp/results/Duellists.h"
#include "game/modes/pvp/results/PVPupPanelItem.h"
#include "game/modes/pvp/results/PvpLableItem.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PVPupPanel.h"

void PvpAccomplishWindow::OnInit() {
  GetChild("btn_next").SetClick(this, &PvpAccomplishWindow::BtnNextClick);
  GetChild("btn_info").SetClick([this] {
    PlaySound(UISound::Click);
    ui::Button& button = GetChild<ui::Button>("btn_info");
    button.SetSelected(!button.Selected());
    GetChild("pvp_jiesuan").GetController("c1").SetPage(button.Selected());
  });
}

void PvpAccomplishWindow::DoShowAnimation() {
  const auto result = Argument<PvpResultItem>();
  if (!result) return HideCurPanel();

  FairyUIBase::DoShowAnimation();
  GetController("result").SetPage(result->won ? 0 : 1);
  PvpLableItem::ShowResult(GetChild("pvp_duo"), result->standings);
  const PvpCamp winner = result->won ? PvpCamp::Allied : PvpCamp::Enemy;
  // For a team match this only switches the window to its page without duellists; the podium below
  // then fills the other one.
  Duellists::Show(*mainUI, result->standings, winner);
  if (result->mode == PvpMode::Multi) {
    Duellists::ShowPodium(*mainUI, result->standings.Of(winner));
  }
  ShowRounds(result->rounds);
  ShowWorthOfArmour(*result);
  ShowPay(result->paid);
  AudioManager::Instance().PlaySound(result->won ? UISound::Win : UISound::Fail);
  GetTransition("show").Play();
}

void PvpAccomplishWindow::ShowRounds(const std::vector<PvpRound>& rounds) {
  ui::List& lines = GetChild<ui::List>("list_rounds");
  lines.SetCount(static_cast<int>(rounds.size()));
  // Rows and rounds share an index, so the count has to be set before this loop; the text counts
  // from 1.
  for (int index = 0; index < lines.Count(); ++index) {
    const PvpRound& round = rounds[index];
    ui::Panel& line = lines.Row(index);
    line.GetController("result").SetPage(round.won ? 0 : 1);
    const std::string seconds = Format("{0:f1}", round.seconds);
    // A won round tells the distance, a lost one the health that the rival had left in percent.
    // Rounding up turns 0.004 into 1, so a rival who barely survived is not shown with 0.
    line.Child<ui::Text>("text_round")
        .SetText(round.won
                     ? Format(TranslateText("pvp_round"), index + 1, seconds, round.feet)
                     : Format(TranslateText("pvp_round_lost"), index + 1, seconds, CeilToInt(100 * round.rivalHealth)));
  }
}

void PvpAccomplishWindow::ShowWorthOfArmour(const PvpResultItem& result) {
  const int hits = result.hitsToFall;
  ui::Text& line = GetChild<ui::Text>("text_armour");
  // Without hits to count the line is hidden. Otherwise the text gets the hits, the health needed
  // for one more, and that next number: 4 hits give 4 and 5.
  line.SetVisible(hits > 0);
  line.SetText(Format(TranslateText("pvp_armour"), hits, result.healthForOneMore, hits + 1));
}

void PvpAccomplishWindow::ShowPay(const PvpTokens& tokens) {
  GetChild<ui::Text>("com_basic/text_num").SetText(NumConversion(tokens.basic));
  GetChild<ui::Text>("com_headshot/text_num").SetText(NumConversion(tokens.headShots));
  GetChild<ui::Text>("com_rank/text_num").SetText(NumConversion(tokens.rank));
  // The bonus and the suit's share carry a plus sign, as additions to the three amounts above.
  GetChild<ui::Text>("com_bonus/text_num").SetText("+" + NumConversion(tokens.bonus));
  GetChild<ui::Text>("com_equip/text_num").SetText("+" + NumConversion(tokens.suit));
  GetChild<ui::Text>("text_plus").SetText(NumConversion(tokens.Total()));
}

void PvpAccomplishWindow::BtnNextClick() {
  const auto result = Argument<PvpResultItem>();
  if (!result) return;
  PlaySound(UISound::Click);
  const auto self = std::ranges::find_if(result->standings.allied, &PvpPlayerRecord::isSelf);
  const auto change = std::make_shared<PVPupPanelItem>();
  change->isPvpOver = true;
  change->mode = result->mode;
  change->oldScore = result->oldScore;
  // If the player is not among the allied records, the match counts as no change.
  change->addScore = self == result->standings.allied.end() ? 0 : self->scoreChange;
  // Only the new score stops at 0: with 10 points and a change of -25 it becomes 0, while addScore
  // stays -25 and is shown as such. This window stays open beneath the next panel.
  change->newScore = std::max(0, change->oldScore + change->addScore);
  FairyUIManager::Instance().ShowPanelNew(PanelName::PVPupPanel, change);
}
