#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "game/progression/modes/Player.h"

namespace ui {
class List;
class Panel;
}  // namespace ui

// A leaderboard in a window: the best hundred, and below them the player's own row. The skin is `board`.
class BoardView : public Component {
 public:
  static BoardView& Of(ui::Panel& board);

  // Waits for that board, for ever if it can't be read. `drawn` runs when it has come, unless another was asked for
  // since.
  void Show(RankMode wanted, std::function<void()> drawn = {});
  // For a change of language.
  void Redraw();

 private:
  ui::List& Rows() const;

  Ref<ui::Panel> board;
  RankMode mode = RankMode::NONE;
  std::optional<Player> self;  // none while the board is awaited
  std::vector<Player> rows;
};
