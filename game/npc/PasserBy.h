#pragma once

#include "engine/scene/Component.h"

// Marks a person of whom a level only wants that somebody stands there: its `Casting` may give him another body.
class PasserBy : public Component {
  DESCRIBE(PasserBy, (Component))
};
