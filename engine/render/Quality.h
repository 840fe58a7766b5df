#pragma once

// What a quality level means for the picture.
struct Quality {
  enum class Drawer { GraphicsCard, Processor };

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

  // ---- What a processor is spared

  bool keepsScenery = false;    // in a panorama, whose tiles serve many pictures
  int samplesOfTiles = 0;       // for each pixel: they are drawn so rarely that smooth edges are nearly free
  bool siftsTriangles = false;  // that lie between the pixels, where each pixel has one sample
  int picturesOfAMirror = 1;
  // A wide view of a town is the dearest picture by far, and nobody aims by it. So at low quality it is drawn coarsely:
  // with fewer rows, thinner meshes, and without the scenery's smallest triangles, which cost as much as large ones. A
  // narrow one holds few triangles, and to turn it would bring new tiles of the panorama with every picture.
  bool sparesWideViews = false;

  static Quality Of(int level, Drawer drawer);
  // A screen of few rows stays as it is. In a film all moves, and blasts fill the picture in many layers.
  enum class View { Play, Film };
  void Coarsen(int screenRows, View of);
};
