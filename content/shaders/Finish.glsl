// The last step to the screen: grades the picture, and adds the bloom, if "_MainTex" holds one. Pass 1 also smooths edges,
// for pictures that were not multisampled. The curves by which it grades begin at "_Shade"; "_First", "_Second" and the
// latter's w are their factors. "_First" also tells how much darker the corners are.
#pragma passes 2
#pragma texture _MainTex
#pragma property _BloomStrength 0
#pragma property _Shade 0 0 0 0
#pragma property _First 1 1 1 0
#pragma property _Second 0 0 0 0
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _BloomStrength;
uniform vec4 _Shade;
uniform vec4 _First;
uniform vec4 _Second;

// As a film's colourist would: a curve for each colour, and darker corners, which lead the eye to the middle.
vec3 Graded(vec3 color) {
  vec2 fromMiddle = uv - 0.5;
  vec3 graded = _Shade.rgb + color * (_First.rgb + color * (_Second.rgb + color * _Second.w));
  return graded * (1.0 + _First.w * (0.2 - 2.0 * dot(fromMiddle, fromMiddle)));
}

// Blurs along an edge, never across it. Green is nearly all that one sees of an edge. It makes do with single texels:
// without a graphics card a look between them costs three times as much.
vec3 Smoothed() {
  ivec2 place = ivec2(uv / texel);
  ivec2 before = max(place - 1, 0);
  ivec2 after = min(place + 1, textureSize(picture, 0) - 1);
  vec3 here = texelFetch(picture, place, 0).rgb;
  vec3 left = texelFetch(picture, ivec2(before.x, place.y), 0).rgb;
  vec3 right = texelFetch(picture, ivec2(after.x, place.y), 0).rgb;
  vec3 below = texelFetch(picture, ivec2(place.x, before.y), 0).rgb;
  vec3 above = texelFetch(picture, ivec2(place.x, after.y), 0).rgb;
  vec2 along = abs(vec2(above.g - below.g, left.g - right.g));
  along *= 0.7 / (length(along) + 0.06);
  vec2 share = along * (1.0 - along.yx);
  return here + (left + right - 2.0 * here) * (share.x * 0.5) + (below + above - 2.0 * here) * (share.y * 0.5);
}

void main() {
  vec3 color = PASS == 0 ? texture(picture, uv).rgb : Smoothed();
#ifdef TEXTURED
  color += min(texture(_MainTex, uv).rgb * _BloomStrength, 1.0) * (1.0 - color);
#endif
  result = vec4(Graded(color), 1.0);
}
#endif
