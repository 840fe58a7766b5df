/*
 * Fills the dossier of the running mission and the poster of a given wanted man. Both write all
 * their fields each time, with substitutes where there is no man, so a panel used again keeps
 * nothing of the last one.
 */
#include "attic/results/WantedPhoto.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/mission/MainController.h"
#include "game/mission/MissionCaption.h"
#include "game/ui/FairyUIBase.h"

void PresentDossier(ui::Panel& dossier) {
  const MissionCaption caption = MissionCaption::Current();
  dossier.Child<ui::Text>("text_title").SetText(caption.name);
  dossier.Child<ui::Text>("text_desc").SetText(caption.description);

  // The controller, its level or the man's row may be absent; each case ends in a null man and an
  // empty icon.
  const LevelEntity* const level = MainController::Instance ? MainController::Instance->levelEntity : nullptr;
  const WantedManEntity* const man = level ? ConfigManager::Instance().GetWantedManEntity(level->wantedManId) : nullptr;
  ui::Label& photo = dossier.Child<ui::Label>("lab_com");
  photo.SetIcon(man ? man->npcphoto : "");
  // Reads the icon back, so a man without a photo hides the label too.
  photo.SetVisible(!photo.Icon().empty());
}

void PresentWantedPoster(ui::Panel& poster, const WantedManEntity* man) {
  const auto translate = FairyUIBase::TranslateText;
  const std::string unknown = "???";
  // Puts the translated caption before the value. The price below has no caption and lies outside
  // "details".
  const auto write = [&](std::string_view field, std::string_view captionId, const std::string& value) {
    poster.Child("details").Child<ui::Text>(field).SetText(translate(captionId) + value);
  };
  poster.Child<ui::Loader>("photo/Gloader_icon").SetUrl(man ? man->npcphoto : "NpcPhoto/unkonw");
  write("text_name", "chapter_name", man ? translate(man->name) : unknown);
  write("text_age", "chapter_age", man ? ToText(man->age) : unknown);
  write("text_per", "chapter_job", man ? translate(man->occupation) : unknown);
  poster.Child<ui::Text>("text_price").SetText(man ? man->money : unknown);
}
