/*
 * Shows the counters of the currencies in kItems and flies icons across the screen. Rewards are
 * taken from the list in TweenAnimationManager when their notification comes, while the flight of
 * stamina is asked for from outside through the static instance. Both get a short-lived icon from
 * MakeFlier, which is disposed of when its last tween completes. IconOf finds where a flight
 * begins or lands and reaches into the status bar's window for stamina.
 */
#include "game/menus/ZhuangtaiWindow.h"

#include <algorithm>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Stage.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/GetRewardShowAnimation.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/core/notifications/MailsAlert.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/menus/mail/MailActions.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MailWindows.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/TokenWindow.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "game/ui/records/ShopPanelItem.h"

namespace {

// Serves both the flight and the wait for the callback, so that the two end together.
constexpr float kStaminaFlightSeconds = 0.25f;
constexpr Vec2 kFlierSize{64, 64};
constexpr Vec2 kLandingScale{0.5f, 0.5f};
constexpr Vec2 kHop{0, 40};  // a reward draws back before it flies

// A touch counts in the frame in which it begins, and only if neither the object under it nor any
// parent of that wants clicks. The walk up then ends at null, as it does if nothing was touched at
// all.
bool BeginsOnFreeArea(const Touch& touch) {
  if (touch.phase != TouchPhase::Began) return false;
  const ui::Object* touched = Ui().ObjectAt(Ui().TouchToRoot(touch.position));
  while (touched && !touched->WantsClick()) touched = touched->Parent();
  return touched == nullptr;
}

// Into the shop, or back to the screen from which it was entered.
void ToggleShop() {
  AudioManager::Instance().PlaySound(UISound::Click);
  FairyUIManager& windows = FairyUIManager::Instance();
  if (windows.PanelIsShow(PanelName::ShopPanel)) return windows.LeaveShop();
  windows.EnterShop(ShopPanelItem::kRecommended);
}

}  // namespace

void ZhuangtaiWindow::OnInit() {
  instance = this;
  // The type is captured by value, so each counter keeps its own.
  for (const ItemType type : kItems) CounterOf(type).SetClick([this, type] { TapCounter(type); });

  GetChild("btn_shop").SetClick(&ToggleShop);

  GetChild("btn_mail").SetClick([] {
    PlaySound(UISound::Click);
    ShowPanel(PanelName::MailWindows);
  });
}

void ZhuangtaiWindow::OnAddEvent() {
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { RefreshCounters(); });
  EngineNotifications::GetRewardShowAnimation.Add(this, &ZhuangtaiWindow::FlyRewards);
  EngineNotifications::MailsAlert.Add(this, [this] { MailActions::RefreshRedPoint(GetChild("btn_mail/dot")); });
  EngineNotifications::ZhuangtaiHandler.Add(this, &ZhuangtaiWindow::FoldDetails);
}

void ZhuangtaiWindow::DoShowAnimation() {
  FoldDetails();
  MailActions::RefreshRedPoint(GetChild("btn_mail/dot"));
  for (size_t index = 0; index < kItems.size(); ++index) {
    // counters[i] belongs to kItems[i]; the array takes its size from kItems, so a further
    // currency needs a panel named after it but no change here.
    counters[index].Bind(kItems[index], CounterOf(kItems[index]).Child<ui::Text>("title"));
  }
}

// The bar lies over every screen of the menus, so it watches for all of them.
void ZhuangtaiWindow::OnFrame() {
  // The home screen has an entry of its own.
  GetChild("btn_mail").SetVisible(!FairyUIManager::Instance().PanelIsShow(PanelName::HomePanel));
  // Several fingers that come down in the same frame raise one notification, not one each.
  if (std::ranges::any_of(Input().Touches(), BeginsOnFreeArea)) EngineNotifications::RaiseZhuangTaiAction();
}

void ZhuangtaiWindow::StartMissionOpen(std::function<void()> callback, ui::Object* button) {
  // Scheduled on the window manager, not on this window, so hiding or destroying the window
  // doesn't cancel it. It also stands before the search for the icon: without an icon there is no
  // flight, but the mission still loads.
  FairyUIManager::Instance().After(Wait::RealSeconds(kStaminaFlightSeconds), std::move(callback));
  ui::Object* const stamina = IconOf(ItemType::Power);
  if (!stamina) return;

  ui::Object& flier = MakeFlier("goods/stamina", stamina->CenterIn(*mainUI));
  // Start and goal are both measured in mainUI, where the flier lives, whichever window the button
  // belongs to.
  ui::TweenPosition(flier, (button ? *button : *mainUI).CenterIn(*mainUI), kStaminaFlightSeconds)
      .SetEase(Ease::InCubic)
      .OnComplete([&flier] { flier.Dispose(); });
}

ui::Panel& ZhuangtaiWindow::CounterOf(ItemType type) const { return GetChild("com_" + ToText(type)); }

ui::Object* ZhuangtaiWindow::IconOf(ItemType type) const {
  // May be null for a type without a counter here; FlyRewards then leaves that reward out.
  if (type != ItemType::Power) return mainUI->Find("com_" + ToText(type) + "/icon");
  const Ref<ui::Panel> bar = FairyUIManager::Instance().GetPanelObj(PanelName::ZhuangTaiLanWindow);
  return bar ? bar->Find("com_bar/com_refill/icon") : nullptr;
}

void ZhuangtaiWindow::TapCounter(ItemType type) {
  PlaySound(UISound::Click);
  ui::Panel& detail = CounterOf(type).Child("com_detail");
  // Read before FoldDetails closes them all. Otherwise a tap on an open detail would find it
  // closed and unfold it again.
  const bool wasOpen = detail.Visible();
  FoldDetails();
  if (type == ItemType::Token) {
    ShowPanel(PanelName::TokenWindow);
  } else if (!wasOpen) {
    detail.SetVisible(true);
    // The detail folds itself when the transition has played out.
    detail.GetTransition("unfold").Play([this] { FoldDetails(); });
  }
}

void ZhuangtaiWindow::FoldDetails() {
  for (const ItemType type : kItems) {
    ui::Panel& detail = CounterOf(type).Child("com_detail");
    // Stopped as well as hidden, so that no transition runs on in a hidden panel and folds a
    // detail opened later.
    detail.GetTransition("unfold").Stop();
    detail.SetVisible(false);
  }
}

void ZhuangtaiWindow::RefreshCounters() {
  for (ItemCounter& counter : counters) counter.Refresh();
}

void ZhuangtaiWindow::FlyRewards() {
  RefreshCounters();
  TweenAnimationManager& motion = TweenAnimationManager::Instance();
  float delay = 0;
  // Empties the shared list while taking it, so a second notification doesn't fly the same rewards
  // again.
  for (const RewardShowItem& reward : std::exchange(motion.showitemList, {})) {
    ui::Object* const goal = IconOf(reward.itemtype);
    if (!goal) continue;
    Fly(reward, *goal, delay);
    // Rewards leave one after another: at a spacing of 0.1 the third starts at 0.2. One that was
    // skipped above leaves no gap.
    delay += motion.CreateRewardTime;
  }
}

// Three stages on one flier: the hop, the flight with the shrinking, and the fading. Were the
// delay 0.2, the hop 0.3 and the flight 0.5 long, it would take off at 0.5 and begin to fade at
// 1.0.
void ZhuangtaiWindow::Fly(const RewardShowItem& reward, ui::Object& goal, float delay) {
  const TweenAnimationManager& motion = TweenAnimationManager::Instance();
  ui::Object& flier = MakeFlier(reward.url, reward.startPos);
  const Vec2 landing = goal.CenterIn(*mainUI);
  const float takeOff = delay + motion.FirstRewardFlyTime;

  ui::TweenPosition(flier, reward.startPos + kHop, motion.FirstRewardFlyTime)
      .SetEase(motion.Reward_firstFly)
      .SetDelay(delay);
  // Waits for the end of the hop, since both tweens move the same position.
  ui::TweenPosition(flier, landing, motion.SecondRewardFlyTime).SetEase(motion.Reward_SecondFly).SetDelay(takeOff);
  ui::TweenScale(flier, kLandingScale, motion.SecondRewardFlyTime).SetEase(motion.Reward_SecondFly).SetDelay(takeOff);
  // The fading ends last, so the flier is disposed of here and not by an earlier tween.
  ui::TweenAlpha(flier, 0, motion.EndRewardTime).SetDelay(takeOff + motion.SecondRewardFlyTime).OnComplete([&flier] {
    flier.Dispose();
  });
}

ui::Object& ZhuangtaiWindow::MakeFlier(const std::string& url, Vec2 position) {
  ui::Loader& flier = ui::Make<ui::Loader>("flier");
  flier.SetUrl(url);
  flier.SetSize(kFlierSize);
  // It passes over buttons and must not catch their touches.
  flier.SetTouchable(false);
  flier.SetPivotIsAnchor(true);
  mainUI->AddChild(flier);
  flier.SetPosition(position);
  return flier;
}
