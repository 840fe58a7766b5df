/*
 * Deals the agent's cards, lets him take them one by one and starts the fight when the window
 * closes. Deal and Redeal fill Getlist and the rows, TurnCardsUp turns them, and SelectCard leads
 * to GetCard, directly or through ForVideo. A row's index is also its index in Getlist, so the two
 * have to change together. A routine sets busy before it first waits and clears it when cards may
 * be chosen again.
 */
#include "game/modes/agent/windows/ActivityRandomWindow.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/notifications/bagshow.h"
#include "game/hud/displays/LootBag.h"
#include "game/hud/displays/PlayerBars.h"
#include "game/modes/agent/windows/ActivityCardItem.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/CardMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/TweenAnimationManager.h"

namespace {

// Real seconds.
constexpr float kDealDelay = 0.5f;
constexpr float kRestAroundTurns = 0.2f;
constexpr float kLiftSeconds = 0.3f;  // of the card's transition "taken", before it leaves its place
constexpr float kFlightSeconds = 0.35f;

}  // namespace

void ActivityRandomWindow::OnInit() {
  Object().Add<SceneVeil>();
  // In this state ActivityWindow offers neither the way on nor a revival.
  AgentMgr::Instance().PlayerState = AgentState::None;
  bars = &Object().Add<PlayerBars>();
  bars->Init(GetChild("com_bars"));

  cards = &GetChild<ui::List>("list_ranAtt");
  cards->SetRenderer([this](int index, ui::Panel& row) {
    ActivityCardItem::Of(row).Init(*Getlist[index]);
    row.SetClick([this, index] { SelectCard(index); });
  });
  GetChild("btn_bag").SetClick(LootBag::Open);
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Click);
    OnClose();
  });
  GetChild("btn_refresh").SetClick([this] {
    PlaySound(UISound::Click);
    ForVideo(AdPosition::kAgentRedeal, [this] { StartRoutine(Redeal()); });
  });
}

void ActivityRandomWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  EngineNotifications::RaiseBagShow();
  bars->Show();
  const Ref<PlayerController> player = PlayerController::Instance;
  GetChild<ui::List>("list_bullet").SetCount(player && player->weaponCtrl ? player->weaponCtrl->CurClipSize() : 0);
  // If the window is shown again, two deals must not turn the same rows.
  StopAllRoutines();
  StartRoutine(Deal());
}

ActivityCardItem& ActivityRandomWindow::Card(int index) const { return ActivityCardItem::Of(cards->Row(index)); }

void ActivityRandomWindow::SetBusy(bool isBusy) {
  busy = isBusy;
  cards->SetTouchable(!busy);
  GetChild("btn_bag").SetTouchable(!busy);
  // Page 0 while busy, 1 before the first card is taken, 2 after it. From then on the rows also
  // show their video button, so GetCard raises GetCardtime before it calls this.
  GetController("offers").SetPage(busy ? 0 : GetCardtime == 0 ? 1 : 2);
  for (int index = 0; index < cards->Count(); ++index) {
    cards->Row(index).Child("btn_ads").SetVisible(!busy && GetCardtime > 0);
  }
}

void ActivityRandomWindow::ForVideo(int position, std::function<void()> action) {
  // By the end of the video the window may be gone or changed. If two videos were asked for with
  // one card taken, the first raises GetCardtime to 2; the second still holds 1 and does nothing.
  QZSDKManager::Instance().ShowAdAndVideo(position, [window = Ref(this), taken = GetCardtime, action] {
    if (window && !window->busy && window->GetCardtime == taken) action();
  });
}

// ---- Dealing

Routine ActivityRandomWindow::Deal() {
  SetBusy(true);
  Getlist = CardMgr::Instance().GetAgentCardsFight(false);
  co_await Wait::RealSeconds(kDealDelay);
  // Without cards there is nothing to choose, and closing leads on to the fight.
  if (Getlist.empty()) co_return OnClose();
  cards->SetCount(static_cast<int>(Getlist.size()));
  GetTransition("deal").Play();
  co_await TurnCardsUp();
}

Routine ActivityRandomWindow::Redeal() {
  SetBusy(true);
  for (int index = 0; index < cards->Count(); ++index) Card(index).ToRefresh();
  // The cards must lie face down before the new hand is painted on them.
  co_await Wait::RealSeconds(TweenAnimationManager::Instance().Card_Turn_Time);
  Getlist = CardMgr::Instance().GetAgentCardsFight(true);
  cards->SetCount(static_cast<int>(Getlist.size()));
  co_await TurnCardsUp();
}

Routine ActivityRandomWindow::TurnCardsUp() {
  const TweenAnimationManager& timing = TweenAnimationManager::Instance();
  for (int index = 0; index < cards->Count(); ++index) {
    const float delay = index == 0 ? kRestAroundTurns : timing.Card_Delay_time;
    co_await Wait::RealSeconds(delay);
    Card(index).Turn();
  }
  // The loop starts the last turn without waiting for it, so its time is added here before the
  // cards can be touched.
  co_await Wait::RealSeconds(timing.Card_Turn_Time + kRestAroundTurns);
  SetBusy(false);
}

// ---- Taking

void ActivityRandomWindow::SelectCard(int index) {
  const auto take = [this, index] { StartRoutine(GetCard(index)); };
  if (GetCardtime == 0) {
    take();
  } else {
    ForVideo(AdPosition::kAgentCard, take);
  }
}

Routine ActivityRandomWindow::GetCard(int index) {
  ++GetCardtime;
  SetBusy(true);
  // The card is collected before it flies; the animation decides nothing.
  AgentMgr::Instance().CollectCard(Getlist[index]);
  AgentMgr::Instance().HandleCard2Bag();
  PlaySound(UISound::SelectAgentCard);
  co_await CardFlyBag(index);
  if (GetCardtime == cards->Count()) {
    OnClose();
  } else {
    SetBusy(false);
  }
}

// A copy flies, so that it passes over the other cards. It fades in the bag, while the player goes on.
Routine ActivityRandomWindow::CardFlyBag(int index) {
  ui::Panel& copy = cards->TakeFromPool();
  mainUI->AddChild(copy);
  ActivityCardItem::Of(copy).Init(*Getlist[index]);
  ActivityCardItem::Of(copy).Open();
  copy.SetTouchable(false);
  copy.SetPivotIsAnchor(true);
  copy.SetPosition(cards->Row(index).CenterIn(*mainUI));
  // Hidden, not removed: the other indices stay right, and Count still gives the size of the hand,
  // which GetCard compares with the cards taken.
  cards->Row(index).SetVisible(false);

  // The end of this transition disposes of the copy, so it must outlast the 0.3 seconds of the
  // lift, after which the tween still needs the copy.
  copy.GetTransition("taken").Play([&copy] { copy.Dispose(); });
  co_await Wait::RealSeconds(kLiftSeconds);
  ui::TweenPosition(copy, GetChild("btn_bag").CenterIn(*mainUI), kFlightSeconds);
  co_await Wait::RealSeconds(kFlightSeconds);
  GetTransition("bagPulse").Play();
}

void ActivityRandomWindow::OnClose() {
  // Stays busy to the end, so a video that finishes during the closing transition takes no card.
  SetBusy(true);
  PlaySound(UISound::CardColseSound);
  GetTransition("close").Play([this] {
    DestoryCurPanel();
    MissionExit::StartWithCards();
  });
}
