/*
 * Sends drawing states, targets and attachments straight to the OpenGL context, which is the state
 * that these functions share; nothing is compared with what was set before. A target is bound
 * first, then cleared, then drawn into. Binding switches the stencil test off and clearing depths
 * switches depth writes on, so Apply has to come after both.
 */
#include "engine/render/gl/State.h"

#include <epoxy/gl.h>

namespace gl {
namespace {

void Switch(GLenum capability, bool on) {
  if (on) {
    glEnable(capability);
  } else {
    glDisable(capability);
  }
}

void ApplyBlend(Blend blend) {
  Switch(GL_BLEND, blend != Blend::Off);
  switch (blend) {
    case Blend::Off: break;
    // Colour is weighted by the source's alpha, but alpha itself by one, so that coverage adds up:
    // 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75, where a weight of alpha would give 0.5.
    case Blend::Alpha: glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
    case Blend::Premultiplied: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
    case Blend::Additive: glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE); break;
    case Blend::Multiply: glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE); break;
    case Blend::Keep: glBlendFunc(GL_ZERO, GL_ONE); break;
  }
}

void ApplyMarks(Marks marks) {
  Switch(GL_STENCIL_TEST, marks != Marks::Off);
  if (marks == Marks::Off) return;
  const bool reads = marks == Marks::SparePeople;
  // The mask of 1 compares the lowest bit alone. SparePeople draws where it is 0 and changes
  // nothing; SetPerson writes 1 and Clear writes 0, but only where the depth test passes too.
  glStencilFunc(reads ? GL_EQUAL : GL_ALWAYS, marks == Marks::SetPerson ? 1 : 0, 1);
  glStencilOp(GL_KEEP, GL_KEEP, reads ? GL_KEEP : GL_REPLACE);
}

}  // namespace

void Apply(const State& state) {
  ApplyBlend(state.blend);
  Switch(GL_DEPTH_TEST, state.depthTest);
  glDepthFunc(GL_LEQUAL);
  glDepthMask(state.depthWrite);
  Switch(GL_CULL_FACE, state.cullBackFaces);
  glFrontFace(state.mirrored ? GL_CCW : GL_CW);
  Switch(GL_POLYGON_OFFSET_FILL, state.depthOffset != 0);
  glPolygonOffset(state.depthOffset, state.depthOffset * 2);
  ApplyMarks(state.marks);
}

void ClearColor(Color color) {
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void ClearDepth() {
  // glClear leaves depths alone while the depth mask is off, as a State without depthWrite leaves
  // it.
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void BindTarget(const Target& target) {
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
  glViewport(0, 0, target.width, target.height);
  Switch(GL_SCISSOR_TEST, target.margin > 0);
  // A width of 100 with a margin of 10 leaves columns 10 to 89 open, for glClear as well. The
  // viewport still spans all 100, so the picture isn't squeezed.
  glScissor(target.margin, 0, target.width - 2 * target.margin, target.height);
  glDisable(GL_STENCIL_TEST);
}

void SetSampling(unsigned textureType, Sampling sampling) {
  const GLint wrap = sampling.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(textureType, GL_TEXTURE_MIN_FILTER, sampling.mipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  glTexParameteri(textureType, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(textureType, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(textureType, GL_TEXTURE_WRAP_T, wrap);
}

Object AttachRenderbuffer(unsigned attachment, unsigned format, int width, int height, int samples) {
  Object buffer = Object::Create(Kind::Renderbuffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer.Id());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer.Id());
  return buffer;
}

Object AttachTexture(unsigned attachment, unsigned format, int width, int height) {
  Object texture = Object::Create(Kind::Texture);
  glBindTexture(GL_TEXTURE_2D, texture.Id());
  glTexStorage2D(GL_TEXTURE_2D, 1, format, width, height);
  SetSampling(GL_TEXTURE_2D);
  // Replaces the linear filters just set: OpenGL ES counts a depth texture with linear filters and
  // no comparison as incomplete.
  if (attachment == GL_DEPTH_STENCIL_ATTACHMENT) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
  }
  glFramebufferTexture2D(GL_FRAMEBUFFER, attachment, GL_TEXTURE_2D, texture.Id(), 0);
  return texture;
}

KeepTarget::KeepTarget() { glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &framebuffer); }

KeepTarget::~KeepTarget() { glBindFramebuffer(GL_FRAMEBUFFER, framebuffer); }

}  // namespace gl
