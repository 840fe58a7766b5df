/*
 * Gives every material that effects, people and guns will need one draw in which nothing shows.
 * The first `AddTo` fills both lists through `Prepare`; each call then adds at most one effect and
 * counts it for the target's framebuffer. `AddModelTo` goes by the flag that `AddTo` has just set,
 * so it has to follow it in the same picture.
 */
#include "engine/render/EffectRehearsal.h"

#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"

namespace {

constexpr const char* kEffectShaders[] = {"Particle", "LitParticle", "Smoke", "Fire", "Shard", "Drop",  "Stirred",
                                          "Additive", "Decal",       "Stain", "Gush", "Blade", "Comet", "Paper"};
constexpr const char* kSheetShaders[] = {"Blaze", "Fireball", "Column"};  // their pictures hold many
constexpr const char* kXRayShaders[] = {"Dissolve", "XRay", "XRayGlass"};
constexpr const char* kSurfacesOfGuns[] = {"palette", "glass", "lens", "glow"};
constexpr const char* kBullet = "Polished";
constexpr const char* kShadeOfFallen = "Underneath";
constexpr const char* kLooksOfPeople[] = {"_Wound", "_Sooty", "_Gloves"};  // each is an option of their shader
constexpr const char* kTracerShader = "Additive";                          // without a picture

}  // namespace

void EffectRehearsal::Part::AddTo(DrawList& list) const {
  if (shape) {
    list.AddNothingWith(material, *shape);
  } else {
    list.AddNothingWith(material);
  }
}

void EffectRehearsal::AddTo(DrawList& list, const gl::Target& target) {
  if (parts.empty()) Prepare();
  // A framebuffer that is new here starts at zero. With the 32 effects of `Prepare`, its first 32
  // calls add one each, and the 33rd clears the flag.
  std::size_t& drawn = drawnOn[target.framebuffer];
  hasEffectsLeft = drawn < parts.size();
  if (hasEffectsLeft) parts[drawn++].AddTo(list);
}

bool EffectRehearsal::AddModelTo(DrawList& list) {
  // Models are counted once for all targets together, and none joins a picture that has just got
  // an effect.
  if (hasEffectsLeft || drawnModels == models.size()) return false;
  models[drawnModels++].AddTo(list);
  return true;
}

void EffectRehearsal::Prepare() {
  // Large enough for mipmaps, which real ones have. Where sides aren't powers of two, drivers need another program.
  constexpr int kSize = 4;
  constexpr int kSizeOfSheet = 6;
  const auto picture = Texture::FromImage(Image::Filled(kSize, kSize, Color::White));
  const auto sheet = Texture::FromImage(Image::Filled(kSizeOfSheet, kSizeOfSheet, Color::White));
  const auto addEffect = [&](const char* shader, const std::shared_ptr<Texture>& texture) {
    // The reference holds only until the next `emplace_back`, which may move the parts, so each
    // material is set up before another is added.
    Material& effect = parts.emplace_back(Material(shader)).material;
    if (texture) effect.SetTexture("_MainTex", texture);
    effect.twoSided = true;
  };
  for (const char* shader : kEffectShaders) addEffect(shader, picture);
  for (const char* shader : kSheetShaders) addEffect(shader, sheet);
  addEffect(kTracerShader, nullptr);

  // Without the pictures of real rooms, which would have to be loaded where there are no windows.
  Material& pane = parts.emplace_back(Material("BrokenPane"), &point).material;
  pane.SetTexture("_Rooms",
                  Texture::FromImage(Image::Filled(kSizeOfSheet, kSizeOfSheet, Color::White), {.repeat = true}));
  pane.SetTexture("_Goods", sheet);
  Material& wreck = parts.emplace_back(*Material::ForSurface("palette"), &point).material;
  wreck.SetFloat("_Wrecked", 1);
  parts.emplace_back(Material(kBullet), &point);
  parts.emplace_back(Material(kShadeOfFallen), &point);
  for (const char* look : kLooksOfPeople) {
    Material& person = parts.emplace_back(*Material::ForSurface("person"), &pointOfBody).material;
    person.SetVector(look, Vec4{1, 1, 1, 1});
  }
  // Wounded and afloat at once, which the loop above doesn't give.
  Material& drowned = parts.emplace_back(*Material::ForSurface("person"), &pointOfBody).material;
  drowned.SetVector("_Wound", Vec4{1, 1, 1, 1});
  drowned.SetFloat("_Afloat", 1);
  for (const char* shader : kXRayShaders) {
    parts.emplace_back(Material(shader), &point);
    parts.emplace_back(Material(shader), &pointOfBody);
  }

  models.emplace_back(*Material::ForSurface("person"), &pointOfBody).material.SetShader("Portrait");
  for (const char* surface : kSurfacesOfGuns) models.emplace_back(*Material::ForSurface(surface), &point);

  // The parts already point to these two members, so this object must stay where it is. Three
  // corners in one place make a triangle without area, which covers no pixel.
  point.positions.resize(3);
  point.indices = {0, 1, 2};
  pointOfBody = point;
  // One entry for each corner, in place before `Finish`.
  pointOfBody.skin.resize(point.positions.size());
  point.Finish();
  pointOfBody.Finish();
}
