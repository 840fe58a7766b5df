#include "game/effects/Shock.h"

#include <cmath>
#include <numbers>

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "game/combat/MissionCtrl.h"
#include "game/effects/BreakWindow.h"
#include "game/effects/Soot.h"

namespace {

constexpr float kEarHeight = 1.5f;      // from which it looks for windows
constexpr float kWindowsWithin = 3.5f;  // reaches
constexpr int kDirections = 9;
constexpr int kMostWindows = 3;  // more would be one noise

constexpr float kSpeedOfSound = 340;
constexpr float kHardest = 0.045f;  // heights of the picture, right beside it
constexpr float kFading = 0.35f;    // of the distance, against the reach
constexpr float kTrembles = 0.7f;
constexpr Vec2 kSwings{61, 83};  // radians a second

// Shakes the picture, not the aim: who fires just then hits what he had in his sight.
class Tremor : public Component {
 public:
  void Shake(float newStrength) {
    if (newStrength < strength * Left()) return;
    strength = newStrength;
    time = 0;
  }

  void OnLateFrame() override {
    if (strength == 0) return;
    time += Time().Delta();
    if (time >= kTrembles) strength = 0;
    const float width = strength * Left() * Left();
    Rendering().tremor = {width * std::sin(time * kSwings.x), width * std::cos(time * kSwings.y)};
    if (strength == 0) Rendering().tremor = {};
  }

  void OnDestroy() override { Rendering().tremor = {}; }

 private:
  float Left() const { return Clamp01(1 - time / kTrembles); }

  float strength = 0;
  float time = 0;
};

// The camera that shows the scene now.
const Camera* Eye() {
  for (const Camera* const camera : Rendering().Cameras()) {
    if (camera->clear == CameraClear::Skybox && !camera->targetTexture) return camera;
  }
  return nullptr;
}

void BreakWindows(Vec3 burst, float reach) {
  int count = 0;
  for (int i = 0; i < kDirections && count < kMostWindows; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kDirections;
    const Vec3 direction = Normalize(Vec3{std::cos(turn), 0.12f * static_cast<float>(i % 3), std::sin(turn)});
    if (BreakWindow({burst + Vec3::Up * kEarHeight, direction}, kWindowsWithin * reach)) ++count;
  }
}

}  // namespace

void SendShock(Vec3 burst, float reach) {
  LeaveSoot(burst, reach);
  BreakWindows(burst, reach);
  MissionCtrl* const mission = MissionCtrl::Current();
  const Camera* const eye = Eye();
  if (!mission || !eye) return;
  const float distance = Distance(eye->Object().Position(), burst);
  Tremor& tremor = mission->Object().FindOrAdd<Tremor>();
  tremor.After(Wait::Seconds(distance / kSpeedOfSound),
               [&tremor, distance, reach] { tremor.Shake(kHardest * reach / (reach + kFading * distance)); });
}
