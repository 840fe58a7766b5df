/*
 * Lifts an object out of its parent into another panel and brings it back later. Raise leaves a
 * placeholder of the same size, placement and order behind; Follow reads from its parent where the
 * object belongs, and PutBack returns the object to its index.
 */
#include "engine/ui/objects/Lift.h"

namespace ui {

void Lift::Raise(Object& object, Panel& above) {
  // Comes before the parent is read: if the same object is raised again, its parent is still the
  // overlay until now.
  PutBack();
  Panel* home = object.Parent();
  if (!object || !home || !above) return;
  overlay = &above;
  const Vec2 size = object.Size();
  spot = object.Position() - home->ScrollOffset();
  placement = object.GetPlacement();
  pinned = object.Pinned();

  Object& keeper = Make<Object>();
  keeper.SetPlacement(placement);
  keeper.SetSize(size);
  keeper.SetOrder(object.Order());
  // Inserted while the object is still there, since its index gives the place.
  home->AddChildAt(keeper, home->IndexOfChild(object));
  placeholder = &keeper;
  lifted = &object;

  object.SetPlacement({});
  object.SetSize(size);
  above.AddChild(object);
  Follow();
}

void Lift::Follow() {
  Panel* const home = placeholder ? placeholder->Parent() : nullptr;
  if (lifted && home && overlay) lifted->SetPosition(home->PointIn(*overlay, spot));
}

void Lift::PutBack() {
  // Both references are emptied first, so a second call finds nothing to do.
  Object* object = std::exchange(lifted, {}).Get();
  Object* keeper = std::exchange(placeholder, {}).Get();
  if (object && keeper) {
    object->SetPlacement(placement);
    object->SetPinned(pinned);
    keeper->Parent()->AddChildAt(*object, keeper->Parent()->IndexOfChild(*keeper));
  } else if (object) {
    // Without the placeholder there is no place left to return to.
    object->Dispose();
  }
  if (keeper) keeper->Dispose();
}

}  // namespace ui
