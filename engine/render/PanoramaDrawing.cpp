// How a panorama's tiles become a picture.
#include <epoxy/gl.h>

#include <algorithm>

#include "engine/render/Panorama.h"
#include "engine/render/ScenePainter.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace {

// `Draw` binds a tile's depths, its `kept` texture and its colours to these units and tells the
// shader the same numbers, so the two have to agree.
constexpr int kColorUnit = 0;
constexpr int kKeptUnit = 1;
constexpr int kDepthUnit = 2;
constexpr int kPlainPass = 0;
constexpr int kShadedPass = 1;
constexpr int kLitPass = 2;
constexpr int kCornersOfTwoTriangles = 6;

// GL answers for the framebuffer bound for drawing, so the target in question must be bound before
// this is called.
int SamplesOfTarget() {
  GLint samples = 0;
  glGetIntegerv(GL_SAMPLES, &samples);
  return samples;
}

// The colours and depths of two targets of one size.
void Copy(const gl::Target& from, const gl::Target& to) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.framebuffer);
  // A blit is clipped by the scissor box too, so a box left from the shaded parts would let only a
  // piece of the picture through.
  glDisable(GL_SCISSOR_TEST);
  glBlitFramebuffer(0, 0, from.width, from.height, 0, 0, to.width, to.height,
                    GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT, GL_NEAREST);
}

// All pixels that show any of the cell, or more.
ShadeReach::Part PartOf(const Panorama::Cell& cell, const ViewPoint& view, const gl::Target& target) {
  // The box around the projected corners is widened by one pixel on each side against rounding. In
  // a picture 800 pixels wide, corners from 0.25 to 0.5 give left = 200 - 1 = 199 and width = 400
  // + 1 - 199 = 202.
  constexpr int kRound = 1;
  const ShadeReach::Part all{target.margin, 0, target.width - 2 * target.margin, target.height};
  Vec2 low{1, 1};
  Vec2 high{0, 0};
  for (const Vec3 corner : cell.Corners()) {
    const Vec3 seen = view.ToViewport(view.position + corner);
    // A corner level with the eye or behind it has no usable place in the picture, so the whole
    // width between the margins counts.
    if (seen.z <= 0) return all;
    low = Min(low, {seen.x, seen.y});
    high = Max(high, {seen.x, seen.y});
  }
  const Vec2 size{static_cast<float>(target.width), static_cast<float>(target.height)};
  const int left = ToInt(std::floor(low.x * size.x)) - kRound;
  const int bottom = ToInt(std::floor(low.y * size.y)) - kRound;
  return all.Within({left, bottom, ToInt(std::ceil(high.x * size.x)) + kRound - left,
                     ToInt(std::ceil(high.y * size.y)) + kRound - bottom});
}

void Bind(int unit, const gl::Object& texture) {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, texture.Id());
}

}  // namespace

// For an eye that stands still, the first picture notes the view, the second finds it unchanged
// and stores a copy, and from the third on `DrawKept` starts from that copy. A turning eye thus
// never pays for copying.
void Panorama::Draw(ScenePainter& painter, const ViewPoint& view, const gl::Target& target, const SunShadows& shadows) {
  gl::Apply({.cullBackFaces = false});
  Rehearse(painter);
  std::int64_t newest = 0;
  for (const Tile* tile : seen) newest = std::max(newest, tile->drawnIn);
  const bool hasLights = SortByLight();

  // An eye that stands still, as most do, sees the same picture again but for the shadows.
  const bool mayKeep = !hasLights && target.margin == 0 && SamplesOfTarget() == 0;
  // Other lights, a margin or several samples make `mayKeep` false, and then the cells are drawn
  // afresh each time.
  const bool isSame = mayKeep && still.view == view && still.newest == newest;
  if (isSame && still.isKept) {
    DrawKept(painter, view, target, shadows);
  } else {
    picker.Clear();
    for (const auto& [tile, cell] : plain) Draw(*tile, cell, kPlainPass, painter);
    for (const auto& [tile, cell] : lit) {
      FindOtherLights(*tile, cell);
      Draw(*tile, cell, kLitPass, painter);
    }
    // Copied before any sun shadows are drawn, because those may change while the rest of the
    // picture stays.
    if (isSame) {
      still.picture.Resize(target.width, target.height);
      Copy(target, still.picture.AsTarget());
    }
    still.view = view;
    still.newest = mayKeep ? newest : kNone;
    still.isKept = isSame;
    // No standing shadows have been added to this picture yet. Zero differs from any version that
    // `DrawKept` would draw, so it builds `shaded` anew.
    still.standingVersion = 0;
    // The copy above leaves the framebuffer of `still.picture` bound for drawing.
    gl::BindTarget(target);
    DrawShaded(painter, view, target, shadows, SunShadows::Things::All);
  }
  glFlush();  // a software renderer's other threads fill these while this one goes on with the people
}

void Panorama::Rehearse(ScenePainter& painter) {
  // The order of the two tests matters: while no tile is seen the flag stays unset, and the
  // rehearsal waits for a later picture.
  if (seen.empty() || std::exchange(isRehearsed, true)) return;
  // Smaller than a pixel: the driver would else finish these programs at the first shot's flash, or as somebody comes.
  picker.Clear();
  for (const int pass : {kShadedPass, kLitPass}) {
    Draw(*seen.front(), {.face = seen.front()->cell.face, .perSide = 1 << 20}, pass, painter);
  }
}

// Fills both lists from the tiles seen. A tile that no other light reaches goes into `plain`
// whole; otherwise each of its parts is tried alone and may land in either list.
bool Panorama::SortByLight() {
  plain.clear();
  lit.clear();
  for (const Tile* tile : seen) {
    FindOtherLights(*tile, tile->cell);
    if (picker.All().empty()) {
      plain.emplace_back(tile, tile->cell);
      continue;
    }
    // Light is dear, and mostly reaches only a small part of a tile.
    for (const Cell& part : tile->cell.Parts()) {
      FindOtherLights(*tile, part);
      (picker.All().empty() ? plain : lit).emplace_back(tile, part);
    }
  }
  return !lit.empty();
}

// Standing shadows are drawn only when their version changes, moving ones each time. If the
// version goes from 6 to 7, the bare picture is copied, shaded and stored in `shaded`; while it
// stays 7, `shaded` is copied as it is. Version 0 takes the bare picture.
void Panorama::DrawKept(ScenePainter& painter, const ViewPoint& view, const gl::Target& target,
                        const SunShadows& shadows) {
  const int standing = shadows.StandingVersion();
  if (standing != still.standingVersion && standing != 0) {
    Copy(still.picture.AsTarget(), target);
    // Until the plain `Bind` below, only standing shadows are at hand; moving ones would otherwise
    // be stored in `shaded` and stay there after their owners have gone.
    shadows.Bind(SunShadows::Things::Standing);
    DrawShaded(painter, view, target, shadows, SunShadows::Things::Standing);
    shadows.Bind();
    still.shaded.Resize(target.width, target.height);
    Copy(target, still.shaded.AsTarget());
  } else {
    Copy((standing != 0 ? still.shaded : still.picture).AsTarget(), target);
  }
  still.standingVersion = standing;
  DrawShaded(painter, view, target, shadows, SunShadows::Things::Moving);
}

// Draws again just those parts of the plain cells that the shadows of `whose` reach. The view is a
// copy, because its size is set to that of the target.
void Panorama::DrawShaded(ScenePainter& painter, ViewPoint view, const gl::Target& target, const SunShadows& shadows,
                          SunShadows::Things whose) {
  view.width = target.width;
  view.height = target.height;
  reach.Begin(view, *this);
  shadows.AddReach(reach, whose);
  const std::span<const ShadeReach::Part> shaded = reach.Parts();
  gl::BindTarget(target);
  if (shaded.empty()) return;
  picker.Clear();
  // The cells were drawn here before, so their depths are in place. With the depth test off GL
  // writes no depths either, and they stay as they are.
  gl::Apply({.depthTest = false, .cullBackFaces = false});
  glEnable(GL_SCISSOR_TEST);
  for (const auto& [tile, cell] : plain) {
    const ShadeReach::Part inPicture = PartOf(cell, view, target);
    bool isSet = false;
    for (const ShadeReach::Part& part : shaded) {
      const ShadeReach::Part both = part.Within(inPicture);
      if (both.width <= 0 || both.height <= 0) continue;
      glScissor(both.left, both.bottom, both.width, both.height);
      // The first part sets up the program, its values and the textures; for the others only the
      // scissor box differs. A cell that shows in three parts costs one full `Draw` and two bare
      // ones.
      if (std::exchange(isSet, true)) {
        painter.DrawBare(kCornersOfTwoTriangles);
      } else {
        Draw(*tile, cell, kShadedPass, painter);
      }
    }
  }
  gl::BindTarget(target);
}

// Leaves in `picker` the lights that reach the part but are not in the tile's picture yet; one
// that is would shine twice. `Draw` reads the picker, so for a lit part this has to be called
// right before it.
void Panorama::FindOtherLights(const Tile& tile, const Cell& part) {
  picker.Clear();
  for (const PresentLight& light : present) {
    const bool isShown = std::ranges::find(tile.shown.All(), light.source) != tile.shown.All().end();
    if (!isShown && part.IsReachedBy(light.source, subject.eye)) picker.Add(light.source);
  }
}

// Draws one cell as two triangles, lit by whatever `picker` holds at the moment. Without a shader
// or a program it draws nothing.
void Panorama::Draw(const Tile& tile, const Cell& part, int pass, ScenePainter& painter) {
  const Scenery& scenery = *subject.scenery;
  const LightSet lights = picker.Pick(scenery.WorldBounds(), scenery.Object().layer, LightPicker::For::Scenery);
  Shader* const shader = material.GetShader();
  const gl::Program* const program =
      shader ? shader->Use(material, {.pass = pass, .softShadows = painter.softShadows}) : nullptr;
  if (!program) return;
  // Half a texel larger, since the corners of parts lie on the edges of whole cells, where rounding leaves cracks.
  const std::array<Vec3, 4> cell = part.Corners();
  const Vec3 middle = (cell[0] + cell[2]) / 2;
  std::array<Vec4, 4> corners;
  std::ranges::transform(cell, corners.begin(), [&](Vec3 corner) {
    // In a tile of 512 texels, a whole cell with sides of 2 reaches 1 from its middle and grows by
    // 1/512 there, which is half a texel of 2/512.
    const Vec3 at = corner + (corner - middle) / static_cast<float>(tile.Size());
    return Vec4{at.x, at.y, at.z, 0};
  });
  program->Set("corners", corners);
  program->Set("tileForward", tile.view.forward);
  program->Set("tileRight", tile.view.right / tile.view.halfHeight);
  program->Set("tileUp", tile.view.up / tile.view.halfHeight);
  program->Set("planes", Vec2{tile.drawnAs.nearPlane, tile.drawnAs.farPlane});
  program->Set("sampled", subject.samples > 0 ? easel.first : Vec2{0.5f, 0.5f});
  program->Set("depths", kDepthUnit);
  program->Set("kept", kKeptUnit);
  program->Set("colors", kColorUnit);
  ScenePainter::SetLights(*program, &picker, lights);
  Bind(kDepthUnit, tile.depths);
  Bind(kKeptUnit, tile.kept);
  Bind(kColorUnit, tile.colors);
  painter.DrawBare(kCornersOfTwoTriangles);
}
