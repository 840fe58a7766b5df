#pragma once

namespace ui {
class Label;
class Panel;
}  // namespace ui

struct WantedManEntity;

// Gives the label the photo of the man whom the present campaign level is about; hides it when there is none.
void PresentWantedPhoto(ui::Label& label);
// Fills a "UI/WantedPoster"; without a man, with question marks.
void PresentWantedPoster(ui::Panel& poster, const WantedManEntity* man);
