#include <algorithm>
#include <string>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/render/Light.h"
#include "engine/render/RenderWorld.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_Print.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/LastShot.h"

// A soft light from over the camera's shoulder, by which one knows his face, and a warm one from behind him, which
// draws his outline. His face has a small one of its own. By night he also lies in the light of a lamp that one doesn't
// see.
void LastShot::LightUp(const NpcController& person, const CameraBase& camera, Vec3 place, Vec3 towardsCamera,
                       float share) {
  constexpr std::string_view kName = "Light of the last picture";
  constexpr std::string_view kLampName = "Lamp of the last picture";
  constexpr std::string_view kRimName = "Light behind the last picture";
  constexpr Vec3 kFromShoulder{30, -30, 0};
  constexpr float kByDay = 0.5f;
  constexpr float kByNight = 1.3f;
  constexpr Vec3 kFromBehind{32, 155, 0};
  constexpr Color kRimColor{1, 0.8f, 0.55f, 1};
  constexpr float kRimByDay = 1.1f;
  constexpr float kRimByNight = 1.4f;
  constexpr std::string_view kFaceName = "Light on the last picture's face";
  constexpr float kFaceByDay = 0.75f;
  constexpr float kFaceByNight = 2.8f;
  constexpr float kReachOfFaceLight = 1.3f;
  constexpr float kBeforeFace = 0.5f;  // metres, and as far above it
  constexpr Color kLampColor{1, 0.86f, 0.68f, 1};
  constexpr float kLamp = 1.7f;
  constexpr float kReachOfLamp = 7;
  constexpr float kOverHim = 2.3f;
  const auto lightOf = [](SceneObject& parent, std::string_view name) -> Light& {
    SceneObject* const own = parent.Child(name);
    return (own ? *own : parent.AddChild(std::string(name))).FindOrAdd<Light>();
  };
  const float night = Rendering().atmosphere.lamps;
  const float brightness = SmoothStep(Clamp01(share));
  Light& light = lightOf(camera.Object(), kName);
  light.cullingMask = LayerMask::Of({Layer_Display, Layer_Dead});
  light.intensity = Lerp(kByDay, kByNight, night) * brightness;
  light.Object().SetLocalAngles(kFromShoulder);
  Light& rim = lightOf(camera.Object(), kRimName);
  rim.cullingMask = light.cullingMask;
  rim.color = kRimColor;
  rim.intensity = Lerp(kRimByDay, kRimByNight, night) * brightness;
  rim.Object().SetLocalAngles(kFromBehind);
  Light& onFace = lightOf(person.animator->Object(), kFaceName);
  const Vec3 head = person.animator->Bone(HumanBone::Head)->Position();
  onFace.kind = LightKind::Point;
  onFace.cullingMask = light.cullingMask;
  onFace.color = kLampColor;
  onFace.intensity = Lerp(kFaceByDay, kFaceByNight, night) * brightness;
  onFace.range = kReachOfFaceLight;
  onFace.Object().SetPosition(head + Normalize(Flat(towardsCamera)) * kBeforeFace + Vec3::Up * kBeforeFace);
  if (night == 0) return;
  const bool isNew = !person.animator->Object().Child(kLampName);
  Light& lamp = lightOf(person.animator->Object(), kLampName);
  lamp.kind = LightKind::Point;
  lamp.color = kLampColor;
  lamp.intensity = kLamp * night * brightness;
  lamp.range = kReachOfLamp;
  if (isNew) {
    lamp.Object().SetPosition(place + Normalize(Flat(towardsCamera)) * (kOverHim / 2) + Vec3::Up * kOverHim);
  }
}

// It never fades again: what follows is only another picture of the same.
void LastShot::Print(CameraBase& camera, Vec3 point, float share) {
  if (GameManager::Instance().PictureQuality() == PictureQualityType::Low) return;
  auto& print = camera.Object().FindOrAdd<PostEffect_Print>();
  const Vec3 seen = camera.camera->WorldToViewportPoint(point);
  print.place = {Clamp01(seen.x), Clamp01(seen.y)};
  print.strength = std::max(print.strength, SmoothStep(Clamp01(share)));
}
