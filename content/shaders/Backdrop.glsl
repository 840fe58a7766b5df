// Hills and towers that stand behind the fog: their feet are lost in it, their tops rise out of it. At night their lamps
// pierce it.
#include "include/Surface.glsl"
#pragma property _Shine 0

#ifdef FRAGMENT
uniform float _Shine;

const float kMostShown = 0.65;

void main() {
  Surface surface = ThisSurface();
  float rise = smoothstep(-0.005, 0.13, -surface.toEye.y);
  vec3 shaded = mix(Tone(surface.color.rgb * surface.light), Tone(skyTop), 0.3) * 0.8;
  float lamp = min(_Shine * glowShine, 1.0);
  result = vec4(mix(mix(fogColor, shaded, rise * kMostShown), Tone(surface.color.rgb), lamp), 1.0);
}
#endif
