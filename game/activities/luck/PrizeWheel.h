#pragma once

#include <functional>
#include <string>

class Curve;

namespace ui {
class Panel;
}

// A wheel of the skin `prize_wheel`. Where a slot lies is read from its rotation, so the disc stops as it is drawn.
namespace PrizeWheel {

struct Prize {
  std::string picture;
  std::string caption;
  std::string tier = {};  // of a weapon, which also gets more room
  int quality = 0;        // as `EquipmentQuality`
};

struct Turn {
  int slot = 0;
  float scatter = 0;  // the degrees by which the pointer may miss the slot's middle
  bool ticks = true;  // whether the pegs are heard
};

ui::Panel& Slot(ui::Panel& wheel, int index);
void Show(ui::Panel& wheel, int index, const Prize& prize);
// Nine to eleven rounds in eight seconds.
void Spin(ui::Panel& wheel, const Turn& turn, const Curve& easing, std::function<void()> onStop);
int SlotUnderPointer(ui::Panel& wheel);

}  // namespace PrizeWheel
