// Grass that stands on a lawn. `uv` tells how far up a blade the corner is, and how light the blade is.
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Lawn.glsl"

VARYING vec2 blade;

#ifdef VERTEX
#include "include/Plants.glsl"
#include "include/Wind.glsl"
#include "include/Noise.glsl"

void main() {
  vec3 sway = Wind(position) * (0.035 * uv.x);
  PlaceVertex(sway, vec3(0.0, 1.0, 0.0));
  ShadeAtTips();
  lampLight += normal * (4.0 * lampStrength);  // what the lawn has there
  blade = uv;
  LightPlants(smoothstep(0.0, 0.05, paint.g - paint.r), kLawnsPale);
  paint.rgb = Grown(paint.rgb, GreenIn(paint.rgb), Smooth(position.xz * 0.31), Smooth(position.xz * 0.09 + 7.0), 0.0, 1.0, 1.0);
}
#endif

#ifdef FRAGMENT
const float kThroughShade = 0.45;  // or blades would be dark stripes on a lawn that has its shine from a kept picture

void main() {
  Surface surface = UnlitSurface();
  surface.normal = vec3(0.0, 1.0, 0.0);
  LightUp(surface);
  surface.light += sunColor * (kThroughShade * (1.0 - surface.sunShare));
  float green = GreenIn(surface.color.rgb);
  vec3 light = LitLawn(surface.color.rgb, surface.light, green, 1.0);
  light *= mix(kStrawTip, kGreenTip, green) * (mix(1.0, 1.9, blade.x) + 0.5 * (blade.y - 0.5));
  result = vec4(Develop(light, worldPosition), Alpha(surface));
}
#endif
