#include "game/ui/pieces/TipCard.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/GameTipEntity.h"

void TipCard::Present(const GameTipEntity* tip, ui::Panel& card) {
  const GameTipEntity none;
  const GameTipEntity& row = tip ? *tip : none;
  card.Child<ui::Loader>("GLoader_Icon").SetUrl(row.icon);
  card.Child<ui::Text>("Text_Title").SetTextId(row.title);
  card.Child<ui::Text>("Text_Info").SetTextId(row.info);
}
