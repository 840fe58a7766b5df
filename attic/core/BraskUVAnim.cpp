/*
 * Moves the texture offset of a material each frame. The offset saved in `defOffset` doubles as
 * the sign that a usable material is set: without it a frame does nothing, and putting the offset
 * back empties it.
 */
#include "attic/core/BraskUVAnim.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr std::string_view kScrolledPicture = "_MainTex";

float Scrolled(float offset, float speed, float min, float max) {
  if (speed == 0) return offset;
  offset += speed * Time().Delta();
  // With limits of -1 and 1, 1.02 becomes 0.02 and -1.02 becomes -0.02, which looks the same if
  // the texture repeats.
  return offset > max ? offset - 1 : offset < min ? offset + 1 : offset;
}

}  // namespace

void BraskUVAnim::OnStart() {
  const Renderer* const renderer = Object().Find<Renderer>();
  if (!renderer) return SetEnabled(false);
  SetMaterial(animMaterial || renderer->sharedMaterials.empty() ? animMaterial : renderer->sharedMaterials.front());
}

void BraskUVAnim::SetMaterial(std::shared_ptr<Material> material) {
  // Must come before the change of material, since the saved offset belongs to the old one.
  PutBack();
  animMaterial = std::move(material);
  if (!animMaterial || !animMaterial->GetTexture(kScrolledPicture)) return SetEnabled(false);
  defOffset = animMaterial->GetTextureOffset(kScrolledPicture);
}

void BraskUVAnim::OnFrame() {
  if (!defOffset) return;
  const Vec2 offset = animMaterial->GetTextureOffset(kScrolledPicture);
  animMaterial->SetTextureOffset(kScrolledPicture, {Scrolled(offset.x, offsetSpeed.x, offsetMin.x, offsetMax.x),
                                                    Scrolled(offset.y, offsetSpeed.y, offsetMin.y, offsetMax.y)});
}

void BraskUVAnim::PutBack() {
  // Emptied as it is read, so a second call changes nothing.
  if (const auto offset = std::exchange(defOffset, std::nullopt)) {
    animMaterial->SetTextureOffset(kScrolledPicture, *offset);
  }
}
