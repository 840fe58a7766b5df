#pragma once

#include "game/player/weapons/TransInfo.h"

// The gun's way from one pose to another. Both poses must outlive it.
class PoseTransition {
 public:
  // A gun that stands between the two poses joins the way where it is.
  PoseTransition(const TransInfo& from, const TransInfo& to, Vec3 currentPosition);

  void Advance(float seconds) { time += seconds; }

  bool IsWaiting() const { return time < from->waitTime; }
  bool IsOver() const { return time - from->waitTime - from->loopTime > from->endTime; }
  const TransInfo& Goal() const { return *to; }
  Vec3 Position() const { return from->pos + (to->pos - from->pos) * Progress(); }
  Vec3 Angles() const { return from->rot + (to->rot - from->rot) * Progress(); }

 private:
  float Progress() const;

  const TransInfo* from;
  const TransInfo* to;
  float time = 0;
};
