/*
 * Fills a ranking board for one mode at a time. Show clears the list and asks RankMgr for the
 * ranking; the reply stores the player's own row and the others, and Redraw puts them on the
 * board. Until a reply has come, self is empty and Redraw does nothing.
 */
#include "game/menus/boards/BoardView.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/menus/boards/lab_rankpart.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/USDKUtils.h"

namespace {

// The pages of "rows".
enum BoardRows { kAwaited, kNoRow, kOneRow, kManyRows };

// Before his first score the board knows nothing of the player, and his file would show a stranger.
Player CompletedSelf(const Player& row) {
  Player self = row;
  if (row.info.empty()) {
    // The rank goes in one lower, so rank 5 becomes rankNum 4.
    const CommonRankItem now{.uid = row.uid,
                             .nickname = row.nickname,
                             .rankNum = row.rank - 1,
                             .score = static_cast<float>(row.score),
                             .info = RankMgr::GetUserInfo()};
    self = RankMgr::ParsePlayer(now, row.rankMode, true);
  }
  self.fightPower = EquipmentManager::Instance().GetAllFightPower();
  return self;
}

}  // namespace

BoardView& BoardView::Of(ui::Panel& board) {
  // Repeated calls for the same host get the same view back.
  BoardView& view = board.Host().FindOrAdd<BoardView>();
  view.board = &board;
  return view;
}

void BoardView::Show(RankMode wanted, std::function<void()> drawn) {
  mode = wanted;
  self.reset();
  Rows().SetCount(0);
  Rows().SetRenderer([this](int index, ui::Panel& row) { lab_rankpart::Init(row, mode, rows[index]); });
  board->GetController("state").SetPage(lab_rankpart::StateOf(mode));
  board->GetController("rows").SetPage(kAwaited);
  board->Child<ui::Text>("text_wait")
      .SetTextId(USDKUtils::UCommon::IsHaveInternet() ? "download_re" : "noInternet_key");

  RankMgr::GetRankList(mode, [view = Ref(this), drawn = std::move(drawn)](const Player& own, const auto& ranked) {
    // The reply may come after the view is gone or has moved on to another mode. It is then
    // dropped, and drawn isn't called.
    if (!view || view->mode != own.rankMode) return;
    view->self = CompletedSelf(own);
    view->rows = ranked;
    view->Redraw();
    view->Rows().ScrollToStart();
    if (drawn) drawn();
  });
}

void BoardView::Redraw() {
  if (!self) return;
  const int count = static_cast<int>(rows.size());
  // No rows give page 1, one row gives 2, and five rows would give 6 but are capped at 3.
  board->GetController("rows").SetPage(std::min<int>(kNoRow + count, kManyRows));
  Rows().SetCount(count);
  lab_rankpart::Init(board->Child("com_selfrank"), mode, *self);
}

ui::List& BoardView::Rows() const { return board->Child<ui::List>("list_rank"); }
