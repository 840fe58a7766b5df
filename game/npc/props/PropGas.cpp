/*
 * Kills in rounds, one per damageInterval once set off; Trigger itself kills nobody, so the first
 * round comes an interval later.
 */
#include "game/npc/props/PropGas.h"

namespace {

constexpr std::string_view kCloud = "142";
constexpr Vec3 kValve{0, 0.75f, 0};
// For each metre of the radius.
constexpr float kCloudScale = 0.1f;
constexpr float kCloudSeconds = 2;

}  // namespace

void PropGas::OnFrame() {
  if (!IsTrigger()) return;
  damageTimer += Time().Delta();
  if (damageTimer < damageInterval) return;
  damageTimer = 0;
  KillAllWithin(HitType::Gas);
}

void PropGas::Trigger() {
  PropHazard::Trigger();
  // A radius of 5 gives scale 0.5, reached in 10 seconds.
  Billow(kCloud, kValve, damageRadius * kCloudScale, damageRadius * kCloudSeconds);
}
