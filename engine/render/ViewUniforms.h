#pragma once

#include "engine/render/Atmosphere.h"
#include "engine/render/Bend.h"
#include "engine/render/ViewPoint.h"

// How shaders find the sun's shadows; as it stands there are none.
struct ShadowUniforms {
  Mat4 worldToWhole;
  Mat4 worldToFocus;
  float wholeTexelMetres = 0;
  float focusTexelMetres = 0;
  float stillTexels = 1;
  float movingTexels = 1;
  float hasWhole = 0;
  float sharpLayer = 0;  // 0: there is none
  float hasMoving = 0;
};

// What holds for a whole picture, laid out as content/shaders/include/View.glsl reads it.
struct alignas(16) ViewUniforms {
  explicit ViewUniforms(const ViewPoint& view, const Atmosphere& air = {}, const Fog& fog = {},
                        const ShadowUniforms& shadows = {});

  struct Pair {
    Vec3 vector;
    float number = 0;
  };

  Mat4 aroundEyeToClip;
  Pair pairs[11];
  ShadowUniforms shadows;
  float fogPerMetre = 0;
  float keepsShade = 0;  // 1: the alpha of the scenery tells how it would look in the shade
  float pixelWidth;      // of what is seen a metre away
  float snow;
  float wet;
  float gale;
  float mirrorLevel;  // as `RenderWorld` has it
  // Of the picture's depths, 1 / metres where they begin, and how that changes until they end. Without them, 0.
  float nearestDepth = 0;
  float depthChange = 0;
  alignas(16) Mat4 worldToSeaMirror;
  Bend::Road road;
};
