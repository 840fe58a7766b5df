#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/render/RenderTexture.h"
#include "engine/render/gl/Geometry.h"
#include "engine/render/gl/Program.h"
#include "engine/ui/paint/DrawList.h"
#include "engine/ui/paint/Painter.h"

namespace ui {

class Stage;

// Draws the windows over the screen. Their triangles stay on the graphics card until something changes.
class Canvas {
 public:
  // Needs a display, and the screen as the target.
  void Draw(Stage& stage);

  int DrawCalls() const { return static_cast<int>(painter.List().Batches().size()); }
  // How often the triangles have been made anew.
  int Repaints() const { return repaints; }

 private:
  static constexpr size_t kProgramCount = static_cast<size_t>(Pigment::Object);

  void Upload();
  void Use(Pigment pigment);
  void DrawFadedObject(const DrawList::Batch& batch);
  void DrawObject(const DrawList::Batch& batch) const;

  Painter painter;
  Vec2 screenSize;
  int repaints = 0;
  std::optional<gl::Geometry> geometry;
  RenderTexture faded{1, 1};
  std::optional<gl::Geometry> fadedCover;
  std::array<std::optional<gl::Program>, kProgramCount> programs;
  std::vector<Vertex> vertices;
  std::vector<uint32_t> indices;
};

}  // namespace ui
