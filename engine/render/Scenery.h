#pragma once

#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/render/ClearPanes.h"
#include "engine/render/Pool.h"
#include "engine/render/Renderer.h"
#include "engine/render/TriangleClusters.h"

struct ModelFile;

// All drawn shapes of a file whose nodes have no parents, as one unfinished mesh for each surface.
OrderedMap<std::string, Mesh> SurfacesOf(const ModelFile& file);

// Whether a part of the scenery looks different in each picture, like water.
enum class Moves { No, Yes };

// Draws a whole district in some dozen calls. It lies in the world as its file has it, wherever its object is, and
// never changes, so its shadows are drawn once and kept.
class Scenery : public Renderer {
 public:
  // Water at this level is the sea.
  void Build(const ModelFile& file, float seaLevel = -kInfinity);
  // One more mesh with its material.
  void Add(Mesh mesh, std::shared_ptr<Material> material, Moves moves = Moves::No);

  // How far the ray gets, `length` at most.
  float Trace(const Ray& ray, float length, ClearPanes panes = ClearPanes::Stop) const;
  // The paint of what the ray comes to, whose alpha tells what that is made of. None if it comes to nothing.
  std::optional<Vec4> PaintAt(const Ray& ray, float length) const;
  // What one sees from the top of the box at these places, of x and z: those of them where that is a lawn.
  struct Lawn {
    Vec3 place;
    Vec4 paint;
    Vec4 lamps;  // see `Mesh::bakedLight`
  };
  std::vector<Lawn> LawnsWithin(const Bounds& box, std::span<const Vec2> places) const;
  // The whole pane that the ray comes to, if that can't be looked through. Empty if the ray meets anything else first,
  // but for the bars of a window.
  Mesh PaneAt(const Ray& ray, float length) const;
  // The bare triangles of all that is hard there.
  Mesh HardPartsWithin(const Bounds& box) const;
  std::span<const Pool> Pools() const { return pools; }
  std::size_t TriangleCount() const;

  Bounds WorldBounds() const override { return bounds; }
  void Submit(DrawList& list) override;
  Scenery* AsScenery() override { return this; }

 private:
  struct Piece {
    Mesh mesh;
    std::vector<TriangleClusters> clusters;  // for each sub-mesh
    Mesh bars;                               // for shadow maps that are too coarse for thin things
    TriangleClusters barClusters;
    Moves moves = Moves::No;
  };

  std::vector<Piece> pieces;  // in the order of the materials
  std::vector<Pool> pools;
  Bounds bounds;
};
