/*
 * Keeps a vertex array together with its vertex and index buffers. The vertex array remembers the
 * attributes with their buffer, and which index buffer is bound, but not what is bound to
 * `GL_ARRAY_BUFFER`. That is why `SetVertices` binds its buffer itself, while `SetIndices` and the
 * drawing methods bind the array.
 */
#include "engine/render/gl/Geometry.h"

#include <epoxy/gl.h>

namespace gl {
namespace {

// `Byte` and `UnitByte` share a type; what tells them apart is the `normalized` flag that the
// constructor passes.
GLenum TypeOf(Number number) {
  switch (number) {
    case Number::Byte:
    case Number::UnitByte: return GL_UNSIGNED_BYTE;
    case Number::SignedUnitByte: return GL_BYTE;
    case Number::UnitShort: return GL_UNSIGNED_SHORT;
    case Number::Float: break;
  }
  return GL_FLOAT;
}

void Fill(GLenum target, std::span<const std::byte> bytes, Usage usage) {
  glBufferData(target, static_cast<GLsizeiptr>(bytes.size()), bytes.data(),
               usage == Usage::Static ? GL_STATIC_DRAW : GL_DYNAMIC_DRAW);
}

}  // namespace

Geometry::Geometry(std::span<const Attribute> layout, std::size_t vertexSize, Usage usage)
    : array(Object::Create(Kind::VertexArray)),
      vertexBuffer(Object::Create(Kind::Buffer)),
      indexBuffer(Object::Create(Kind::Buffer)),
      usage(usage) {
  Bind();
  // Must come before the attributes: `glVertexAttribPointer` takes the buffer that is bound at
  // that moment.
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer.Id());
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.Id());
  for (const Attribute& attribute : layout) {
    const bool normalized = attribute.number != Number::Float && attribute.number != Number::Byte;
    glEnableVertexAttribArray(attribute.location);
    glVertexAttribPointer(attribute.location, attribute.count, TypeOf(attribute.number), normalized,
                          static_cast<GLsizei>(vertexSize), reinterpret_cast<const void*>(attribute.offset));
  }
}

void Geometry::SetVertices(std::span<const std::byte> vertices) {
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer.Id());
  Fill(GL_ARRAY_BUFFER, vertices, usage);
}

void Geometry::SetIndices(std::span<const std::uint32_t> indices) {
  // Without this the indices would go into the index buffer of whichever vertex array was bound
  // last.
  Bind();
  Fill(GL_ELEMENT_ARRAY_BUFFER, std::as_bytes(indices), usage);
}

void Geometry::Bind() const { glBindVertexArray(array.Id()); }

void Geometry::Draw(int firstIndex, int indexCount) const {
  Bind();
  // With an index buffer bound, the pointer is an offset in bytes: index 6 starts at byte 24.
  const auto* start = reinterpret_cast<const void*>(firstIndex * sizeof(std::uint32_t));
  glDrawElements(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT, start);
}

void Geometry::DrawWith(const Object& otherIndices, int firstIndex, int indexCount) const {
  Bind();
  // This changes the vertex array's own state, and `Draw` binds the same array again, so the other
  // buffer stays in effect for the call. Afterwards its own must be put back, or later draws and
  // `SetIndices` would use the other one.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, otherIndices.Id());
  Draw(firstIndex, indexCount);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.Id());
}

}  // namespace gl
