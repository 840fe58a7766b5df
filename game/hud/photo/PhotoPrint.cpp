#include "game/hud/photo/PhotoPrint.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/mission/photo/PhotoShot.h"

void ShowPrint(ui::Panel& print, const PhotoShot& shot) {
  ui::Image& image = print.Child<ui::Image>("image_photo");
  image.SetTexture(shot.picture);
  const Vec2 picture = image.Size();
  const Vec2 window = image.Parent()->Size();
  const auto corner = [](float subject, float size, float opening) {
    return std::clamp(opening / 2 - subject * size, std::min(opening - size, 0.0f), 0.0f);
  };
  image.SetPosition({corner(shot.place.x, picture.x, window.x), corner(1 - shot.place.y, picture.y, window.y)});
}
