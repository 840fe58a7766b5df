#pragma once

struct GameTipEntity;

namespace ui {
class Panel;
}

// A panel with the clerk who gives a tip, its sign, its title and its text.
namespace TipCard {

void Present(const GameTipEntity* tip, ui::Panel& card);

}  // namespace TipCard
