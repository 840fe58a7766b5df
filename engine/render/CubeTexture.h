#pragma once

#include "engine/render/Texture.h"
#include "engine/render/ViewPoint.h"

class RenderTexture;

// Six pictures around a point, for shaders' `cube` properties. Needs the display's context.
class CubeTexture : public Texture {
 public:
  static constexpr int kFaces = 6;

  struct Axes {
    Vec3 forward;
    Vec3 up;
  };
  static Axes AxesOf(int face);

  // Clear until its faces are set.
  explicit CubeTexture(int size);

  // `view`, turned and widened to take the picture for a face.
  ViewPoint ViewOfFace(int face, ViewPoint view) const;
  void SetFace(int face, RenderTexture& picture);

  void Bind(int unit) override;
};
