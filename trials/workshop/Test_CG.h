#pragma once

#include "engine/animation/SequencePlayer.h"
#include "game/core/GameObjectUtil.h"

// Plays a cut-scene where this object stands, without a mission or windows around it.
class Test_CG : public Component {
 public:
  Ref<SceneObject> cg_01;  // its template

  void PlayCG() {
    if (!cg_01) return;
    Object().DestroyChildren();
    SceneObject& film = GameObjectUtil::Clone(*cg_01, &Object());
    for (SequencePlayer* const sequence : film.FindAllBelow<SequencePlayer>()) sequence->Play();
  }

  DESCRIBE(Test_CG, (Component), cg_01, PlayCG)
};
