/*
 * Runs the two wheels of one mission, com_lowspin for the free spin and com_adspin for the one
 * after a video. Both spins work alike: the slot is chosen, the mission's spin is marked as used
 * and the function that reveals the prize is fetched, all before the disc turns. Reveal calls that
 * function once the wheel has stopped. The follow-up handed in with it is OfferSpecial for the
 * free wheel and TickOffAndClose for the special one.
 */
#include "game/activities/luck/NewSpinPanel.h"

#include "engine/ui/Ui.h"
#include "game/activities/luck/PrizeWheel.h"
#include "game/core/notifications/SpinRefresh.h"
#include "game/data/ConfigManager.h"
#include "game/data/PlayerPrefsMgr.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/luck/SpinManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/WindowTexts.h"
#include "game/ui/records/NewSpinPanelItem.h"

namespace {

constexpr char kFreeButton[] = "com_lowspin/btn_lowspin";
constexpr char kVideoButton[] = "com_adspin/btn_adsspin";
// A moment to see where the pointer stands.
constexpr float kSecondsBeforeFreePrize = 0.6f;

PrizeWheel::Prize PrizeOfSlot(const Spin& slot, int chapter) {
  // The wheel's quality pages are one ahead of the slot's own values, so a slot quality of 0 shows
  // page 1.
  PrizeWheel::Prize prize{.quality = static_cast<int>(slot.quality) + 1};
  if (slot.Type == SpinType::Item) {
    prize.picture = SpinManager::GetNormalUrl(slot);
    prize.caption = SpinManager::GetNormalReward(slot, chapter);
  } else if (slot.Type == SpinType::Weapon) {
    const std::string id = ToText(slot.rewardId);
    prize.picture = SpinManager::GetNormalUrl(slot);
    prize.caption = WeaponManager::GetWeaponName(id);
    prize.tier = Format(FairyUIBase::TranslateText("shop_gunlevel"), WeaponManager::GetWeaponLevel(id));
  }
  // A slot of another type keeps an empty picture and caption and shows only its quality. An empty
  // tier marks everything but weapons.
  return prize;
}

}  // namespace

void NewSpinPanel::OnInit() {
  GetChild<ui::Loader>("gloader_bg").SetUrl(WindowTexts::GetPanelBGPhotoPath(PhotoPath::PanelBG, "CommonDraw"));
  GetChild(kFreeButton).SetClick(this, &NewSpinPanel::SpinFree);
  GetChild(kVideoButton).SetClick(this, &NewSpinPanel::AskForVideo);
  GetChild("btn_return").SetClick([this] { Dismiss(); });
}

void NewSpinPanel::DoShowAnimation() {
  const auto item = Argument<NewSpinPanelItem>();
  // A missing argument and an unknown mission both end in null, and the panel closes before
  // `mission` is dereferenced.
  mission = item ? ConfigManager::Instance().GetMissionEntity(item->chapter, item->level) : nullptr;
  if (!mission) return DestoryCurPanel();
  // Stored before the base class shows the window, because the captions drawn in OnLanguageChange
  // depend on the chapter.
  chapter = item->chapter;
  WheelWindow::DoShowAnimation();

  const bool hasFreeSpin = PlayerPrefsMgr::Instance().GetNormalSpinINotOver(*mission);
  GetController("spin").SetPage(hasFreeSpin ? 0 : 1);
  GetTransition(hasFreeSpin ? "show" : "adsshow").Play();
  // The spins leave their buttons disabled, so a panel that is shown again must switch them back
  // on.
  GetChild(kFreeButton).SetEnabled(true);
  GetChild(kVideoButton).SetEnabled(true);
  GetChild("com_adspin").GetTransition("lightstatic").PlayEndless();
}

void NewSpinPanel::OnLanguageChange() {
  const int suit = Outfit().Series;
  GetChild("com_outfit").SetVisible(suit > 0);
  GetChild<ui::Text>("com_outfit/text_suit")
      .SetText(Format(TranslateText("suit_desc"), TranslateText(Format("suit_{0}", suit))));
  const SpinManager& wheels = SpinManager::Instance();
  for (const Spin& slot : wheels.normalSpinsList) {
    PrizeWheel::Show(GetChild("com_lowspin"), slot.id, PrizeOfSlot(slot, chapter));
  }
  for (const Spin& slot : wheels.GetNowSpecialList()) {
    PrizeWheel::Show(GetChild("com_adspin"), slot.id, PrizeOfSlot(slot, chapter));
    // IsWon serves as the page number: 1 for a slot already won, the same page that
    // TickOffAndClose sets.
    PrizeWheel::Slot(GetChild("com_adspin"), slot.id).GetController("state").SetPage(wheels.IsWon(slot.id));
  }
}

void NewSpinPanel::SpinFree() {
  PlaySound(UISound::Click);
  GetChild(kFreeButton).SetEnabled(false);
  // The way out is shut while the wheel turns, since the spin is already used up but its prize not
  // yet revealed. Reveal opens it again.
  GetChild("btn_return").SetEnabled(false);
  Strike(Pose::SPECAIL);
  const SpinManager& wheels = SpinManager::Instance();
  const int slot = wheels.GetNormalRewardId();
  PlayerPrefsMgr::Instance().SetNormalSpinisOver(*mission);
  // The slot number is both an index into normalSpinsList and the place where the disc stops.
  // Entries must therefore stand in the list at the position of their id, or the wheel would stop
  // at one prize and reveal another.
  const auto reveal = SpinManager::GetNormalReward(wheels.normalSpinsList[slot], chapter, [window = Ref(this)] {
    if (window) window->OfferSpecial();
  });
  PrizeWheel::Spin(GetChild("com_lowspin"), {.slot = slot}, wheels.SpinCurve, [this, reveal] {
    PlaySound(UISound::SpinStop);
    After(Wait::RealSeconds(kSecondsBeforeFreePrize), [this, reveal] { Reveal(reveal); });
  });
}

void NewSpinPanel::OfferSpecial() {
  GetController("spin").SetPage(1);
  GetTransition("next").Play();
  Strike(Pose::SPIN);
}

void NewSpinPanel::AskForVideo() {
  PlaySound(UISound::Click);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kSpin, [window = Ref(this)] {
    if (window) window->SpinSpecial();
  });
}

void NewSpinPanel::SpinSpecial() {
  GetChild(kVideoButton).SetEnabled(false);
  GetChild("btn_return").SetEnabled(false);
  Strike(Pose::SPECAIL);
  SpinManager& wheels = SpinManager::Instance();
  // Chosen only after the video, and captured by value below, so that TickOffAndClose marks the
  // same slot at which the wheel stopped.
  const int slot = wheels.GetSpecialReward();
  PlayerPrefsMgr::Instance().SetSpinIsOver(*mission);
  const auto reveal = wheels.GetSpinSpecialReward(slot, chapter, [window = Ref(this), slot] {
    if (window) window->TickOffAndClose(slot);
  });
  PrizeWheel::Spin(GetChild("com_adspin"), {.slot = slot}, wheels.SpinCurve, [this, reveal] {
    PlaySound(UISound::SpinStop);
    // This light was started with PlayEndless and would run on under the "get" transition if it
    // were not stopped.
    GetChild("com_adspin").GetTransition("lightstatic").Stop();
    GetChild("com_adspin").GetTransition("get").Play([this, reveal] { Reveal(reveal); });
  });
}

void NewSpinPanel::Reveal(const std::function<void()>& prize) {
  GetChild("btn_return").SetEnabled(true);
  // Listeners hear of the used spin before the prize is revealed, because the prize's function may
  // go on to close this panel.
  EngineNotifications::RaiseSpinRefreshCallback();
  prize();
}

void NewSpinPanel::TickOffAndClose(int slot) {
  Strike(Pose::SPIN);
  ui::Panel& won = PrizeWheel::Slot(GetChild("com_adspin"), slot);
  won.GetController("state").SetPage(1);
  // The steps are nested so that each waits for the one before: the slot is ticked off, the panel
  // plays its closing, and only then is it destroyed.
  won.GetTransition("getitem").Play([this] { GetTransition("close").Play([this] { DestoryCurPanel(); }); });
}
