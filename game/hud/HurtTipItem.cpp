#include "game/hud/HurtTipItem.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/Stage.h"

namespace {

constexpr float kArrowFadeSeconds = 0.4f;  // the last of its time
constexpr float kShareOfLens = 0.97f;      // through the scope it lies along the rim, clear of whoever is aimed at

}  // namespace

void HurtTipItem::Init(ui::Object& arc, SceneObject& attacker) {
  item = &arc;
  diren = &attacker;
  arc.SetVisible(false);
}

void HurtTipItem::Hurt() {
  showTime = kShowSeconds;
  item->SetVisible(true);
}

// Runs only while the arc is shown.
void HurtTipItem::OnLateFrame() {
  showTime -= Time().Delta();
  item->SetAlpha(Clamp01(showTime / kArrowFadeSeconds));
  if (showTime <= 0) item->SetVisible(false);
  ui::Object* const lens = Ui().WorldMarkers().ShownLens();
  item->SetScale(lens ? lens->Size().x * kShareOfLens / item->Size().x : 1);

  const Camera* const camera = Ui().WorldMarkers().View();
  if (!diren || !camera) return;
  const SceneObject& eye = camera->Object();
  const Vec3 toAttacker = diren->Position() - eye.Position();
  const float angle = Angle(toAttacker, eye.Forward());
  item->SetRotation(Dot(toAttacker, eye.Right()) < 0 ? -angle : angle);
}
