// Coated glass that mirrors its surroundings, or the sky while it has no picture of them.
#pragma cube _Cube
#pragma property _ReflectColor 0.6 0.6 0.6 1
#include "include/Surface.glsl"

#ifdef FRAGMENT
uniform samplerCube _Cube;
uniform vec4 _ReflectColor;

const float kClear = 2.2;

// Who looks straight into it from near sees his own head, dark before the light.
float PastTheHead(vec3 ray) { return smoothstep(0.08, 0.22, length(cross(eye - worldPosition, ray))); }

void main() {
  Surface surface = ThisSurface();
  vec3 ray = reflect(-surface.toEye, surface.normal);
  vec4 around = texture(_Cube, ray);
  vec3 mirrored = mix(MirroredSky(surface), ToLinear(around.rgb), around.a) * ToLinear(_ReflectColor.rgb) * PastTheHead(ray);
  // And through it he sees what is ahead.
  vec4 ahead = texture(_Cube, -surface.toEye);
  mirrored += ToLinear(ahead.rgb) * (ahead.a * (1.0 - PastTheHead(ray)) * kClear);
  vec3 light = surface.color.rgb * surface.light + mirrored * mix(0.25, 1.0, Mirroring(surface));
  result = vec4(Shown(surface, light), 1.0);
}
#endif
