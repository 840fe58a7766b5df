#include "game/ui/pieces/TipCard.h"

#include <array>
#include <numeric>

#include "engine/ui/Ui.h"
#include "game/data/rows/GameTipEntity.h"

namespace {

// Tips that follow each other show the clerk in different poses, and each tip always in the same.
std::string ClerkFor(const GameTipEntity& tip) {
  constexpr std::array kPoses{"explains", "wonders", "tea"};
  return std::string("clerk/") + kPoses[std::accumulate(tip.id.begin(), tip.id.end(), 0u) % kPoses.size()];
}

}  // namespace

void TipCard::Present(const GameTipEntity* tip, ui::Panel& card) {
  const GameTipEntity none;
  const GameTipEntity& row = tip ? *tip : none;
  card.Child<ui::Loader>("picture_clerk").SetUrl(ClerkFor(row));
  card.Child<ui::Loader>("GLoader_Icon").SetUrl(row.icon);
  card.Child<ui::Text>("Text_Title").SetTextId(row.title);
  card.Child<ui::Text>("Text_Info").SetTextId(row.info);
}
