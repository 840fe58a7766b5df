#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Math.h"

class Material;

struct TriangleVertex {
  Vec3 position;        // in the world
  Vec2 uv;              // (0, 0) is the picture's top left corner
  Color color;          // as it looks on the screen; straight alpha
  Vec3 right{1, 0, 0};  // which way the picture's right points, for shaders that light what it shows
};

// Triangles that are made anew for each picture. The memory is used again.
class TriangleList {
 public:
  struct Run {
    const Material* material = nullptr;
    int firstIndex = 0;
    int indexCount = 0;
  };

  // What is added from now on is drawn with this material, which must live until the picture is done.
  void Use(const Material& material);
  // The corners in their order around it.
  void AddQuad(const std::array<TriangleVertex, 4>& corners);
  // Likewise any number of corners, if no line between two of them leaves the shape.
  void AddFan(std::span<const TriangleVertex> corners);
  // The indices count from the first of these vertices.
  void Add(std::span<const TriangleVertex> newVertices, std::span<const std::uint32_t> newIndices);
  // Pairs of vertices, left and right, along a ribbon.
  void AddStrip(std::span<const TriangleVertex> pairs);

  void Clear();
  const std::vector<TriangleVertex>& Vertices() const { return vertices; }
  const std::vector<std::uint32_t>& Indices() const { return indices; }
  const std::vector<Run>& Runs() const { return runs; }

 private:
  void AddIndex(std::size_t index);

  std::vector<TriangleVertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Run> runs;
};
