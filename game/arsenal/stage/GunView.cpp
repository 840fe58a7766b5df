/*
 * Puts a gun stage into a window's image and forwards touches to it. Show creates the stage on
 * first use and poses the gun anew at each call; TakeGestures may be called earlier, since its
 * handlers do nothing until a stage exists.
 */
#include "game/arsenal/stage/GunView.h"

#include <stdexcept>

#include "engine/scene/Template.h"
#include "engine/ui/Ui.h"
#include "game/ui/pieces/ModelView.h"

namespace {

constexpr float kLeastSwipe = 2;

void TurnBySwipe(WeaponShowManager& stage, Vec2 swipe) {
  const float across = std::nearbyint(swipe.x);
  // The rounded distance decides: 1.6 becomes 2 and turns the gun, 1.4 becomes 1 and is ignored,
  // as is a swipe that is more vertical than horizontal.
  if (std::abs(swipe.x) > std::abs(swipe.y) && std::abs(across) >= kLeastSwipe) stage.OnSwipeMoveY({0, -across, 0});
}

}  // namespace

GunView& GunView::Of(ui::Image& image) {
  GunView& view = image.Host().FindOrAdd<GunView>();
  view.image = &image;
  return view;
}

WeaponShowManager& GunView::Show(const std::string& weaponId, bool rotate, GunPanelType panel, bool isCamera) {
  if (!stage) {
    // Made as a child of the image's host, and reused for later guns.
    SceneObject* const made = CloneTemplate("Prefabs/GunCamera", &Object());
    stage = made ? made->Find<WeaponShowManager>() : nullptr;
    if (!stage) throw std::runtime_error("Prefabs/GunCamera is no stage");
    ModelView::Of(*image).Film(*stage->gunCamera);
  }
  stage->Init(weaponId, rotate, panel, isCamera);
  return *stage;
}

void GunView::ShowStill(const std::string& weaponId, GunPanelType panel) {
  ModelView::Of(*image).FilmStill(*Show(weaponId, false, panel, false).gunCamera);
}

void GunView::TakeGestures(ui::Object& area) {
  using Gesture = const ui::EventContext&;
  // The handlers read stage and pinch when a gesture arrives, so changing pinch afterwards still
  // takes effect.
  const auto pass = [&](ui::Trigger trigger, auto act) {
    area.On(trigger).Set(this, [this, act](Gesture gesture) {
      if (stage) act(gesture);
    });
  };
  pass(ui::Trigger::TouchBegin, [this](Gesture) { stage->OnSwipeMoveOn(); });
  pass(ui::Trigger::Swipe, [this](Gesture swipe) { TurnBySwipe(*stage, swipe.delta); });
  pass(ui::Trigger::TouchEnd, [this](Gesture) { stage->OnSwipeMoveEnd(); });
  pass(ui::Trigger::PinchBegin, [this](Gesture) { stage->OnPinchBegin(); });
  pass(ui::Trigger::PinchEnd, [this](Gesture) { stage->OnPinchEnd(); });
  pass(ui::Trigger::Pinch, [this](Gesture spread) {
    if (pinch) stage->PinchTouchWheels(spread.amount);
  });
  pass(ui::Trigger::Wheel, [this](Gesture wheel) {
    if (pinch) stage->ChangeWheel(wheel.amount);
  });
}
