// All that windows are made of. Built once for each ui::Pigment, whose name is defined; colours are premultiplied.

#ifdef VERTEX
#define PASSED out
#else
#define PASSED in
#endif

PASSED vec2 local;
PASSED vec2 uv;
flat PASSED vec4 color;
flat PASSED vec4 colorEnd;
flat PASSED vec4 borderColor;
flat PASSED vec4 shape;
flat PASSED vec2 detail;

#ifdef VERTEX
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec2 inLocal;
layout(location = 2) in vec2 inUv;
layout(location = 3) in vec4 inColor;
layout(location = 4) in vec4 inColorEnd;
layout(location = 5) in vec4 inBorderColor;
layout(location = 6) in vec4 inShape;
layout(location = 7) in vec2 inDetail;

uniform vec2 screenSize;

void main() {
  vec2 across = 2.0 * inPosition.xy / screenSize - inPosition.z;
  gl_Position = vec4(across.x, -across.y, 0.0, inPosition.z);
  local = inLocal;
  uv = inUv;
  color = inColor;
  colorEnd = inColorEnd;
  borderColor = inBorderColor;
  shape = inShape;
  detail = inDetail;
}
#endif

#ifdef FRAGMENT
uniform sampler2D picture;
out vec4 result;

// Levels towards the larger copy of a picture: between two of them it would look soft.
const float kCrisp = -0.6;

// Pixels outside the rounded rectangle; negative inside.
float Outside(vec2 point, float radius) {
  vec2 beyond = abs(point) - shape.xy + radius;
  return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;
}

float Covered(float outside) { return clamp(0.5 - outside, 0.0, 1.0); }

vec4 Filling() { return mix(color, colorEnd, clamp((length(uv) - detail.x) * detail.y, 0.0, 1.0)); }

// Less than one step of colour, against bands in wide dark gradients.
float Grain() { return (fract(dot(gl_FragCoord.xy, vec2(0.754877, 0.569840))) - 0.5) / 260.0; }

void main() {
#if defined(WASH)
  result = Filling();
  result.rgb += Grain();
#elif defined(BOX)
  float outside = Outside(local, shape.z);
  vec4 border = borderColor * (1.0 - Covered(outside + shape.w));
  result = (border + Filling() * (1.0 - border.a)) * Covered(outside);
#elif defined(SHADOW)
  // A blur rounds corners further; the fifth-order step is close to the bell curve's sum.
  float radius = min(length(vec2(shape.z, 0.7 * shape.w)), min(shape.x, shape.y));
  float t = clamp(0.5 - 0.5 * Outside(local - detail, radius) / shape.w, 0.0, 1.0);
  result = color * (t * t * t * (t * (6.0 * t - 15.0) + 10.0) * (1.0 - Covered(Outside(local, shape.z))));
#elif defined(STAMP)
  result = texture(picture, uv, kCrisp) * color;
#elif defined(PHOTO)
  vec4 texel = texture(picture, uv, kCrisp);
  texel.rgb = mix(texel.rgb, vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), detail.x);
  result = texel * color * Covered(Outside(local, shape.z));
#endif
}
#endif
