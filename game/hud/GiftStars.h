#pragma once

namespace ui {
class Panel;
}

// The skin `gift_stars`, which tells during a night of tower defence and after it what each star asks for.
namespace GiftStars {

void Show(ui::Panel& row, int giftsLeft);

}  // namespace GiftStars
