// People's clothes: the whole vertex stage in place of Surface's, and the creases in the cloth. Others than people have
// none. Include it instead of Surface.glsl.
#ifdef SKINNED
#define OWN_VERTEX_STAGE
#endif
#include "include/Surface.glsl"

#ifdef SKINNED
VARYING vec3 inRest;  // where skin and cloth lie while the arms hang: metres, y up, facing z

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  inRest = position;
}
#else

float Near(float value, float middle, float reach) {
  float off = (value - middle) / reach;
  return max(1.0 - off * off, 0.0);
}

bool IsSkin(vec3 color) { return color.r > color.g * 1.25 && color.g > color.b * 1.1 && color.b > color.r * 0.2; }

// How deeply the colour of his side dyes one here: cap and top in full, trousers darkly, but never face, hands and shoes.
float DyeAt(vec3 color) {
  if (inRest.y < 0.1 || abs(inRest.x) > 0.52 || (inRest.y > 1.46 && IsSkin(color))) return 0.0;
  return inRest.y > 0.9 ? 1.0 : 0.35;
}

// The share of light in the creases that gather at elbows, cuffs, waist, knees and ankles.
float Creases() {
  vec2 fromShoulder = vec2(abs(inRest.x) - 0.172, 1.402 - inRest.y);
  float downArm = dot(fromShoulder, vec2(0.669, 0.743));
  bool isArm = dot(fromShoulder, vec2(0.743, -0.669)) > -0.075 && downArm > 0.10;
  float along = isArm ? downArm : inRest.y;
  float gathered = isArm ? Near(along, 0.285, 0.14) + 0.7 * Near(along, 0.47, 0.07) + 0.6 * Near(along, 0.10, 0.09)
                         : Near(along, 0.50, 0.17) + Near(along, 0.16, 0.12) + 0.9 * Near(along, 0.88, 0.12) +
                               0.45 * Near(along, 1.13, 0.12);
  // They fan out, taper off, and rise gently to a sharp fold, so that no two run alike and none goes all the way round.
  float across = isArm ? inRest.z * 1.4 : abs(inRest.x) - 0.1 + inRest.z * 0.5;
  float phase = along * 12.5 + across * (2.0 + 5.5 * sin(along * 15.0));
  float broken = clamp(0.45 + 0.9 * sin(inRest.x * 37.0 - inRest.z * 23.0 + along * 31.0), 0.0, 1.2);
  float strength = gathered * broken * clamp(1.6 - fwidth(phase) * 5.6, 0.0, 1.0);  // none where they are too fine to see
  float rise = fract(phase);
  return 1.0 + strength * (4.4 * rise * rise * (1.0 - rise) - 0.40);
}
#endif
#endif

#ifdef FRAGMENT
Surface ThisPerson() {
  Surface surface = ThisSurface();
#ifdef SKINNED
  if (!IsSkin(surface.color.rgb)) {
    // Ridges also shine a little, or dark cloth would have none.
    float creases = Creases();
    surface.color.rgb = surface.color.rgb * creases + max(creases - 1.0, 0.0) * 0.04;
  }
#endif
  return surface;
}
#endif
