/*
 * Runs two prize wheels, a free one and one paid for by watching a video. A tap spends the free
 * spin, or asks for the video whose callback spends the other; then a prize is drawn, SpinTo turns
 * the wheel to it, and Pay grants it after a short pause. The step that follows is passed along as
 * a member function: the free wheel leads to the video offer, the other to the closing fade.
 * NormalTime and SpecialTime hold the spins left.
 */
#include "attic/activities/SpinWindow.h"

#include "engine/ui/Ui.h"
#include "game/activities/luck/PrizeWheel.h"
#include "game/core/AudioManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/GuidManager.h"

namespace {

constexpr float kWheelScatter = 13;
constexpr float kSecondsBeforeWheelPays = 0.5f;

std::string PictureOnFreeWheel(const ItemSnatch& prize) {
  return prize.isWeapon ? WeaponManager::GetWeaponIcon(prize.id) : LotteryManager::GetURL(prize);
}

// The position in the list is the slot on the wheel. The spins use the same index for the prize,
// so picture and payment agree.
void FillWheel(ui::Panel& wheel, const std::vector<ItemSnatch>& prizes, std::string (*pictureOf)(const ItemSnatch&)) {
  for (int slot = 0; slot < std::ssize(prizes); ++slot) {
    const ItemSnatch& prize = prizes[slot];
    PrizeWheel::Show(wheel, slot,
                     {.picture = pictureOf(prize),
                      .caption = ToText(LootBoxes::GetUncertainReward(prize)),
                      .quality = static_cast<int>(prize.quality)});
  }
}

}  // namespace

void SpinWindow::OnInit() {
  const LootBoxes& prizes = EquipmentManager::Instance().boxes;
  FillWheel(GetChild("com_spine"), prizes.SpinNormalRewardList, PictureOnFreeWheel);
  FillWheel(GetChild("com_spine_ads"), prizes.SpinSpecialRewardList, LotteryManager::GetURL);
  GetChild("com_spine/btn_start").SetClick(this, &SpinWindow::SpinFree);
  GetChild("com_spine_ads/btn_ads").SetClick(this, &SpinWindow::AskForVideo);
  GetChild("btn_return").SetClick([this] {
    PlaySound(UISound::Cancel);
    DestoryCurPanel();
  });
}

void SpinWindow::DoShowAnimation() {
  WheelWindow::DoShowAnimation();
  // Set anew at each opening, so a window that is shown again offers both spins.
  NormalTime = SpecialTime = 1;
  GetController("c1").SetPage(0);
  GetTransition("show").Play();
  GuidManager::Instance().ShowGameTipOnce("tip031");
}

// The free wheel can be left while it turns.
void SpinWindow::OnDestroy() { AudioManager::Instance().StopSounds(); }

void SpinWindow::SpinFree() {
  PlaySound(UISound::Click);
  if (NormalTime <= 0) return ShowTip(TranslateText("spin_notround"));
  NormalTime = 0;
  const LootBoxes& prizes = EquipmentManager::Instance().boxes;
  const int slot = prizes.GetSpinNormal();
  SpinTo("com_spine", slot, prizes.SpinNormalRewardList.at(slot), &SpinWindow::OfferVideo);
}

void SpinWindow::AskForVideo() {
  PlaySound(UISound::Click);
  if (SpecialTime <= 0) return ShowTip(TranslateText("spin_notround"));
  // The video may end after the window has gone, so the callback holds a Ref and checks it before
  // spinning.
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kSpin, [window = Ref(this)] {
    if (window) window->SpinSpecial();
  });
}

void SpinWindow::SpinSpecial() {
  // Spent here and not at the tap: if the callback doesn't come, the spin is still there.
  SpecialTime = 0;
  // Keeps the player from leaving by this button until FadeOut enables it again, after the prize
  // has been paid.
  GetChild("btn_return").SetEnabled(false);
  LootBoxes& prizes = EquipmentManager::Instance().boxes;
  const int slot = prizes.GetSpinSpecial();
  prizes.SaveSpecialTime();
  SpinTo("com_spine_ads", slot, prizes.SpinSpecialRewardList.at(slot), &SpinWindow::FadeOut);
}

void SpinWindow::SpinTo(std::string_view wheel, int slot, const ItemSnatch& prize, Sequel then) {
  Strike(Pose::SPECAIL);
  AudioManager::Instance().PlaySound(UISound::SpinLoop, /*loop=*/true);
  ui::Panel& turning = GetChild(wheel);
  // The start button is part of the wheel, so this stops a second spin while the first one turns.
  turning.SetTouchable(false);
  // The prize is captured by value, so it outlives the caller's reference during the turn and the
  // pause that follows.
  PrizeWheel::Spin(turning, {.slot = slot, .scatter = kWheelScatter, .ticks = false},
                   EquipmentManager::Instance().boxes.SpinAnimationCurve, [this, &turning, prize, then] {
                     AudioManager::Instance().StopSounds();
                     turning.SetTouchable(true);
                     After(Wait::RealSeconds(kSecondsBeforeWheelPays), [this, prize, then] { Pay(prize, then); });
                   });
}

void SpinWindow::Pay(const ItemSnatch& prize, Sequel then) {
  PlaySound(UISound::SpinStop);
  // The popups call this when they are done, perhaps after the window has gone, hence the check
  // before the next step is invoked.
  const auto goOn = [window = Ref(this), then] {
    if (window) std::invoke(then, *window);
  };
  // A new piece is granted silently, and gets its popup here.
  for (const ItemSnatch& won : LootBoxes::CollectReward({prize}, Popup::Yes, goOn)) {
    if (won.IsPiece() && !won.isHave) ItemManager::Instance().ShowRewardWindow(won.Code(1), goOn);
  }
}

void SpinWindow::OfferVideo() {
  GetController("c1").SetPage(1);
  GetTransition("next").Play();
  Strike(Pose::SPIN);
}

// The last step of the paid spin: it gives the return button back and destroys the window when the
// fade has ended.
void SpinWindow::FadeOut() {
  GetChild("btn_return").SetEnabled(true);
  GetController("c1").SetPage(2);
  GetTransition("close").Play([this] { DestoryCurPanel(); });
}
