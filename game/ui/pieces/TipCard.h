#pragma once

struct GameTipEntity;

namespace ui {
class Panel;
}

// A panel with the sign, the title and the text of a tip.
namespace TipCard {

void Present(const GameTipEntity* tip, ui::Panel& card);

}  // namespace TipCard
