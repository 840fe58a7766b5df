#include "game/modes/racing/windows/CarView.h"

#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/ui/pieces/ModelView.h"

namespace {

constexpr float kFirstYaw = 130;
constexpr float kYawPerSecond = 10;
constexpr float kYawPerSwipedUnit = -0.4f;

}  // namespace

CarView& CarView::Of(ui::Image& image) {
  CarView& view = image.Host().FindOrAdd<CarView>();
  if (SceneObject* const stage = view.turntable ? nullptr : CloneTemplate("Prefabs/Racing/CarCamera", &view.Object())) {
    view.turntable = stage->Child("Turntable");
    ModelView::Of(image).Film(*stage->FindBelow<Camera>());
  }
  return view;
}

void CarView::Show(std::string_view carId) {
  Destroy(car);
  const SceneObject* const model = RacingCarMgr::GetCarPrefab(carId, RacingCarDisplayPos::UI);
  if (!model || !turntable) return;
  car = &GameObjectUtil::Clone(*model, turntable.Get());
  GameObjectUtil::SetLayer(*car, Layer_UI);
  yaw = kFirstYaw;
}

void CarView::TakeGestures(ui::Object& area) {
  area.On(ui::Trigger::TouchBegin).Set(this, [this] { isHeld = true; });
  area.On(ui::Trigger::TouchEnd).Set(this, [this] { isHeld = false; });
  area.On(ui::Trigger::Swipe).Set(this, [this](const ui::EventContext& swipe) {
    yaw += swipe.delta.x * kYawPerSwipedUnit;
  });
}

void CarView::OnFrame() {
  if (!isHeld) yaw += kYawPerSecond * Time().RealDelta();
  if (turntable) turntable->SetLocalRotation(Quat::Euler({0, yaw, 0}));
}
