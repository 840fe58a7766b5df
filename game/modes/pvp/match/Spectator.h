#pragma once

#include "engine/scene/Component.h"

class Camera;
class PvpMultiVirtualPlayerCtrl;

// On the camera of one who only watches a team match. Who has fallen looks over the shoulder of a living team-mate at
// whom that one fights, until he is back; when it is over, he sees who was the best.
class Spectator : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;

  const PvpMultiVirtualPlayerCtrl* Mate() const { return mate.Get(); }
  void WatchNext();
  // From now on the camera slowly closes on that person, from before him, with the place that he fought over behind
  // him.
  void Honour(SceneObject& person);

 private:
  void ShowBest();
  // Over the mate's right shoulder (1) or his left (-1), short of a wall.
  Vec3 PlaceBehind(Quat way, float side) const;

  Ref<Camera> camera;
  Ref<PvpMultiVirtualPlayerCtrl> mate;
  Ref<const SceneObject> watchedFoe;
  float shoulder = 1;
  float shoulderWanted = 1;  // past posts and trees
  Ref<const SceneObject> best;
  Vec3 beforeHim;
  float honourSeconds = 0;
  Quat heading;
};
