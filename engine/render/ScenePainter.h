#pragma once

#include <span>
#include <vector>

#include "engine/render/DrawList.h"
#include "engine/render/Material.h"
#include "engine/render/ViewUniforms.h"
#include "engine/render/gl/Geometry.h"

struct RenderStats;

// A bent one has programs of its own: all else would pay at each corner for finding the way.
enum class Road { IsStraight, Bends };

// Turns draw lists into calls to the graphics card, onto the bound target.
class ScenePainter {
 public:
  explicit ScenePainter(RenderStats& stats);

  bool softShadows = true;
  bool wet = false;
  bool cloudsDrift = true;
  bool feedsThreads = false;  // of a software renderer

  // Holds for all that is drawn until it is set again.
  void SetView(const ViewUniforms& uniforms, Road road = Road::IsStraight);
  // Before the items of a list that was sifted are drawn.
  void SetSiftedIndices(std::span<const std::uint32_t> indices);
  // Items of a sorted list. `depthOffset` pushes them all away from the eye.
  void Draw(const DrawList& list, std::span<const DrawItem> items, float depthOffset = 0);
  // Decodes them on another thread. The earlier before a sky is drawn with them, the less that has to wait.
  void LoadClouds(std::span<const CloudLayer> clouds);
  // Fills what nothing solid has been drawn on.
  void DrawSky(const ViewPoint& view, std::span<const CloudLayer> clouds, float densityOfClouds = 1);
  // With the program in use, which makes its own vertices.
  void DrawBare(int vertexCount);
  static void SetLights(const gl::Program& program, const LightPicker* picker, const LightSet& lights);
  void CoverTarget() { DrawBare(3); }

 private:
  void UploadTriangles(const DrawList& list, std::span<const DrawItem> items);
  void DrawMesh(const DrawItem& item) const;

  RenderStats& stats;
  bool roadBends = false;
  gl::Object viewBuffer;
  gl::Object noVertices;
  gl::Object siftedIndices;
  gl::Geometry triangles;
  Material sky{"Sky"};
  std::vector<CloudLayer::Kind> kindsOfClouds;  // in the sky's picture, the topmost first
  std::vector<std::uint32_t> sortedIndices;
};
