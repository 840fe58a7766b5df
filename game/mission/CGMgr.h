#pragma once

#include "engine/scene/TSingleton.h"
#include "game/mission/CGCtrl.h"

enum class Curtain { Stays, OpensByItself };

// Plays the cut-scenes of the CG table, one at a time, from their templates in Prefabs/CG.
class CGMgr : public TSingleton<CGMgr> {
 public:
  using Callback = CGCtrl::Callback;

  Ref<CGCtrl> cgCtrl;  // the present one

  // Opens the mask window over it. When there is no such cut-scene, `inited` runs at once and `played` a second later.
  void PlayCG(int id, CGMoment moment, Callback inited, Callback played);
  void Clear();
  // In the present cut-scene's style.
  void ShowMaskPanel(int id) const;
  // The curtain between a mission and a cut-scene: `closed` runs once it covers the screen, `opening` as it starts to
  // go.
  static void ShowCGPanel(Curtain curtain, Callback closed, Callback opening = {});
};
