#pragma once

#include <functional>

#include "game/core/EntryFee.h"
#include "game/core/MissionState.h"
#include "game/ui/PanelName.h"

namespace ui {
class Label;
}

// The ways in which a window moves a mission on, or ends it.
namespace MissionExit {

// Does nothing once the mission has been cleared.
void SetState(MissionState state);
// Puts the chosen cards into force. Play begins a frame later, when gun and people have taken them up.
void StartWithCards();
void ToMenus(PanelName::Id panel);

// Hides the windows that would outlast a load.
void ClearWindows();

// On a button that restarts. A price of nothing is not shown.
void PresentPrice(ui::Label& tag, int price);
// Takes the price, clears the mission's windows away and loads the mission again. If the player can't pay, it changes
// nothing and says false.
bool Restart(EntryFee fee);
inline bool Restart(int stamina) { return Restart({ItemType::Power, stamina}); }
// Opens the stamina window; `retry` runs when the player has got some there.
void OfferStamina(const std::function<void()>& retry);

}  // namespace MissionExit
