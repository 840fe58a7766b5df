#pragma once

#include <string>
#include <string_view>

#include "game/progression/modes/PvpMode.h"

struct PvpRankEntity;

namespace ui {
class Panel;
}

// One tier of a ladder of scores, with the reward for reaching it: the component UI/LabPvpScoreItem.
namespace LabPvpScoreItem {

void Init(ui::Panel& step, const PvpRankEntity& tier, PvpMode mode, int score);
// The name of coins, diamonds or a weapon; empty for other rewards.
std::string GetTitleStr(std::string_view code);

}  // namespace LabPvpScoreItem
