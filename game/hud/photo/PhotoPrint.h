#pragma once

struct PhotoShot;

namespace ui {
class Panel;
}

// Shows a shot's picture in the print's `image_photo`, enlarged until the finder fills the window in the print that
// holds it. Where the screen's shape differs from a phone's, a little more than the finder is seen. Below it stands
// what it proves, and on it what is good about it.
void ShowPrint(ui::Panel& print, const PhotoShot& shot);
