#pragma once

#include <vector>

#include "engine/ui/Ui.h"

// The way through a chapter's missions, from stop to stop: where the player has been it fades with each stop from the
// chosen one, as all of it at once would be a tangle.
class MapRoute : public ui::Object {
 public:
  // `reached` is the place in the list where he is, behind its end if he has been everywhere; `focus` is the chosen
  // one.
  void Show(std::vector<Vec2> stops, int reached, int focus);
  // How much of the last leg to there he has made.
  void SetProgress(float share) { Restyle(progress, share); }

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  void PaintLeg(ui::Painter& painter, int leg, float share, float size, Color color) const;

  std::vector<Vec2> stops;
  int reached = 0;
  int focus = 0;
  float progress = 1;
};
