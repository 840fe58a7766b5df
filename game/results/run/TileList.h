#pragma once

#include <functional>
#include <span>

#include "game/progression/modes/AgentRewardEntity.h"

namespace ui {
class List;
class Panel;
}  // namespace ui

// Lists of what an agent run has gathered. Their rows have the skin `run_tile`: a tap tells what one is, and closes
// the one that was open.
namespace TileList {

void Show(ui::List& list, int count, const std::function<void(int index, ui::Panel& tile)>& fill);
void ShowRewards(ui::List& list, std::span<const AgentRewardEntity> rewards);

}  // namespace TileList
