#pragma once

class FairyUIBase;
struct MissionEntity;

namespace ui {
class Panel;
}

// The card on which the map tells about a mission: its story, what it asks of the player's gear, what it pays and what
// it costs. Its skin is `mission_card`.
namespace MissionCard {

void Present(const MissionEntity& mission, ui::Panel& card);
// Each frame: moves the bar of a mission that is being downloaded, and sees whether parts have arrived.
void Follow(const MissionEntity& mission, ui::Panel& card);
// Whether the mission can't be played; the window then tells the player why.
bool Refuses(const MissionEntity& mission, const FairyUIBase& window);

}  // namespace MissionCard
