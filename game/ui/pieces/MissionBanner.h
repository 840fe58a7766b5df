#pragma once

#include <string>

struct MissionEntity;
struct RacingEntity;
struct TowerDefenseEntity;

namespace ui {
class Panel;
}

// A card that makes one want a mission: its number and name over a photograph of its place. A boss is wanted by name,
// with his face.
namespace MissionBanner {

void Present(const MissionEntity& mission, ui::Panel& card);
void Present(const TowerDefenseEntity& night, ui::Panel& card);
void Present(const RacingEntity& track, ui::Panel& card);
std::string PhotoOf(const MissionEntity& mission);

}  // namespace MissionBanner
