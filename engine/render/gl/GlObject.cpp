/*
 * Makes and deletes OpenGL objects by their kind. Names are told apart only within a kind, so
 * `kind` has to travel with `id` for the destructor to pick the matching call.
 */
#include "engine/render/gl/GlObject.h"

#include <epoxy/gl.h>

#include <SDL_video.h>

namespace gl {

Object Object::Create(Kind kind) {
  Object object;
  object.kind = kind;
  switch (kind) {
    case Kind::Buffer: glGenBuffers(1, &object.id); break;
    case Kind::VertexArray: glGenVertexArrays(1, &object.id); break;
    case Kind::Texture: glGenTextures(1, &object.id); break;
    case Kind::Renderbuffer: glGenRenderbuffers(1, &object.id); break;
    case Kind::Framebuffer: glGenFramebuffers(1, &object.id); break;
    case Kind::Program: object.id = glCreateProgram(); break;
  }
  return object;
}

Object::~Object() {
  // An id of 0 means empty or moved from. Without a current context there is nothing to call
  // OpenGL on.
  if (id == 0 || !SDL_GL_GetCurrentContext()) return;
  switch (kind) {
    case Kind::Buffer: glDeleteBuffers(1, &id); break;
    case Kind::VertexArray: glDeleteVertexArrays(1, &id); break;
    case Kind::Texture: glDeleteTextures(1, &id); break;
    case Kind::Renderbuffer: glDeleteRenderbuffers(1, &id); break;
    case Kind::Framebuffer: glDeleteFramebuffers(1, &id); break;
    case Kind::Program: glDeleteProgram(id); break;
  }
}

}  // namespace gl
