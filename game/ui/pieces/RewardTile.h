#pragma once

#include <string>
#include <string_view>

#include "game/progression/GetRewardItem.h"

namespace ui {
class List;
class Panel;
}  // namespace ui

// How any reward looks: its picture, its count and its frame. The skin is `reward_tile`.
namespace RewardTile {

void Show(ui::Panel& tile, const GetRewardItem& reward);
void Show(ui::Panel& tile, std::string_view code);
// A tile for each of the codes.
void ShowAll(ui::List& tiles, std::string_view codes);

// In colour; more coins or diamonds make a larger heap. Empty for what the tables don't know.
std::string PictureOf(const GetRewardItem& reward);
// "x1,200". Empty for the kinds that grant nothing.
std::string CountOf(const GetRewardItem& reward);
// From 0, normal, to 3, legendary.
int QualityOf(const GetRewardItem& reward);

}  // namespace RewardTile
