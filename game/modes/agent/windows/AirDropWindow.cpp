/*
 * Lets the player open a crate, then leads him to the result. Open fetches the treasure from
 * AgentMgr and gives it to Reveal, which swaps the idle animation for the opening, adds the burst
 * and shows a reward popup. Closing the popup opens AgentSuccessWindow and destroys this panel.
 */
#include "game/modes/agent/windows/AirDropWindow.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/SceneVeil.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/AirDropWindow.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/GetRewardWindowItem.h"

namespace {

constexpr float kCrateBurstDelay = 1;
constexpr float kCratePopupDelay = 0.9f;

// With what was picked up on the way: the crate alone would make ten rooms look ill paid.
std::string WholeHaul() {
  constexpr std::pair<ItemType, const char*> kParts[] = {
      {ItemType::Diamond, "sugar_diamond"}, {ItemType::Token, "sugar_token"}, {ItemType::Coin, "sugar_coin"}};
  const AgentMgr::Rewards rewards = AgentMgr::Instance().ReturnAllRewardList();
  std::string haul;
  for (const auto& [type, textId] : kParts) {
    int sum = 0;
    // Rewards of 2 and 3 diamonds give 5, and rewards of other types add nothing. A type without
    // rewards is still listed, with 0.
    for (const AgentRewardEntity& reward : rewards) sum += reward.type == type ? reward.count : 0;
    haul += (haul.empty() ? "" : " · ") + Format(FairyUIBase::TranslateText(textId), FairyUIBase::NumConversion(sum));
  }
  return Format(FairyUIBase::TranslateText("run_whole_haul"), haul);
}

}  // namespace

void AirDropWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_open").SetClick(this, &AirDropWindow::Open);
  for (const char* const piece : {"first", "second", "third"}) {
    // The opening transition has three marks, and the sound plays as it reaches each of them.
    GetChild("AirDrop").GetTransition("open").SetHook(piece, [] { PlaySound(UISound::CardGold); });
  }
}

void AirDropWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  GetChild("AirDrop").GetTransition("still").PlayEndless();
}

// The treasure is his before the lid moves.
void AirDropWindow::Open() {
  GetController("isGet").SetPage(1);
  PlaySound(UISound::BoxOpen);
  StartRoutine(Reveal(AgentMgr::Instance().GetBoxTreasureReward()));
}

// Takes the treasure by value, because the routine goes on after Open has returned and needs its
// own copy across the waits.
Routine AirDropWindow::Reveal(std::vector<GetRewardItem> treasure) {
  ui::Panel& crate = GetChild("AirDrop");
  crate.GetTransition("still").Stop();
  crate.GetTransition("open").Play();
  co_await Wait::RealSeconds(kCrateBurstDelay);
  WindowEffect::Play(GetChild<ui::Graph>("Ggraph_effect"), "particles/UI/Baoxiang01");
  while (crate.GetTransition("open").IsPlaying()) co_await Wait::NextFrame();
  // The wait for the burst runs alongside the opening, this one after it. If the opening takes 2
  // seconds, the popup comes about 2.9 seconds after the start.
  co_await Wait::RealSeconds(kCratePopupDelay);

  const auto popup = std::make_shared<GetRewardWindowItem>();
  popup->listGetRewardItems = std::move(treasure);
  popup->descString = WholeHaul();
  popup->closeAction = [] {
    // The result is shown before this panel goes, so there is no moment without a window. The
    // panel is destroyed by its name, so the action needs no pointer to it.
    ShowPanel(PanelName::AgentSuccessWindow);
    FairyUIManager::Instance().DestroyPanel(PanelName::AirDropWindow);
  };
  FairyUIManager::Instance().ShowGetRewardWindow(popup);
  GetTransition("fade").Play();
}
