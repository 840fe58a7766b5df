#include "game/modes/racing/road/RacingSceneCtrl.h"

#include <algorithm>

#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/RacingCtrl.h"

namespace {

constexpr float kLeastRoadAhead = 250;  // just before the next piece is laid
constexpr float kClearShare = 0.62f;    // of the way to the fog's end
constexpr float kSceneShare = 0.95f;    // of what the camera draws

}  // namespace

void RacingSceneCtrl::Init(SceneObject& root) {
  // It hides the end of the road, and the place where things come to life.
  const float fogEnd = std::min(RacingCtrl::GetViewObj(), kLeastRoadAhead);
  Rendering().fog = {.enabled = true, .color = fogColor, .start = fogEnd * kClearShare, .end = fogEnd};
  if (!sceneObj) return;

  const float scale = RacingCtrl::GetViewDis() * kSceneShare / sceneRadius;
  GameObjectUtil::SetParent(*sceneObj, &root, Vec3::Zero, Vec3::One * scale);
  sceneObj->SetActive(true);
  GameObjectUtil::SetLayer(*sceneObj, Layer_Sky);
  const auto throughFog = std::make_shared<Material>("Backdrop");
  for (Renderer* const hills : sceneObj->FindAllBelow<Renderer>()) hills->SetMaterial(throughFog);
}

void RacingSceneCtrl::OnDestroy() { Rendering().fog = {}; }
