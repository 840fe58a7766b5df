/*
 * Goes from the controller to its level and on to the wanted man; a gap anywhere leaves the icon
 * empty, which hides the label.
 */
#include "game/results/classic/WantedPhoto.h"

#include "engine/ui/objects/Label.h"
#include "game/data/ConfigManager.h"
#include "game/mission/MainController.h"

void PresentWantedPhoto(ui::Label& label) {
  const LevelEntity* const level = MainController::Instance ? MainController::Instance->levelEntity : nullptr;
  const WantedManEntity* const man = level ? ConfigManager::Instance().GetWantedManEntity(level->wantedManId) : nullptr;
  label.SetIcon(man ? man->npcphoto : "");
  label.SetVisible(!label.Icon().empty());
}
