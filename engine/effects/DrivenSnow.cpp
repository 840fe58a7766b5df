/*
 * Draws falling snow as nested cubes of flakes ahead of the eye, joined in a strong storm by large
 * faint veils of mist. `ForEachIn` works out each picture's place from its index, the game time
 * and the view, and `Build` turns the places into rectangles, veils before flakes. Nothing is
 * simulated or stored between pictures.
 */
#include "engine/effects/DrivenSnow.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/render/Material.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/ViewPoint.h"
#include "engine/storage/ResourceCache.h"

namespace {

constexpr Vec3 kWind{11, -3.2f, 5};  // metres a second, in a storm
constexpr Vec3 kCalm{0.5f, -1.3f, 0.3f};
constexpr float kVeilsFrom = 0.5f;    // as much storm
constexpr float kUnevenness = 0.35f;  // of the flakes' speeds
constexpr float kBlurSeconds = 0.03f;
constexpr int kDrawnLast = 1;

// So many pictures fill a cube that is as wide as the view is in its middle.
struct Swarm {
  float side;  // metres
  int count;
  float size;  // as a share of the side
  float opacity;
};
constexpr Swarm kFlakes[] = {{5, 140, 0.006f, 0.6f}, {12, 500, 0.0045f, 0.75f}, {30, 900, 0.0032f, 0.8f}};
constexpr Swarm kVeils[] = {{16, 9, 0.8f, 0.2f}, {40, 16, 0.6f, 0.3f}};

// Any number of these are spread evenly over a cube.
Vec3 PlaceInCube(int index) {
  // The fractional parts of multiples of a fixed step: along x, index 1 gives 0.819 and index 2
  // gives 0.638.
  const auto share = [index](double step) { return static_cast<float>(std::fmod(index * step, 1.0)); };
  return {share(0.8191725134), share(0.6710436067), share(0.5497004779)};
}

template <class Act>
void ForEachIn(const Swarm& swarm, float storm, const ViewPoint& view, Act act) {
  const Vec2 half = view.HalfSizeAt(1);
  // So far ahead that the view is just as wide as the cube. With half a width of 0.6 at one metre,
  // the 12 metre cube is centred 10 metres off, and in a scope with 0.05 it is 120 metres off.
  const Vec3 middle = view.position + view.forward * (swarm.side / 2 / std::max(half.x, half.y));
  const int count = ToInt(static_cast<float>(swarm.count) * storm);
  for (int i = 0; i < count; ++i) {
    const Vec3 place = PlaceInCube(i);
    // Between 0.65 and 1.35 times the wind, so that the flakes don't move as one block.
    const Vec3 wind = Lerp(kCalm, kWind, storm) * (1 + kUnevenness * (place.x - place.z));
    Vec3 position;
    for (int axis = 0; axis < 3; ++axis) {
      const auto blown = static_cast<float>(std::fmod(Time().GameTime() * wind[axis], swarm.side));
      const float first = middle[axis] - swarm.side / 2;
      // Wraps by whole sides, so a flake stays put in the world while the eye moves and only jumps
      // from one face to the other. With a side of 12 and `first` at 100, a flake at 7 shows at
      // 103, which is 7 + 8 * 12.
      position[axis] = first + Repeat(place[axis] * swarm.side + blown - first, swarm.side);
    }
    // Nothing appears or vanishes at the cube's faces.
    const Vec3 aside = Abs(position - middle) * (2 / swarm.side);
    // Full opacity up to three quarters of the way to a face, then down to zero: at 0.9 of the way
    // it is 0.4.
    const float inside = Clamp01((1 - std::max({aside.x, aside.y, aside.z})) * 4);
    act(position, wind, Color{0.88f, 0.92f, 1, swarm.opacity * inside});
  }
}

}  // namespace

void DrivenSnow::OnCreate() {
  shader = "Particle";
  picture = Resources().Load<Texture>("art/props/effects/glow.png");
  EffectRenderer::OnCreate();
  // Only after the base's `OnCreate`, which makes this material from `shader` and `picture`.
  sharedMaterials.front()->order = kDrawnLast;
  veils = std::make_shared<Material>(shader);
  veils->twoSided = true;
  veils->order = kDrawnLast;
  veils->SetTexture("_MainTex", Resources().Load<Texture>("art/props/effects/mist.png"));
}

// About any eye.
Bounds DrivenSnow::WorldBounds() const {
  constexpr Vec3 kEverywhere = Vec3::One * 1000;
  return Rendering().atmosphere.storm > 0 ? Bounds{-kEverywhere, kEverywhere} : Bounds{};
}

void DrivenSnow::Build(const ViewPoint& view, TriangleList& triangles) {
  const float storm = Rendering().atmosphere.storm;
  if (storm <= 0 || view.orthographic) return;

  triangles.Use(*veils);
  for (const Swarm& swarm : kVeils) {
    if (storm < kVeilsFrom) break;
    const float half = swarm.side * swarm.size / 2;
    ForEachIn(swarm, storm, view, [&](Vec3 position, Vec3, Color color) {
      AddRectangle(triangles, position, view.right * half, view.up * half, color);
    });
  }

  if (!UseMaterial(triangles)) return;
  for (const Swarm& swarm : kFlakes) {
    ForEachIn(swarm, storm, view, [&](Vec3 position, Vec3 wind, Color color) {
      const float size = swarm.side * swarm.size;
      const float width = VisibleWidth(size, position, view);
      const Vec3 sight = Normalize(position - view.position);
      // `aside` and `along` lie across the line of sight, with `along` following the wind as the
      // eye sees it. Wind straight at the eye gives no streak, so the length falls back to the
      // width. Seen from the side, 11 metres a second make 0.33 metres.
      const Vec3 aside = Normalize(Cross(wind, sight));
      const Vec3 along = Cross(sight, aside);
      const float length = std::max(width, std::abs(Dot(wind, along)) * kBlurSeconds);
      AddRectangle(triangles, position, aside * (width / 2), along * (length / 2), Widened(color, size, width));
    });
  }
}
