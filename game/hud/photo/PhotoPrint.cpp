#include "game/hud/photo/PhotoPrint.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "engine/ui/Ui.h"
#include "game/mission/photo/PhotoFrame.h"
#include "game/mission/photo/PhotoShot.h"

void ShowPrint(ui::Panel& print, const PhotoShot& shot) {
  using namespace PhotoFrame;
  ui::Image& image = print.Child<ui::Image>("image_photo");
  image.SetTexture(shot.picture);
  const Vec2 window = image.Parent()->Size();
  const Vec2 picture{static_cast<float>(shot.picture->Width()), static_cast<float>(shot.picture->Height())};
  const Vec2 frame = kUpperRight - kLowerLeft;
  const Vec2 shown = picture * std::min(window.x / (frame.x * picture.x), window.y / (frame.y * picture.y));
  image.SetSize(shown);
  image.SetPosition({window.x / 2 - kCenter.x * shown.x, window.y / 2 - (1 - kCenter.y) * shown.y});
}
