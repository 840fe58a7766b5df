#pragma once

struct PhotoShot;

namespace ui {
class Panel;
}

// Shows a shot's picture in the print's `image_photo`, which is larger than the window in the print that holds it: the
// subject comes to lie in the window's middle, or as near to it as the picture reaches.
void ShowPrint(ui::Panel& print, const PhotoShot& shot);
