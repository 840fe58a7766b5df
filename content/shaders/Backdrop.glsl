// Hills and towers that stand behind the fog: their feet are lost in it, their tops rise out of it. At night their lamps
// pierce it.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#pragma property _Shine 0

#ifdef VERTEX
// However the road bends, they stay.
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  gl_Position = aroundEyeToClip * vec4(worldPosition - eye, 1.0);
}
#endif

#ifdef FRAGMENT
uniform float _Shine;

const float kMostShown = 0.65;

void main() {
  Surface surface = ThisSurface();
  float rise = smoothstep(-0.01, 0.035, -surface.toEye.y);
  // Snow is bright on all its sides, and takes no blue from the air.
  float snow = smoothstep(0.85, 0.93, surface.color.b);
  vec3 light = mix(surface.light, ambientAbove + sunColor * (0.5 + 0.5 * surface.sunShare), snow);
  vec3 shaded = mix(Tone(surface.color.rgb * light), Tone(skyTop), 0.3 * (1.0 - snow)) * mix(0.8, 1.0, snow);
  float lamp = min(_Shine * glowShine, 1.0);
  result = vec4(mix(mix(fogColor, shaded, rise * mix(kMostShown, 0.95, snow)), Tone(surface.color.rgb), lamp), 1.0);
}
#endif
