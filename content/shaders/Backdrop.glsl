// Far hills that stand behind the fog: their feet are lost in it, their tops rise out of it.
#include "include/Surface.glsl"

#ifdef FRAGMENT
const float kMostShown = 0.55;

void main() {
  Surface surface = ThisSurface();
  float rise = smoothstep(-0.005, 0.13, -surface.toEye.y);
  vec3 shaded = mix(Tone(surface.color.rgb * surface.light), Tone(skyTop), 0.3) * 0.8;
  result = vec4(mix(fogColor, shaded, rise * kMostShown), 1.0);
}
#endif
