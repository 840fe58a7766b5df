/*
 * Holds a cube map whose faces are filled one by one from rendered pictures. For each face,
 * `ViewOfFace` gives the view to draw with, and `SetFace` copies the result in; both take the same
 * face number, which also picks the OpenGL target.
 */
#include "engine/render/CubeTexture.h"

#include <epoxy/gl.h>

#include "engine/render/RenderTexture.h"

namespace {

// In OpenGL's order.
const CubeTexture::Axes kFaceAxes[CubeTexture::kFaces] = {{{1, 0, 0}, {0, 1, 0}},  {{-1, 0, 0}, {0, 1, 0}},
                                                          {{0, 1, 0}, {0, 0, -1}}, {{0, -1, 0}, {0, 0, 1}},
                                                          {{0, 0, 1}, {0, 1, 0}},  {{0, 0, -1}, {0, 1, 0}}};

}  // namespace

CubeTexture::Axes CubeTexture::AxesOf(int face) { return kFaceAxes[face]; }

CubeTexture::CubeTexture(int size) {
  width = height = size;
  texture = gl::Object::Create(gl::Kind::Texture);
  glBindTexture(GL_TEXTURE_CUBE_MAP, texture.Id());
  gl::SetSampling(GL_TEXTURE_CUBE_MAP);
  // One clear image serves all six faces, as OpenGL copies the pixels during the call. A cube map
  // is complete only when all its faces have the same size and format.
  const Image clear = Image::Filled(size, size, {0, 0, 0, 0});
  for (int face = 0; face < kFaces; ++face) {
    glTexImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + face, 0, GL_RGBA8, size, size, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 clear.pixels.data());
  }
}

ViewPoint CubeTexture::ViewOfFace(int face, ViewPoint view) const {
  view.forward = kFaceAxes[face].forward;
  view.up = kFaceAxes[face].up;
  // For face 0, up (0, 1, 0) and forward (1, 0, 0) give right (0, 0, -1).
  view.right = Cross(view.up, view.forward);
  view.orthographic = false;
  // The tangent of 45 degrees: with a square picture each face spans 90 degrees both ways, so the
  // six meet without gaps.
  view.halfHeight = 1;
  view.width = view.height = width;
  return view;
}

void CubeTexture::SetFace(int face, RenderTexture& picture) {
  const Image topRowFirst = picture.ToImage();
  // The upload goes to whatever cube map is bound, so this one has to be bound first; it stays
  // bound to unit 0 afterwards.
  Bind(0);
  glTexSubImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + face, 0, 0, 0, topRowFirst.width, topRowFirst.height, GL_RGBA,
                  GL_UNSIGNED_BYTE, topRowFirst.pixels.data());
}

void CubeTexture::Bind(int unit) {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_CUBE_MAP, texture.Id());
}
