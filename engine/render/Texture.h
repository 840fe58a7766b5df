#pragma once

#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Shapes.h"
#include "engine/render/Image.h"
#include "engine/render/InkHull.h"
#include "engine/render/gl/GlObject.h"

struct TextureOptions {
  bool repeat = false;
  bool mipmaps = true;
};

// A picture that shaders read; (0, 0) is its top left corner. It goes to the graphics card when it is first bound,
// premultiplied by its alpha, so that edges stay clean when it is filtered: SHADERS READ PREMULTIPLIED COLOURS.
class Texture : public Asset {
 public:
  // A "texture" or "picture" of the resource table, or a file of the packed folder ("art/ui/icons/png/eye.png").
  // The pixels are decoded when they are first needed.
  static std::shared_ptr<Texture> Load(const std::string& path);
  static std::shared_ptr<Texture> FromImage(Image image, TextureOptions options = {});
  // Its pixels are made on another thread from now on, and let go when it is first drawn: it is good for nothing else.
  static std::shared_ptr<Texture> MadeAhead(int width, int height, std::function<Image()> make, TextureOptions options);

  // Decodes its file on another thread from now on: a large one that is sure to be drawn would hold up the picture.
  void DecodeAhead();

  int Width() const { return width; }
  int Height() const { return height; }
  // Whether v = 0 is the bottom row, as in render textures. Materials allow for it by themselves.
  virtual bool IsBottomUp() const { return false; }

  // Replaces a part, (x, y) being its top left corner: for atlases that fill up. Needs no context.
  void Write(int x, int y, const Image& part);
  virtual Image ToImage();

  // Of a large picture that is mostly clear, once it has been bound: the parts that are not, in shares of its size.
  // Empty for any other.
  std::span<const Rect> InkedParts() const { return inkedParts; }

  // Goes on beyond its edges, as the texture of a surface does. Say so before it is first drawn.
  void Repeat() { options.repeat = true; }

  // Once it has been bound, `Hull` goes around that ink alone. Say so before it is first drawn.
  void TrimTo(Ink wanted) { ink = wanted; }
  const InkHull& Hull() const { return hull; }

  virtual void Bind(int unit);

 protected:
  Texture() = default;

  int width = 0;
  int height = 0;
  gl::Object texture;

 private:
  void Decode();
  void Upload();
  void MakeAhead(std::function<Image()> make);

  TextureOptions options;
  std::string file;  // empty once the pixels differ from the file's
  Image image;       // those of a file are let go when they are uploaded
  std::future<std::vector<Image>> madeAhead;
  std::vector<Rect> inkedParts;
  std::optional<Ink> ink;
  InkHull hull = kWholePicture;
  int firstChangedRow = 0;
  int endOfChangedRows = 0;
};
