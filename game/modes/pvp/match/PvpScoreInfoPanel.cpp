/*
 * Keeps the match's figures and messages on the screen, changing them as the match calls in. It
 * remembers the last counts and the last second shown, so that repeated calls don't replay their
 * transitions. The remembered counts also feed the large score window, so RefreshInfo has to come
 * before ShowGetScore. Clock and caption share one text and differ by the page of the controller
 * "middle".
 */
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"

#include <utility>

#include "engine/ui/Ui.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/modes/pvp/match/PvpRules.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PvpSoloGetScoreWindow.h"
#include "game/ui/pieces/Countdown.h"

namespace {

constexpr float kOut = 0.25f;  // how well one sees the mark of somebody who waits for his return

enum MiddlePage { kCaptionPage, kClockPage, kEndingPage };

}  // namespace

void PvpScoreInfoPanel::OnInit() {
  Instance = this;
  com_Warning = &GetChild("com_Warning");
}

// Without the base's step, whose blocker would swallow the first drag.
void PvpScoreInfoPanel::DoShowAnimation() {
  ShowBarInvincible(false);
  ShowWords("");
  ShowTabBtn(false);
  GetTransition("show").Play();
}

void PvpScoreInfoPanel::RefreshInfo(int my, int other) {
  GetChild<ui::Text>("text_play").SetText(ToText(my));
  GetChild<ui::Text>("text_npc").SetText(ToText(other));
  // The exchange stores the new count and compares it with the old one. Both start at 0, so a
  // first call with 0 to 0 plays nothing.
  if (std::exchange(oldMy, my) != my) GetTransition("Allied").Play();
  if (std::exchange(oldOther, other) != other) GetTransition("Enemy").Play();
}

void PvpScoreInfoPanel::ShowLiving(int my, int other) const {
  for (const auto& [team, count] : {std::pair("living_play", my), std::pair("living_npc", other)}) {
    ui::Panel& row = GetChild(team);
    row.SetVisible(true);
    // With a count of 2 in a row of four, `left` is 2, 1, 0, -1: two marks are solid and two are
    // faint.
    for (int left = count; ui::Object* const man : row.Children()) man->SetAlpha(left-- > 0 ? 1 : kOut);
  }
}

void PvpScoreInfoPanel::ShowGetScore(const std::string& killer) const {
  ShowPanel(PanelName::PvpSoloGetScoreWindow, std::make_shared<PvpScoreItem>(oldMy, oldOther, killer));
}

void PvpScoreInfoPanel::ShowClock(int seconds, bool isOvertime) {
  // May be called each frame: the work is done once per new second, and so the beat below plays
  // once for each of the last seconds, from 10 down.
  if (std::exchange(shownSeconds, seconds) == seconds) return;
  const bool isEnding = seconds <= kLastSeconds;
  GetController("middle").SetPage(isEnding ? kEndingPage : kClockPage);
  GetChild<ui::Text>("text_desc").SetTextId(isOvertime ? "pvp_overtime" : "pvp_roundtime");
  GetChild<ui::Text>("text_time").SetText(Countdown::TextOf(TimeSpan::FromSeconds(seconds), Countdown::Form::Minutes));
  if (isEnding) GetTransition("Overtime").Play();
}

void PvpScoreInfoPanel::ShowCaption(std::string_view textId) {
  GetController("middle").SetPage(kCaptionPage);
  GetChild<ui::Text>("text_time").SetTextId(textId);
}

void PvpScoreInfoPanel::OfferTable(std::function<void()> open) {
  ShowTabBtn(true);
  GetChild("btn_tab").SetClick([open = std::move(open)] {
    PlaySound(UISound::Click);
    open();
  });
}

void PvpScoreInfoPanel::ShowTabBtn(bool show) { GetChild("btn_tab").SetVisible(show); }

void PvpScoreInfoPanel::ShowBarInvincible(bool show) {
  ui::ProgressBar& bar = GetChild<ui::ProgressBar>("bar_invincible");
  bar.SetVisible(show);
  if (!show) return;
  bar.SetValue(bar.Max());
  // Drains evenly over the same time for which a new life is invincible, so an empty bar means
  // that he can be hurt again.
  bar.TweenValue(0, PvpRules::kInvincibleSeconds).SetEase(Ease::Linear);
}

void PvpScoreInfoPanel::ShowWords(const std::string& words) {
  GetChild("com_Words").SetVisible(!words.empty());
  GetChild<ui::Text>("com_Words/text_words").SetText(words);
}

void PvpScoreInfoPanel::ShowWarningText(std::string_view textId, Warning kind) {
  if (kind != Warning::Forced && com_Warning->Visible()) return;
  com_Warning->Child<ui::Text>("text_warning").SetTextId(textId);
  com_Warning->SetVisible(true);
  // A passing warning hides itself when its transition ends; the other kinds stay until
  // HideWarning.
  com_Warning->GetTransition("show").Play([this, kind] { com_Warning->SetVisible(kind != Warning::Passing); });
}

void PvpScoreInfoPanel::HideWarning() const {
  com_Warning->GetTransition("show").Stop();
  com_Warning->SetVisible(false);
}

void PvpScoreInfoPanel::ShowKillListItem(const PvpKillListItem& kill) {
  ui::Panel& feed = GetChild("com_KillList/list_kill");
  // The oldest line goes before the new one comes: with four in the feed, the first is dropped and
  // there are four again.
  if (std::ssize(feed.Children()) >= kKillsInFeed) feed.Children().front()->Dispose();
  auto& line = Ui().Packages().Create("Fight", "PvpKillListItem").As<ui::Label>();
  feed.AddChild(line);
  kill.Show(line);
}
