/*
 * Plays an effect at a point, but trades it for a fixed one sized by the player's view when a
 * scope shows only a little there.
 */
#include "game/effects/Burst.h"

#include "game/combat/IPlayer.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr float kSeconds = 9;
constexpr char kSeenThroughScope[] = "195";
constexpr float kCloseLens = 2.5f;  // metres, for a burst of the usual size
constexpr float kShareOfLens = 0.75f;

}  // namespace

void PlayBurst(std::string_view effectId, Vec3 place, float scale) {
  const Ref<IPlayer> player = IPlayer::Current;
  const float lens = player && player->LooksThroughScope() ? player->HeightOfView(place) : 0;
  // At scale 1, a view 2 metres high is below 2.5, so the size becomes 0.75 * 2 = 1.5.
  const bool isClose = lens > 0 && lens < kCloseLens * scale;
  EffectManager::Instance().PlayEffect(isClose ? kSeenThroughScope : effectId, nullptr, place, Vec3::Zero,
                                       isClose ? kShareOfLens * lens : scale, kSeconds);
}
