/*
 * Sets up the distance of the road once and then keeps it in step with the car. `Init` sets the
 * fog, reads the journey's lights, clones its weathers and scales the sky so that it stands just
 * behind the fog. Each late frame turns and lifts the sky, finds the car's place on the journey
 * and blends the two lights around it. `Init` needs the race's journey to be there already, and
 * the lights must come in rising order of place.
 */
#include "game/modes/racing/road/RacingSceneCtrl.h"

#include <algorithm>

#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/RacingCtrl.h"

namespace {

constexpr float kEndOfFog = 240;       // less than there is road, even just before the next piece is laid
constexpr float kClearShare = 0.62f;   // of the way to the fog's end
constexpr float kFullCircle = 360;     // in degrees
constexpr float kSkylineShare = 1.2f;  // of that way: View.glsl has what the fog hides behind it

// A view of 300 metres is cut to 240, while one of 200 keeps its fog end at 200.
float FogEnd() { return std::min(RacingCtrl::GetViewObj(), kEndOfFog); }
float SkylineRadius() { return FogEnd() * kSkylineShare; }

}  // namespace

void RacingSceneCtrl::Init(SceneObject& root) {
  // It hides the end of the road, and the place where things come to life.
  const float fogEnd = FogEnd();
  // With the end at 240 the fog starts at 148.8.
  Rendering().fog = {.enabled = true, .color = fogColor, .start = fogEnd * kClearShare, .end = fogEnd};
  ReadLights();
  for (const RoadJourney::Weather& weather : RacingCtrl::Instance->journey.weathers) {
    // One clone for each weather, in the same order, since `OnLateFrame` pairs the two lists by
    // index.
    weathers.emplace_back(&GameObjectUtil::Clone(*weather.look, &root));
    weathers.back()->SetActive(false);
  }
  if (!sceneObj) return;

  const Ref<SceneObject> skyline = RacingCtrl::Instance->skyline;
  // Attached before the layer and the materials are set below, so that the skyline gets them as
  // well.
  if (skyline) GameObjectUtil::SetParent(*skyline, sceneObj.Get(), Vec3::Zero, Vec3::One);

  // A fog end of 240 puts the skyline at 288, so one modelled at 235 is scaled by about 1.23.
  const float scale = SkylineRadius() / sceneRadius;
  GameObjectUtil::SetParent(*sceneObj, &root, Vec3::Zero, Vec3::One * scale);
  sceneObj->SetActive(true);
  GameObjectUtil::SetLayer(*sceneObj, Layer_Sky);
  const auto throughFog = std::make_shared<Material>("Backdrop");
  const auto lamps = std::make_shared<Material>("Backdrop");
  lamps->SetFloat("_Shine", 1);
  for (Renderer* const part : sceneObj->FindAllBelow<Renderer>()) {
    part->castShadows = false;
    for (auto& material : part->sharedMaterials) material = material->ShaderName() == "Glow" ? lamps : throughFog;
  }
}

void RacingSceneCtrl::ReadLights() {
  for (const RoadJourney::Light& light : RacingCtrl::Instance->journey.lights) {
    const std::optional<Atmosphere> air = Atmosphere::Read(light.sky);
    // A light whose sky cannot be read is left out, and its neighbours blend across the gap.
    if (air) lights.push_back({static_cast<float>(light.section), *air, light.fog});
  }
}

void RacingSceneCtrl::OnLateFrame() {
  if (sceneObj) {
    sceneObj->SetLocalPose({0, rise * SkylineRadius(), 0}, Quat::Euler({0, -heading, 0}));
  }
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  if (lights.empty() || !race || !race->carCtrl) return;
  const float place = race->journey.PlaceAt(race->carCtrl->Object().Position().z);
  // The first light beyond the car's place; a light exactly at that place already counts as
  // passed.
  const auto next = std::ranges::upper_bound(lights, place, {}, &Light::place);
  for (size_t i = 0; i < weathers.size(); ++i) {
    const RoadJourney::Weather& weather = race->journey.weathers[i];
    weathers[i]->SetActive(place >= static_cast<float>(weather.section) && place < static_cast<float>(weather.end));
  }
  // The endless road comes round to its first light.
  const Light& to = next == lights.end() ? lights[race->infinite ? 0 : lights.size() - 1] : *next;
  const Light& from = next == lights.begin() ? lights.front() : *std::prev(next);
  // After the last light the blend runs to the end of the journey: with 40 sections and the last
  // light at 30, place 35 gives a share of 0.5. On a road that ends, both lights are then the same
  // one, so nothing changes.
  const float end = to.place > from.place ? to.place : static_cast<float>(race->journey.sections.size());
  const float share = end > from.place ? Clamp01((place - from.place) / (end - from.place)) : 0;
  Rendering().atmosphere = from.air.Towards(to.air, share);
  // The atmosphere was set afresh just above, so the heading does not add up from frame to frame;
  // 90 degrees give 0.25.
  for (CloudLayer& layer : Rendering().atmosphere.clouds) layer.turn += heading / kFullCircle;
  Rendering().fog.color = from.fog + (to.fog - from.fog) * share;
}

void RacingSceneCtrl::OnDestroy() { Rendering().fog = {}; }
