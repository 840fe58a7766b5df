/*
 * Turns a hit into what the kill shows: the area to open, whether blood is seen, and the posture
 * in which the victim falls. The choice of a fall narrows the list by place, direction and damage,
 * then by worth, and finally prefers what was seen longest ago, which `lastFalls` remembers
 * between calls.
 */
#include "game/npc/KillMgr.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numbers>

#include "engine/base/Clock.h"
#include "game/combat/HitInfo.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/sdk/QZSDKManager.h"

HitArea KillMgr::GetHitArea(const HitInfo& hit) {
  switch (hit.hitPos) {
    case HitPos::Head: return HitArea::Head;
    case HitPos::Body: return HitArea::Chest;
    case HitPos::Hips: return HitArea::Belly;
    case HitPos::Egg: return HitArea::Egg;
    default: return HitArea::None;
  }
}

bool KillMgr::ShowsBlood() { return GameManager::Instance().BloodEffect() && CurrentMode().rules.peopleBleed; }

bool KillMgr::CheckBloodEffect() { return QZSDKManager::Instance().bloodEffect && ShowsBlood(); }

// At half speed this is 2. The lower bound caps it at 100 and avoids a division by zero when time
// stands still.
float KillMgr::RealTimePace() { return 1 / std::max(Time().Scale(), kSlowMotion); }

std::string KillMgr::GetDieAnimID(HitPos pos, DieDir dir, float damage,
                                  const std::function<float(const std::string& id)>& worthOf) {
  if (DieAnimElements.empty()) return {};
  if (pos == HitPos::Neck) pos = HitPos::Head;

  const auto isStrongEnough = [&](const DieAnimElement& posture) {
    // Between the two limits both kinds fit: with 80 and 120, a damage of 100 allows thrown and
    // unthrown falls.
    return posture.isThrown ? damage >= leastDamageToThrow : damage < leastDamageToThrowAll;
  };
  std::vector<std::string> fitting;
  for (const DieAnimElement& posture : DieAnimElements) {
    if (posture.hitPos != pos || (pos != HitPos::Egg && posture.dieDir != dir)) continue;
    if (pos == HitPos::Egg || isStrongEnough(posture)) fitting.push_back(posture.id);
  }
  if (fitting.empty()) return DieAnimElements.front().id;
  if (worthOf) {
    std::vector<float> worths;
    std::ranges::transform(fitting, std::back_inserter(worths), worthOf);
    std::ranges::sort(worths, std::greater());
    // Worths of 0.9, 0.5 and 0.1 give 0.2, and the last drops out; 0.15, 0.1 and 0.05 give 0.1,
    // and two remain.
    const float least = std::min(worths[std::min<std::size_t>(1, worths.size() - 1)], kGoodFall);
    std::erase_if(fitting, [&](const std::string& id) { return worthOf(id) < least; });
  }
  // Each mission begins with another fall than those before it, and none comes again before the others have been seen.
  // By the golden section, neighbours are far apart, however many there are to choose from.
  const double turn = std::max(GameController::Instance().GetMissionLevel(), 0) * std::numbers::phi;
  // Level 1 gives 0.618, so five falls are rotated by 3; level 2 gives 0.236, a rotation by 1.
  const double share = turn - std::floor(turn);
  std::ranges::rotate(fitting, fitting.begin() + static_cast<std::ptrdiff_t>(share * std::size(fitting)));
  // An unseen fall ranks past the end of the list and beats the seen ones. Among equals the first
  // wins, which is where the rotation counts.
  const std::string id = *std::ranges::max_element(
      fitting, {}, [this](const std::string& fall) { return std::ranges::find(lastFalls, fall) - lastFalls.begin(); });
  std::erase(lastFalls, id);
  lastFalls.insert(lastFalls.begin(), id);
  return id;
}
