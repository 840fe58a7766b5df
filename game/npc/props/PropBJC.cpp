/*
 * Gives an alarm car its signs: an armed light from the start, chirps while the mission runs, and
 * lamps, sound waves and a looping alarm once it is triggered. The chirps run as a routine that
 * MissionStateChangedCallback starts and Trigger stops.
 */
#include "game/npc/props/PropBJC.h"

#include "engine/audio/AudioSource.h"
#include "game/core/AudioManager.h"
#include "game/core/MissionState.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/effects/EffectController.h"
#include "game/npc/props/ExtraPropType.h"

namespace {

constexpr std::string_view kArmedLight = "176";
constexpr std::string_view kFlashingLamps = "177";
constexpr std::string_view kSoundWaves = "178";
constexpr Vec3 kWindscreen{0, 1.2f, 1};
constexpr Vec3 kLampHeight{0, 0.7f, 0};
constexpr Vec3 kHorn{0, 0.5f, 0};
constexpr float kArmedLightScale = 3;  // to be seen across the square
constexpr float kWavesScale = 3;

}  // namespace

void PropBJC::OnStart() {
  PropAlert::OnStart();
  alertEffectNormal = PlayOn(model.Get(), kArmedLight, kWindscreen, kArmedLightScale);
}

void PropBJC::Trigger() {
  PropAlert::Trigger();
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::警报车);
  if (alertEffectNormal) alertEffectNormal->Hide();
  flashingLamps = PlayOn(model.Get(), kFlashingLamps, kLampHeight, 1);
  soundWaves = PlayOn(model.Get(), kSoundWaves, kHorn, kWavesScale);
  // Ends the chirping, which would otherwise go on beneath the alarm.
  StopAllRoutines();
  // The source may be playing another sound by now. Comparing ids makes sure that only this car's
  // own chirp is cut off.
  if (audioSource && audioSource->PlayId() == chirpId) audioSource->Stop();
  AudioManager::Instance().PlaySound3D(GameSound::JBCTrigger, Object().Position(), /*loop=*/true);
}

void PropBJC::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  // They tell the player who hears it. Over the dead of the last picture they would be in the way.
  using enum MissionState;
  const bool isOver = curState == KillCam || curState == DeathCam || curState == Pass;
  for (const Ref<EffectController>& sign : {soundWaves, flashingLamps}) {
    if (sign && isOver) sign->Hide();
  }
  // Only the step from Briefing to Sniping starts the routine, so a return to Sniping from another
  // state doesn't add a second one.
  if (oldState == MissionState::Briefing && curState == MissionState::Sniping && !IsTrigger()) StartRoutine(Chirp());
}

Routine PropBJC::Chirp() {
  // The loop has no end of its own. With pauses of 5 and 8 the chirps come about 5, 13 and 21
  // seconds after the start.
  for (float pause = alertSoundIntervalFirst;; pause = alertSoundIntervalNext) {
    co_await Wait::Seconds(pause);
    AudioManager& audio = AudioManager::Instance();
    audioSource = audio.PlaySound3D(audio.GetGameClip(GameSound::JBCNormal), Object().Position());
    chirpId = audioSource ? audioSource->PlayId() : 0;
  }
}
