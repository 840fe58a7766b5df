// What a town asks for beyond other things: its shadows, the pictures that are kept of it, and what the sea mirrors.
#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

#include "engine/render/Camera.h"
#include "engine/render/RenderPipeline.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/render/Scenery.h"

namespace {

constexpr int kRowsToMirrored = 3;
constexpr int kRowsOfWetTile = 768;
constexpr float kLeastMirrored = 4;       // pixels from a thing's middle to its corners
constexpr float kCloudsMirrored = 0.4f;   // of their density, or they would lie on the sea as blots
constexpr float kFarthestMirrored = 750;  // metres: waves would smear the hills beyond over half the sea

bool IsWide(const Camera* camera) {
  constexpr float kDegrees = 35;
  return camera->fieldOfView > kDegrees;
}

}  // namespace

// Behind them nothing is drawn.
void RenderPipeline::CoverCorners(const gl::Target& target) {
  constexpr int kStrips = 20;
  const float radius = static_cast<float>(target.width) / 2 - static_cast<float>(target.margin);
  const float middle = static_cast<float>(target.height) / 2;
  glClearDepthf(0);
  for (int strip = 0; strip < kStrips; ++strip) {
    const int low = target.height * strip / kStrips;
    const int high = target.height * (strip + 1) / kStrips;
    const float away = std::max({static_cast<float>(low) - middle, middle - static_cast<float>(high), 0.0f});
    const int width = ToInt(radius - std::sqrt(std::max(radius * radius - away * away, 0.0f)));
    if (width == 0) continue;
    for (const int left : {target.margin, target.width - target.margin - width}) {
      glScissor(left, low, width, high - low);
      glClear(GL_DEPTH_BUFFER_BIT);
    }
  }
  glClearDepthf(1);
  gl::BindTarget(target);
}

Scenery* RenderPipeline::SceneryOn(LayerMask layers) {
  for (Renderer* renderer : Rendering().Renderers()) {
    if (renderer->AsScenery() && renderer->IsOn(layers)) return renderer->AsScenery();
  }
  return nullptr;
}

// A room, as behind the menus, has so few triangles that it needn't be spared any.
bool RenderPipeline::ShowsWideTown(const Camera* camera) {
  constexpr std::size_t kTriangles = 100'000;
  if (!IsWide(camera) || camera->lighting != CameraLighting::Scene || !camera->ClearsPicture()) return false;
  const Scenery* const scenery = SceneryOn(camera->cullingMask);
  return !scenery || scenery->TriangleCount() > kTriangles;
}

void RenderPipeline::UpdateShadows(const Camera& camera, const ViewPoint& view) {
  // A camera that only adds a gun or a victim to the picture uses the shadows of the one before it.
  Scenery* scenery = SceneryOn(camera.cullingMask);
  if (!scenery && (!camera.ClearsPicture() || SceneryOn(LayerMask::All()))) return;
  // What others draw into this picture stands on its ground.
  shadows.Update(view, camera.cullingMask | LayersAddedTo(camera), scenery);
}

bool RenderPipeline::PreparePanorama(const Camera& camera, const ViewPoint& view, const gl::Target& target) {
  Scenery* const scenery = SceneryOn(camera.cullingMask);
  if (!quality.keepsScenery || !scenery || camera.targetTexture || camera.clear != CameraClear::Skybox ||
      view.orthographic) {
    return false;
  }
  if (quality.sparesWideViews && !IsWide(&camera)) return false;
  if (quality.sparesWideViews && camera.films) quality.samplesOfTiles = 0;
  const RenderWorld& world = Rendering();
  if (!panorama.Follow({view.position, scenery, world.atmosphere, world.fog, quality.samplesOfTiles}, view)) {
    return false;
  }

  ViewPoint seen = view;
  seen.height = target.height;
  seen.width = target.width - 2 * target.margin;
  for (Panorama::Tile* tile : panorama.TilesFor(seen, shadows.Version(), world.Lights())) DrawTile(*tile, *scenery);
  return panorama.IsComplete();
}

void RenderPipeline::DrawTile(Panorama::Tile& tile, Scenery& scenery) {
  const ViewPoint& view = tile.View();
  // What is wet stays in the tile, with what it mirrors.
  if (painter.wet) DrawMirror(view, kRowsOfWetTile, scenery, {});
  const gl::Target target = panorama.BeginTile(tile);
  // Several samples are as good as so many more pixels.
  const float finer = quality.samplesOfTiles > 0 ? 2 : 1;
  const Vec2 pixels = Vec2{static_cast<float>(target.width), static_cast<float>(target.height)} * finer;
  list.Begin(view, {.lights = &tile.Lights(),
                    .sieve = &tile.sieve,
                    .pixels = pixels,
                    .scenery = SceneryParts::Still,
                    .plantsSwayWithin = quality.plantsSwayWithin});
  list.Add(scenery);
  list.Sort();
  tile.drawnAs = list.FittedView();

  ShadowUniforms still = shadows.Bind();
  still.hasMoving = 0;
  ViewUniforms uniforms(tile.drawnAs, Rendering().atmosphere, Rendering().fog, still);
  uniforms.keepsShade = 1;
  uniforms.pixelWidth = tile.PixelWidth();
  uniforms.worldToSeaMirror = sea.Bind();

  gl::BindTarget(target);
  gl::ClearDepth();
  gl::ClearColor(Color::Black);
  painter.SetView(uniforms);
  painter.SetSiftedIndices(list.SiftedIndices());
  painter.Draw(list, list.Solids());
  painter.DrawSky(view, Rendering().atmosphere.clouds);

  // Water that moves will cover this, but for the edges of what stands before it.
  list.Begin(view, {.lights = &tile.Lights(), .scenery = SceneryParts::Live});
  list.Add(scenery);
  list.Sort();
  painter.Draw(list, list.Solids());
  panorama.FinishTile(tile);
}

// The scenery and what is large enough to be known again between waves.
void RenderPipeline::DrawMirror(const ViewPoint& view, int rows, Scenery& scenery, LayerMask things) {
  const float level = Rendering().mirrorLevel;
  if (!SeaMirror::IsBefore(view, level) || !sea.IsOutdated(view, level, quality.picturesOfAMirror)) return;

  const ViewPoint& below = sea.Turn(view, level, rows / kRowsToMirrored);
  const gl::Target target = sea.Target();
  mirrored.Begin(below, {.tolerance = quality.tolerance,
                         .lights = &lights,
                         .sieve = quality.siftsTriangles ? &sieve : nullptr,
                         .pixels = {static_cast<float>(target.width), static_cast<float>(target.height)},
                         .speck = quality.speck,
                         .scenery = SceneryParts::Still,
                         .sceneryWithin = kFarthestMirrored,
                         .water = level});
  mirrored.Add(scenery);
  for (Renderer* renderer : Rendering().Renderers()) {
    if (renderer == &scenery || !renderer->CastsShadows() || !renderer->IsOn(things)) continue;
    const Bounds bounds = renderer->WorldBounds();
    if (RadiusOf(bounds) > below.MetresPerPixel(bounds.Center()) * kLeastMirrored) mirrored.Add(*renderer);
  }
  mirrored.Sort();

  gl::BindTarget(target);
  gl::ClearDepth();
  gl::ClearColor(Color::Black);
  ViewUniforms uniforms(below, Rendering().atmosphere, Rendering().fog, shadows.Bind());
  SeaMirror::CutOffBelow(level, below, uniforms.aroundEyeToClip);
  painter.SetView(uniforms);
  painter.SetSiftedIndices(mirrored.SiftedIndices());
  painter.Draw(mirrored, mirrored.Solids());
  painter.DrawSky(below, Rendering().atmosphere.clouds, kCloudsMirrored);
  sea.MakeCopies();
}
