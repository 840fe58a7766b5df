#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/ui/style/Looks.h"
#include "engine/ui/text/Coverage.h"
#include "engine/ui/text/TextLayout.h"

class Texture;

namespace ui {

// Anything that an image or a loader can show. Who shows one keeps the pointer: it lives as long as it is on show,
// whatever happens to packages, and goes with its last user. None of this needs a screen.
class Picture {
 public:
  // A white sign of the icon family, which takes the tint as its colour.
  struct Icon {
    std::string name;
    Coverage shape;
  };
  // A figure in place of a picture: a chapter's number, a place on a board.
  struct Number {
    std::string figure;
    mutable TextLayout layout;  // kept from one painting to the next
  };
  using Content = std::variant<std::shared_ptr<Texture>, Icon, BoxLook, Number>;

  // `address` is a file below art/ui without its ending ("icons/wind", "goods/gift", "reticles/duplex"), a package
  // url ("ui://...") or a resource path ("GunImage/101"). None when there is no such picture; the caller reports it.
  static std::shared_ptr<const Picture> Find(std::string_view address);
  // Whether Find would find it; decodes nothing.
  static bool Exists(std::string_view address);
  // A texture made at run time, or one that a camera draws into.
  static std::shared_ptr<const Picture> Of(std::shared_ptr<Texture> texture);

  explicit Picture(Content content, std::optional<Color> ownColor = {});

  // The size that it has where nothing else gives one, in canvas units.
  Vec2 Size() const;
  // Its tint where nobody gives one: icons and figures take the ink of what they stand on. Those with a colour of their
  // own (currencies) keep it, except on a bright button, whose ink is dark.
  Color TintOn(Color ink) const;
  // Sends it to the graphics card now, where its first showing must not stutter. Nothing without a screen.
  void Preload() const;

  const Content content;
  const std::optional<Color> ownColor;
};

}  // namespace ui
