/*
 * Lays a mask over a cutscene, with an optional frame, caption and skip button. On each showing
 * the button starts hidden, and a routine may reveal it after a delay. A tap on it only raises
 * PassCGAction.
 */
#include "game/hud/CGMaskPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/PassCGAction.h"
#include "game/mission/CGCtrl.h"
#include "game/ui/records/CGMaskPanelItem.h"

namespace {

constexpr float kSecondsBeforeSkip = 1;

}  // namespace

void CGMaskPanel::OnAddEvent() {
  GetChild<ui::Button>("btn_skip").SetClick([] { EngineNotifications::RaisePassCGAction(); });
}

void CGMaskPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const std::shared_ptr<CGMaskPanelItem> item = Argument<CGMaskPanelItem>();
  const bool framed = item && item->panelType != CGPanelType::None;
  // Page 0 is the mask without a frame, so the types are shifted by one: a panelType of value 1
  // selects page 2.
  GetController("maskType").SetPage(framed ? static_cast<int>(item->panelType) + 1 : 0);
  GetChild<ui::Button>("btn_skip").SetVisible(false);
  // A routine left from an earlier showing could otherwise reveal the button for the wrong
  // cutscene.
  StopAllRoutines();
  // An id of 0 starts no routine, so the button stays hidden.
  if (item && item->CGid != 0) StartRoutine(OfferSkip(item->CGid));

  const bool hasCaption = item && !item->caption.empty();
  GetChild("caption").SetVisible(hasCaption);
  if (!hasCaption) return;
  GetChild<ui::Text>("caption/text_caption").SetTextId(item->caption);
  GetTransition("say").Play();
}

Routine CGMaskPanel::OfferSkip(int id) {
  // Waits in real time, so a slowed or paused game doesn't stretch the delay.
  co_await Wait::RealSeconds(kSecondsBeforeSkip);
  GetChild<ui::Button>("btn_skip").SetVisible(TestNeed::Instance().testLevel || CGCtrl::HasBeenSeen(id));
}
