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

  const Ref<SceneObject> skyline = RacingCtrl::Instance->skyline;
  if (skyline) GameObjectUtil::SetParent(*skyline, sceneObj.Get(), Vec3::Zero, Vec3::One);

  const float scale = RacingCtrl::GetViewDis() * kSceneShare / sceneRadius;
  GameObjectUtil::SetParent(*sceneObj, &root, Vec3::Zero, Vec3::One * scale);
  sceneObj->SetActive(true);
  GameObjectUtil::SetLayer(*sceneObj, Layer_Sky);
  const auto throughFog = std::make_shared<Material>("Backdrop");
  const auto lamps = std::make_shared<Material>("Backdrop");
  lamps->SetFloat("_Shine", 1);
  for (Renderer* const part : sceneObj->FindAllBelow<Renderer>()) {
    part->castShadows = false;
    for (auto& material : part->sharedMaterials) material = material->ShaderName() == "Glow" ? lamps : throughFog;
  }
}

void RacingSceneCtrl::OnDestroy() { Rendering().fog = {}; }
