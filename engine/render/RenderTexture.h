#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"
#include "engine/render/gl/State.h"

// A readable one can be a shader's texture, too.
enum class DepthBuffer { No, Yes, Readable };
// Whether there are also smaller and smaller copies, for shaders that want it blurred.
enum class Copies { No, Yes };
// The colour that comes first in memory. A screen has blue there, and a processor copies fastest between equals.
enum class FirstColor { Red, Blue };

// A texture that cameras and image effects draw into. Transparent until they do; its bottom row comes first.
class RenderTexture : public Texture {
 public:
  // Any name gives a texture of `kDefaultSize`, and `Resources()` gives the same one to all who ask for that name:
  // "RenderTexture/RoleShow". Whoever shows it sets the size that it needs.
  static std::shared_ptr<RenderTexture> Load(const std::string& name);
  static constexpr int kDefaultSize = 1024;

  RenderTexture(int width, int height, DepthBuffer depthBuffer = DepthBuffer::No, Copies copies = Copies::No,
                FirstColor firstColor = FirstColor::Red);

  // Forgets the picture if the size changes.
  void Resize(int newWidth, int newHeight);
  bool HasPicture() const { return static_cast<bool>(framebuffer); }

  // Makes it the target of drawing, and the viewport its whole size. A depth buffer comes with a stencil buffer.
  void BindAsTarget();
  gl::Target AsTarget();

  bool IsBottomUp() const override { return true; }
  // Once it is drawn.
  void MakeCopies();
  // How far off what has been drawn is, from 0 at the near plane to 1 at the far one, and even in between by the
  // reciprocal of the distance. None unless its depth buffer is readable.
  std::shared_ptr<Texture> Depths() const { return depths; }
  // Transparent if nothing was ever drawn into it, so also without a display.
  Image ToImage() override;
  void Bind(int unit) override;

 private:
  void Allocate();

  DepthBuffer depthBuffer;
  Copies copies;
  FirstColor firstColor;
  gl::Object depth;
  std::shared_ptr<Texture> depths;  // in its stead, if it is readable
  gl::Object framebuffer;
};

// Reads a target back, as it is: premultiplied.
Image ReadPixels(const gl::Target& target);
