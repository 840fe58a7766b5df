#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include "engine/render/gl/GlObject.h"

namespace gl {

// `UnitByte` and `UnitShort` reach the shader as 0 to 1, `SignedUnitByte` as -1 to 1, `Byte` as 0 to 255.
enum class Number { Float, Byte, UnitByte, SignedUnitByte, UnitShort };

struct Attribute {
  int location = 0;
  int count = 0;
  Number number = Number::Float;
  std::size_t offset = 0;
};

enum class Usage { Static, Changing };

// Interleaved vertices and 32-bit indices of triangles on the graphics card.
class Geometry {
 public:
  Geometry(std::span<const Attribute> layout, std::size_t vertexSize, Usage usage);

  // Each replaces the whole content: `SetVertices(std::as_bytes(std::span(vertices)))`.
  void SetVertices(std::span<const std::byte> vertices);
  void SetIndices(std::span<const std::uint32_t> indices);

  void Bind() const;
  // Binds, and draws with the program in use.
  void Draw(int firstIndex, int indexCount) const;
  // The same with the indices in another buffer.
  void DrawWith(const Object& otherIndices, int firstIndex, int indexCount) const;

 private:
  Object array;
  Object vertexBuffer;
  Object indexBuffer;
  Usage usage;
};

}  // namespace gl
