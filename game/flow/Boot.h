#pragma once

#include "engine/scene/Component.h"

// Brings the managers up: the mission's event bus, the tables, the saved records, then whatever joins the two. In the
// first scene it stands after GameController, whose `hasBooted` it sets, and before all that need tables or records.
//
// When a table can't be read it loads nothing from the store: managers without their rows would save damaged records
// over the player's progress.
class Boot : public Component {
 public:
  void OnCreate() override;
};
