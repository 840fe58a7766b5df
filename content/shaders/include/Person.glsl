// People's clothes: the whole vertex stage in place of Surface's, and the folds in the cloth. Include it instead of
// Surface.glsl.
#pragma texture _Folds
#ifdef SKINNED
#define OWN_VERTEX_STAGE
#endif
#include "include/Surface.glsl"

#ifdef SKINNED
VARYING vec2 foldUv;
VARYING vec3 inRest;  // where skin and cloth lie while the arms hang: metres, y up, facing z

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  inRest = position;
  foldUv = uv;
}
#else

uniform sampler2D _Folds;  // red darkens, and green brightens as it is less than white

bool IsSkin(vec3 color) { return color.r > color.g * 1.25 && color.g > color.b * 1.1 && color.b > color.r * 0.2; }

// How deeply the colour of his side dyes one here: cap and top in full, trousers darkly, but never face, hands and shoes.
float DyeAt(vec3 color) {
  if (inRest.y < 0.1 || abs(inRest.x) > 0.52 || (inRest.y > 1.46 && IsSkin(color))) return 0.0;
  return inRest.y > 0.9 ? 1.0 : 0.35;
}
#endif
#endif

#ifdef FRAGMENT
Surface ThisPerson() {
  Surface surface = ThisSurface();
#ifdef SKINNED
  vec2 folds = texture(_Folds, foldUv).rg;
  // Ridges also shine a little, or dark cloth would have none.
  float ridge = 1.0 - folds.g;
  surface.color.rgb = surface.color.rgb * (folds.r + ridge) + ridge * 0.025;
#endif
  return surface;
}
#endif
