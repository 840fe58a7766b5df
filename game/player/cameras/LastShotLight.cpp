#include <string>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/render/Light.h"
#include "engine/render/RenderWorld.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/LastShot.h"

// A soft light from above and aside, which tells him from the place where he lies. By night he also lies in the light
// of a lamp that one doesn't see.
void LastShot::LightUp(const NpcController& person, const CameraBase& camera, Vec3 place, Vec3 towardsCamera,
                       float share) {
  constexpr std::string_view kName = "Light of the last picture";
  constexpr std::string_view kLampName = "Lamp of the last picture";
  constexpr Vec3 kFromAbove{42, -35, 0};
  constexpr float kByDay = 0.35f;
  constexpr float kByNight = 1.3f;
  constexpr Color kLampColor{1, 0.86f, 0.68f, 1};
  constexpr float kLamp = 2.3f;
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
  light.Object().SetLocalAngles(kFromAbove);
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
