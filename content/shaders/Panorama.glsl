// Takes the scenery from the tiles of a `Panorama`, and adds the shadows of moving things.
#pragma lit
#include "include/View.glsl"

#ifdef VERTEX
uniform vec4 corners[4];

out vec3 direction;

void main() {
  const int kOrder[6] = int[](0, 1, 2, 0, 2, 3);
  const float kBetweenThePlanes = 100.0;
  direction = corners[kOrder[gl_VertexID]].xyz;
  gl_Position = aroundEyeToClip * vec4(direction * kBetweenThePlanes, 1.0);
}
#endif

#ifdef FRAGMENT
#include "include/Shadow.glsl"

uniform sampler2D colors;  // the alpha tells what is left of the colour when something steps into the sun
uniform highp sampler2D depths;
uniform vec3 tileForward;
uniform vec3 tileRight;
uniform vec3 tileUp;
uniform vec2 planes;

in vec3 direction;
out vec4 result;

float MovingShare(vec3 point) {
  vec3 inFocus = (worldToFocusShadow * vec4(point, 1.0)).xyz;
  return mix(1.0, MovingLight(inFocus), Inside(inFocus) * hasMovingShadow);
}

void main() {
  float along = dot(direction, tileForward);
  vec2 uv = vec2(dot(direction, tileRight), dot(direction, tileUp)) / along * 0.5 + 0.5;
  vec4 color = texture(colors, uv);

  // The surface lies at `direction / closeness` from the eye. A depth buffer is even in closeness.
  float depth = texture(depths, uv).r;
  float closeness = mix(1.0 / planes.x, 1.0 / planes.y, depth) * along;
  vec4 clip = aroundEyeToClip * vec4(direction, closeness);
  gl_FragDepth = depth < 1.0 ? min(clip.z / clip.w * 0.5 + 0.5, 1.0) : 1.0;

  float share = hasMovingShadow > 0.0 ? MovingShare(eye + direction / closeness) : 1.0;
  result = vec4(color.rgb * mix(color.a, 1.0, share), 1.0);
}
#endif
