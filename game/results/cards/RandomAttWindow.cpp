/*
 * Deals the offered cards, lets the player pick one and starts the mission with it.
 * DoShowAnimation fetches the cards, Deal sets the list's count, and LayCard dresses each row and
 * turns it as `showAnimType` asks. Pick only remembers the choice, which may change until Start
 * hands it to CardMgr. With no cards on offer the mission starts at once.
 */
#include "game/results/cards/RandomAttWindow.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/progression/CardMgr.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/results/cards/BtnCardItem.h"
#include "game/ui/records/RandomAttWindowItem.h"

namespace {

constexpr float kOfferDealDelay = 0.3f;
constexpr float kOfferMaskSeconds = 0.8f;
constexpr float kOfferTurnInterval = 0.4f;

}  // namespace

void RandomAttWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild<ui::List>("list_ranAtt").SetRenderer(this, &RandomAttWindow::LayCard);
  GetChild("btn_start").SetClick(this, &RandomAttWindow::Start);
}

void RandomAttWindow::DoShowAnimation() {
  const auto item = Argument<RandomAttWindowItem>();
  // Opened without a record, the window turns its cards one by one.
  showAnimType = item ? item->showAnimType : RandomAttWindowItem::kOneByOne;
  getCards = CardMgr::Instance().GetCards(GameController::Instance().missionType);
  if (getCards.empty()) {
    DestoryCurPanel();
    return MissionExit::StartWithCards();
  }
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  StartRoutine(Deal());
}

void RandomAttWindow::DoHideAnimation() {
  // The base's step waits for the end of "hide"; called at once, it would not let the animation
  // finish first.
  GetTransition("hide").Play([this] { FairyUIBase::DoHideAnimation(); });
}

Routine RandomAttWindow::Deal() {
  GetChild("mask").SetVisible(true);
  co_await Wait::RealSeconds(kOfferDealDelay);
  GetChild<ui::List>("list_ranAtt").SetCount(static_cast<int>(getCards.size()));
  GetTransition("deal").Play();
  // The first wait counts towards the mask's time: 0.3 and then 0.5 seconds make 0.8 in all.
  co_await Wait::RealSeconds(kOfferMaskSeconds - kOfferDealDelay);
  GetChild("mask").SetVisible(false);
}

void RandomAttWindow::LayCard(int index, ui::Panel& row) {
  // A row that is rendered again keeps its component instead of gaining a second one.
  BtnCardItem& card = row.Host().FindOrAdd<BtnCardItem>();
  card.Init(row.As<ui::Button>(), *getCards[index]);
  row.SetClick([this, index] { Pick(index); });
  // With kWhenPicked none of the three tests holds, and the card is left as it lies until Pick
  // turns it.
  if (showAnimType == RandomAttWindowItem::kOpen) card.Open();
  if (showAnimType == RandomAttWindowItem::kAllAtOnce) card.Turn(false);
  if (showAnimType == RandomAttWindowItem::kOneByOne) {
    // Card 0 turns without delay, card 1 after 0.4 seconds and card 2 after 0.8.
    card.After(Wait::RealSeconds(static_cast<float>(index) * kOfferTurnInterval), [&card] { card.Turn(false); });
  }
}

void RandomAttWindow::Pick(int index) {
  if (index == selectIndex) return;
  // The index is negative until the first pick, so a change of mind does not play "start" again.
  if (selectIndex < 0) GetTransition("start").Play();
  selectIndex = index;
  PlaySound(UISound::Set);
  ui::List& cards = GetChild<ui::List>("list_ranAtt");
  cards.SetSelectedIndex(index);
  if (showAnimType == RandomAttWindowItem::kWhenPicked) cards.Row(index).Host().Find<BtnCardItem>()->Turn(true);
}

void RandomAttWindow::Start() {
  MissionCtrl* const mission = MissionCtrl::Current();
  // Without a picked card or a running mission the button does nothing, and the index below stays
  // valid.
  if (selectIndex < 0 || !mission) return;
  PlaySound(UISound::Click);
  CardMgr::Instance().SelectCard(getCards[selectIndex]);
  // EquipCard is given the mission but no card, so the choice must have been stored by SelectCard
  // before it.
  CardMgr::Instance().EquipCard(*mission);
  MissionExit::StartWithCards();
  DestoryCurPanel();
}
