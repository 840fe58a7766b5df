#include "game/ui/pieces/MissionBanner.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace MissionBanner {

void Present(const MissionEntity& mission, ui::Panel& card) {
  const WantedManEntity* const boss = MissionsManager::IsBoss(mission.id) ? MissionsManager::BossOf(mission) : nullptr;
  const LevelEntity* const level = ConfigManager::Instance().GetLevelEntity(mission.level);
  const MissionId id = MissionId::Parse(mission.id);
  card.Child<ui::Loader>("photo").SetUrl(PhotoOf(mission));
  card.Child("portrait").SetVisible(boss != nullptr);
  card.Child<ui::Loader>("portrait/face").SetUrl(boss ? mission.bossicon : "");
  card.Child<ui::Text>("text_number")
      .SetText(boss ? FairyUIManager::GetLanguageStr("chapter_wanted")
                    : Format(FairyUIManager::GetLanguageStr("map_mission"), id.chapter, id.level));
  card.Child<ui::Text>("text_name").SetTextId(boss ? boss->name : level ? level->name : "");
}

void Present(const TowerDefenseEntity& night, ui::Panel& card) {
  card.Child<ui::Loader>("photo").SetUrl("places/" + night.prefab);
  card.Child("portrait").SetVisible(false);
  card.Child<ui::Text>("text_number").SetTextId("tower_next");
  card.Child<ui::Text>("text_name").SetTextId(night.title);
}

std::string PhotoOf(const MissionEntity& mission) {
  return (MissionId::Parse(mission.id).type == MissionType::Special ? "jobs/" : "places/") + mission.level;
}

}  // namespace MissionBanner
