#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "game/progression/modes/PvpMode.h"

namespace ui {
class Panel;
}

// The lobby's card of one kind of match, with the player's score and tier as its board has them.
class PvpModeListItem : public Component {
 public:
  Event<> boardRead;

  static PvpModeListItem& Of(ui::Panel& card);

  // Reads the board until that has succeeded once, and again when its period is over.
  void Init(PvpMode cardMode);

 private:
  void RequestRank();
  void ShowScore() const;
  void ShowPvpRankInfo() const;

  Ref<ui::Panel> card;
  PvpMode mode = PvpMode::None;
  bool requestComplete = false;
};
