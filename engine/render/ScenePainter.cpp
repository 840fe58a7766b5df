/*
 * Turns sorted draw items into GL calls, and fills what is left of a target with sky. The view's
 * uniforms and the sifted indices must be set before `Draw`, and belong to the list that it gets,
 * for they stay until they are replaced. `Draw` joins neighbouring loose triangles into one call
 * and sends program, state, lights and placement only where they differ from the item before. What
 * it costs is added to the shared stats.
 */
#include "engine/render/ScenePainter.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstddef>
#include <string>
#include <string_view>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/MeshBuffers.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Texture.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ResourceCache.h"

namespace {

constexpr gl::Attribute kTriangleLayout[] = {{0, 3, gl::Number::Float, offsetof(TriangleVertex, position)},
                                             {1, 3, gl::Number::Float, offsetof(TriangleVertex, right)},
                                             {2, 4, gl::Number::Float, offsetof(TriangleVertex, color)},
                                             {3, 2, gl::Number::Float, offsetof(TriangleVertex, uv)}};
// A software renderer sets up triangles on this thread, and its other threads idle until it is flushed. Until then it
// keeps them all, half a kilobyte each.
constexpr int kIndicesPerFlush = 8000 * 3;
// Loose triangles have no such attribute in their layout. `UploadTriangles` sets one constant
// value for all their vertices instead.
constexpr GLuint kBakedLightLocation = 4;
constexpr std::size_t kMostCloudLayers = 3;  // as in Sky.glsl
constexpr std::string_view kPanoramas[] = {"Materials/clouds_heaps", "Materials/clouds_towers",
                                           "Materials/clouds_flocks", "Materials/clouds_streaks",
                                           "Materials/clouds_lid"};  // as `CloudLayer::Kind`
// Once round the sky takes some 3,300 seconds, a little less than an hour.
constexpr float kDriftPerSecond = 0.0003f;                           // of a whole turn

// Copies of a mesh have a call each, though one could draw them all: that took further programs, and no less time.
bool ShareACall(const DrawItem& first, const DrawItem& next) {
  // Items of this kind must have no mesh: `Draw` would draw just the first mesh of a batch.
  return first.kind == GeometryKind::InWorld && next.kind == first.kind && first.material == next.material &&
         first.lights == next.lights && first.state == next.state;
}

// The first item and those after it that one call can draw.
std::span<const DrawItem> NextBatch(std::span<const DrawItem> items) {
  // There must be at least one item, which the loop in `Draw` sees to.
  std::size_t count = 1;
  while (count < items.size() && ShareACall(items[0], items[count])) ++count;
  return items.first(count);
}

}  // namespace

ScenePainter::ScenePainter(RenderStats& stats)
    : stats(stats),
      viewBuffer(gl::Object::Create(gl::Kind::Buffer)),
      noVertices(gl::Object::Create(gl::Kind::VertexArray)),
      siftedIndices(gl::Object::Create(gl::Kind::Buffer)),
      triangles(kTriangleLayout, sizeof(TriangleVertex), gl::Usage::Changing) {}

void ScenePainter::SetView(const ViewUniforms& uniforms, Road road) {
  // Kept for `Draw`, where it helps to choose the shader's variant, so it holds until the next
  // view is set.
  roadBends = road == Road::Bends;
  glBindBufferBase(GL_UNIFORM_BUFFER, Shader::kViewBinding, viewBuffer.Id());
  glBufferData(GL_UNIFORM_BUFFER, sizeof uniforms, &uniforms, GL_DYNAMIC_DRAW);
}

void ScenePainter::SetSiftedIndices(std::span<const std::uint32_t> indices) {
  if (indices.empty()) return;
  // The binding of an index buffer is part of the bound vertex array. Without this line the buffer
  // would replace the indices of whatever mesh was drawn last.
  glBindVertexArray(noVertices.Id());
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, siftedIndices.Id());
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(), GL_STREAM_DRAW);
}

void ScenePainter::UploadTriangles(const DrawList& list, std::span<const DrawItem> items) {
  sortedIndices.clear();
  for (const DrawItem& item : items) {
    if (item.mesh) continue;
    // Copies the indices in the order of the items, so those of one batch lie side by side and a
    // single call can draw them.
    const auto first = list.Triangles().Indices().begin() + item.range.firstIndex;
    sortedIndices.insert(sortedIndices.end(), first, first + item.range.indexCount);
  }
  if (sortedIndices.empty()) return;
  // The vertices go up whole and in their old order, because the indices count from the start of
  // the list.
  triangles.SetVertices(std::as_bytes(std::span(list.Triangles().Vertices())));
  triangles.SetIndices(sortedIndices);
  glVertexAttrib4f(kBakedLightLocation, 0, 0, 0, 0);
}

void ScenePainter::SetLights(const gl::Program& program, const LightPicker* picker, const LightSet& lights) {
  std::array<Vec4, LightSet::kMost * 2> values;
  // With no lights the picker isn't touched, so it may be null then. Light n takes two vectors,
  // its place at 2n and its colour at 2n + 1; three lights fill the first six.
  for (int slot = 0; slot < lights.count; ++slot) {
    const LightPicker::Source& source = picker->At(lights.sources[slot]);
    values[slot * 2] = source.place;
    values[slot * 2 + 1] = source.color;
  }
  program.Set("lightCount", lights.count);
  program.Set("lights", std::span<const Vec4>(values).first(lights.count * 2));
}

void ScenePainter::DrawMesh(const DrawItem& item) const {
  const gl::Geometry& geometry = item.mesh->Buffers().Geometry();
  const bool isLarge = item.range.indexCount >= kIndicesPerFlush;
  const bool isLead =
      feedsThreads && isLarge && item.kind == GeometryKind::Skinned;  // one of them has 27,000 triangles
  // A mesh goes out in one call unless it is sifted, or is a large skinned one while the threads
  // are to be fed. After another large mesh a single flush sets them to work.
  if (!item.sifted && !isLead) {
    geometry.Draw(item.range.firstIndex, item.range.indexCount);
    if (feedsThreads && isLarge) glFlush();
    return;
  }

  // The step is a multiple of three, so no triangle is cut. The 27,000 triangles mentioned above
  // are 81,000 indices: three pieces of 24,000 and one of 9,000.
  for (int drawn = 0; drawn < item.range.indexCount; drawn += kIndicesPerFlush) {
    const int first = item.range.firstIndex + drawn;
    const int count = std::min(kIndicesPerFlush, item.range.indexCount - drawn);
    if (item.sifted) {
      // The vertices are the mesh's own; `first` counts within the shared buffer that
      // `SetSiftedIndices` filled.
      geometry.DrawWith(siftedIndices, first, count);
    } else {
      geometry.Draw(first, count);
    }
    glFlush();
    // `Draw` counts one call for the item, so only the further pieces are added here: three for
    // four pieces.
    if (drawn > 0) ++stats.drawCalls;
  }
}

void ScenePainter::Draw(const DrawList& list, std::span<const DrawItem> items, float depthOffset) {
  UploadTriangles(list, items);
  const gl::Program* program = nullptr;
  const DrawItem* last = nullptr;
  // Runs through the indices that `UploadTriangles` has just laid out, so both must walk the same
  // items in the same order.
  int nextTriangleIndex = 0;

  while (!items.empty()) {
    const std::span<const DrawItem> batch = NextBatch(items);
    items = items.subspan(batch.size());
    const DrawItem& item = batch[0];

    // True for the first item, too, which lets the tests below read `last` without asking whether
    // it is null.
    const bool newProgram = !last || last->material != item.material || last->kind != item.kind;
    if (newProgram) {
      Shader* const shader = item.material->GetShader();
      const ShaderVariant variant{
          .geometry = item.kind, .roadBends = roadBends, .softShadows = softShadows, .wet = wet};
      program = shader ? shader->Use(*item.material, variant) : nullptr;
    }
    if (!last || last->state != item.state) {
      gl::State state = item.state;
      // The offset goes into a copy. The item's own state stays as it is, and comparing it with
      // the next one's still works.
      state.depthOffset += depthOffset;
      gl::Apply(state);
    }
    // Uniforms belong to a program, so a new one needs its lights even if they are the same as
    // before.
    if (program && (newProgram || last->lights != item.lights)) SetLights(*program, list.Lights(), item.lights);
    const bool newPlacement = newProgram || last->firstRow != item.firstRow;
    last = &item;

    int indexCount = 0;
    for (const DrawItem& each : batch) indexCount += each.range.indexCount;
    // Comes before the test for a program: a batch that can't be drawn must still be stepped over,
    // or those after it would draw its triangles.
    if (!item.mesh) nextTriangleIndex += indexCount;
    if (!program) continue;

    if (item.mesh) {
      // Features and water level are sent only along with the placement, so items in a row that
      // share their first row must share these as well.
      if (newPlacement) {
        program->Set("placements", list.RowsOf(item));
        program->Set("features", item.features);
        program->Set("waterLevel", item.waterLevel);
      }
      DrawMesh(item);
    } else {
      // The index has already moved past this batch. After one of 300 indices, a batch of 60
      // brings it to 360 and starts at 300.
      triangles.Draw(nextTriangleIndex - indexCount, indexCount);
    }
    ++stats.drawCalls;
    stats.triangles += indexCount / 3;
  }
}

// Makes one picture of their panoramas. Those of all skies together would take long to decode.
void ScenePainter::LoadClouds(std::span<const CloudLayer> clouds) {
  clouds = clouds.first(std::min(clouds.size(), kMostCloudLayers));
  // The same kinds in the same order keep the picture that is there. Colour, density and turn may
  // change freely, as they are uniforms.
  if (clouds.empty() || std::ranges::equal(clouds, kindsOfClouds, {}, &CloudLayer::kind)) return;
  kindsOfClouds.clear();
  std::vector<std::string> files;
  Image size;
  for (const CloudLayer& layer : clouds) {
    kindsOfClouds.push_back(layer.kind);
    const auto& found = Resources().Locate(kPanoramas[static_cast<std::size_t>(layer.kind)], "texture");
    files.push_back(found.empty() ? "" : Files().Read(found[0].path).value_or(""));
    const std::optional<Image> panorama = Image::SizeOfFile(files.back());
    if (!panorama) return Log::ErrorOnce("The clouds of a sky are missing");
    size.width = panorama->width;
    // The panoramas are stacked, so heights add up while the width is that of the last: they must
    // all be equally wide. Three of 2048 by 512 would make 2048 by 1536.
    size.height += panorama->height;
  }
  // Takes the files' contents and the size with it, so it can run after this function has
  // returned.
  const auto decode = [files = std::move(files), size] {
    Image picture = size;
    for (const std::string& file : files) {
      const Image panorama = Image::FromFile(file).value_or(Image());
      picture.pixels.insert(picture.pixels.end(), panorama.pixels.begin(), panorama.pixels.end());
    }
    // A panorama that fails to decode adds no pixels. Filling up with zeros still gives the
    // picture the size that was promised.
    picture.pixels.resize(static_cast<std::size_t>(size.width) * size.height * Image::kChannels);
    return picture;
  };
  sky.SetTexture("_Clouds", Texture::MadeAhead(size.width, size.height, decode, {.repeat = true, .mipmaps = false}));
}

void ScenePainter::DrawSky(const ViewPoint& view, std::span<const CloudLayer> clouds, float densityOfClouds) {
  LoadClouds(clouds);
  clouds = clouds.first(std::min(clouds.size(), kMostCloudLayers));
  const gl::Program* program = sky.GetShader() ? sky.GetShader()->Use(sky, {}) : nullptr;
  if (!program) return;
  // Half the picture's width and height at distance 1, from which the directions to its edges
  // follow. Parallel rays would all meet the same point of the sky, so an orthographic view gets
  // the directions of one 90 degrees high.
  const Vec2 half = view.orthographic ? Vec2{view.Aspect(), 1} : view.HalfSizeAt(1);
  program->Set("toMiddle", view.forward);
  program->Set("toRightEdge", view.right * half.x);
  program->Set("toTopEdge", view.up * half.y);

  std::array<Vec4, kMostCloudLayers> places;
  std::array<Vec4, kMostCloudLayers> colors;
  std::array<Vec4, kMostCloudLayers> shades;
  const float drift = cloudsDrift ? static_cast<float>(Time().GameTime()) * kDriftPerSecond : 0;
  for (std::size_t i = 0; i < clouds.size(); ++i) {
    const CloudLayer& layer = clouds[i];
    places[i] = {layer.turn + drift, layer.height, 0, 0};
    colors[i] = {layer.color.x, layer.color.y, layer.color.z, layer.density * densityOfClouds};
    shades[i] = {layer.shade.x, layer.shade.y, layer.shade.z, 0};
  }
  // The arrays are sent at full length, and this number says how many of their entries count.
  program->Set("cloudLayers", static_cast<int>(clouds.size()));
  program->Set("cloudPlaces", places);
  program->Set("cloudColors", colors);
  program->Set("cloudShades", shades);
  // The sky leaves the depths alone, so it can't hide what is drawn after it.
  gl::Apply({.depthWrite = false, .cullBackFaces = false});
  CoverTarget();
}

void ScenePainter::DrawBare(int vertexCount) {
  // No attributes are supplied, so the vertex shader has to make its positions from the vertex's
  // number.
  glBindVertexArray(noVertices.Id());
  glDrawArrays(GL_TRIANGLES, 0, vertexCount);
  ++stats.drawCalls;
  stats.triangles += vertexCount / 3;
}
