#pragma once

namespace ui {
class Label;
}

// Gives the label the photo of the man whom the present campaign level is about; hides it when there is none.
void PresentWantedPhoto(ui::Label& label);
