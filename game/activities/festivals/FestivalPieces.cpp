/*
 * Small helpers for festival windows: one turns a remaining span into a countdown, the other
 * closes the window and home screen on the way to the missions.
 */
#include "game/activities/festivals/FestivalPieces.h"

#include "game/core/AudioManager.h"
#include "game/core/TimeMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ChoosePanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/pieces/Countdown.h"
#include "game/ui/records/WayIn.h"

namespace FestivalPieces {

void ShowTimeLeft(ui::Text& text, TimeSpan left) {
  // The countdown wants an end moment, not a span, so the time left is added to the current time.
  Countdown::Show(text,
                  {.end = TimeMgr::Instance().NowTime() + left, .form = Countdown::Form::Days, .blankAtEnd = true});
}

void LeaveForMissions(const FairyUIBase& window, int page) {
  AudioManager::Instance().PlaySound(UISound::Click);
  // The page is stored before ChoosePanel is opened, so it is in place by then.
  FairyUIManager::Instance().PassIndex = page;
  window.DestoryCurPanel();
  FairyUIBase::HidePanel(PanelName::HomePanel);
  FairyUIManager::Instance().ShowPanelNew(PanelName::ChoosePanel, std::make_shared<WayIn>(PanelName::HomePanel));
}

}  // namespace FestivalPieces
