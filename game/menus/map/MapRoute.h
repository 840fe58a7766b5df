#pragma once

#include "engine/ui/Ui.h"

// The dotted way from the last mission's stop to the next one.
class MapRoute : public ui::Object {
 public:
  void Show(Vec2 start, Vec2 end);
  // How much of it the player has made.
  void SetProgress(float share) { Restyle(progress, share); }

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  Vec2 start{0, 0};
  Vec2 end{0, 0};
  float progress = 1;
};
