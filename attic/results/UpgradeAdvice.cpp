/*
 * Gives at most one suggestion after a lost main mission. The checks run in order: mission type
 * and menu, free clip, weapon, campaign progress, and whether this mission has had its tip. The
 * marks are kept in the preferences, by mission id.
 */
#include "attic/results/UpgradeAdvice.h"

#include "engine/storage/Preferences.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"

namespace {

constexpr int kFreeClips = 2;
constexpr int kLevelBeforeAdvice = 7;

// Both counts must allow it: 0 for the mission and 1 overall is due, 0 and 2 is not. Nothing here
// raises them.
bool IsFreeClipDue(const std::string& missionId) {
  return Prefs().GetInt(ConstsHelper::FREE_FREEUPCLIP_KEY + missionId, 0) <= 0 &&
         Prefs().GetInt(ConstsHelper::FREE_FREEUPCLIPALL_KEY, 0) < kFreeClips;
}

bool FallsShort(const std::string& missionId) {
  using namespace Requirement;
  const RequirementChecks met = MissionsManager::Instance().ContrastWeaponAndChapterData(missionId);
  // One missed requirement is enough.
  return !(met[Damage] && met[Range] && met[Zoom] && met[Clip]);
}

}  // namespace

void UpgradeAdvice::Give(FreeClip freeClip) {
  const GameController& game = GameController::Instance();
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  if (!mission || game.missionType != MissionType::Main) return;
  if (FairyUIManager::Instance().uiType != SelectType::Main) return;

  if (IsFreeClipDue(mission->id)) {
    if (freeClip == FreeClip::Offer) VariousTimesManager::Instance().ShowFreeUpClipTip();
    // Returns for Withhold too, so the upgrade tip waits even when no clip is offered.
    return;
  }
  if (!FallsShort(mission->id) || !CampaignRoute::IsPassed(1, kLevelBeforeAdvice)) return;
  const std::string key = ConstsHelper::FAIL_UPGRADETIP_KEY + mission->id;
  if (Prefs().GetInt(key, 0) > 0) return;
  Prefs().SetInt(key, 1);
  if (MissionId::Parse(mission->id).chapter <= 1) GuidManager::Instance().ShowGameTipWindow("tip014");
}
