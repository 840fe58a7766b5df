/*
 * Breaks a window that a ray meets, and shows and sounds the result. Glazing decides whether and
 * where one breaks; the point, normal and size it reports then place the burst and the shards.
 * Without a district, glazing or a hit the answer is false and nothing is played.
 */
#include "game/effects/BreakWindow.h"

#include "engine/audio/AudioClip.h"
#include "engine/district/District.h"
#include "engine/district/Glazing.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/AudioManager.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectManager.h"

bool BreakWindow(const Ray& way, float length) {
  constexpr char kEffect[] = "189";
  constexpr char kSound[] = "Audios/world/glass_break";
  constexpr float kSeconds = 3;
  constexpr float kLargestShards = 1.5f;
  constexpr float kOffWindow = 0.35f;
  constexpr float kVolume = 0.9f;

  Glazing* const windows = District::Instance ? District::Instance->Windows() : nullptr;
  const auto breakage = windows ? windows->Break(way, length) : std::nullopt;
  if (!breakage) return false;
  // The burst starts 0.35 off the pane and faces back towards it. A size of 4 plays at 1.5 and one
  // of 0.4 at 1, while LeaveShards gets the size unclamped.
  EffectManager::Instance().PlayEffect(kEffect, nullptr, breakage->point + breakage->normal * kOffWindow,
                                       Quat::LookRotation(-breakage->normal).EulerAngles(),
                                       Clamp(breakage->size, 1, kLargestShards), kSeconds);
  LeaveShards(breakage->point, breakage->normal, breakage->size);
  AudioManager& audio = AudioManager::Instance();
  audio.Vary(audio.PlaySound2D(Resources().Load<AudioClip>(kSound), /*loop=*/false, kVolume));
  return true;
}
