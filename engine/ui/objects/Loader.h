#pragma once

#include "engine/ui/objects/Image.h"

namespace ui {

// Shows what an address names: a picture or a component. Loaders of one picture share it, and it goes with the last.
// A component's children, controllers and transitions can be looked up on the loader as soon as the address is set.
class Loader : public Image {
 public:
  Loader() { SetOpaque(true); }

  const std::string& Url() const { return url; }
  // "" clears. An address that names nothing clears too, and is logged once.
  void SetUrl(std::string_view newUrl);
  void SetTexture(std::shared_ptr<Texture> texture) override;
  // The component on show; an absent one if there is none.
  Panel& Content() const;

 private:
  std::string url;
  Ref<Panel> content;
};

}  // namespace ui
