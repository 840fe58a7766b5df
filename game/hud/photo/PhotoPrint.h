#pragma once

struct PhotoShot;

namespace ui {
class Panel;
}

// Shows the part of a shot's picture around its subject in the print's `image_photo`. Where the screen's shape differs
// from a phone's, a little more is seen. On it stands what is good about it, and below it what it proves: each moment
// of a mission has its own words.
void ShowPrint(ui::Panel& print, const PhotoShot& shot);
