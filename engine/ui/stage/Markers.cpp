/*
 * Keeps window objects placed over points of the world. Follow and Pin both end in Add, which
 * stores a marker with its point; Update, called from Stage::LateUpdate, first refreshes the
 * points of followed targets, then Move projects each through the camera and shows or hides the
 * marker.
 */
#include "engine/ui/stage/Markers.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Stage.h"

namespace ui {

void Markers::Follow(Object& marker, SceneObject& target, Vec3 offset) {
  Add({&marker, &target, offset, target.Position() + offset});
}

void Markers::Pin(Object& marker, Vec3 point) { Add({&marker, nullptr, {}, point}); }

void Markers::Add(const Entry& entry) {
  if (!entry.marker) return;
  // Drops the marker's earlier entry first, so that no marker has two points pulling at it.
  Release(*entry.marker);
  entry.marker->SetPivotIsAnchor(true);
  entries.push_back(entry);
}

void Markers::Release(Object& marker) {
  std::erase_if(entries, [&](const Entry& entry) { return entry.marker == &marker; });
  marker.SetSwitch(Switch::InView, true);
}

void Markers::Update() {
  std::erase_if(entries, [](const Entry& entry) { return !entry.marker; });
  const Camera* view = entries.empty() ? nullptr : View();
  // By index: a marker that comes into view may run hooks that add others.
  for (size_t index = 0; index < entries.size(); ++index) {
    Entry& entry = entries[index];
    if (entry.target) entry.point = entry.target->Position() + entry.offset;
    Move(entry, view);
  }
}

// Takes the entry as a copy: hooks run by SetSwitch may add markers, and a growing vector would
// leave a reference dangling.
void Markers::Move(Entry entry, const Camera* view) const {
  Panel* parent = entry.marker ? entry.marker->Parent() : nullptr;
  if (!parent) return;
  const Vec3 seen = view ? view->WorldToViewportPoint(entry.point) : Vec3();
  const Vec2 rootPoint = Ui().TouchToRoot(Vec2{seen.x, seen.y} * Ui().ScreenPixels());
  if (seen.z > 0) entry.marker->SetPosition(parent->FromRoot(rootPoint));
  entry.marker->SetSwitch(Switch::InView, seen.z > 0 && IsInLens(rootPoint));
}

Object* Markers::ShownLens() const { return lens && lens->IsShown() ? lens.Get() : nullptr; }

bool Markers::IsInLens(Vec2 rootPoint) const {
  if (!ShownLens()) return true;
  const Vec2 middle = lens->Size() / 2;
  // Half the width serves as the circle's radius.
  return Distance(lens->FromRoot(rootPoint), middle) < middle.x;
}

}  // namespace ui
