/*
 * Answers for a picture by the kind of content it holds: its natural size, its tint and whether
 * there is a texture to upload. Lookups by address go to the shared PictureLibrary.
 */
#include "engine/ui/paint/Picture.h"

#include "engine/render/RenderWorld.h"
#include "engine/render/Texture.h"
#include "engine/ui/paint/PictureLibrary.h"

namespace ui {
namespace {

constexpr Vec2 kSignSize{32, 32};
constexpr Vec2 kFrameSize{128, 128};

bool IsDark(Color color) {
  constexpr float kBrightestDark = 0.2f;
  // The strongest channel decides, so a deep but vivid blue of 0.3 is not dark.
  return std::max({color.r, color.g, color.b}) < kBrightestDark;
}

}  // namespace

std::shared_ptr<const Picture> Picture::Find(std::string_view address) { return PictureLibrary::Get()->Find(address); }

bool Picture::Exists(std::string_view address) { return PictureLibrary::Get()->Has(address); }

std::shared_ptr<const Picture> Picture::Of(std::shared_ptr<Texture> texture) {
  // Size and Preload use the texture without a check, so a null one must not become a picture.
  return texture ? std::make_shared<Picture>(std::move(texture)) : nullptr;
}

Picture::Picture(Content content, std::optional<Color> ownColor) : content(std::move(content)), ownColor(ownColor) {}

void Picture::Preload() const {
  const auto* const texture = std::get_if<std::shared_ptr<Texture>>(&content);
  if (texture && Rendering().CanDraw()) (*texture)->Bind(0);
}

Vec2 Picture::Size() const {
  if (const auto* texture = std::get_if<std::shared_ptr<Texture>>(&content)) {
    return {static_cast<float>((*texture)->Width()), static_cast<float>((*texture)->Height())};
  }
  return std::holds_alternative<BoxLook>(content) ? kFrameSize : kSignSize;
}

Color Picture::TintOn(Color ink) const {
  // White leaves the colours of textures and boxes as they are.
  if (!std::holds_alternative<Icon>(content) && !std::holds_alternative<Number>(content)) return kWhite;
  // Dark ink wins even over a colour of the picture's own.
  return IsDark(ink) ? ink : ownColor.value_or(ink);
}

}  // namespace ui
