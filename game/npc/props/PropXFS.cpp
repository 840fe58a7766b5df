/*
 * Raises the 消防栓 notice, lets PropAlert do its own trigger, then starts the water column on the
 * model and a looping sound at the prop's place.
 */
#include "game/npc/props/PropXFS.h"

#include "game/core/AudioManager.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/npc/props/ExtraPropType.h"

namespace {

constexpr std::string_view kWaterColumn = "183";
constexpr Vec3 kSpout{0, 0.55f, 0};

}  // namespace

void PropXFS::Trigger() {
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::消防栓);
  PropAlert::Trigger();
  PlayOn(model.Get(), kWaterColumn, kSpout, 1);
  AudioManager::Instance().PlaySound3D(GameSound::PropXFS, Object().Position(), /*loop=*/true);
}
