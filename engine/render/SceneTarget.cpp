/*
 * Gives a scene a place to be drawn in, with its own multisampled framebuffer if samples are asked
 * for. With `samples` at 0 there is no such framebuffer, and drawing goes straight to `picture`.
 * Otherwise `Picture` and `Depths` copy the samples over at each call, so later drawing shows up
 * there after the next call.
 */
#include "engine/render/SceneTarget.h"

#include <epoxy/gl.h>

SceneTarget::SceneTarget(int width, int height, int samples)
    : samples(samples), picture(width, height, DepthBuffer::Readable) {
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
  Resolve(GL_COLOR_BUFFER_BIT);
  return picture;
}

std::shared_ptr<Texture> SceneTarget::Depths() {
  Resolve(GL_DEPTH_BUFFER_BIT);
  return picture.Depths();
}

void SceneTarget::Resolve(unsigned buffers) {
  if (!framebuffer) return;
  // Binds the picture for drawing, so to draw on afterwards one must bind `AsTarget` again.
  picture.BindAsTarget();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer.Id());
  const int width = picture.Width();
  const int height = picture.Height();
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, buffers, GL_NEAREST);
}
