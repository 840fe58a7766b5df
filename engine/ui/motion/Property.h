#pragma once

#include "engine/base/Enum.h"

namespace ui {

class Object;

// The numbers of an object that can move. X and Y are its offset; Amount and Zoom are an image's, Value a bar's.
NAMED_ENUM(Property, Alpha, X, Y, Scale, ScaleX, ScaleY, Rotation, RotationY, Amount, Zoom, Value, Width, Height);

bool HasProperty(const Object& object, Property property);
float GetProperty(Object& object, Property property);
void SetProperty(Object& object, Property property, float value);

}  // namespace ui
