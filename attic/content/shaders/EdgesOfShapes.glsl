// Lines where the slant (by "_Sensitivity".x) or the distance (by its y) of what DepthNormals has drawn changes.
#pragma property _SampleDistance 1
#pragma property _Sensitivity 1 1 0 0
#pragma texture _DepthNormals
#include "include/Edges.glsl"

#ifdef FRAGMENT
uniform float _SampleDistance;
uniform vec4 _Sensitivity;
uniform sampler2D _DepthNormals;

const float kCrease = 0.1;
const float kStep = 0.01;  // about a tenth of the distance

vec3 ShapeAt(vec2 aside) {
  ivec2 pixel = ivec2(gl_FragCoord.xy + aside * _SampleDistance);
  vec4 stored = texelFetch(_DepthNormals, clamp(pixel, ivec2(0), textureSize(_DepthNormals, 0) - 1), 0);
  return vec3(stored.xy, stored.z + stored.w / 255.0);
}

bool Differ(vec2 aside) {
  vec3 change = abs(ShapeAt(aside) - ShapeAt(-aside));
  return (change.x + change.y) * _Sensitivity.x > kCrease || change.z * _Sensitivity.y > kStep;
}

void main() { result = WithEdge(Differ(vec2(1.0, 1.0)) || Differ(vec2(1.0, -1.0)) ? 1.0 : 0.0); }
#endif
