#pragma once

#include <vector>

#include "engine/ui/Ui.h"

// The dotted way from stop to stop. Its last leg leads to the next mission; those behind fade, the older the fainter.
class MapRoute : public ui::Object {
 public:
  using Leg = std::vector<Vec2>;  // a stop, where the way bends, and the next stop

  void Show(std::vector<Leg> legs);
  // How much of the last leg the player has made.
  void SetProgress(float share) { Restyle(progress, share); }
  // A wave runs along the last leg, towards the next mission.
  void Move();

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  std::vector<Leg> legs;
  float progress = 1;
  float wave = 0;  // how much of the leg it has behind it; beyond 1 it waits
};
