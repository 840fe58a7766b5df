/*
 * Runs the loading screen: an effect fitted to the canvas, a random tip and a bar. Each show
 * empties the bar, SetLoadBar moves it by percent, and SetBarComplete fills it and lets the
 * follow-up run shortly after.
 */
#include "game/ui/LoadingPanel.h"

#include "engine/base/Random.h"
#include "engine/scene/Template.h"
#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/LoadingBar.h"

namespace {

constexpr int kTipCount = 6;

}  // namespace

void LoadingPanel::OnInit() {
  Instance = this;
  ui::Graph& holder = GetChild<ui::Graph>("ggraph_effect");
  if (SceneObject* const effect = CloneTemplate("particles/UI/LoadingEffect", &Object())) {
    const Vec2 scale = FairyUIManager::GetEffectSize(*mainUI);
    effect->SetLocalScale({scale.x, scale.y, scale.y});
    holder.Hold(*effect);
  }
}

void LoadingPanel::DoShowAnimation() {
  SetFill(0);
  GetChild<ui::Text>("text_tip").SetTextId(Format("loading_tip_{0}", Random().Range(0, kTipCount)));
}

void LoadingPanel::SetLoadBar(int percent) {
  // 95 fills the bar to 0.95, while 96 is ignored and leaves it where it was.
  if (percent <= LoadingBar::kLastShownPercent) SetFill(percent / 100.0f);
}

void LoadingPanel::SetBarComplete(std::function<void()> afterwards) {
  SetFill(1);
  // Without a follow-up nothing is scheduled.
  if (afterwards) FairyUIManager::Instance().After(Wait::Seconds(LoadingBar::kCompleteSeconds), std::move(afterwards));
}

void LoadingPanel::SetFill(float amount) { GetChild<ui::Image>("image_up").SetFillAmount(amount); }
