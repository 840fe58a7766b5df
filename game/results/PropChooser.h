#pragma once

#include "engine/base/Ref.h"
#include "game/progression/GameItemType.h"

namespace ui {
class Panel;
}

// The briefing's slots of props, and the list in which a player who holds several levels picks the one to take along.
// GameItemManager keeps the choices.
class PropChooser {
 public:
  // It must not move from then on.
  void Bind(ui::Panel& briefing);
  // Chooses the highest level of each prop, and closes the list.
  void Reset();

 private:
  ui::Panel& Slot(GameItemType type) const;
  void PresentSlot(GameItemType type) const;
  void OpenList(GameItemType type);
  void CloseList() const;
  void RenderLevel(int index, ui::Panel& row);
  void Choose(int level);

  Ref<ui::Panel> window;
  GameItemType selectType = GameItemType::Bullet;  // whose list is open
};
