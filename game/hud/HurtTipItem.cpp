/*
 * Points a mark from the middle of the view toward one attacker. `Hurt` restarts the time and
 * shows the mark; each late frame then fades it, fits it to the screen or scope and turns it to
 * where the attacker is now.
 */
#include "game/hud/HurtTipItem.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/objects/Panel.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/Stage.h"

namespace {

constexpr float kArrowFadeSeconds = 0.4f;  // the last of its time

}  // namespace

void HurtTipItem::Init(ui::Panel& mark, SceneObject& attacker) {
  item = &mark;
  diren = &attacker;
  mark.SetVisible(false);
}

void HurtTipItem::Hurt() {
  showTime = kShowSeconds;
  item->SetVisible(true);
}

// Runs only while the arc is shown.
void HurtTipItem::OnLateFrame() {
  showTime -= Time().Delta();
  // Of the two seconds the mark is opaque for 1.6 and fades in the last 0.4.
  item->SetAlpha(Clamp01(showTime / kArrowFadeSeconds));
  if (showTime <= 0) item->SetVisible(false);
  ui::Object* const lens = Ui().WorldMarkers().ShownLens();
  // Scales the mark to the lens: at a width of 380 under a lens of 760 the scale is 2.
  item->SetScale(lens ? lens->Size().x / item->Size().x : 1);
  item->Child("arc").SetVisible(!lens);
  item->Child("edge").SetVisible(lens);

  const Camera* const camera = Ui().WorldMarkers().View();
  if (!diren || !camera) return;
  const SceneObject& eye = camera->Object();
  const Vec3 toAttacker = diren->Position() - eye.Position();
  const float angle = Angle(toAttacker, eye.Forward());
  // The angle between two vectors has no side, so the dot product with the camera's right supplies
  // it: negative means to the left.
  item->SetRotation(Dot(toAttacker, eye.Right()) < 0 ? -angle : angle);
}
