/*
 * Covers the sphere around an eye with square pictures of a cube's cells, and decides in each
 * picture which of them to draw. `Follow` must set the subject before `TilesFor`, which makes
 * tiles for its eye, notes how long each light has stayed the same and returns the tiles to draw
 * now. Each of those goes between `BeginTile` and `FinishTile`. `picker` is refilled for one tile
 * after another. `seen` and `due` point into `tiles`, so after `Forget` they can't be used until
 * `TilesFor` has run again.
 */
#include "engine/render/Panorama.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <numeric>

#include "engine/base/Clock.h"
#include "engine/render/CubeTexture.h"
#include "engine/render/ScenePainter.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kLargestTile = 512;  // pixels
constexpr int kRim = 1;            // of them beyond a cell's corners, or filtering would lack its neighbours there
constexpr std::size_t kMostTiles = 40;

// How finely a cube's side may be divided.
constexpr int kDivisions[] = {2, 3, 4, 6, 8, 12, 16, 24, 32, 48, 64};
constexpr float kLeastSharpness = 0.97f;
// What a tile gets if it has room for that: a picture of a picture is a little soft.
constexpr float kSharpness = 1.16f;

// A tile shows only lights that neither move nor flash: it would be wrong by the next picture. The others are added as
// it is taken.
constexpr int kPicturesOfSteadyLight = 12;
constexpr int kPicturesPerRenewal = 4;

constexpr std::size_t kMostNewTiles = 6;  // in one picture
constexpr float kPicturesAhead = 12;

constexpr int kVersionThatTellsPlaces = 31;  // of samples

// Of a cube's side, to be as sharp as the picture.
float PixelsPerFace(const ViewPoint& view) { return static_cast<float>(view.height) / view.halfHeight; }

// Takes the coarsest division that is sharp enough with the largest tiles. With 1080 rows and a
// half height of 0.5 a side needs 2160 pixels, of which 97% are about 2095: 4 tiles of 510 give
// only 2040, so it takes 6.
int DivisionFor(const ViewPoint& view) {
  for (const int division : kDivisions) {
    if (static_cast<float>(division * (kLargestTile - 2 * kRim)) >= PixelsPerFace(view) * kLeastSharpness) {
      return division;
    }
  }
  return *std::rbegin(kDivisions);
}

// In the same example 2160 * 1.16 / 6 is 417.6, which makes 418 pixels, and 420 with the rim on
// both sides.
int TileSizeFor(const ViewPoint& view) {
  const float pixels = PixelsPerFace(view) * kSharpness / static_cast<float>(DivisionFor(view));
  return std::min(static_cast<int>(std::ceil(pixels)) + 2 * kRim, kLargestTile);
}

// Whether any direction within the cell is in the picture; it may say yes for one just outside a corner.
bool Sees(const ViewPoint& view, const Panorama::Cell& cell) {
  const Vec2 half = view.HalfSizeAt(1);
  const std::array<Vec3, 4> corners = cell.Corners();
  // Normals of the planes through the eye and the picture's four edges, pointing into the picture.
  // A cell is ruled out only if all its corners lie beyond the same edge.
  const std::array<Vec3, 4> inwards{view.forward * half.x + view.right, view.forward * half.x - view.right,
                                    view.forward * half.y + view.up, view.forward * half.y - view.up};
  return std::ranges::none_of(inwards, [&](Vec3 inward) {
    return std::ranges::all_of(corners, [&](Vec3 corner) { return Dot(inward, corner) < 0; });
  });
}

void ForEachSeen(const ViewPoint& view, const auto& visit) {
  const int perSide = DivisionFor(view);
  for (int face = 0; face < CubeTexture::kFaces; ++face) {
    if (!Sees(view, {face, 0, 0, 1})) continue;
    for (int i = 0; i < perSide * perSide; ++i) {
      const Panorama::Cell cell{face, i % perSide, i / perSide, perSide};
      if (Sees(view, cell)) visit(cell);
    }
  }
}

// Which colours are drawn to is part of the bound framebuffer's state, and a new one starts with
// the first alone, so each needs this once after it is bound.
void TakeBothColors() {
  constexpr GLenum kBoth[] = {GL_COLOR_ATTACHMENT0, GL_COLOR_ATTACHMENT1};
  glDrawBuffers(2, kBoth);
}

}  // namespace

std::array<Vec3, 4> Panorama::Cell::Corners() const {
  const auto [forward, up] = CubeTexture::AxesOf(face);
  const Vec3 right = Cross(up, forward);
  const auto corner = [&](int x, int y) {
    // A side reaches from -1 to 1. With 4 cells per side a step is 0.5, and column 1 goes from
    // -0.5 to 0.
    const float step = 2.0f / static_cast<float>(perSide);
    return forward + right * (static_cast<float>(column + x) * step - 1) +
           up * (static_cast<float>(row + y) * step - 1);
  };
  return {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
}

std::array<Panorama::Cell, Panorama::kParts> Panorama::Cell::Parts() const {
  std::array<Cell, kParts> parts;
  for (int i = 0; i < kParts; ++i) {
    parts[i] = {face, column * kPartsAside + i % kPartsAside, row * kPartsAside + i / kPartsAside,
                perSide * kPartsAside};
  }
  return parts;
}

bool Panorama::Cell::IsReachedBy(const LightPicker::Source& light, Vec3 eye) const {
  const float reach = light.place.w;
  const Vec3 toLight = light.place.Xyz() - eye;
  const float distance = Length(toLight);
  // A reach of 0 counts as endless. Returning when the eye is within reach also keeps the ratio
  // below 1 for `asin`, and the distance from being 0.
  if (reach == 0 || distance <= reach) return true;
  const std::array<Vec3, 4> corners = Corners();
  const Vec3 middle = Normalize(corners[0] + corners[2]);
  float narrowest = 1;
  for (const Vec3 corner : corners) narrowest = std::min(narrowest, Dot(Normalize(corner), middle));
  // Compares angles seen from the eye: a light that reaches 5 metres and is 10 away fills 30
  // degrees around its middle. If the cell's corners are 20 degrees from its own middle, it is
  // reached up to 50 degrees off.
  return std::acos(Clamp(Dot(toLight, middle) / distance, -1, 1)) <= std::acos(narrowest) + std::asin(reach / distance);
}

Panorama::Tile::Tile(const Cell& cell, int size, Vec3 eye)
    : cell(cell), framebuffer(gl::Object::Create(gl::Kind::Framebuffer)) {
  const std::array<Vec3, 4> corners = cell.Corners();
  view.position = eye;
  view.forward = Normalize(std::accumulate(corners.begin(), corners.end(), Vec3::Zero));
  view.right = Normalize(Cross(CubeTexture::AxesOf(cell.face).up, view.forward));
  view.up = Cross(view.forward, view.right);
  view.width = view.height = size;
  view.halfHeight = 0;
  for (const Vec3 corner : corners) {
    const float across = std::max(std::abs(Dot(corner, view.right)), std::abs(Dot(corner, view.up)));
    view.halfHeight = std::max(view.halfHeight, across / Dot(corner, view.forward));
  }
  // Widens the view so that the farthest corner lies one rim inside the edge: by 512 / 510 for the
  // largest tile.
  view.halfHeight *= static_cast<float>(size) / static_cast<float>(size - 2 * kRim);

  const gl::KeepTarget keep;
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Id());
  colors = gl::AttachTexture(GL_COLOR_ATTACHMENT0, GL_RGBA8, size, size);
  kept = gl::AttachTexture(GL_COLOR_ATTACHMENT1, GL_RGBA8, size, size);
  TakeBothColors();
  depths = gl::AttachTexture(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, size, size);
}

float Panorama::Tile::PixelWidth() const { return 2.0f / static_cast<float>(cell.perSide * (Size() - 2 * kRim)); }

bool Panorama::Follow(const Subject& next, const ViewPoint& view) {
  const bool isNew = !(next == subject);
  if (isNew) {
    hasLightsToMeet |= next.scenery != subject.scenery;
    subject = next;
    Forget();
  }
  // The exchange has to come first, or a new subject would skip it and the next picture would be
  // compared with an outdated half height.
  return std::exchange(halfHeight, view.halfHeight) == view.halfHeight && !isNew;
}

Panorama::Tile& Panorama::TileOf(const Cell& cell) {
  const auto found =
      std::ranges::find_if(tiles, [&](const auto& tile) { return tile->cell == cell && tile->Size() == tileSize; });
  if (found == tiles.end()) return *tiles.emplace_back(std::make_unique<Tile>(cell, tileSize, subject.eye));
  // Keeps the tiles in order of use: of A, B and C, asking for A leaves B, C, A. The tiles
  // themselves don't move, so pointers to them stay valid.
  std::rotate(found, found + 1, tiles.end());
  return *tiles.back();
}

std::span<Panorama::Tile* const> Panorama::TilesFor(const ViewPoint& view, int shadows,
                                                    std::span<Light* const> lights) {
  turn = view.forward - std::exchange(forward, view.forward);
  tileSize = TileSizeFor(view);
  seen.clear();
  ForEachSeen(view, [&](const Cell& cell) { seen.push_back(&TileOf(cell)); });
  // Those in view have just been moved to the end, so dropping from the front can't take one that
  // `seen` points to. Of 46 tiles with 12 in view, the first 6 go.
  if (tiles.size() > std::max(kMostTiles, seen.size())) {
    tiles.erase(tiles.begin(), tiles.end() - static_cast<int>(std::max(kMostTiles, seen.size())));
  }

  NoteLights(lights);
  PickDue(view, shadows);
  return due;
}

void Panorama::NoteLights(std::span<Light* const> lights) {
  picker.Clear();
  picker.AddLights(lights, Frustum(), LayerMask::Of({subject.scenery->Object().layer}));
  const std::vector<PresentLight> before = std::exchange(present, {});
  // Nothing flashes yet as a scene begins. To wait for its lights would draw each tile twice.
  const std::int64_t sinceWhen = std::exchange(hasLightsToMeet, false) ? 0 : Time().FrameCount();
  for (const LightPicker::Source& source : picker.All()) {
    // A light that has changed is no longer equal to its earlier self, so it isn't found and has
    // to wait again before it counts as steady.
    const auto known = std::ranges::find(before, source, &PresentLight::source);
    present.push_back({source, known != before.end() ? known->since : sinceWhen});
  }
}

void Panorama::FindSteadyLights(const Tile& tile) {
  picker.Clear();
  for (const PresentLight& light : present) {
    const bool isSteady = Time().FrameCount() - light.since >= kPicturesOfSteadyLight;
    if (isSteady && tile.cell.IsReachedBy(light.source, subject.eye)) picker.Add(light.source);
  }
}

void Panorama::PickDue(const ViewPoint& view, int shadows) {
  const std::int64_t now = Time().FrameCount();
  due.clear();
  Tile* oldest = nullptr;
  for (Tile* tile : seen) {
    FindSteadyLights(*tile);
    if (tile->shadows == kNone) due.push_back(tile);
    const bool isRight = tile->shadows == shadows && tile->shown == picker;
    if (!isRight && (!oldest || tile->drawnIn < oldest->drawnIn)) oldest = tile;
  }
  // With 9 tiles not yet drawn, 6 are drawn now and the other 3 in the next picture, if they are
  // still in view.
  isComplete = due.size() <= kMostNewTiles;
  if (!isComplete) due.resize(kMostNewTiles);
  if (due.empty()) {
    if (Tile* const ahead = NextAhead(view)) {
      due.push_back(ahead);
    } else if (oldest && now % kPicturesPerRenewal == 0) {
      due.push_back(oldest);
    }
  }
  // Marks the tiles as drawn before they are, so the caller must draw all that it gets. The lights
  // are sought again because the loop above has left those of another tile in `picker`.
  for (Tile* tile : due) {
    FindSteadyLights(*tile);
    tile->shown = picker;
    tile->shadows = shadows;
    tile->drawnIn = now;
  }
}

Panorama::Tile* Panorama::NextAhead(const ViewPoint& view) {
  ViewPoint ahead = view;
  // If the view doesn't turn, this finds the cells already in view, and those are drawn by now, so
  // there is nothing to do ahead.
  ahead.forward = Normalize(view.forward + turn * kPicturesAhead);
  ahead.right = Normalize(Cross(view.up, ahead.forward));
  ahead.up = Cross(ahead.forward, ahead.right);
  Tile* next = nullptr;
  ForEachSeen(ahead, [&](const Cell& cell) {
    // The visit can't be broken off, so it passes over the rest. That way at most one new tile is
    // made.
    if (next) return;
    Tile& tile = TileOf(cell);
    if (tile.shadows == kNone) next = &tile;
  });
  return next;
}

gl::Target Panorama::BeginTile(const Tile& tile) {
  if (subject.samples == 0) return {tile.framebuffer.Id(), tile.Size(), tile.Size()};
  // All tiles share one multisampled target of the largest size and use its lower left part. It is
  // made anew only when the number of samples changes.
  if (easel.samples != subject.samples) {
    easel.samples = subject.samples;
    easel.framebuffer = gl::Object::Create(gl::Kind::Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, easel.framebuffer.Id());
    easel.color = gl::AttachRenderbuffer(GL_COLOR_ATTACHMENT0, GL_RGBA8, kLargestTile, kLargestTile, easel.samples);
    easel.kept = gl::AttachRenderbuffer(GL_COLOR_ATTACHMENT1, GL_RGBA8, kLargestTile, kLargestTile, easel.samples);
    TakeBothColors();
    easel.depth = gl::AttachRenderbuffer(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, kLargestTile, kLargestTile,
                                         easel.samples);
    if (epoxy_gl_version() >= kVersionThatTellsPlaces) glGetMultisamplefv(GL_SAMPLE_POSITION, 0, &easel.first.x);
  }
  return {easel.framebuffer.Id(), tile.Size(), tile.Size()};
}

void Panorama::FinishTile(const Tile& tile) {
  if (subject.samples == 0) return;
  const int size = tile.Size();
  gl::BindTarget({tile.framebuffer.Id(), size, size});
  glBindFramebuffer(GL_READ_FRAMEBUFFER, easel.framebuffer.Id());
  // A blit writes what it reads to all enabled colours, so each of the two needs its own, with the
  // other switched off. Depth goes along with the first, and allows only `GL_NEAREST`.
  const auto bring = [size](GLenum from, std::array<GLenum, 2> to, GLbitfield parts) {
    glReadBuffer(from);
    glDrawBuffers(2, to.data());
    glBlitFramebuffer(0, 0, size, size, 0, 0, size, size, parts, GL_NEAREST);
  };
  bring(GL_COLOR_ATTACHMENT0, {GL_COLOR_ATTACHMENT0, GL_NONE}, GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  bring(GL_COLOR_ATTACHMENT1, {GL_NONE, GL_COLOR_ATTACHMENT1}, GL_COLOR_BUFFER_BIT);
}

// A box is hidden only if each tile in view hides it. Without the test for none, an empty list
// would hide everything.
bool Panorama::Hides(const Bounds& box) const {
  return !seen.empty() && std::ranges::all_of(seen, [&](const Tile* tile) { return tile->sieve.Hides(box); });
}
