#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/progression/CardEntity.h"

namespace ui {
class Button;
class Panel;
}  // namespace ui

// A card on the table, on the host of a button of the skin `playing_card`: its face, its back, and the turn from one to
// the other.
class CardView : public Component {
 public:
  bool IsFaceUp() const;
  // Face up at once.
  void Open() const { TurnInTween(kHalfTurn, true); }

 protected:
  struct Face {
    std::string frame;
    std::string picture;
    std::string description;
    std::string value;
  };

  void Paint(const CardEntity& card, const Face& face) const;
  bool IsTurning() const { return turn.IsActive(); }
  // To its other side, in real time.
  Tween TurnOver(float seconds);

  Ref<ui::Button> button;

 private:
  static constexpr float kHalfTurn = 180;

  void TurnInTween(float degrees, bool toFace) const;

  Tween turn;
};
