/*
 * Keeps the windows as triangles on the graphics card and draws them from there, repainting only
 * when the stage asks for it or the screen changes size. A repaint fills the painter's draw list,
 * and Upload joins its batches into one pair of vertex and index buffers. Draw then walks the
 * batches in order, taking its slice of the indices for each. Scene objects have no triangles in
 * those buffers, so they are rendered anew with each Draw, between the batches around them.
 */
#include "engine/ui/paint/Canvas.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/base/Text.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Texture.h"
#include "engine/render/ViewPoint.h"
#include "engine/render/gl/State.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Stage.h"

namespace ui {
namespace {

using gl::Number;

// Has to agree with the fields of Vertex and with the inputs of the shader.
constexpr gl::Attribute kLayout[] = {
    {0, 3, Number::Float, offsetof(Vertex, position)},    {1, 2, Number::Float, offsetof(Vertex, local)},
    {2, 2, Number::Float, offsetof(Vertex, uv)},          {3, 4, Number::UnitByte, offsetof(Vertex, color)},
    {4, 4, Number::UnitByte, offsetof(Vertex, colorEnd)}, {5, 4, Number::UnitByte, offsetof(Vertex, borderColor)},
    {6, 4, Number::Float, offsetof(Vertex, shape)},       {7, 2, Number::Float, offsetof(Vertex, detail)},
};

constexpr float kObjectDepth = 2000;  // in units, before and behind the window

}  // namespace

void Canvas::Draw(Stage& stage) {
  const Vec2 size = stage.ScreenPixels();
  if (stage.NeedsPaint() || size != screenSize) {
    screenSize = size;
    painter.Begin(size, stage.PixelsPerUnit());
    stage.Paint(painter);
    Upload();
    ++repaints;
  }

  // Adds up in the order in which Upload joined the batches. Objects may skip it, as they brought
  // no indices.
  int firstIndex = 0;
  for (const DrawList::Batch& batch : painter.List().Batches()) {
    if (batch.pigment == Pigment::Object) {
      batch.alpha < 1 ? DrawFadedObject(batch) : DrawObject(batch);
      continue;
    }
    Use(batch.pigment);
    if (batch.texture) batch.texture->Bind(0);
    const int indexCount = static_cast<int>(batch.indices.size());
    geometry->Draw(firstIndex, indexCount);
    firstIndex += indexCount;
  }
}

void Canvas::Upload() {
  vertices.clear();
  indices.clear();
  for (const DrawList::Batch& batch : painter.List().Batches()) {
    // Indices count from their own batch's first vertex, so they are shifted by the vertices
    // already joined. After a batch of 4, index 0 becomes 4. This must come before the vertices
    // are inserted.
    for (const uint32_t index : batch.indices) indices.push_back(index + static_cast<uint32_t>(vertices.size()));
    vertices.insert(vertices.end(), batch.vertices.begin(), batch.vertices.end());
  }
  if (!geometry) geometry.emplace(kLayout, sizeof(Vertex), gl::Usage::Changing);
  geometry->SetVertices(std::as_bytes(std::span(vertices)));
  geometry->SetIndices(indices);
}

void Canvas::Use(Pigment pigment) {
  // There is no slot for Pigment::Object, which must not get here.
  std::optional<gl::Program>& program = programs[static_cast<size_t>(pigment)];
  if (!program) program = gl::Program::FromFile("ui/Window", Format("#define {0}\n", ToUpper(NameOf(pigment))));
  gl::Apply(gl::FlatState(gl::Blend::Premultiplied));
  program->Use();
  program->Set("screenSize", screenSize);
}

// By way of a picture of its own, so that it fades as a whole.
void Canvas::DrawFadedObject(const DrawList::Batch& batch) {
  faded.Resize(RoundToInt(screenSize.x), RoundToInt(screenSize.y));
  faded.BindAsTarget();
  gl::ClearColor(Color::Clear);
  DrawObject(batch);
  // The screen has to be the target again before the cover is drawn, and for the batches that
  // follow.
  Rendering().BindScreen();

  std::array<Vertex, 3> cover{};  // one triangle, with the screen in its corner
  constexpr Vec2 kCorners[] = {{0, 0}, {2, 0}, {0, 2}};
  for (size_t i = 0; i < cover.size(); ++i) {
    cover[i].position = {kCorners[i].x * screenSize.x, kCorners[i].y * screenSize.y, 1};
    // Turned upside down, since y runs down the screen but v runs up the picture: the top, y = 0,
    // reads v = 1.
    cover[i].uv = {kCorners[i].x, 1 - kCorners[i].y};
    // All four bytes alike make a premultiplied white of that alpha; 0.2 gives 51.
    cover[i].color.fill(static_cast<uint8_t>(RoundToInt(batch.alpha * UINT8_MAX)));
  }
  constexpr uint32_t kOrder[] = {0, 1, 2};
  if (!fadedCover) fadedCover.emplace(kLayout, sizeof(Vertex), gl::Usage::Changing);
  fadedCover->SetVertices(std::as_bytes(std::span(cover)));
  fadedCover->SetIndices(kOrder);
  Use(Pigment::Stamp);
  faded.Bind(0);
  fadedCover->Draw(0, std::size(kOrder));
}

// Through a flat lens whose picture is the screen, placed so that the object's origin falls where its holder says.
void Canvas::DrawObject(const DrawList::Batch& batch) const {
  const float pixelsPerMetre = Length(batch.toPixels.yAxis);
  // A scale of nearly nothing would leave no usable inverse and a division by zero in halfHeight.
  if (!batch.object || pixelsPerMetre < kTinyLength) return;
  const Transform toObject = batch.toPixels.Inverse();
  const auto inWorld = [](Vec2 point) { return Vec3{point.x, -point.y, 0}; };

  ViewPoint view;
  view.orthographic = true;
  view.width = RoundToInt(screenSize.x);
  view.height = RoundToInt(screenSize.y);
  // A screen 1080 pixels high at 100 pixels per metre gives 5.4.
  view.halfHeight = screenSize.y / 2 / pixelsPerMetre;
  // Starts from the point of the object's plane under the middle of the screen and steps back from
  // it. With the far plane at twice that distance, the view reaches as far behind the plane as
  // before it.
  view.position = inWorld(toObject.Apply(screenSize / 2)) - Vec3::Forward * kObjectDepth;
  // The object's image of a step down the screen, negated. It must be set before `right`, which is
  // derived from it.
  view.up = -Normalize(inWorld(toObject.yAxis));
  view.right = Cross(view.up, view.forward);
  view.farPlane = 2 * kObjectDepth;

  glEnable(GL_SCISSOR_TEST);
  // The scissor counts from the bottom: on a screen 1080 high, a clip from 100 to 300 starts at
  // 780.
  glScissor(RoundToInt(batch.clip.x), RoundToInt(screenSize.y - batch.clip.Max().y), RoundToInt(batch.clip.width),
            RoundToInt(batch.clip.height));
  Rendering().DrawObject(*batch.object, view);
  // Left on, it would cut the batches that come after.
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace ui
