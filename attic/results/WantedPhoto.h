#pragma once

namespace ui {
class Panel;
}

struct WantedManEntity;

// Fills a "Dossier" with the running mission's name and story, and the photo of the man whom it is about, if any.
void PresentDossier(ui::Panel& dossier);
// Fills a "UI/WantedPoster"; without a man, with question marks.
void PresentWantedPoster(ui::Panel& poster, const WantedManEntity* man);
