#include "engine/render/EffectRehearsal.h"

#include <utility>

#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"

namespace {

constexpr const char* kEffectShaders[] = {"Particle", "LitParticle", "Smoke", "Fire",  "Shard", "Drop",
                                          "Stirred",  "Additive",    "Decal", "Stain", "Gush"};
constexpr const char* kSheetShaders[] = {"Blaze", "Fireball", "Column"};  // their pictures hold many
constexpr const char* kXRayShaders[] = {"Dissolve", "XRay", "XRayGlass"};
constexpr const char* kSurfacesOfGuns[] = {"palette", "glass", "lens", "glow"};
constexpr const char* kBullet = "Polished";
constexpr const char* kLooksOfPeople[] = {"_Wound", "_Sooty", "_Gloves"};  // each is an option of their shader
constexpr const char* kTracerShader = "Additive";                          // without a picture

}  // namespace

void EffectRehearsal::AddTo(DrawList& list, const gl::Target& target) {
  if (std::exchange(drawnOn, target.framebuffer) == target.framebuffer) return;
  if (effects.empty()) Prepare();
  for (const Material& material : effects) list.AddNothingWith(material);
  for (const Material& material : things) list.AddNothingWith(material, point);
  for (const Material& material : people) list.AddNothingWith(material, pointOfBody);
  // Two lamps alike share a call, for which there is another program.
  for (int lamp = 0; lamp < 2; ++lamp) list.AddNothingWith(*Material::ForSurface("glow"), point);
  for (const Material& material : xRay) {
    list.AddNothingWith(material, point);
    list.AddNothingWith(material, pointOfBody);
  }
}

bool EffectRehearsal::AddModelsTo(DrawList& list) {
  if (std::exchange(haveModelsCome, true)) return false;
  if (effects.empty()) Prepare();
  list.AddNothingWith(portrait, pointOfBody);
  for (const char* surface : kSurfacesOfGuns) list.AddNothingWith(*Material::ForSurface(surface), point);
  return true;
}

void EffectRehearsal::Prepare() {
  // Large enough for mipmaps, which real ones have. Where sides aren't powers of two, drivers need another program.
  constexpr int kSize = 4;
  constexpr int kSizeOfSheet = 6;
  const auto picture = Texture::FromImage(Image::Filled(kSize, kSize, Color::White));
  const auto sheet = Texture::FromImage(Image::Filled(kSizeOfSheet, kSizeOfSheet, Color::White));
  for (const char* shader : kEffectShaders) effects.emplace_back(shader).SetTexture("_MainTex", picture);
  for (const char* shader : kSheetShaders) effects.emplace_back(shader).SetTexture("_MainTex", sheet);
  effects.emplace_back(kTracerShader);
  for (Material& material : effects) material.twoSided = true;
  // Pictures of other proportions need another program.
  things.push_back(*Material::ForSurface("window"));
  things.back().SetShader("BrokenPane");
  things.push_back(*Material::ForSurface("palette"));
  things.back().SetFloat("_Wrecked", 1);
  things.emplace_back(kBullet);
  for (const char* shader : kXRayShaders) xRay.emplace_back(shader);
  for (const char* look : kLooksOfPeople) {
    people.push_back(*Material::ForSurface("person"));
    people.back().SetVector(look, Vec4{1, 1, 1, 1});
  }
  portrait = *Material::ForSurface("person");
  portrait.SetShader("Portrait");
  point.positions.resize(3);
  point.indices = {0, 1, 2};
  pointOfBody = point;
  pointOfBody.skin.resize(point.positions.size());
  point.Finish();
  pointOfBody.Finish();
}
