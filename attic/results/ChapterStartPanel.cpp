/*
 * Fills the posters, plays the show and closes when that ends.
 */
#include "attic/results/ChapterStartPanel.h"

#include "attic/results/WantedPhoto.h"
#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/MissionsManager.h"

void ChapterStartPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  std::shared_ptr<ChapterStartPanelItem> item = Argument<ChapterStartPanelItem>();
  // A default item replaces a missing one, which leaves the posters unknown.
  if (!item) item = std::make_shared<ChapterStartPanelItem>();

  const MissionEntity* const mission = item->missionEntity;
  const auto ids = MissionsManager::GetMissionPhotoUrl(mission ? mission->wantedManId : "");
  for (size_t i = 0; i < ids.size(); ++i) {
    // With isMax only the first poster is unknown; without a mission all are.
    const bool isKnown = mission && !(i == 0 && item->isMax);
    PresentWantedPoster(GetChild(Format("com_info{0}", i + 1)),
                        isKnown ? ConfigManager::Instance().GetWantedManEntity(ids[i]) : nullptr);
  }
  // The handler shares ownership of the item, so it lives until the show ends.
  GetTransition("show").Play([this, item] {
    if (item->closeAction) item->closeAction();
    HideCurPanel();
  });
}
