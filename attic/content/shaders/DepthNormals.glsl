// For EdgesOfShapes. Red and green: the way that a face is turned, laid flat on an octahedron. Blue and alpha: the
// logarithm of its distance, in two bytes.
#pragma twoSided
#include "include/View.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

out vec3 fromEye;

void main() {
  vec3 point = vec4(position, 1.0) * Placement();
  fromEye = point - eye;
  gl_Position = WorldToClip(point);
}
#endif

#ifdef FRAGMENT
in vec3 fromEye;
out vec4 result;

const float kMostDoublings = 14.0;

void main() {
  vec3 facing = cross(dFdx(fromEye), dFdy(fromEye));
  facing = faceforward(facing, fromEye, facing);
  vec2 turned = facing.xz / (abs(facing.x) + abs(facing.y) + abs(facing.z));
  float far = min(log2(1.0 + length(fromEye)) / kMostDoublings, 1.0) * 255.0;
  result = vec4(turned * 0.5 + 0.5, floor(far) / 255.0, fract(far));
}
#endif
