#pragma once

#include <functional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/ui/records/CGPanelType.h"

class BundleState;

NAMED_ENUM(SceneName, None, CJ_01_Sunny, CJ_01_Night, CJ_02_Sunny, CJ_02_Night, CJ_Home);

// An opening cut-scene loads its scene beside the mission's; a closing one replaces it.
enum class CGMoment { Opening, Closing };

// On the root of a cut-scene's template, with its SequencePlayers: loads its scene, times it, and takes the skip.
// Its people are `CGFigure`s: its cameras don't see those of a mission. What hangs on its child "Set" belongs to the
// place: it is lit with that, and as far out of focus.
class CGCtrl : public Component {
 public:
  using Callback = std::function<void()>;

  SceneName additiveScene = SceneName::None;
  std::string lighting;  // its scene at another time of day: a scene of the resource table
  // Linear colours of the lamps on its people: from the upper left, and from behind. `fill` tells how much of the key
  // reaches their other side.
  Vec3 key{1.55f, 1.45f, 1.3f};
  Vec3 edge{1.2f, 2, 3.1f};
  float fill = 0.15f;
  Vec3 pos;
  float cgDelay = 0;
  float cgDuration = 15;
  CGPanelType cGPanelType = CGPanelType::Com_Mask2;

  // Whether that cut-scene has ever run to its end, and so may be skipped.
  static bool HasBeenSeen(int id);

  void OnCreate() override;
  void OnFrame() override;

  // `inited` runs when its scene is there, `ended` when it has run its time.
  void Init(int id, CGMoment moment, Callback inited, Callback ended);
  // Only while it plays, and once.
  void PassCGAction();
  // Unloads what it has loaded beside the mission.
  void ReleaseScene();

 private:
  enum class Phase { Loading, Delay, Playing, Over };

  Routine LoadScene(CGMoment moment, Callback inited);
  void End();

  Callback endCallback;
  BundleState* bundleState_Scene = nullptr;  // lives as long as the bundles' manager
  Phase phase = Phase::Loading;
  float timer = 0;
  int CGIndex = 0;
  bool isSkip = false;
  bool sceneIsBeside = false;

  DESCRIBE(CGCtrl, (Component), additiveScene, lighting, key, edge, fill, pos, cgDelay, cgDuration, cGPanelType)
};
