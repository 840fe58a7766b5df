#include "engine/render/SceneTarget.h"

#include <epoxy/gl.h>

SceneTarget::SceneTarget(int width, int height, int samples)
    : samples(samples), picture(width, height, samples > 0 ? DepthBuffer::No : DepthBuffer::Yes) {
  if (samples == 0) return;
  framebuffer = gl::Object::Create(gl::Kind::Framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Id());
  color = gl::AttachRenderbuffer(GL_COLOR_ATTACHMENT0, GL_RGBA8, width, height, samples);
  depth = gl::AttachRenderbuffer(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, width, height, samples);
}

bool SceneTarget::Is(int width, int height, int wantedSamples) const {
  return picture.Width() == width && picture.Height() == height && samples == wantedSamples;
}

gl::Target SceneTarget::AsTarget() {
  return framebuffer ? gl::Target{framebuffer.Id(), picture.Width(), picture.Height()} : picture.AsTarget();
}

RenderTexture& SceneTarget::Picture() {
  if (!framebuffer) return picture;
  picture.BindAsTarget();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer.Id());
  const int width = picture.Width();
  const int height = picture.Height();
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  return picture;
}
