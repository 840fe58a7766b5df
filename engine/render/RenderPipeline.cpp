/*
 * Draws what cameras see to the screen, to textures and to the faces of cubes. For the screen,
 * `DrawStack` lets one camera after another draw into a shared target and run its image effects
 * there; the finisher then fits the result to the screen, and overlay cameras draw on top.
 * `DrawCamera` gathers what is seen in `list`, sorts it, and draws panorama, solids, mirroring
 * things, sky and blended things in this order. Most paths refill the same `list` and set the
 * painter's view, so one drawing has to be done with them before another begins.
 */
#include "engine/render/RenderPipeline.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/render/Bend.h"
#include "engine/render/Camera.h"
#include "engine/render/CubeTexture.h"
#include "engine/render/ImageEffect.h"
#include "engine/render/Outline.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/render/Scenery.h"
#include "engine/render/ScreenLines.h"
#include "engine/render/Shader.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr std::size_t kMostTargets = 4;
// Things on show are looked at closely, and their transparent edges can't be smoothed afterwards.
constexpr int kTextureSamples = 4;

// So many of its heights wide.
gl::Target MiddleOf(gl::Target target, float width) {
  // On a screen of 1920 by 1080, a width of 4/3 takes 1440 pixels; 480 are spare, and the margin
  // on each side is 240. A width beyond the screen's gives no margin.
  const float spare = static_cast<float>(target.width) - width * static_cast<float>(target.height);
  target.margin = ToInt(std::max(spare, 0.0f) / 2);
  return target;
}

// From here on the items show what `SeaMirror` has drawn. The sea comes last, but in rain the ground mirrors too.
std::size_t FirstMirror(std::span<const DrawItem> items) {
  const auto mirrors = [isWet = Rendering().atmosphere.wet > 0](const DrawItem& item) {
    return item.material->GetShader()->Mirrors(isWet);
  };
  // The items must be sorted already, since everything from the first mirroring one on is drawn as
  // a group. If none mirrors, this is the number of items, and that group is empty.
  return std::ranges::find_if(items, mirrors) - items.begin();
}

bool ThinsAtSolids(const DrawItem& item) { return item.material->GetShader()->ThinsAtSolids(); }

void AddTree(const SceneObject& root, LayerMask layers, DrawList& list) {
  root.Walk(Inactive::Skip, [&](const SceneObject& object) {
    for (Component& component : object.Components()) {
      auto* const renderer = dynamic_cast<Renderer*>(&component);
      if (renderer && renderer->IsRunning() && renderer->IsOn(layers)) list.Add(*renderer);
    }
  });
}

}  // namespace

RenderPipeline::RenderPipeline(RenderStats& stats, Drawer drawer)
    : drawer(drawer), painter(stats), shadows(painter), canvas(painter), finisher(canvas) {
  painter.cloudsDrift = drawer == Drawer::GraphicsCard;  // tiles of different ages would not fit together
  painter.feedsThreads = drawer == Drawer::Processor;
}

// Begins from the world's level each time, which also undoes what `Coarsen` did to the picture
// before.
void RenderPipeline::TakeQuality() {
  quality = Quality::Of(Rendering().QualityLevel(), drawer);
  painter.softShadows = quality.softShadows;
  painter.wet = Rendering().atmosphere.wet > 0;
  painter.LoadClouds(Rendering().atmosphere.clouds);
  shadows.SetQuality(quality);
}

// The targets stand in order of use, the latest at the back. With A, B, C and D at hand, a wish
// for B gives A, C, D, B, and a new size then drops A. The reference holds only until its target
// is dropped by a later call.
SceneTarget& RenderPipeline::TargetOfSize(int width, int height, int samples) {
  const auto found =
      std::ranges::find_if(targets, [&](const auto& target) { return target->Is(width, height, samples); });
  if (found != targets.end()) {
    std::rotate(found, found + 1, targets.end());
  } else {
    // `latest` may point to the target that is dropped next, and a new one could get the same
    // address and pass for it.
    latest = {};
    if (targets.size() == kMostTargets) targets.erase(targets.begin());
    targets.push_back(std::make_unique<SceneTarget>(width, height, samples));
  }
  return *targets.back();
}

void RenderPipeline::DrawToScreen(std::span<Camera* const> cameras, const gl::Target& screen, float seenWidth) {
  TakeQuality();
  stack.clear();
  std::ranges::copy_if(cameras, std::back_inserter(stack), [](const Camera* camera) { return !camera->overlay; });
  if (stack.empty()) {
    gl::BindTarget(screen);
    gl::ClearColor(Color::Black);
  } else {
    if (quality.sparesWideViews && std::ranges::any_of(stack, ShowsWideTown)) {
      const bool isFilm = std::ranges::any_of(stack, &Camera::films);
      quality.Coarsen(screen.height, isFilm ? Quality::View::Film : Quality::View::Play);
    }
    const int height = std::min(screen.height, quality.mostRows);
    // With 720 rows allowed, a screen of 1920 by 1080 gets a target of 1280 by 720. The maximum
    // keeps a very narrow screen from a width of zero.
    SceneTarget& target = TargetOfSize(std::max(screen.width * height / screen.height, 1), height, quality.samples);
    const ImageEffect* const holder = HolderOn(stack);
    // A picture can be held only if the same effect was there last time and the target still
    // contains it. So the first picture with a new holder is drawn as usual, and the ones after it
    // are taken from the target.
    const bool isHeld = holder && latest.holder == holder && latest.target == &target;
    latest = {&target, holder};
    finisher.Draw(isHeld ? target.Picture() : DrawStack(stack, target, seenWidth), MiddleOf(screen, seenWidth),
                  Rendering().atmosphere, quality.leastBloom,
                  quality.samples > 0 ? Finisher::Edges::Smooth : Finisher::Edges::Hard);
    if (SceneryOn(LayerMask::All())) RehearseModel();  // with the shadow maps at hand, as later
    // `LayersAddedTo` goes by this stack, so it has to be empty for the overlays below and for
    // cameras that draw to textures later.
    stack.clear();
  }

  for (Camera* camera : cameras) {
    if (camera->overlay) DrawCamera(*camera, camera->View(), screen);
  }
}

void RenderPipeline::DrawToTexture(std::span<Camera* const> cameras, RenderTexture& texture) {
  TakeQuality();
  SceneTarget& target = TargetOfSize(texture.Width(), texture.Height(), kTextureSamples);
  // This drawing overwrites whatever picture the target held for the screen, so that one can't be
  // shown again.
  if (latest.target == &target) latest = {};
  canvas.Copy(DrawStack(cameras, target), texture);
}

// Draws nothing yet. `DrawNextCubeFace` draws one face at a call, so a cube is complete after six
// calls of its own. The order doesn't keep the cube alive: once nobody else holds it, the order is
// dropped.
std::shared_ptr<Texture> RenderPipeline::OrderCube(Camera& camera, int size) {
  const auto cube = std::make_shared<CubeTexture>(size);
  cubeOrders.push_back({&camera, cube, size, {0, 1, 2, 3, 4, 5}});
  return cube;
}

void RenderPipeline::DrawNextCubeFace() {
  // Done orders go, and so do those whose cube or camera is gone. Hence the first one left has a
  // cube to lock and at least one face to draw.
  std::erase_if(cubeOrders,
                [](const CubeOrder& order) { return order.cube.expired() || !order.camera || order.faces.empty(); });
  if (cubeOrders.empty()) return;

  TakeQuality();
  CubeOrder& order = cubeOrders.front();
  const std::shared_ptr<CubeTexture> cube = order.cube.lock();
  // What is ahead comes first: somebody may look through a lens already.
  const ViewPoint view = order.camera->View();
  // The dot product is 1 for a face straight ahead, 0 for one at the side and -1 for the one
  // behind, so the largest wins. It is worked out anew at each call, as the camera may have turned
  // since.
  const auto next = std::ranges::max_element(
      order.faces, {}, [&](int face) { return Dot(cube->ViewOfFace(face, view).forward, view.forward); });
  // Copied out before the erasing, which makes `next` invalid.
  const int face = *next;
  order.faces.erase(next);
  RenderTexture picture(order.size, order.size, DepthBuffer::Yes);
  picture.BindAsTarget();
  gl::ClearColor(Color::Clear);
  // At this detail no shadow maps are updated, and where the camera sees scenery, nothing but the
  // scenery is listed.
  DrawCamera(*order.camera, cube->ViewOfFace(face, view), picture.AsTarget(), Detail::Reflection);
  cube->SetFace(face, picture);
}

// The first enabled effect that holds the picture, in the order of the cameras and their
// components. `DrawToScreen` compares the pointer with that of the last picture.
const ImageEffect* RenderPipeline::HolderOn(std::span<Camera* const> cameras) {
  for (const Camera* camera : cameras) {
    for (const Component& component : camera->Object().Components()) {
      const auto* const effect = dynamic_cast<const ImageEffect*>(&component);
      if (effect && effect->IsEnabled() && effect->HoldsPicture()) return effect;
    }
  }
  return nullptr;
}

RenderTexture& RenderPipeline::DrawStack(std::span<Camera* const> cameras, SceneTarget& target, float seenWidth) {
  // Nothing would be left of the cameras before the last one that clears the picture.
  const auto lastToCover = std::ranges::find_if(cameras.rbegin(), cameras.rend(), &Camera::ClearsPicture);
  if (lastToCover != cameras.rend()) {
    // If the second of four cameras is the last to clear, it is 2 steps from the back, and the
    // last 3 cameras remain.
    cameras = cameras.last(lastToCover - cameras.rbegin() + 1);
  } else {
    // The target is used again and again, so with no camera to cover it an older picture would
    // show through.
    gl::BindTarget(target.AsTarget());
    gl::ClearColor(Color::Clear);
  }

  for (Camera* camera : cameras) {
    const bool isOfScene = camera->clear == CameraClear::Skybox && !camera->orthographic;
    // Only a camera with perspective and a sky trembles; the others in the stack stay steady over
    // it.
    const ViewPoint view = camera->View().TurnedBy(isOfScene ? Rendering().tremor : Vec2());
    DrawCamera(*camera, view, MiddleOf(target.AsTarget(), seenWidth));
    ApplyEffects(*camera, target);
  }
  return target.Picture();
}

// The layers that other cameras of the stack draw without clearing anything first. A camera
// outside the stack, such as one that draws to a texture, gets none.
LayerMask RenderPipeline::LayersAddedTo(const Camera& camera) const {
  LayerMask added;
  if (std::ranges::find(stack, &camera) == stack.end()) return added;
  for (const Camera* other : stack) {
    if (other != &camera && other->clear == CameraClear::Nothing) added = added | other->cullingMask;
  }
  return added;
}

void RenderPipeline::FillList(const Camera& camera, const ViewPoint& view, const gl::Target& target, Detail detail,
                              bool fromPanorama) {
  DrawList::Options options{.tolerance = quality.tolerance * camera.coarseness,
                            .lights = &lights,
                            .speck = quality.speck,
                            .bend = camera.Object().Find<Bend>()};
  if (fromPanorama) {
    options.scenery = SceneryParts::Live;
    options.plantsSwayWithin = quality.plantsSwayWithin;
    options.panorama = &panorama;
  }
  Scenery* const scenery = SceneryOn(camera.cullingMask);
  // Who stands in a pool does so for a camera that draws people alone, too.
  if (const Scenery* const withPools = SceneryOn(LayerMask::All())) options.pools = withPools->Pools();
  // Sifting drops triangles that lie between the pixels, which more samples for each pixel would
  // still hit. A reflection's scenery is sifted at any quality.
  const bool oneSample = quality.samples == 0 && !camera.targetTexture;
  const bool onlyScenery = scenery && detail == Detail::Reflection;
  if (onlyScenery || (scenery && oneSample && quality.siftsTriangles)) {
    options.sieve = &sieve;
    options.pixels = {static_cast<float>(target.width), static_cast<float>(target.height)};
  }

  list.Begin(view, options);
  if (scenery) list.Add(*scenery);
  if (onlyScenery) return;
  for (Renderer* renderer : Rendering().Renderers()) {
    if (renderer != scenery && renderer->IsOn(camera.cullingMask)) list.Add(*renderer);
  }
  // The cameras that clear nothing take over this one's near and far planes, so their things have
  // to fit between them as well.
  if (const LayerMask added = LayersAddedTo(camera); camera.ClearsPicture() && added != LayerMask()) {
    for (const Renderer* renderer : Rendering().Renderers()) {
      if (renderer->IsOn(added)) list.LeaveRoomFor(*renderer);
    }
  }
  if (scenery) rehearsal.AddTo(list, target);
}

// The order of the steps matters: the planes depend on the finished list, the lines on the planes,
// and the first mirror on the sorted list. Whatever draws to other targets comes before this
// camera's own target is bound.
void RenderPipeline::DrawCamera(Camera& camera, const ViewPoint& view, const gl::Target& target, Detail detail) {
  const RenderWorld& world = Rendering();
  const bool inScene = camera.lighting == CameraLighting::Scene && !camera.overlay;
  if (inScene && detail == Detail::Full) UpdateShadows(camera, view);

  const Frustum seen(view);
  lights.Clear();
  lights.AddLights(world.Lights(), seen);
  if (inScene) lights.AddLamps(world.lamps, world.atmosphere.lamps, seen);

  const bool fromPanorama = inScene && detail == Detail::Full && PreparePanorama(camera, view, target);
  FillList(camera, view, target, detail, fromPanorama);
  const bool keepsDepth = camera.clear == CameraClear::Nothing;
  ViewPoint fitted = list.FittedView();
  // The depths in the buffer were made with the planes of the camera before. With other planes the
  // same distance would get another depth, and near things could vanish behind far ones.
  if (keepsDepth) std::tie(fitted.nearPlane, fitted.farPlane) = depthRange;
  depthRange = {fitted.nearPlane, fitted.farPlane};
  // Whoever listens adds lines as triangles of the list, so this has to happen before it is
  // sorted.
  ScreenLines lines(fitted, list.BeginTopmostTriangles());
  camera.drawLines.RaiseGuarded("Drawing a camera's lines", lines);
  list.Sort();

  Scenery* const scenery = inScene && detail == Detail::Full ? SceneryOn(camera.cullingMask) : nullptr;
  // Without scenery at full detail this is the end of the solids, so they are all drawn in one go
  // and no mirror is asked for.
  const std::size_t firstMirror = scenery ? FirstMirror(list.Solids()) : list.Solids().size();
  const bool mirrors = firstMirror < list.Solids().size();
  if (mirrors && sea.WasSeen(view)) DrawMirror(view, target.height, *scenery, camera.cullingMask);

  // Shadows, panorama or mirror may have left another target bound.
  gl::BindTarget(target);
  if (!keepsDepth) gl::ClearDepth();
  if (!keepsDepth && target.margin > 0) CoverCorners(target);
  if (camera.ClearsPicture() && !camera.overlay) gl::ClearColor(camera.backgroundColor);
  ViewUniforms uniforms =
      inScene ? ViewUniforms(fitted, world.atmosphere, world.fog, shadows.Bind()) : ViewUniforms(fitted);
  if (inScene) uniforms.worldToSeaMirror = sea.Bind();
  const bool hasSmoke = inScene && detail == Detail::Full && std::ranges::any_of(list.Blended(), ThinsAtSolids);
  if (hasSmoke) {
    // What a depth buffer stores runs evenly with one over the distance, so a depth d lies 1 /
    // (nearestDepth + d * depthChange) away. With planes at 1 and 100, depth 0 gives 1, and depth
    // 1 gives 1 / (1 - 0.99) = 100.
    uniforms.nearestDepth = 1 / fitted.nearPlane;
    uniforms.depthChange = 1 / fitted.farPlane - uniforms.nearestDepth;
  }
  const Bend* const bend = camera.Object().Find<Bend>();
  if (bend) uniforms.road = bend->Shape();
  painter.SetView(uniforms, bend ? Road::Bends : Road::IsStraight);
  painter.SetSiftedIndices(list.SiftedIndices());
  if (fromPanorama) panorama.Draw(painter, fitted, target, shadows);
  painter.Draw(list, list.Solids().first(firstMirror));
  if (mirrors) sea.Watch(view, [&] { painter.Draw(list, list.Solids().subspan(firstMirror)); });
  // The sky follows the solids, and has to be there before the blended things, which mix with what
  // is behind them. With a panorama it isn't drawn here.
  if (camera.clear == CameraClear::Skybox && !camera.overlay && !fromPanorama) {
    painter.DrawSky(view, world.atmosphere.clouds);
  }
  // Copied once the solids are complete. The pointer looks idle, but it keeps the borrowed texture
  // from being let go while the blended things read it.
  const std::shared_ptr<RenderTexture> solids = hasSmoke ? CopyDepths(target) : nullptr;
  painter.Draw(list, list.Blended());
}

// A shader can't dependably read the depths of the target it draws to, so it gets a copy.
// Afterwards the target is bound again, ready for the blended things.
std::shared_ptr<RenderTexture> RenderPipeline::CopyDepths(const gl::Target& target) {
  const std::shared_ptr<RenderTexture> copy = canvas.Borrow(target.width, target.height, DepthBuffer::Readable);
  copy->BindAsTarget();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, target.framebuffer);
  glBlitFramebuffer(0, 0, target.width, target.height, 0, 0, target.width, target.height, GL_DEPTH_BUFFER_BIT,
                    GL_NEAREST);
  copy->Depths()->Bind(Shader::kDepthsUnit);
  gl::BindTarget(target);
  return copy;
}

// Each effect reads what the one before it wrote, and the first reads the camera's own picture. If
// the second of three fails, the third goes on with the output of the first. If all fail, the
// target keeps its picture.
void RenderPipeline::ApplyEffects(Camera& camera, SceneTarget& target) {
  effects.clear();
  for (Component& component : camera.Object().Components()) {
    auto* const effect = dynamic_cast<ImageEffect*>(&component);
    if (effect && effect->IsEnabled() && effect->ChangesPicture()) effects.push_back(effect);
  }
  if (effects.empty()) return;

  RenderTexture& picture = target.Picture();
  // Effects may look into the target while they run, and need the planes to make distances of its
  // depths. The call after the loop takes it from them again.
  canvas.Show(&target, depthRange.first, depthRange.second);
  std::shared_ptr<RenderTexture> result;
  for (ImageEffect* effect : effects) {
    const std::shared_ptr<RenderTexture> output = canvas.Borrow(picture.Width(), picture.Height());
    if (Guarded("An image effect", [&] { effect->Apply(canvas, result ? *result : picture, *output); })) {
      result = output;
    }
  }
  canvas.Show(nullptr, 1, 1);
  if (result) canvas.Copy(*result, target.AsTarget());
}

void RenderPipeline::Rehearse(ImageEffect& effect) {
  // For a picture whose sides are powers of two a driver builds another program; so they aren't, halved or quartered.
  constexpr int kWidth = 96;
  // Halved, 96 by 72 is 48 by 36, and quartered 24 by 18: no power of two among them.
  constexpr int kHeight = 72;
  const std::shared_ptr<RenderTexture> picture = canvas.Borrow(kWidth, kHeight);
  const std::shared_ptr<RenderTexture> output = canvas.Borrow(kWidth, kHeight);
  effect.Apply(canvas, *picture, *output);
}

// Draws into a tiny target that is thrown away at the end, and returns before making one if the
// rehearsal adds no model. It refills `list` and sets another view, so it comes after the real
// picture.
void RenderPipeline::RehearseModel() {
  constexpr int kSide = 8;
  const ViewPoint view;
  list.Begin(view, {});
  if (!rehearsal.AddModelTo(list)) return;
  list.Sort();
  SceneTarget target(kSide, kSide, kTextureSamples);
  gl::BindTarget(target.AsTarget());
  gl::ClearDepth();
  painter.SetView(ViewUniforms(view));
  painter.Draw(list, list.Solids());
  painter.Draw(list, list.Blended());
}

// Draws into whatever target is bound and clears nothing, so the caller has to prepare both. The
// view is set without the world's atmosphere, fog or shadows.
void RenderPipeline::DrawObject(SceneObject& root, const ViewPoint& view) {
  list.Begin(view, {});
  AddTree(root, LayerMask::All(), list);
  list.Sort();
  painter.SetView(ViewUniforms(view));
  painter.Draw(list, list.Solids());
  painter.Draw(list, list.Blended());
}

void RenderPipeline::DrawSilhouettes(const Camera& camera, RenderTexture& texture, const Canvas::Depths& hiding) {
  const ViewPoint view = camera.View();
  texture.BindAsTarget();
  gl::ClearColor(Color::Clear);
  gl::ClearDepth();
  painter.SetView(ViewUniforms(view));
  if (hiding.texture) {
    // The first two values are the size of a pixel of the mask, the others turn depths into
    // distances, as for smoke in `DrawCamera`.
    silhouette.SetVector("_Seen",
                         {1.0f / static_cast<float>(texture.Width()), 1.0f / static_cast<float>(texture.Height()),
                          1 / hiding.nearest, 1 / hiding.farthest - 1 / hiding.nearest});
    silhouette.SetTexture("_Depths", hiding.texture);
  }
  // The mask has fewer pixels than the screen. But a thin barrel has to keep its outline.
  const float ofOccluders = quality.tolerance * static_cast<float>(view.height) / static_cast<float>(texture.Height());
  for (Outline* outline : Rendering().Outlines()) {
    const float alpha = outline->color.a * outline->Strength();
    // An occluder is drawn even if its own outline has faded, because its shape has to cover
    // others.
    if (alpha <= 0 && !outline->occluder) continue;
    DrawOutlined(*outline, camera, view, outline->occluder ? ofOccluders : quality.tolerance,
                 outline->color.WithAlpha(1) * alpha);
  }
  // The material outlasts this call, so a later one without depths to hide behind would go on
  // using these.
  silhouette.SetVector("_Seen", {});
  silhouette.SetTexture("_Depths", nullptr);
}

// Everything on the camera's layers is listed with the one material given. Blended items are not
// drawn, so they leave no trace in the texture.
void RenderPipeline::DrawSolids(const Camera& camera, const Material& material, RenderTexture& texture) {
  list.Begin(camera.View(), {.tolerance = quality.tolerance, .silhouette = &material});
  for (Renderer* renderer : Rendering().Renderers()) {
    if (renderer->IsOn(camera.cullingMask)) list.Add(*renderer);
  }
  list.Sort();
  texture.BindAsTarget();
  gl::ClearColor(Color::Clear);
  gl::ClearDepth();
  painter.SetView(ViewUniforms(list.FittedView()));
  painter.Draw(list, list.Solids());
}

// Expects the texture to be bound and the view to be set. The outlines share one material, so each
// is listed and drawn before the next one changes the colour. The depths stay between them, and
// nearer shapes can cover farther ones.
void RenderPipeline::DrawOutlined(Outline& outline, const Camera& camera, const ViewPoint& view, float tolerance,
                                  Color color) {
  silhouette.SetColor("_Color", color);
  list.Begin(view, {.tolerance = tolerance, .silhouette = &silhouette});
  AddTree(outline.Object(), camera.cullingMask, list);
  list.Sort();
  painter.Draw(list, list.Solids());
}
