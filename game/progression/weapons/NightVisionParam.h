#pragma once

#include <memory>

#include "engine/base/Math.h"

class Texture;

// The look of a scope's light amplifier. Its shader makes vignette, lines and grain itself: textures add to them.
struct NightVisionParam {
  float contrast = 2;
  float brightness = 1;
  Color nightVisionColor = Color::White;
  std::shared_ptr<Texture> vignetteTexture;
  std::shared_ptr<Texture> scanLineTexture;
  float scanLineTileAmount = 4;
  std::shared_ptr<Texture> nightVisionNoise;
  float noiseXSpeed = 100;
  float noiseYSpeed = 100;
  float distortion = 0.2f;
  float scale = 0.8f;
};
