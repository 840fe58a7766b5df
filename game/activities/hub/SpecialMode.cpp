/*
 * Answers questions about a special mode from its type alone: how it looks, whether it is
 * unlocked, how many plays are left today and which bundles it needs. It keeps no state of its
 * own; progress, counts and downloads are asked of their managers at each call. A new mode needs
 * an entry in the table and in each of the functions below that should treat it specially.
 */
#include "game/activities/hub/SpecialMode.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"
#include "game/data/BundlesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/ExMissionMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/TargetManager.h"

namespace {

constexpr int kAgentAfterLevel = 14;  // of the first chapter
constexpr int kEndlessAgentFromRegion = 3;

BundlesManager& AllBundles() { return BundlesManager::Instance(); }

}  // namespace

namespace SpecialMode {

const Look& LookOf(ActivityType type) {
  static const Look kLooks[] = {
      {"", "tip018", "ui://ixnu9pqkf8eqs1ct"},
      {"event_lockedtip", "tip028", "ui://ixnu9pqkjoo11si4owh"},
      {"event_lockedtip2", "tip030", "ui://ixnu9pqkoe341si4oq3"},
      {"event_lockedtip3", "tip036", "ui://ixnu9pqkoe341si4oq3"},
  };
  // The type is the row number, so the rows must follow the enum. Anything beyond the table gets
  // the last row, index 3; a negative value turns huge as size_t and ends there too.
  return kLooks[std::min(static_cast<size_t>(type), std::size(kLooks) - 1)];
}

bool IsOpen(ActivityType type) {
  switch (type) {
    case ActivityType::ShootRange: return true;
    case ActivityType::Agent: return CampaignRoute::IsPassed(1, kAgentAfterLevel);
    // With region 2 as the farthest the mode is closed; from region 3 on it is open.
    case ActivityType::AgentLoop: return AgentMgr::Instance().GetMaxUnlockRegion() >= kEndlessAgentFromRegion;
    case ActivityType::Racing: return ExMissionMgr::Instance().CheckTheFirstExIsPass();
    default: return false;
  }
}

std::optional<PlaysLeft> PlaysOf(ActivityType type) {
  if (type == ActivityType::ShootRange) return TargetManager::Instance().Left();
  if (type == ActivityType::Agent) return AgentMgr::Instance().Left();
  return std::nullopt;
}

// Returns three functions, not an answer: is it ready, request it, and how far it is. The region
// is captured by value, so a Download made for region 2 keeps asking about region 2 after the card
// moves on.
Download ContentOf(ActivityType type, int agentRegion) {
  switch (type) {
    case ActivityType::ShootRange:
      return {[] { return AllBundles().CheckTargetReady(); }, [] { AllBundles().RequestTarget(); },
              [] { return AllBundles().GetTargetDownloadState(); }};
    case ActivityType::Agent:
      return {[=] { return AllBundles().CheckAgentNormalReady(agentRegion); },
              [=] { AllBundles().RequestAgentNormal(agentRegion); },
              [=] { return AllBundles().GetAgentNormalDownloadState(agentRegion); }};
    case ActivityType::AgentLoop:
      return {[] { return AllBundles().CheckAgentLoopReady(); }, [] { AllBundles().RequestAgentLoop(); },
              [] { return AllBundles().GetAgentLoopDownloadState(); }};
    case ActivityType::Racing:
      return {[] { return AllBundles().CheckRacingReady(ConstsHelper::RACING_LEVEL_INFINITE); },
              [] { AllBundles().RequestRacing(ConstsHelper::RACING_LEVEL_INFINITE); },
              [] { return AllBundles().GetRacingDownloadState(ConstsHelper::RACING_LEVEL_INFINITE); }};
    // Any other type counts as ready at once; its request and state functions are empty.
    default: return {[] { return true; }, {}, {}};
  }
}

}  // namespace SpecialMode
