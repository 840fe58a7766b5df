/*
 * Keeps one dressed model for each image and changes its clothes instead of building it anew. Both
 * forms of Show hand the present model to EquipmentManager and pass the result to Present, which
 * sets up a stage with a camera the first time and then tells the figure its suit. Later calls
 * only dress and initialise it again.
 */
#include "game/arsenal/armour/FigureView.h"

#include <algorithm>
#include <stdexcept>

#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/pieces/ModelView.h"

namespace {

// Out of reach of each other's cameras and lights.
constexpr Vec3 kFromStageToStage{40, 0, 0};
// A swipe with a delta.x of 10 gives a turn of -20 about the upright axis.
constexpr float kSwipeGain = 2;

}  // namespace

FigureView& FigureView::Of(ui::Image& image) {
  FigureView& view = image.Host().FindOrAdd<FigureView>();
  // Set on every call, since SetUp films into this image and a newly added view has none.
  view.image = &image;
  return view;
}

EqimentPlayerCtrl& FigureView::Show(const EquipmentList& pieces, const SceneObject* head) {
  SceneObject* const old = figure ? &figure->Object() : nullptr;
  return Present(EquipmentManager::Instance().CreateSuitPlay(pieces, old, head),
                 EquipmentManager::GetSeriesType(pieces));
}

EqimentPlayerCtrl& FigureView::Show(const SceneObject& model) {
  SceneObject* const old = figure ? &figure->Object() : nullptr;
  return Present(EquipmentManager::Instance().CreateFigure(model, old), SeriesType::None);
}

EqimentPlayerCtrl& FigureView::Present(SceneObject* model, SeriesType suit) {
  // The returned model matters only while there is no figure. Later the old one stays in use, so
  // the manager has to dress it in place.
  if (!figure && model) SetUp(*model);
  if (!figure) throw std::runtime_error("There is no figure to dress");
  figure->Init(suit);
  return *figure;
}

void FigureView::SetUp(SceneObject& model) {
  SceneObject* const stage = CloneTemplate("Prefabs/FigureCamera", &Object());
  // Without a stage the model would be left over, so it is destroyed. The figure stays null, and
  // Present throws.
  if (!stage) return Destroy(model);

  const std::vector<FigureView*> views = Objects().FindAll<FigureView>(Inactive::Include);
  // Hidden views count too, as their stages still stand. This view has place 0 and blocks nothing.
  // With 1 and 3 taken it gets 2, which moves its stage by 80 along x.
  int vacant = 1;
  while (std::ranges::count(views, vacant, &FigureView::place) > 0) ++vacant;
  place = vacant;
  stage->SetPosition(stage->LocalPosition() + kFromStageToStage * static_cast<float>(place));

  GameObjectUtil::SetParent(model, stage->Child("FigurePoint"));
  GameObjectUtil::SetLayer(model, Layer_UI);
  figure = model.Find<EqimentPlayerCtrl>();
  ModelView::Of(*image).Film(*stage->FindBelow<Camera>());
  // When the component was enabled there was no figure to turn yet, so the first pose is set by
  // hand.
  OnEnable();
}

// Each show begins face to face.
void FigureView::OnEnable() {
  if (figure) figure->InitRot(Vec3::Zero);
}

void FigureView::TakeGestures(ui::Object& area) {
  area.On(ui::Trigger::Swipe).Set(this, [this](const ui::EventContext& swipe) {
    if (figure) figure->UpdateRotOffset({0, -swipe.delta.x * kSwipeGain, 0});
  });
}
