/*
 * Turns the count of gifts left into a page of stars, and writes each star's threshold into
 * "text_1" to "text_3".
 */
#include "game/hud/GiftStars.h"

#include <iterator>

#include "engine/ui/Ui.h"
#include "game/hud/GiftStock.h"

void GiftStars::Show(ui::Panel& row, int giftsLeft) {
  row.GetController("stars").SetPage(StarsOf(giftsLeft));
  for (size_t star = 0; star < std::size(kGiftsForStars); ++star) {
    row.Child<ui::Text>(Format("text_{0}", star + 1)).SetText(ToText(kGiftsForStars[star]));
  }
}
