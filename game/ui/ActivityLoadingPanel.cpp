#include "game/ui/ActivityLoadingPanel.h"

#include "engine/ui/stage/Stage.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/LoadingPanel.h"

void ActivityLoadingPanel::OnInit() { self = this; }

void ActivityLoadingPanel::DoShowAnimation() { PlaceCar(0); }

void ActivityLoadingPanel::SetValue(int percent) {
  if (percent <= LoadingPanel::kLastShownPercent) PlaceCar(percent / 100.0f);
}

void ActivityLoadingPanel::SetBarComplete(std::function<void()> afterwards) {
  PlaceCar(1);
  if (afterwards)
    FairyUIManager::Instance().After(Wait::Seconds(LoadingPanel::kCompleteSeconds), std::move(afterwards));
}

void ActivityLoadingPanel::PlaceCar(float share) { GetChild("car").SetX(Ui().Size().x * share); }
