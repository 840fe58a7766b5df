// People's clothes: the whole vertex stage in place of Surface's, and the folds in the cloth. Include it instead of
// Surface.glsl.
#pragma texture _Folds
#pragma property _SideColor 0 0 0 0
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
uniform vec4 _SideColor;

const vec3 kLuminance = vec3(0.3, 0.6, 0.1);

bool IsSkin(vec3 color) { return color.r > color.g * 1.25 && color.g > color.b * 1.1 && color.b > color.r * 0.2; }

// How deeply the colour of his side dyes one here: cap and top in full, trousers darkly, but never face, hands and shoes.
float DyeAt(vec3 color) {
  bool isEye = inRest.y > 1.64 && inRest.y < 1.7 && inRest.z > 0.07;
  if (inRest.y < 0.1 || abs(inRest.x) > 0.52 || isEye || (inRest.y > 1.46 && IsSkin(color))) return 0.0;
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

  // One who is on a side wears its colour. Light laid over him would only make him pale.
  float dye = DyeAt(surface.color.rgb);
  vec3 dyed = ToLinear(_SideColor.rgb) * dye * (0.08 + 1.1 * sqrt(dot(surface.color.rgb, kLuminance)));
  surface.color.rgb = mix(surface.color.rgb, dyed, dye > 0.0 ? _SideColor.a : 0.0);
#endif
  return surface;
}
#endif
