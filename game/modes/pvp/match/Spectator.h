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
  // From now on the camera slowly closes on that person, from before him.
  void Honour(const SceneObject& person);

 private:
  void ShowBest();

  Ref<Camera> camera;
  Ref<PvpMultiVirtualPlayerCtrl> mate;
  Ref<const SceneObject> best;
  Vec3 beforeHim;
  float honourSeconds = 0;
  Quat heading;
};
