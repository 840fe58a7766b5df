#pragma once

#include <vector>

#include "engine/ui/Ui.h"

// The dotted way from stop to stop. Its last leg leads to the next mission; those behind fade, the older the fainter.
class MapRoute : public ui::Object {
 public:
  void Show(std::vector<Vec2> stops);
  // How much of the last leg the player has made.
  void SetProgress(float share) { Restyle(progress, share); }

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  std::vector<Vec2> stops;
  float progress = 1;
};
