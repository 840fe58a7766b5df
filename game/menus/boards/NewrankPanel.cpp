/*
 * Turns taps on the tabs into a change of leaderboard. `mode` is the state behind the screen:
 * TurnTo sets it on a tap, DoShowAnimation may take it from FairyUIManager, and ShowBoard derives
 * the page, the selected buttons, the clock and the rows from it. The rows can come later than the
 * call, so the clock is set at once and again when they are drawn.
 */
#include "game/menus/boards/NewrankPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/menus/boards/BoardView.h"
#include "game/progression/modes/RankMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/SeasonClock.h"

namespace {

constexpr std::pair<std::string_view, RankMode> kBoardTabs[] = {{"btn_1v1page", RankMode::PVP_Solo},
                                                                {"btn_nvnpage", RankMode::PVP_Multi},
                                                                {"btn_agentpage", RankMode::AGENT_Normal},
                                                                {"btn_zombiepage", RankMode::Racing_Loop}};

}  // namespace

void NewrankPanel::OnInit() {
  // `tab` refers to an element of the static table, so the handler can keep the reference after
  // the loop has ended.
  for (const auto& tab : kBoardTabs) GetChild(tab.first).SetClick([this, &tab] { TurnTo(tab.second); });
  GetChild("btn_pvppage").SetClick([this] {
    // Without this test a tap on the page that is already open would throw the player from
    // PVP_Multi back to PVP_Solo.
    if (!ShowsPvp()) TurnTo(RankMode::PVP_Solo);
  });
  GetChild("btn_activitypage").SetClick([this] {
    if (ShowsPvp()) TurnTo(RankMode::AGENT_Normal);
  });
  GetChild("graph_hudtouch").SetClick([] { EngineNotifications::RaiseZhuangTaiAction(); });
  GetChild("btn_return").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
    FairyUIManager::Instance().HideNewRankPanel();
  });
}

void NewrankPanel::DoShowAnimation() {
  GetTransition("show").Play();
  const RankMode wanted = FairyUIManager::Instance().rankMode;
  // NONE leaves `mode` as it was, so the panel reopens on the board it showed last.
  if (wanted != RankMode::NONE) mode = wanted;
  ShowBoard();
}

void NewrankPanel::OnLanguageChange() { BoardView::Of(GetChild("com_board")).Redraw(); }

bool NewrankPanel::ShowsPvp() const { return RankMgr::GetPvpMode(mode) != PvpMode::None; }

void NewrankPanel::TurnTo(RankMode board) {
  PlaySound(UISound::Click);
  mode = board;
  ShowBoard();
}

void NewrankPanel::ShowBoard() {
  GetController("mainpage").SetPage(ShowsPvp() ? 1 : 0);
  GetChild<ui::Button>("btn_pvppage").SetSelected(ShowsPvp());
  GetChild<ui::Button>("btn_activitypage").SetSelected(!ShowsPvp());
  for (const auto& [name, board] : kBoardTabs) GetChild<ui::Button>(name).SetSelected(board == mode);
  ShowClock();
  BoardView::Of(GetChild("com_board")).Show(mode, [this] { ShowClock(); });
}

void NewrankPanel::ShowClock() {
  // ShowBoard calls ShowClock again, so the callback must run later and not from inside Show, or
  // the two would call each other without end.
  SeasonClock::Show(GetChild("com_season"), mode, [this] { ShowBoard(); });
}
