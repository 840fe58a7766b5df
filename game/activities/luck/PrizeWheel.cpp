/*
 * Fills the slots of a wheel and turns its disc to a chosen one. Spin computes the final angle
 * from the slot's own rotation, and SlotUnderPointer does the reverse at each step to notice when
 * a peg goes by.
 */
#include "game/activities/luck/PrizeWheel.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"

namespace {

constexpr int kSlotsOfAWheel = 8;
constexpr float kRound = 360;
constexpr int kFewestRounds = 9;
constexpr int kMostRounds = 11;
constexpr float kSpinSeconds = 8;

}  // namespace

namespace PrizeWheel {

ui::Panel& Slot(ui::Panel& wheel, int index) { return wheel.Child(Format("disc/lab_normal{0}", index)); }

void Show(ui::Panel& wheel, int index, const Prize& prize) {
  ui::Label& slot = Slot(wheel, index).As<ui::Label>();
  slot.SetIcon(prize.picture);
  slot.SetTitle(prize.caption);
  slot.Child<ui::Text>("text_guntier").SetText(prize.tier);
  slot.GetController("isWeapon").SetPage(!prize.tier.empty());
  slot.GetController("quality").SetPage(prize.quality);
}

void Spin(ui::Panel& wheel, const Turn& turn, const Curve& easing, std::function<void()> onStop) {
  ui::Panel& disc = wheel.Child("disc");
  const float rounds = static_cast<float>(Random().Range(kFewestRounds, kMostRounds + 1));
  // A slot at 90 degrees with 10 rounds and no scatter gives 3600 - 90 = 3510. Disc and slot then
  // add up to full rounds, which puts the slot under the pointer.
  const float end = rounds * kRound - Slot(wheel, turn.slot).Rotation() - Random().Range(-turn.scatter, turn.scatter);
  ui::TweenRotation(disc, end, kSpinSeconds)
      .SetEase(easing)
      .OnStep([&wheel, turn, passing = SlotUnderPointer(wheel)](const TweenStep&) mutable {
        // The exchange stores the new slot and returns the old one, so a peg sounds once per
        // change, not once per step.
        if (const int slot = SlotUnderPointer(wheel); std::exchange(passing, slot) != slot) {
          wheel.GetTransition("peg").Play();
          if (turn.ticks) AudioManager::Instance().PlaySound(UISound::Slider);
        }
      })
      .OnComplete([&wheel, &disc, turn, end, onStop = std::move(onStop)] {
        // Drops the full rounds without moving the picture: 3510 becomes 270.
        disc.SetRotation(std::fmod(end, kRound));
        Slot(wheel, turn.slot).GetTransition("hit").Play();
        onStop();
      });
}

int SlotUnderPointer(ui::Panel& wheel) {
  const float turned = wheel.Child("disc").Rotation();
  for (int index = 0; index < kSlotsOfAWheel; ++index) {
    // The remainder lies between -180 and 180, so 270 + 90 gives 0. A slot counts up to 22.5
    // degrees to either side, and on a border the lower index wins.
    const float fromPointer = std::remainder(turned + Slot(wheel, index).Rotation(), kRound);
    if (std::abs(fromPointer) <= kRound / kSlotsOfAWheel / 2) return index;
  }
  return 0;
}

}  // namespace PrizeWheel
