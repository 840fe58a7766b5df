/*
 * Fills one card from a row of any of three kinds: a campaign mission, a tower defence night or a
 * race. The campaign overload works out its own photo, caption and face, while the other two go
 * through PresentPlace, which turns the same controls back to a plain place. Both ways write the
 * same set of controls, so a card can be used again for another kind without traces of the last.
 */
#include "game/ui/pieces/MissionBanner.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

// A card whose photograph is large enough to know him has no portrait.
void ShowFace(ui::Panel& card, const std::string& face) {
  ui::Panel* const portrait = card.Find<ui::Panel>("portrait");
  if (!portrait) return;
  portrait->SetVisible(!face.empty());
  // An empty face also clears the loader, so a hidden portrait doesn't keep the last boss.
  portrait->Child<ui::Loader>("face").SetUrl(face);
}

void PresentPlace(ui::Panel& card, const std::string& photo, std::string_view captionId, std::string_view nameId) {
  card.GetController("wanted").SetPage(0);
  card.Child<ui::Loader>("photo").SetUrl(photo);
  ShowFace(card, "");
  card.Child<ui::Text>("text_number").SetTextId(captionId);
  card.Child<ui::Text>("text_name").SetTextId(nameId);
}

}  // namespace

namespace MissionBanner {

void Present(const MissionEntity& mission, ui::Panel& card) {
  const LevelEntity* const level = ConfigManager::Instance().GetLevelEntity(mission.level);
  // The bool serves as the page: 1 for a boss, 0 for the rest.
  card.GetController("wanted").SetPage(MissionId::Parse(mission.id).IsBoss());
  card.Child<ui::Loader>("photo").SetUrl(PhotoOf(mission));
  ShowFace(card, MissionsManager::IsBoss(mission.id) ? mission.bossicon : "");
  card.Child<ui::Text>("text_number").SetText(CaptionOf(mission));
  // A mission whose level has no row gets an empty text id, and the card is still filled.
  card.Child<ui::Text>("text_name").SetTextId(level ? level->name : "");
}

void Present(const TowerDefenseEntity& night, ui::Panel& card) {
  PresentPlace(card, "places/" + night.prefab, "tower_next", night.title);
}

void Present(const RacingEntity& track, ui::Panel& card) {
  PresentPlace(card, "races/" + track.id, "racing_next", track.name);
}

std::string PhotoOf(const MissionEntity& mission) { return "places/" + mission.level; }

std::string CaptionOf(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  // Tested before IsBoss, so a special mission has this caption whatever its chapter and level
  // are.
  if (id.type == MissionType::Special) return FairyUIManager::GetLanguageStr("map_special");
  if (!id.IsBoss()) return Format(FairyUIManager::GetLanguageStr("map_mission"), id.chapter, id.level);
  const WantedManEntity* const boss = MissionsManager::BossOf(mission);
  const std::string wanted = FairyUIManager::GetLanguageStr("chapter_wanted");
  // Without a row for the boss the caption is the bare word, with no colon after it.
  return boss ? Format("{0}: {1}", wanted, FairyUIManager::GetLanguageStr(boss->name)) : wanted;
}

}  // namespace MissionBanner
