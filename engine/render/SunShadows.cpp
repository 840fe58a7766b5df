#include "engine/render/SunShadows.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/render/RenderWorld.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kWholeLayer = 0;
constexpr int kSharpLayer = 1;
// The scenery is drawn a second time only for a focus that is this much smaller than the whole.
constexpr float kSharpShare = 0.36f;
constexpr float kDepthOffset = 1.25f;
constexpr float kTolerance = 0.75f;
constexpr float kLeastCasterTexels = 3;  // from its middle to its corners: a smaller thing would only flicker
// Each person is a draw call. In a wide view of a crowd, those at its edge go without.
constexpr std::size_t kMostCasters = 44;

gl::Object MakeMap(GLenum type, int size) {
  gl::Object map = gl::Object::Create(gl::Kind::Texture);
  glBindTexture(type, map.Id());
  if (type == GL_TEXTURE_2D_ARRAY) {
    glTexStorage3D(type, 1, GL_DEPTH_COMPONENT16, size, size, kSharpLayer + 1);
  } else {
    glTexStorage2D(type, 1, GL_DEPTH_COMPONENT16, size, size);
  }
  gl::SetSampling(type);
  glTexParameteri(type, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(type, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
  glBindTexture(type, 0);
  return map;
}

Mat4 WorldToMap(const ViewPoint& sunView) {
  const Vec3 half = Vec3::One / 2;
  return Mat4::Compose(half, Quat(), half) * sunView.Projection() * sunView.WorldToView();
}

}  // namespace

SunShadows::SunShadows(ScenePainter& painter)
    : painter(painter), framebuffer(gl::Object::Create(gl::Kind::Framebuffer)) {}

void SunShadows::SetQuality(const Quality& quality) {
  if (stillSize == quality.stillShadowSize && movingSize == quality.movingShadowSize) return;
  stillSize = quality.stillShadowSize;
  movingSize = quality.movingShadowSize;
  stillMaps = {};
  movingMap = {};
  Forget();
}

void SunShadows::Forget() {
  uniforms = {};
  drawnScenery = nullptr;
}

void SunShadows::Update(const ViewPoint& view, LayerMask layers, Scenery* scenery) {
  const Frustum seen(view);
  casters.clear();
  seenCasters.clear();
  for (Renderer* renderer : Rendering().Renderers()) {
    if (!renderer->CastsShadows() || renderer->AsScenery() || !renderer->IsOn(layers)) continue;
    const Bounds bounds = renderer->WorldBounds();
    casters.push_back({renderer, bounds.Center(), RadiusOf(bounds)});
    if (seen.Touches(bounds)) seenCasters.push_back(bounds);
  }

  const Vec3 newToSun = Normalize(Rendering().atmosphere.toSun);
  if (newToSun != toSun || drawnScenery.Get() != scenery || !scenery) Forget();
  toSun = newToSun;
  const ShadowFocus before = focus;
  focus = focus.Following(ShadowFocus::Wanted(view, scenery, seenCasters));

  if (scenery) UpdateStill(*scenery, focus != before);
  UpdateMoving();
}

void SunShadows::UpdateStill(Scenery& scenery, bool focusMoved) {
  const bool isNew = !drawnScenery;
  const ShadowFocus whole{Vec3::Zero, Rendering().atmosphere.shadowRange};
  if (isNew) {
    if (!stillMaps) stillMaps = MakeMap(GL_TEXTURE_2D_ARRAY, stillSize);
    const ViewPoint sunView = whole.SunView(toSun, stillSize);
    DrawScenery(scenery, sunView, kWholeLayer);
    drawnScenery = &scenery;
    uniforms.worldToWhole = WorldToMap(sunView);
    uniforms.wholeTexelMetres = sunView.MetresPerPixel(whole.center);
    uniforms.stillTexels = static_cast<float>(stillSize);
    uniforms.hasWhole = 1;
  }

  const bool sharp = focus.radius <= whole.radius * kSharpShare;
  // In the coarser map's whole texels, which are whole texels of this one too.
  if (sharp && (isNew || focusMoved)) DrawScenery(scenery, focus.SunView(toSun, movingSize), kSharpLayer);
  uniforms.hasSharp = sharp ? 1 : 0;
}

void SunShadows::UpdateMoving() {
  const ViewPoint sunView = focus.SunView(toSun, movingSize);
  uniforms.worldToFocus = WorldToMap(sunView);
  uniforms.focusTexelMetres = sunView.MetresPerPixel(focus.center);
  uniforms.movingTexels = static_cast<float>(movingSize);

  Begin(sunView);
  std::erase_if(casters,
                [&](const Caster& one) { return one.radius < uniforms.focusTexelMetres * kLeastCasterTexels; });
  if (casters.size() > kMostCasters) {
    const auto remoteness = [&](const Caster& one) { return Distance(one.center, focus.center) / one.radius; };
    std::ranges::nth_element(casters, casters.begin() + kMostCasters, {}, remoteness);
    casters.resize(kMostCasters);
  }
  for (const Caster& caster : casters) list.Add(*caster.renderer);
  list.Sort();
  uniforms.hasMoving = list.Solids().empty() ? 0 : 1;
  if (list.Solids().empty()) return;

  if (!movingMap) movingMap = MakeMap(GL_TEXTURE_2D, movingSize);
  gl::BindTarget({framebuffer.Id(), movingSize, movingSize});
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, movingMap.Id(), 0);
  Draw();
}

void SunShadows::DrawScenery(Scenery& scenery, const ViewPoint& sunView, int layer) {
  Begin(sunView);
  list.Add(scenery);
  list.Sort();
  gl::BindTarget({framebuffer.Id(), stillSize, stillSize});
  glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, stillMaps.Id(), 0, layer);
  Draw();
}

void SunShadows::Begin(const ViewPoint& sunView) {
  list.Begin(sunView, {.tolerance = kTolerance, .silhouette = &silhouette});
}

void SunShadows::Draw() {
  const GLenum noColor = GL_NONE;
  glDrawBuffers(1, &noColor);
  gl::ClearDepth();
  painter.SetView(ViewUniforms(list.View()));
  painter.Draw(list, list.Solids(), kDepthOffset);
}

const ShadowUniforms& SunShadows::Bind() const {
  glActiveTexture(GL_TEXTURE0 + Shader::kStillShadowUnit);
  glBindTexture(GL_TEXTURE_2D_ARRAY, stillMaps.Id());
  glActiveTexture(GL_TEXTURE0 + Shader::kMovingShadowUnit);
  glBindTexture(GL_TEXTURE_2D, movingMap.Id());
  glActiveTexture(GL_TEXTURE0);
  return uniforms;
}
