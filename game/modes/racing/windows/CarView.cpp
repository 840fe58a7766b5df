/*
 * Films a car on a turntable into an image of a window. The stage with its cameras is cloned once
 * for an image's host and found again by later calls. Showing a car replaces the one before and
 * resets the angle and the landing, and the frame step then turns the table and rocks the body
 * from those values.
 */
#include "game/modes/racing/windows/CarView.h"

#include <cmath>

#include "engine/base/CatchUp.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/car/Fittings.h"
#include "game/ui/pieces/ModelView.h"

namespace {

constexpr float kFirstYaw = 122;
constexpr float kYawPerSecond = 10;
constexpr float kTurningRate = 2.5f;
constexpr float kYawPerSwipedUnit = -0.4f;
constexpr float kDip = 0.1f;  // metres
constexpr float kRocking = 16;
constexpr float kCalming = 5;

}  // namespace

CarView& CarView::Of(ui::Image& image) {
  CarView& view = image.Host().FindOrAdd<CarView>();
  // Callers use this as a getter, so a stage that exists is kept. If the template could not be
  // cloned, the next call tries again.
  if (view.stage) return view;
  view.stage = CloneTemplate("Prefabs/Racing/CarCamera", &view.Object());
  if (!view.stage) return view;
  view.turntable = view.stage->Child("Turntable");
  GameObjectUtil::SetLayer(*view.turntable, Layer_UI);
  ModelView::Of(image).Film(*view.stage->Child("Camera")->Find<Camera>());
  return view;
}

void CarView::ShowRoom(ui::Image& image) const {
  if (!stage) return;
  GameObjectUtil::SetLayer(*stage->Child("Room"), Layer_GameRole);
  ModelView::Of(image).FilmStill(*stage->Child("RoomCamera")->Find<Camera>());
}

void CarView::Show(std::string_view carId) {
  Destroy(car);
  car = turntable ? Fittings::ShowCar(carId, *turntable) : nullptr;
  if (!car) return;
  body = car->Child("body");
  GameObjectUtil::SetLayer(*car, Layer_UI);
  yaw = kFirstYaw;
  toTurn = sinceLanding = 0;
}

void CarView::ShowAllRound(std::string_view carId) {
  Show(carId);
  toTurn = 360;
}

void CarView::TakeGestures(ui::Object& area) {
  area.On(ui::Trigger::TouchBegin).Set(this, [this] { isHeld = true; });
  area.On(ui::Trigger::TouchEnd).Set(this, [this] { isHeld = false; });
  area.On(ui::Trigger::Swipe).Set(this, [this](const ui::EventContext& swipe) {
    yaw += swipe.delta.x * kYawPerSwipedUnit;
  });
}

void CarView::OnFrame() {
  const float dt = Time().RealDelta();
  // Each frame takes a share of what is left, so an extra turn starts fast and slows towards its
  // end. It runs down under a finger too, but the yaw doesn't follow then.
  const float turn = toTurn * CatchUpShare(kTurningRate, dt);
  toTurn -= turn;
  if (!isHeld) yaw += turn + kYawPerSecond * dt;
  if (turntable) turntable->SetLocalRotation(Quat::Euler({0, yaw, 0}));
  sinceLanding += dt;
  // A sine that dies away. It starts at zero, is deepest after about 0.08 seconds with some 6 cm,
  // and after one second is under a millimetre.
  const float dip = kDip * std::exp(-kCalming * sinceLanding) * std::sin(kRocking * sinceLanding);
  if (body) body->SetLocalPosition({0, -dip, 0});
}
