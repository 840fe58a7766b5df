#pragma once

#include <string>

struct EntrustTask;

namespace ui {
class List;
class Panel;
}  // namespace ui

// What several windows of the errands show alike. The skins are in skins/house.xml.
namespace ErrandPieces {

void ShowRewards(ui::List& list, const EntrustTask& task);
void ShowWeapon(ui::Panel& card, const std::string& weaponId);
// "01:15:00"
std::string DurationOf(const EntrustTask& task);

}  // namespace ErrandPieces
