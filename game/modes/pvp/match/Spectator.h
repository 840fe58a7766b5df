#pragma once

#include "engine/scene/Component.h"

class PvpMultiVirtualPlayerCtrl;

// On the camera of one who has fallen in a team match: until he is back, he looks over the shoulder of a living
// team-mate.
class Spectator : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;

  const PvpMultiVirtualPlayerCtrl* Mate() const { return mate.Get(); }
  void WatchNext();

 private:
  Ref<PvpMultiVirtualPlayerCtrl> mate;
  Quat heading;
};
