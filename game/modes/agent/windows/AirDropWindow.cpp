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
constexpr float kCratePopupDelay = 0.5f;

}  // namespace

void AirDropWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_open").SetClick(this, &AirDropWindow::Open);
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

Routine AirDropWindow::Reveal(std::vector<GetRewardItem> treasure) {
  ui::Panel& crate = GetChild("AirDrop");
  crate.GetTransition("still").Stop();
  crate.GetTransition("open").Play();
  co_await Wait::RealSeconds(kCrateBurstDelay);
  WindowEffect::Play(GetChild<ui::Graph>("Ggraph_effect"), "particles/UI/Baoxiang01");
  while (crate.GetTransition("open").IsPlaying()) co_await Wait::NextFrame();
  co_await Wait::RealSeconds(kCratePopupDelay);

  const auto popup = std::make_shared<GetRewardWindowItem>();
  popup->listGetRewardItems = std::move(treasure);
  popup->closeAction = [] {
    ShowPanel(PanelName::AgentSuccessWindow);
    FairyUIManager::Instance().DestroyPanel(PanelName::AirDropWindow);
  };
  FairyUIManager::Instance().ShowGetRewardWindow(popup);
  GetTransition("fade").Play();
}
