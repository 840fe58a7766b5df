/*
 * Keeps a colour texture, and depths if asked, behind one framebuffer. Nothing is made on the card
 * until the texture is first bound, drawn into or copied: those paths go through `Allocate`, and a
 * framebuffer that exists is the sign that it has run. A change of size drops the objects, so the
 * next use builds them anew. Reading back turns the rows over, since GL counts them from the
 * bottom.
 */
#include "engine/render/RenderTexture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>

#include "engine/render/Shader.h"

namespace {

// Attached to the bound framebuffer.
class DepthTexture : public Texture {
 public:
  DepthTexture(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    texture = gl::AttachTexture(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, width, height);
  }

  bool IsBottomUp() const override { return true; }
  void Bind(int unit) override {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, texture.Id());
  }
};

}  // namespace

std::shared_ptr<RenderTexture> RenderTexture::Load(const std::string&) {
  return std::make_shared<RenderTexture>(kDefaultSize, kDefaultSize);
}

RenderTexture::RenderTexture(int width, int height, DepthBuffer depthBuffer, Copies copies, FirstColor firstColor)
    : depthBuffer(depthBuffer), copies(copies), firstColor(firstColor) {
  Resize(width, height);
}

void RenderTexture::Resize(int newWidth, int newHeight) {
  newWidth = std::max(newWidth, 1);
  newHeight = std::max(newHeight, 1);
  if (newWidth == width && newHeight == height) return;
  width = newWidth;
  height = newHeight;
  // `Allocate` looks at the framebuffer alone, so emptying it is what brings new storage. Whoever
  // still holds `Depths()` keeps the old depth texture alive.
  framebuffer = {};
  texture = {};
  depth = {};
  depths = {};
}

void RenderTexture::Allocate() {
  if (framebuffer) return;
  // Shaders may be set up already when a texture is first used, so the unit's binding is put back
  // below.
  GLint boundTexture = 0;
  glGetIntegerv(GL_TEXTURE_BINDING_2D, &boundTexture);
  texture = gl::Object::Create(gl::Kind::Texture);
  glBindTexture(GL_TEXTURE_2D, texture.Id());
  // As many levels as halving the longer side to one pixel takes: 1024 gives 11, from 1024 down to
  // 1.
  const int levels = copies == Copies::Yes ? std::bit_width(static_cast<unsigned>(std::max(width, height))) : 1;
  if (firstColor == FirstColor::Red) {
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
  } else {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  }
  gl::SetSampling(GL_TEXTURE_2D, {.mipmaps = levels > 1});

  const gl::KeepTarget keep;
  framebuffer = gl::Object::Create(gl::Kind::Framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Id());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Id(), 0);
  if (depthBuffer == DepthBuffer::Yes) {
    depth = gl::AttachRenderbuffer(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, width, height);
  } else if (depthBuffer == DepthBuffer::Readable) {
    // It attaches itself to whatever framebuffer is bound, so this must come after the new one is
    // bound.
    depths = std::make_shared<DepthTexture>(width, height);
  }
  glBindTexture(GL_TEXTURE_2D, boundTexture);

  // A window may show it, from inside a clipped list, before any camera has drawn it.
  const bool clipping = glIsEnabled(GL_SCISSOR_TEST);
  // A scissor rectangle would limit the clear to its inside and leave the other pixels undefined.
  glDisable(GL_SCISSOR_TEST);
  gl::ClearColor({0, 0, 0, 0});
  if (clipping) glEnable(GL_SCISSOR_TEST);
}

gl::Target RenderTexture::AsTarget() {
  Allocate();
  return {framebuffer.Id(), width, height};
}

void RenderTexture::BindAsTarget() { gl::BindTarget(AsTarget()); }

void RenderTexture::Bind(int unit) {
  Allocate();
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, texture.Id());
}

void RenderTexture::MakeCopies() {
  Bind(Shader::kPictureUnit);
  glGenerateMipmap(GL_TEXTURE_2D);
}

Image RenderTexture::ToImage() {
  if (!framebuffer) return Image::Filled(width, height, {0, 0, 0, 0});
  constexpr int kOpaque = 255;
  Image picture = ReadPixels(AsTarget());
  for (std::size_t start = 0; start < picture.pixels.size(); start += Image::kChannels) {
    std::uint8_t* pixel = &picture.pixels[start];
    const int alpha = pixel[3];
    if (alpha == 0 || alpha == kOpaque) continue;
    // Undoes the premultiplying: 64 at alpha 128 becomes 127. Glow can be brighter than its alpha,
    // as 200 at alpha 100, which would give 510, hence the limit.
    for (int channel = 0; channel < 3; ++channel) pixel[channel] = std::min(pixel[channel] * kOpaque / alpha, kOpaque);
  }
  return picture;
}

Image ReadPixels(const gl::Target& target) {
  const std::size_t rowSize = static_cast<std::size_t>(target.width) * Image::kChannels;
  Image picture{target.width, target.height, std::vector<std::uint8_t>(rowSize * target.height)};
  const gl::KeepTarget keep;
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
  glReadPixels(0, 0, target.width, target.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  // Half the rows are enough, as each swap settles two. Of five rows the middle one stays.
  for (int row = 0; row < target.height / 2; ++row) {
    std::uint8_t* upper = &picture.pixels[row * rowSize];
    std::swap_ranges(upper, upper + rowSize, &picture.pixels[(target.height - 1 - row) * rowSize]);
  }
  return picture;
}
