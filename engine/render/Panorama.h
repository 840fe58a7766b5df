#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/LightPicker.h"
#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/ShadeReach.h"
#include "engine/render/SunShadows.h"
#include "engine/render/TriangleSieve.h"
#include "engine/render/gl/State.h"

class Light;
class ScenePainter;
class Scenery;

// The scenery and the sky as they look from one place, kept as small square pictures that cover a sphere around the
// eye. To a processor the scenery's triangles are by far the dearest part of a view, and a player who stands still sees
// the same ones again and again, only turned. So each tile is drawn when it first comes into view, and taken from then
// on.
class Panorama {
 public:
  static constexpr int kNone = -1;
  static constexpr int kPartsAside = 4;
  static constexpr int kParts = kPartsAside * kPartsAside;  // of a cell

  // All that the tiles depend on. Any change makes them worthless.
  struct Subject {
    Vec3 eye;
    Ref<Scenery> scenery;
    Atmosphere atmosphere;
    Fog fog;
    int samples = 0;  // for each pixel, as in a `SceneTarget`

    bool operator==(const Subject&) const = default;
  };

  // The sphere is divided like the faces of a cube, each into `perSide` times `perSide` cells.
  struct Cell {
    int face = 0;
    int column = 0;
    int row = 0;
    int perSide = 0;

    bool operator==(const Cell&) const = default;
    // Directions from the eye to its corners, anticlockwise from the bottom left.
    std::array<Vec3, 4> Corners() const;
    std::array<Cell, kParts> Parts() const;
    bool IsReachedBy(const LightPicker::Source& light, Vec3 eye) const;
  };

  class Tile {
   public:
    Tile(const Cell& cell, int size, Vec3 eye);

    const ViewPoint& View() const { return view; }
    const LightPicker& Lights() const { return shown; }
    int Size() const { return view.width; }  // in pixels
    // Of what is seen a metre away. The same for all tiles of a picture, or what depends on it would break off between
    // two.
    float PixelWidth() const;

    // Whoever draws it sets these.
    TriangleSieve sieve;  // as the picture has left it: it knows what is hidden
    ViewPoint drawnAs;    // the view, with the planes that the depths belong to

   private:
    friend class Panorama;

    Cell cell;
    ViewPoint view;
    gl::Object framebuffer;
    gl::Object colors;
    gl::Object kept;
    gl::Object depths;
    LightPicker shown;
    int shadows = kNone;  // the version of those that it shows
    std::int64_t drawnIn = 0;
  };

  // Says whether tiles pay: not for an eye that moves or zooms.
  bool Follow(const Subject& next, const ViewPoint& view);
  void Forget() { tiles.clear(); }

  // Finds the tiles that a picture needs. Gives those to draw now: new ones, or else one whose shadows or lights are no
  // longer right, or that the view is turning to.
  std::span<Tile* const> TilesFor(const ViewPoint& view, int shadows, std::span<Light* const> lights);
  // Whether the picture can be taken from its tiles once those are drawn. A view that lacks many gets them over several
  // pictures, or there would be a hitch whenever the scope comes up.
  bool IsComplete() const { return isComplete; }
  // What to draw a tile into; it has depths. `FinishTile` then brings the picture into the tile.
  gl::Target BeginTile(const Tile& tile);
  void FinishTile(const Tile& tile);

  bool Hides(const Bounds& box) const;
  // Fills the bound target with the colours and depths of the tiles that were last asked for. The view has the planes
  // that the depths are for.
  void Draw(ScenePainter& painter, const ViewPoint& view, const gl::Target& target, const SunShadows& shadows);

 private:
  struct PresentLight {
    LightPicker::Source source;
    std::int64_t since = 0;  // the picture from which on it has been like this
  };

  Tile& TileOf(const Cell& cell);
  void PickDue(const ViewPoint& view, int shadows);
  // One that isn't drawn yet and will soon be seen, if the view turns on as it does.
  Tile* NextAhead(const ViewPoint& view);
  void NoteLights(std::span<Light* const> lights);
  // Both fill `picker`: with those that a tile should show, or with those that reach into a part of it and that it
  // doesn't.
  void FindSteadyLights(const Tile& tile);
  void FindOtherLights(const Tile& tile, const Cell& part);
  void Rehearse(ScenePainter& painter);
  // Fills `plain` and `lit`. Says whether any light is missing.
  bool SortByLight();
  // Copies the picture before, with the shadows of what stands.
  void DrawKept(ScenePainter& painter, const ViewPoint& view, const gl::Target& target, const SunShadows& shadows);
  // Wherever the shadows of those things may fall.
  void DrawShaded(ScenePainter& painter, ViewPoint view, const gl::Target& target, const SunShadows& shadows,
                  SunShadows::Things whose);
  // Lit by those in `picker`.
  void Draw(const Tile& tile, const Cell& part, int pass, ScenePainter& painter);

  Subject subject;
  float halfHeight = 0;
  int tileSize = 0;
  Vec3 forward;
  Vec3 turn;                                 // of `forward` since the picture before
  std::vector<std::unique_ptr<Tile>> tiles;  // the one used last is last
  std::vector<Tile*> seen;
  std::vector<Tile*> due;
  std::vector<std::pair<const Tile*, Cell>> plain;  // what is seen and shows all lights
  std::vector<std::pair<const Tile*, Cell>> lit;    // and what others reach
  std::vector<PresentLight> present;
  bool hasLightsToMeet = false;  // those of a new scene
  LightPicker picker;
  bool isComplete = false;
  bool isRehearsed = false;
  Material material{"Panorama"};

  ShadeReach reach;

  // The picture before, without the shadows of things, and with those of standing ones.
  struct {
    ViewPoint view;
    std::int64_t newest = kNone;  // when its last tile was drawn
    bool isKept = false;
    RenderTexture picture{1, 1, DepthBuffer::Yes};
    int standingVersion = 0;
    RenderTexture shaded{1, 1, DepthBuffer::Yes};
  } still;

  // With several samples for each pixel.
  struct {
    gl::Object framebuffer;
    gl::Object color;
    gl::Object kept;
    gl::Object depth;
    int samples = 0;
    Vec2 first{0.5f, 0.5f};  // of them within a pixel: the one whose depth is kept
  } easel;
};
