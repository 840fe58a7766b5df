/*
 * Shows loading progress as the place of a car and the filled part of a bar, both set by PlaceCar
 * from a share between 0 and 1.
 */
#include "game/ui/ActivityLoadingPanel.h"

#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/LoadingBar.h"

void ActivityLoadingPanel::OnInit() { self = this; }

void ActivityLoadingPanel::DoShowAnimation() { PlaceCar(0); }

void ActivityLoadingPanel::SetValue(int percent) {
  // 40 percent gives a share of 0.4. Larger values than the limit leave the car where it is.
  if (percent <= LoadingBar::kLastShownPercent) PlaceCar(percent / 100.0f);
}

void ActivityLoadingPanel::SetBarComplete(std::function<void()> afterwards) {
  PlaceCar(1);
  if (afterwards) FairyUIManager::Instance().After(Wait::Seconds(LoadingBar::kCompleteSeconds), std::move(afterwards));
}

void ActivityLoadingPanel::PlaceCar(float share) {
  ui::Panel& car = GetChild("car");
  car.SetX(car.Parent()->Size().x * share);
  GetChild<ui::Image>("image_up").SetFillAmount(share);
}
