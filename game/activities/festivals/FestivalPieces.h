#pragma once

#include "engine/base/TimeSpan.h"

class FairyUIBase;

namespace ui {
class Text;
}

// What the festivals' windows share.
namespace FestivalPieces {

// Days and hours; nothing once the time is over.
void ShowTimeLeft(ui::Text& text, TimeSpan left);
// Leaves the window and the home screen for that page of `ChoosePanel`, which leads back home.
void LeaveForMissions(const FairyUIBase& window, int page);

}  // namespace FestivalPieces
