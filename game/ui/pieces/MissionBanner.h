#pragma once

#include <string>

struct MissionEntity;
struct RacingEntity;
struct TowerDefenseEntity;

namespace ui {
class Panel;
}

// A card that makes one want a mission: its number and name over a photograph of its place. In place of the number of a
// boss's mission stands who is wanted, beside his face.
namespace MissionBanner {

void Present(const MissionEntity& mission, ui::Panel& card);
void Present(const TowerDefenseEntity& night, ui::Panel& card);
void Present(const RacingEntity& track, ui::Panel& card);
std::string PhotoOf(const MissionEntity& mission);
std::string CaptionOf(const MissionEntity& mission);

}  // namespace MissionBanner
