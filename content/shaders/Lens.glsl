// Coated glass that mirrors its surroundings, or the sky while it has no picture of them.
#pragma cube _Cube
#pragma property _ReflectColor 0.6 0.6 0.6 1
#include "include/Surface.glsl"

#ifdef FRAGMENT
uniform samplerCube _Cube;
uniform vec4 _ReflectColor;

void main() {
  Surface surface = ThisSurface();
  vec4 around = texture(_Cube, reflect(-surface.toEye, surface.normal));
  vec3 mirrored = mix(MirroredSky(surface), ToLinear(around.rgb), around.a) * ToLinear(_ReflectColor.rgb);
  vec3 light = surface.color.rgb * surface.light + mirrored * mix(0.25, 1.0, Mirroring(surface));
  result = vec4(Shown(surface, light), 1.0);
}
#endif
