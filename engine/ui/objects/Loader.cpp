/*
 * Turns an address into either a shared picture or a component added as the bottom child, and
 * clears what was shown before.
 */
#include "engine/ui/objects/Loader.h"

#include "engine/base/Log.h"
#include "engine/ui/format/PackageRegistry.h"
#include "engine/ui/paint/Picture.h"
#include "engine/ui/stage/Stage.h"

namespace ui {

void Loader::SetUrl(std::string_view newUrl) {
  // A texture set directly has no address, so "" must still get through to clear it.
  const bool showsTexture = url.empty() && GetPicture();
  if (!*this || (url == newUrl && !showsTexture)) return;
  url = newUrl;
  if (content) content->Dispose();
  if (url.empty()) return SetPicture(nullptr);

  if (Ui().Packages().IsComponent(url)) {
    SetPicture(nullptr);
    Panel& component = Ui().Packages().Create(url);
    component.arrangesOnly = true;
    content = &component;
    return AddChildAt(component, 0);
  }
  SetPicture(Picture::Find(url));
  if (!GetPicture()) Log::ErrorOnce("There is no picture \"{0}\"", url);
}

void Loader::SetTexture(std::shared_ptr<Texture> texture) {
  // First, as clearing the address afterwards would remove the new texture as well.
  SetUrl({});
  Image::SetTexture(std::move(texture));
}

Panel& Loader::Content() const { return content ? *content : StandIn<Panel>(*this, "(content)"); }

}  // namespace ui
