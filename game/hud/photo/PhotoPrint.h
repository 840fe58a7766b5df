#pragma once

struct PhotoShot;

namespace ui {
class Panel;
}

// Shows the part of a shot's picture around its subject in the print's `image_photo`. Where the screen's shape differs
// from a phone's, a little more is seen. On it stands what is good about it, and below it what it proves: the story of
// the mission is told by one of its pictures.
void ShowPrint(ui::Panel& print, const PhotoShot& shot, bool tellsStory);
