/*
 * Draws the sun's shadows into depth maps, and hands them out with the uniforms that go with them.
 * `Update` gathers the casters, draws the whole scenery when it or the sun has changed, and
 * chooses a focus. The scenery about that is drawn sharper, spread over several pictures if it can
 * wait. Then come the things that move, over a kept picture of those that have long stood still.
 * These steps share one `list`, so each fills it anew before it draws. `Bind` and `AddReach` tell
 * of what the last `Update` left.
 */
#include "engine/render/SunShadows.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <functional>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kWholeLayer = 0;
constexpr int kSharpLayer = 1;
constexpr int kOtherSharpLayer = 2;
// The scenery is drawn a second time only for a focus that is this much smaller than the whole.
constexpr float kSharpShare = 0.36f;
// A focus up to this size is that of a scope or a close-up, which is cheap and can't wait.
constexpr float kCloseRadius = 15;
// A multiple of three, so that a portion ends between two triangles. Scenery of 100,000 indices
// takes three pictures.
constexpr int kIndicesAPicture = 3 * 12'000;
constexpr int kAllIndices = std::numeric_limits<int>::max();
constexpr float kDepthOffset = 1.25f;
constexpr float kTolerance = 1.25f;
constexpr float kLeastCasterTexels = 3;  // from its middle to its corners: a smaller thing would only flicker
constexpr int kPicturesToStand = 30;
// Each person is a draw call. In a wide view of a crowd, those at its edge go without.
constexpr std::size_t kMostCasters = 44;

gl::Object MakeMap(GLenum type, int size) {
  gl::Object map = gl::Object::Create(gl::Kind::Texture);
  glBindTexture(type, map.Id());
  if (type == GL_TEXTURE_2D_ARRAY) {
    // Such storage can't change its size later: for another one, `SetQuality` drops the maps, and
    // they are made again when next needed.
    glTexStorage3D(type, 1, GL_DEPTH_COMPONENT16, size, size, kOtherSharpLayer + 1);
  } else {
    glTexStorage2D(type, 1, GL_DEPTH_COMPONENT16, size, size);
  }
  gl::SetSampling(type);
  // With this, a shader's lookup compares a depth with the map's and gets the outcome, not the
  // depth itself.
  glTexParameteri(type, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(type, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
  glBindTexture(type, 0);
  return map;
}

// Light and the like, painted on the ground, would take people's places among the casters.
bool IsSolid(const Renderer& renderer) {
  // One solid material is enough. A renderer without any, or whose materials have no shader, casts
  // nothing.
  return std::ranges::any_of(renderer.sharedMaterials, [](const std::shared_ptr<Material>& material) {
    const Shader* const shader = material ? material->GetShader() : nullptr;
    return shader && shader->StateFor(*material, false).blend == gl::Blend::Off;
  });
}

// As while somebody only breathes.
bool ShowNearlyTheSame(const ViewPoint& a, const ViewPoint& b) {
  constexpr float kShareOfPicture = 0.05f;
  constexpr float kMetres = 0.2f;
  // The narrower of the two views decides: at a half height of 0.5 the directions may differ by
  // 0.025, and through a scope by far less.
  const float most = std::min(a.halfHeight, b.halfHeight) * kShareOfPicture;
  return Length(a.forward - b.forward) < most && std::abs(a.halfHeight - b.halfHeight) < most &&
         Distance(a.position, b.position) < kMetres;
}

Mat4 WorldToMap(const ViewPoint& sunView) {
  const Vec3 half = Vec3::One / 2;
  // The projection gives -1 to 1; halved and moved by a half, that is 0 to 1, as the map is looked
  // up.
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
  // The version is carried over, so that a number already given to one picture doesn't come back
  // for another.
  standing = {.version = standing.version};
  Forget();
}

void SunShadows::Forget() {
  // This also sets `sharpLayer` back to the whole, so that `Refocus` can't take an outdated sharp
  // layer for a good one, even if the focus is the same.
  uniforms = {};
  drawnScenery = nullptr;
  draft.reset();
}

void SunShadows::Update(const ViewPoint& view, LayerMask layers, Scenery* scenery) {
  const Frustum seen(view);
  casters.clear();
  seenCasters.clear();
  for (Renderer* renderer : Rendering().Renderers()) {
    if (!renderer->CastsShadows() || renderer->AsScenery() || !renderer->IsOn(layers) || !IsSolid(*renderer)) continue;
    const Bounds bounds = renderer->WorldBounds();
    casters.push_back({renderer, bounds.Center(), RadiusOf(bounds)});
    if (renderer->mayBeSubject && seen.Touches(bounds)) seenCasters.push_back(bounds);
  }

  const Vec3 newToSun = Normalize(Rendering().atmosphere.toSun);
  // Compared exactly, so the least turn of the sun draws the whole scenery anew. Without scenery,
  // all is forgotten each time.
  if (newToSun != toSun || drawnScenery.Get() != scenery || !scenery) Forget();
  toSun = newToSun;
  const bool isNew = scenery && !drawnScenery;
  if (isNew) DrawWhole(*scenery);

  // A picture that follows none has no others to share the work with.
  const bool standsAlone = std::exchange(lastFrame, Time().FrameCount()) != Time().FrameCount() - 1;
  if (scenery && (isNew || standsAlone || !ShowNearlyTheSame(view, lookedFrom))) {
    // Changes only here, so that many small moves add up until they count.
    lookedFrom = view;
    onScenery = ShadowFocus::On(*scenery, view);
  }
  const ShadowFocus wanted = ShadowFocus::Wanted(view, scenery ? &onScenery : nullptr, seenCasters);
  Refocus(wanted, scenery, isNew || standsAlone || wanted.radius <= kCloseRadius);
  UpdateThings();
}

void SunShadows::DrawWhole(Scenery& scenery) {
  if (!stillMaps) stillMaps = MakeMap(GL_TEXTURE_2D_ARRAY, stillSize);
  Draft whole{{Vec3::Zero, Rendering().atmosphere.shadowRange}, kWholeLayer};
  DrawScenery(scenery, whole, kAllIndices);
  drawnScenery = &scenery;
  // `DrawScenery` has left the sun's view in `list`, and the next `Begin` replaces it: so it is
  // read now.
  uniforms.worldToWhole = WorldToMap(list.View());
  uniforms.wholeTexelMetres = list.View().MetresPerPixel(whole.focus.center);
  uniforms.stillTexels = static_cast<float>(stillSize);
  uniforms.hasWhole = 1;
}

void SunShadows::Refocus(const ShadowFocus& wanted, Scenery* scenery, bool atOnce) {
  // A draft that will still do goes on where it stopped, even if the wanted focus has shifted a
  // little.
  if (!draft || atOnce || !draft->focus.WillDoFor(wanted)) {
    draft.reset();
    const ShadowFocus next = focus.Following(wanted);
    // With a range of 100 metres, a focus of more than 36 makes do with the whole.
    if (!scenery || next.radius > Rendering().atmosphere.shadowRange * kSharpShare) return TakeFocus(next, kWholeLayer);
    if (next == focus && uniforms.sharpLayer != kWholeLayer) return;
    // Into the layer that nobody reads now, so that no half-drawn map is seen.
    draft = {next, uniforms.sharpLayer == kSharpLayer ? kOtherSharpLayer : kSharpLayer};
  }

  if (DrawScenery(*scenery, *draft, atOnce ? kAllIndices : kIndicesAPicture)) {
    TakeFocus(draft->focus, draft->layer);
    // Until the draft is done, the old focus and its layer stay in use, as long as they will do.
    draft.reset();
  } else if (!focus.WillDoFor(wanted)) {
    TakeFocus(draft->focus, kWholeLayer);  // rather blurred shadows of houses than none of people
  }
}

void SunShadows::TakeFocus(const ShadowFocus& next, int layer) {
  // Nothing new, so the version stays as well.
  if (next == focus && uniforms.sharpLayer == static_cast<float>(layer)) return;
  focus = next;
  uniforms.sharpLayer = static_cast<float>(layer);
  ++version;
}

void SunShadows::UpdateThings() {
  const ViewPoint sunView = focus.SunView(toSun, movingSize);
  uniforms.worldToFocus = WorldToMap(sunView);
  uniforms.focusTexelMetres = sunView.MetresPerPixel(focus.center);
  uniforms.movingTexels = static_cast<float>(movingSize);

  // With texels of 0.05 metres, whatever has a radius under 0.15 goes.
  std::erase_if(casters,
                [&](const Caster& one) { return one.radius < uniforms.focusTexelMetres * kLeastCasterTexels; });
  // Those who may be subjects go to the end, where the surplus can be cut off without touching
  // other things.
  const auto subjects = std::ranges::partition(casters, [](const Caster& one) { return !one.renderer->mayBeSubject; });
  if (subjects.size() > kMostCasters) {
    // Measured by its size: a radius of 2 at 30 metres gives 15, and comes before a radius of 1 at
    // 20.
    const auto remoteness = [&](const Caster& one) { return Distance(one.center, focus.center) / one.radius; };
    const auto firstWithout = subjects.begin() + kMostCasters;
    std::ranges::nth_element(subjects.begin(), firstWithout, subjects.end(), {}, remoteness);
    casters.erase(firstWithout, casters.end());
  }
  // Has to come before the listing below: it moves those that stand to the end of `casters`, and
  // may use `list` for their picture.
  FindStanding(sunView);
  ListCasters(std::span(casters).first(movingCasters), sunView);
  uniforms.hasMoving = list.Solids().empty() && !standing.isDrawn ? 0 : 1;
  if (uniforms.hasMoving == 0) return;

  BindMap(framebuffer, movingMap);
  if (standing.isDrawn) {
    // The copy covers the whole map, and so takes the place of clearing it. Depth can only be
    // copied between equal formats, which both maps have from `MakeMap`.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, standing.framebuffer.Id());
    glBlitFramebuffer(0, 0, movingSize, movingSize, 0, 0, movingSize, movingSize, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
  } else {
    gl::ClearDepth();
  }
  Draw(list.Solids());
}

void SunShadows::FindStanding(const ViewPoint& sunView) {
  std::swap(rigid, rigidBefore);
  rigid.clear();
  for (const Caster& caster : casters) {
    const Mesh* const mesh = caster.renderer->RigidMesh();
    if (!mesh) continue;
    const Rigid thing{caster.renderer, mesh, caster.renderer->Object().PoseVersion()};
    const auto known = std::ranges::lower_bound(rigidBefore, thing, {}, &std::pair<Rigid, int>::first);
    // For how many pictures its mesh and pose have stayed the same. It starts at 0, and again
    // after a move or a picture without it, so a thing stands from its 31st picture on.
    rigid.emplace_back(thing, known != rigidBefore.end() && known->first == thing ? known->second + 1 : 0);
  }
  // Both the search in the next picture and the one by renderer below need this order.
  std::ranges::sort(rigid);
  std::swap(standing.things, standing.thingsBefore);
  standing.things.clear();
  for (const auto& [thing, pictures] : rigid) {
    if (pictures >= kPicturesToStand) standing.things.push_back(thing);
  }

  // While the focus moves, there is nothing to keep.
  const bool isSame = !standing.things.empty() && standing.things == standing.thingsBefore &&
                      standing.worldToMap == uniforms.worldToFocus;
  standing.worldToMap = uniforms.worldToFocus;
  movingCasters = casters.size();
  // Another set of things or another focus makes the kept picture useless. Until both are the same
  // twice running, all casters count as moving.
  if (!isSame) standing.isDrawn = false;
  if (!isSame) return;

  const auto stands = [&](const Caster& caster) {
    return std::ranges::binary_search(standing.things, caster.renderer, {}, &Rigid::renderer);
  };
  const auto firstStanding = std::ranges::partition(casters, std::not_fn(stands)).begin();
  movingCasters = firstStanding - casters.begin();
  // Drawn already and still good: only the order of `casters` had to be made again.
  if (std::exchange(standing.isDrawn, true)) return;
  ++standing.version;
  ListCasters({firstStanding, casters.end()}, sunView);
  if (!standing.framebuffer) standing.framebuffer = gl::Object::Create(gl::Kind::Framebuffer);
  BindMap(standing.framebuffer, standing.map);
  gl::ClearDepth();
  Draw(list.Solids());
}

void SunShadows::ListCasters(std::span<const Caster> some, const ViewPoint& sunView) {
  Begin(sunView);
  for (const Caster& caster : some) list.Add(*caster.renderer);
  list.Sort();
}

void SunShadows::BindMap(const gl::Object& onto, gl::Object& map) {
  if (!map) map = MakeMap(GL_TEXTURE_2D, movingSize);
  gl::BindTarget({onto.Id(), movingSize, movingSize});
  // Attached each time, since one of the framebuffers also serves the layers of the scenery.
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, map.Id(), 0);
}

void SunShadows::AddReach(ShadeReach& reach, Things whose) const {
  if (uniforms.hasMoving == 0 || !drawnScenery) return;
  boxes.clear();
  const std::span all(casters);
  const std::span some = whose == Things::All        ? all
                         : whose == Things::Standing ? all.subspan(movingCasters)
                                                     : all.first(movingCasters);
  for (const Caster& caster : some) caster.renderer->AddBoxes(boxes);
  const float lowest = drawnScenery->WorldBounds().min.y;
  const Vec3 texel = Vec3::One * uniforms.focusTexelMetres;  // by which the map's filter spreads them
  for (const Bounds& box : boxes) {
    // How far along the sun's ray the shadow gets before it is below all scenery: a top 2 metres
    // above the lowest point, with `toSun.y` at 0.5, gives 4. The least divisor is for a sun at
    // the horizon or under it.
    const float toGround = (box.max.y - lowest) / std::max(toSun.y, 1e-3f);
    // Farther than this from the middle of the box, a ray has surely left the focus.
    const float toRim = Distance(box.Center(), focus.center) + focus.radius;
    reach.Add({box.min - texel, box.max + texel}, toSun, std::min(toGround, toRim));
  }
}

bool SunShadows::DrawScenery(Scenery& scenery, Draft& map, int mostIndices) {
  // A focus lies in whole texels of the coarser map of moving things, which are whole texels of this one too.
  Begin(map.focus.SunView(toSun, map.layer == kWholeLayer ? stillSize : movingSize));
  list.Add(scenery);
  list.Sort();

  portion.clear();
  int passed = 0;
  int taken = 0;
  for (DrawItem item : list.Solids()) {
    // How much of this item earlier portions took. With items of 30,000 and 50,000 indices and
    // 36,000 drawn, that is all of the first and 6,000 of the second, which now gives 36,000 more.
    const int done = Clamp(map.drawnIndices - passed, 0, item.range.indexCount);
    // Counts the full item, so it must come before the range is cut down.
    passed += item.range.indexCount;
    item.range = {item.range.firstIndex + done, std::min(item.range.indexCount - done, mostIndices - taken)};
    taken += item.range.indexCount;
    if (item.range.indexCount > 0) portion.push_back(item);
  }

  gl::BindTarget({framebuffer.Id(), stillSize, stillSize});
  glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, stillMaps.Id(), 0, map.layer);
  // Only before the first portion; later ones add to what is there.
  if (map.drawnIndices == 0) gl::ClearDepth();
  Draw(portion);
  map.drawnIndices += taken;
  // `passed` is the length of the whole list. The count fits only if the list comes out in the
  // same order for each portion of a draft. Empty scenery is done at once, with its layer cleared.
  return map.drawnIndices == passed;
}

void SunShadows::Begin(const ViewPoint& sunView) {
  list.Begin(sunView, {.tolerance = kTolerance, .silhouette = &silhouette, .silhouetteWithGaps = &leafShade});
}

void SunShadows::Draw(std::span<const DrawItem> items) {
  const GLenum noColor = GL_NONE;
  // These framebuffers have depth alone. The setting belongs to whichever is bound, so the target
  // has to be bound before.
  glDrawBuffers(1, &noColor);
  // The view comes from `list`, so `items` must be from its present filling.
  painter.SetView(ViewUniforms(list.View()));
  painter.Draw(list, items, kDepthOffset);
}

const ShadowUniforms& SunShadows::Bind(Things whose) const {
  glActiveTexture(GL_TEXTURE0 + Shader::kStillShadowUnit);
  glBindTexture(GL_TEXTURE_2D_ARRAY, stillMaps.Id());
  glActiveTexture(GL_TEXTURE0 + Shader::kMovingShadowUnit);
  // One set of uniforms fits both maps, since the standing picture counts as drawn only for the
  // present `worldToFocus`. The moving map then holds those things, too.
  glBindTexture(GL_TEXTURE_2D, (whose == Things::Standing ? standing.map : movingMap).Id());
  glActiveTexture(GL_TEXTURE0);
  return uniforms;
}
