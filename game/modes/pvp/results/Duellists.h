#pragma once

#include <optional>
#include <vector>

enum class PvpCamp;
enum class PvpMode;
struct PvpPlayerRecord;
struct PvpStandings;

namespace ui {
class Image;
class Panel;
}  // namespace ui

namespace Duellists {

// Both with their rifles, dressed and dyed as in the match, on the window's images "img_own" and "img_other". A team
// match has none: the window's controller "kind" tells which it is. Once there is a winner, their faces tell.
void Show(ui::Panel& window, const PvpStandings& standings, std::optional<PvpCamp> winner = {});
// The first three on "img_1" to "img_3".
void ShowPodium(ui::Panel& window, const std::vector<PvpPlayerRecord>& winners);
// One of a team, turned towards the other side. No two of it stand alike.
void ShowMember(ui::Image& image, const PvpPlayerRecord& record, size_t place);
// A photograph on each of "img_1" to "img_4" that the card has on show: the player, and by turns who may meet him and
// who may stand beside him.
void ShowFoes(ui::Panel& card, PvpMode mode);

}  // namespace Duellists
