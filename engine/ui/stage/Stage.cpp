#include "engine/ui/stage/Stage.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/ui/format/PackageRegistry.h"
#include "engine/ui/stage/Finger.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/TouchRouter.h"
#include "engine/ui/style/Style.h"

namespace ui {
namespace {

constexpr Vec2 kCanvas{1280, 720};

bool IsPartOfControl(const Object* object) {
  while (object && !object->IsControl()) object = object->Parent();
  return object != nullptr;
}

}  // namespace

Stage::Stage()
    : packages(std::make_unique<PackageRegistry>()),
      touches(std::make_unique<TouchRouter>()),
      markers(std::make_unique<Markers>()),
      screenPixels(kCanvas) {
  root = &Make<Panel>();
  root->FillParent();
  root->shown = true;
}

Stage::~Stage() = default;

const Style& Stage::GetStyle() {
  if (!style) style = Style::Get();
  return *style;
}

void Stage::SetScreenSize(int width, int height) {
  const Vec2 pixels{static_cast<float>(width), static_cast<float>(height)};
  if (pixels == screenPixels || pixels.x <= 0 || pixels.y <= 0) return;
  screenPixels = pixels;
  // The smaller ratio wins, so that the whole canvas fits. A screen of 2400 x 1080 gives
  // min(1.875, 1.5) = 1.5 pixels a unit and thus a root of 1600 x 720.
  pixelsPerUnit = std::min(pixels.x / kCanvas.x, pixels.y / kCanvas.y);
  for (const auto& object : objects) {
    if (!object->parent) object->InvalidateLayout();
  }
}

Vec2 Stage::ScreenToRoot(Vec2 pixel) const {
  // The root's transform is only good after a layout, which a new screen size may have put out of
  // date.
  root->UpdateLayout();
  return root->ToParent().Inverse().Apply(pixel / pixelsPerUnit);
}

Vec2 Stage::RootToScreen(Vec2 point) const {
  root->UpdateLayout();
  return root->ToParent().Apply(point) * pixelsPerUnit;
}

Vec2 Stage::RootToTouch(Vec2 point) const {
  const Vec2 pixel = RootToScreen(point);
  return {pixel.x, screenPixels.y - pixel.y};
}

// A control that is only near wins over a plain box, but never over a control that is hit.
Object* Stage::ObjectAt(Vec2 point) {
  const Vec2 unscaled = RootToScreen(point) / pixelsPerUnit;
  Object* hit = root->HitTest(unscaled, 0);
  return IsPartOfControl(hit) ? hit : root->HitTest(unscaled, kTouchSlop);
}

int Stage::GetTouchIDByIndex(int slot) const { return touches->IdIn(slot); }
bool Stage::IsTargetStage(int slot) const { return touches->IsOnScene(slot); }
bool Stage::IsSceneTouch(int touchId) const { return touches->IsOnScene(touches->SlotOf(touchId)); }

void Stage::Retranslate() {
  for (const auto& object : objects) object->Retranslate();
}

void Stage::HandleInput() { touches->Update(); }

void Stage::Advance() {
  // Swapped first, so that what registers during the loop lands in `animated` for the next frame
  // and doesn't grow the list being walked.
  std::swap(advancing, animated);
  for (const Ref<Object>& object : advancing) {
    if (!object) continue;
    object->animated = false;
    if (object->Advance()) object->KeepAdvancing();
  }
  advancing.clear();
}

void Stage::LateUpdate() {
  // Markers come before the layout, so that the positions they set are laid out in the same frame.
  markers->Update();
  root->UpdateLayout();
}

void Stage::Paint(Painter& painter) {
  root->UpdateLayout();
  // Cleared before painting, so that a Repaint asked for meanwhile is kept for the next frame.
  needsPaint = false;
  if (root->ChildCount() > 0) root->Paint(painter, GetStyle().FindColor("text").value_or(kWhite));
}

void Stage::FreeDisposed() {
  if (!std::exchange(anyDisposed, false)) return;
  std::erase_if(objects, [](const auto& object) { return object->disposed; });
}

Object& Stage::Adopt(std::unique_ptr<Object> object) { return *objects.emplace_back(std::move(object)); }

Object& Stage::StandIn(const Object& owner, std::string_view name, const std::type_info& type,
                       std::unique_ptr<Object> (*make)()) {
  const std::string ownerPath = owner.Path();
  const std::string path =
      ownerPath.empty() || name.empty() ? Format("{0}{1}", ownerPath, name) : Format("{0}/{1}", ownerPath, name);
  std::unique_ptr<Object>& standIn = standIns[{path, type}];
  if (!standIn) {
    if (owner) Log::Error("The window object \"{0}\" is missing, or of another class", path);
    standIn = make();
    standIn->name = path;
    // Disposed from the start, yet it lives as long as the stage: FreeDisposed sweeps only
    // `objects`. Found again by path and class, it is made and logged just once.
    standIn->Dispose();
  }
  return *standIn;
}

Controller& Stage::MissingController(const Object& owner, std::string_view name) {
  if (owner) Log::ErrorOnce("{0} has no controller \"{1}\"", owner.Path(), name);
  return missingController;
}

Transition& Stage::MissingTransition(const Object& owner, std::string_view name) {
  if (owner) Log::ErrorOnce("{0} has no transition \"{1}\"", owner.Path(), name);
  return missingTransition;
}

}  // namespace ui
