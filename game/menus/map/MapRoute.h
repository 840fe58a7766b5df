#pragma once

#include <vector>

#include "engine/ui/Ui.h"

// The dotted way from stop to stop. Only the leg that leads to the next mission stands out.
class MapRoute : public ui::Object {
 public:
  using Leg = std::vector<Vec2>;  // a stop, where the way bends, and the next stop

  // `next` is the number of that leg; without one, all are quiet. `branch` leads from the last one to a boss who
  // waits beside the way; the one of the two that is chosen is large.
  void Show(std::vector<Leg> legs, int next, Leg branch, bool isNextChosen);
  // Where something else stands beside a stop: no dot looks out from under it.
  void KeepClearOf(std::vector<Vec2> places) { taken = std::move(places); }
  // How much of it the player has made.
  void SetProgress(float share) { Restyle(progress, share); }
  // A wave runs along it, towards the next mission. Stops are shown in one part of the city, and the way beyond that as
  // far as the window's buttons, or it would seem to end in mid-picture.
  void Move(const Rect& newSight, const Rect& newClearing);

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  std::vector<Leg> legs;
  Leg branch;
  std::vector<Vec2> taken;
  Rect sight;     // where stops are shown
  Rect clearing;  // and the way
  int next = 0;
  bool isNextChosen = true;
  float progress = 1;
  float wave = 0;  // how much of the leg it has behind it; beyond 1 it waits
};
