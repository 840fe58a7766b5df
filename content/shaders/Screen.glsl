// A display: shows its picture by its own light, or with "_Diffuse" by the light that falls on it.
#pragma property _Diffuse 0
#include "include/Surface.glsl"

#ifdef FRAGMENT
uniform vec4 _Color;
uniform float _Diffuse;

void main() {
  Surface surface = ThisSurface();
  vec3 picture = ToLinear(_Color.rgb);
#ifdef TEXTURED
  picture *= ToLinear(texture(_MainTex, mainUv).rgb);
#endif
  vec3 light = picture * mix(vec3(1.1), surface.light, _Diffuse) + MirroredSky(surface) * Mirroring(surface) * 0.15;
  result = vec4(Shown(surface, light), 1.0);
}
#endif
