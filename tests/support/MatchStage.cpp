/*
 * Loads a match straight from its row, brings it from the line-up into play, and deals hits
 * directly to people in it. LoadMatch comes before BeginPlay, which waits for the briefing state
 * and then for sniping.
 */
#include "tests/support/MatchStage.h"

#include <stdexcept>

#include "engine/base/Random.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/modes/pvp/match/PvpMatchCtrl.h"
#include "game/npc/NpcController.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PvpMissionBiefingPanel.h"

PvpMatchCtrl& MatchStage::LoadMatch(std::string_view rowId, uint64_t seed) {
  // Seeding comes before the loading, so that random draws made during it repeat for the same
  // seed.
  Random().Seed(seed);
  PvpMgr::Instance().pvpPlayerList.clear();
  GameMode::Of(MissionType::Pvp).Choose(rowId);
  LoadingSceneManager::Instance().LoadScene();
  AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); });
  // The cast gives null both without a mission and with one of another kind, so this check also
  // covers a wait that ran out.
  auto* const match = dynamic_cast<PvpMatchCtrl*>(MissionCtrl::Current());
  if (!match) throw std::runtime_error("the match doesn't load");
  return *match;
}

void MatchStage::BeginPlay() {
  if (!AdvanceUntil([] { return MissionCtrl::CurrentState() == MissionState::Briefing; })) {
    throw std::runtime_error("no line-up comes");
  }
  Frames();
  FairyUIManager::Instance().HidePanelNew(PanelName::PvpMissionBiefingPanel);
  AdvanceUntil(MissionCtrl::IsSniping);
}

void MatchStage::Shoot(NpcController& victim, float damage, HitPos where) {
  victim.OnHit({.damage = damage, .point = victim.Object().Position(), .hitPos = where, .hitType = HitType::Bullet});
}
