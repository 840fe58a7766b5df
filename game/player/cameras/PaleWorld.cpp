/*
 * Drains a camera's picture of colour over a moment while one subject keeps its own.
 * `PaleTheWorld` hangs a component on the camera's object; `Begin` switches on the effect there
 * and, given a subject, splits the picture between that camera and a second one for the coloured
 * layers. `OnLateFrame` then eases effect and light from their neutral values to the final ones.
 */
#include "game/player/cameras/PaleWorld.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_BSC.h"

namespace {

constexpr float kSeconds = 0.6f;
constexpr float kLeftSaturation = 0.06f;
constexpr float kLeftBrightness = 0.62f;
constexpr float kLeftBrightnessByNight = 0.95f;
constexpr float kLightOnSubject = 0.3f;
constexpr float kLightOnSubjectByNight = 0.9f;
constexpr Vec3 kLightAngles{20, 25, 0};  // from over the camera's shoulder

class PaleWorld : public Component {
 public:
  Camera* Begin(Camera& ofWorld, SceneObject* subject) {
    world = &ofWorld;
    effect = &Object().FindOrAdd<PostEffect_BSC>();
    effect->SetEnabled(true);
    // `colours` and `light` stay null from here on, which is why `OnLateFrame` asks for them.
    if (!subject) return nullptr;

    // Only what is drawn changes its layer: the bodies below it go on as they are.
    for (Renderer* const part : subject->FindAllBelow<Renderer>()) {
      if (part->Object().layer != Layer_Particle) part->Object().layer = Layer_Display;
    }
    const LayerMask coloured = LayerMask::Of({Layer_Display, Layer_Particle});
    // Otherwise the subject would be drawn pale as well, beneath its coloured picture.
    world->cullingMask = world->cullingMask & ~coloured;
    colours = &Object().AddChild("Colours").Add<Camera>();
    colours->clear = CameraClear::Nothing;
    colours->cullingMask = coloured;
    colours->depth = world->depth + 0.5f;
    colours->nearClipPlane = world->nearClipPlane;
    colours->farClipPlane = world->farClipPlane;
    colours->fieldOfView = world->fieldOfView;

    light = &Object().AddChild("Light on the subject").Add<Light>();
    // Particles are drawn in colour too, but this light leaves them out.
    light->cullingMask = LayerMask::Of({Layer_Display});
    light->intensity = 0;
    light->Object().SetLocalAngles(kLightAngles);
    return colours.Get();
  }

  void OnLateFrame() override {
    seconds += Time().Delta();
    // Half way, at 0.3 seconds, the share is 0.5 and the saturation 0.53; from 0.6 seconds on both
    // stay at their final values.
    const float share = SmoothStep(Clamp01(seconds / kSeconds));
    effect->saturation = Lerp(1, kLeftSaturation, share);
    const float night = Rendering().atmosphere.lamps;
    effect->brightness = Lerp(1, Lerp(kLeftBrightness, kLeftBrightnessByNight, night), share);
    if (light) light->intensity = share * Lerp(kLightOnSubject, kLightOnSubjectByNight, night);
    // A zoom after `Begin` would otherwise shift the subject against the world behind it.
    if (colours) colours->fieldOfView = world->fieldOfView;
  }

 private:
  Ref<Camera> world;
  Ref<Camera> colours;
  Ref<Light> light;
  Ref<PostEffect_BSC> effect;
  float seconds = 0;
};

}  // namespace

Camera* PaleTheWorld(Camera& camera, SceneObject* subject) {
  // A second call for the same camera changes nothing and returns null, even with a subject.
  return camera.Object().Find<PaleWorld>() ? nullptr : camera.Object().Add<PaleWorld>().Begin(camera, subject);
}
