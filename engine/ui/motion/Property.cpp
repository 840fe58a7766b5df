/*
 * Maps each Property to a getter and a setter of the object, so that a tween can treat them all as
 * one float. HasProperty tells whether an object's type has the property; the other two cast
 * without asking it, so callers have to know the answer beforehand.
 */
#include "engine/ui/motion/Property.h"

#include "engine/ui/objects/Image.h"
#include "engine/ui/objects/ProgressBar.h"

namespace ui {

// Amount and Zoom need an Image and Value a ProgressBar; the rest hold for objects of all types.
bool HasProperty(const Object& object, Property property) {
  if (property == Property::Amount || property == Property::Zoom) return IsA<Image>(object);
  return property != Property::Value || IsA<ProgressBar>(object);
}

float GetProperty(Object& object, Property property) {
  switch (property) {
    case Property::Alpha: return object.Alpha();
    case Property::X: return object.Offset().x;
    case Property::Y: return object.Offset().y;
    // One number can't tell two sides: an object scaled to 2 by 3 gives 2 here.
    case Property::Scale:
    case Property::ScaleX: return object.Scale().x;
    case Property::ScaleY: return object.Scale().y;
    case Property::Rotation: return object.Rotation();
    case Property::RotationY: return object.RotationY();
    case Property::Amount: return object.As<Image>().FillAmount();
    case Property::Zoom: return object.As<Image>().Zoom();
    case Property::Value: return object.As<ProgressBar>().Value();
    case Property::Width: return object.Size().x;
    case Property::Height: return object.Size().y;
  }
  // Reached only by a number that names no Property, since all the cases return.
  return 0;
}

void SetProperty(Object& object, Property property, float value) {
  switch (property) {
    case Property::Alpha: return object.SetAlpha(value);
    // The offset is set as a whole, so the other axis is read back and passed on. That lets a
    // tween of X and one of Y run on the same object.
    case Property::X: return object.SetOffset({value, object.Offset().y});
    case Property::Y: return object.SetOffset({object.Offset().x, value});
    case Property::Scale: return object.SetScale(value);
    case Property::ScaleX: return object.SetScale({value, object.Scale().y});
    case Property::ScaleY: return object.SetScale({object.Scale().x, value});
    case Property::Rotation: return object.SetRotation(value);
    case Property::RotationY: return object.SetRotationY(value);
    case Property::Amount: return object.As<Image>().SetFillAmount(value);
    case Property::Zoom: return object.As<Image>().SetZoom(value);
    case Property::Value: return object.As<ProgressBar>().SetValue(value);
    case Property::Width: return object.SetWidth(value);
    case Property::Height: return object.SetHeight(value);
  }
}

}  // namespace ui
