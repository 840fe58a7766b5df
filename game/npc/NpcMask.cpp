/*
 * Puts the chosen face on a mask and gives it a second renderer, of which one at a time is
 * enabled. `Init` has to run before `SwitchMeshRenderer`, since it makes the twin.
 */
#include "game/npc/NpcMask.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/storage/ResourceCache.h"

namespace {

constexpr std::string_view kFaces = "Textures/Tex_daoju_mianju_";
constexpr std::string_view kDefaultFace = "1";

}  // namespace

void NpcMask::Init(NpcController& npc, const NpcEquipEntity& row, std::string_view param) {
  NpcEquip::Init(npc, row, param);

  mr_Threshold = &mr_Default->Object().Add<MeshRenderer>();
  mr_Threshold->mesh = mr_Default->mesh;
  mr_Threshold->sharedMaterials = mr_Default->sharedMaterials;

  // A parameter of "3" loads Tex_daoju_mianju_3, an empty one Tex_daoju_mianju_1. Both renderers
  // get it, so the face stays when the look changes.
  const auto face = Resources().Load<Texture>(std::string(kFaces).append(param.empty() ? kDefaultFace : param));
  for (const Ref<MeshRenderer>& renderer : {mr_Default, mr_Threshold}) {
    renderer->OwnMaterial().SetTexture("_MainTex", face);
  }
  SwitchMeshRenderer(true);
}

void NpcMask::SwitchMeshRenderer(bool defaultMR) {
  mr_Default->SetEnabled(defaultMR);
  mr_Threshold->SetEnabled(!defaultMR);
}
