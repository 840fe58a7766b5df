#pragma once

#include <utility>

// The thin layer over OpenGL ES. All of it needs the display's context; only sources of the engine that draw include
// <epoxy/gl.h>.
namespace gl {

enum class Kind { Buffer, VertexArray, Texture, Renderbuffer, Framebuffer, Program };

// Owns one object of the context. Empty until `Create`; safe to destroy after the context has gone.
class Object {
 public:
  Object() = default;
  static Object Create(Kind kind);

  Object(Object&& other) noexcept : kind(other.kind), id(std::exchange(other.id, 0)) {}
  Object& operator=(Object&& other) noexcept {
    std::swap(kind, other.kind);
    std::swap(id, other.id);
    return *this;
  }
  ~Object();

  unsigned Id() const { return id; }
  explicit operator bool() const { return id != 0; }

 private:
  Kind kind = Kind::Buffer;
  unsigned id = 0;
};

}  // namespace gl
