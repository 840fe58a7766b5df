// What water mirrors: simple shells of all that stands or floats there. Each is laid on the water where its mirror image is
// seen, so that it needs no second picture. Images fray where the vertices' alpha is 0. A level rim around a thing is where the
// water laps at it.
#pragma blend alpha
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#pragma texture _Ripples

VARYING float rise;  // metres over the water
VARYING float facing;  // below 0 the image shows a thing's far side, which it hides

#ifdef VERTEX
const float kBeforeWater = 0.999;  // of the way to it

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  float level = Placement()[1].w;
  rise = worldPosition.y - level;
  vec3 image = vec3(worldPosition.x, level - rise, worldPosition.z);
  float above = max(eye.y - level, 0.1);
  facing = dot(worldNormal, vec3(eye.x, level - above, eye.z) - worldPosition);
  worldPosition = mix(eye, image, kBeforeWater * above / (above + rise));
  gl_Position = WorldToClip(worldPosition);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _Ripples;

const float kBlurred = 2.0;  // or foam would have thorns
const float kHighest = 9.0;  // by there waves have torn the image to pieces

void main() {
  vec3 ripples = texture(_Ripples, worldPosition.xz / 5.1 - seconds * vec2(0.03, 0.05), kBlurred).rgb;
  Surface surface = ThisSurface();
  if (worldNormal.y > 0.5) {
    float near = surface.color.a;
    float foam = smoothstep(0.62, 0.95, near + ripples.b * 0.55 + (ripples.r - 0.5) * 0.25);
    vec3 light = mix(surface.color.rgb * 0.2, vec3(1.0), foam) * (ambientAbove * 1.1 + sunColor * (0.45 * surface.sunShare) + lampLight);
    result = vec4(Develop(light, worldPosition), near * mix(0.35, 0.75, foam));
    return;
  }
  float whole = min(surface.color.a, 1.2 - rise / kHighest);
  float torn = smoothstep(0.0, 0.45, whole + (ripples.g - 0.5) * 0.5 * (1.0 - surface.color.a));
  // Each wave mirrors something else, and least of all one that leans away.
  vec2 swell = texture(_Ripples, worldPosition.xz / 19.0 + seconds * 0.012).rg;
  float broken = clamp(0.7 + dot(ripples.rg + swell - 1.0, surface.toEye.xz) * 2.4, 0.15, 1.0);
  float strength = mix(0.75, 0.35, surface.toEye.y) * torn * broken * step(0.0, facing);
  result = vec4(Develop(surface.color.rgb * surface.light * 0.8, worldPosition), strength);
}
#endif
