#pragma once

// What a quality level means for the picture.
struct Quality {
  int samples = 0;   // for each pixel; without any, edges are smoothed afterwards
  int mostRows = 0;  // a larger screen gets the scene enlarged; windows are always sharp
  int stillShadowSize = 0;
  int movingShadowSize = 0;
  bool softShadows = false;
  float tolerance = 0;  // in pixels: how far a thinned mesh may stray
  float speck = 0;      // in pixels: the scenery may go without smaller triangles
  // In metres: without a graphics card, plants farther off stand still in the wind.
  float plantsSwayWithin = 0;
  float leastBloom = 0;  // a fainter one is left out

  static Quality OfLevel(int level);
};
