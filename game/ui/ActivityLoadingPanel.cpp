#include "game/ui/ActivityLoadingPanel.h"

#include "engine/ui/stage/Stage.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/LoadingBar.h"

void ActivityLoadingPanel::OnInit() { self = this; }

void ActivityLoadingPanel::DoShowAnimation() { PlaceCar(0); }

void ActivityLoadingPanel::SetValue(int percent) {
  if (percent <= LoadingBar::kLastShownPercent) PlaceCar(percent / 100.0f);
}

void ActivityLoadingPanel::SetBarComplete(std::function<void()> afterwards) {
  PlaceCar(1);
  if (afterwards) FairyUIManager::Instance().After(Wait::Seconds(LoadingBar::kCompleteSeconds), std::move(afterwards));
}

void ActivityLoadingPanel::PlaceCar(float share) { GetChild("car").SetX(Ui().Size().x * share); }
