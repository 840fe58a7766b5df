// A lens out of focus: whatever is small and bright becomes a soft disc. Pass 0 makes the picture small and marks in its
// alpha what shines, pass 1 spreads each point over a disc of "_Reach" texels, pass 2 closes the gaps between its samples,
// and pass 4 lays the result, "_Blurred", over the sharp picture by "_Share". Between both, it makes small discs of what
// pass 0 has left, the "_Shrunk", softened by pass 5: a few samples of the picture itself would be as many copies of
// whatever is bright, and a banknote a bunch of grapes.
//
// Whatever is as far away as the victim may stay in focus: "_Focus" is how much of the blur it is spared, and "_Plane" says
// how blurred a thing is by the "_Depths" of the picture (see PostEffect_Bokeh.cpp). What is nearer is blurred by
// "_Foreground" as much, and spreads over what is behind it: pass 3 draws how far, the "_Veil". What is sharp sheds none of
// its colour on what is blurred beside it. Of what is as far away, only that round "_Middle" stays in focus: "xy" is its
// place in the picture, "zw" one by its size, or 0 if nothing ends it.
//
// In pass 2 the air also bends the light behind a bullet: "_Wake" is its place and that of a point in its wake, "_Ripple"
// how strongly. "_Gloom" turns off the light of the world, but for a cold glimmer in its middle. "_Coarse" saves samples.
#pragma passes 6
#pragma texture _Blurred
#pragma texture _Shrunk
#pragma texture _Depths
#pragma texture _Veil
#pragma property _Reach 10
#pragma property _Share 1
#pragma property _Focus 0
#pragma property _Plane 0 0 0 0
#pragma option _Plane DEEP
#pragma property _Foreground 1
#pragma property _Middle 0 0 0 0
#pragma property _Wake 0 0 1 0
#pragma property _Ripple 0
#pragma property _Gloom 0
#pragma property _Coarse 0
#pragma option _Coarse COARSE
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform sampler2D _Blurred;
uniform sampler2D _Shrunk;
uniform sampler2D _Depths;
uniform sampler2D _Veil;
uniform float _Reach;
uniform float _Share;
uniform float _Focus;
uniform vec4 _Plane;
uniform float _Foreground;
uniform vec4 _Middle;
uniform vec4 _Wake;
uniform float _Ripple;
uniform float _Gloom;

#ifdef COARSE  // for the lowest quality
const int kSamples = 28;
const int kFewSamples = 4;
#else
const int kSamples = 56;
const int kFewSamples = 6;
#endif
const mat2 kGoldenTurn = mat2(-0.7374, 0.6755, -0.6755, -0.7374);
const float kShine = 22.0;  // how many dull points one that shines outweighs
const float kDull = 1.0 / (1.0 + kShine);
const int kVeilSamples = 20;
const float kFaint = 0.0001;
const float kFull = 4.0 / (float(kSamples) * kDull);  // where at least a quarter of the disc is out of focus
const float kDarkestCorner = 0.3;
const float kLargestDisc = 5.0;  // by "_Reach", which counts texels of a smaller picture
const float kMachCone = 0.34;  // its half width, by its length
const float kStep = 1.4;  // texels over which the next pass rounds off those of the picture that was spread, which are twice as large

// What the shock waves add to the light, on both sides of the wake.
float Shock(vec2 place, float start) {
  float beyond = (abs(place.y) - (place.x - start) * kMachCone) * 26.0;
  return beyond * exp(-beyond * beyond) * smoothstep(start, start + 0.1, place.x) * smoothstep(1.6, 0.2, place.x);
}

// Blurred colours run into grey, and a film's picture is darker in its corners.
vec3 Graded(vec3 color) {
  color = max(mix(vec3(Luminance(color)), color, 1.2), 0.0);
  color = mix(color, color * color * (3.0 - 2.0 * color), 0.4);
  vec2 fromMiddle = uv - 0.5;
  return color * (1.05 - dot(fromMiddle, fromMiddle) * 2.0 * kDarkestCorner);
}

// By how much of its disc is out of focus.
vec4 Weighed(vec4 color) { return vec4(color.rgb, 1.0) * (color.a + 0.01); }

// The brighter it is out there, the more of it is held back.
vec3 Gloomed(vec3 color) {
  vec2 fromMiddle = (uv - vec2(0.5, 0.55)) * vec2(1.3, 1.1);
  float light = Luminance(color);
  vec3 cold = mix(vec3(light), color, 0.9) * vec3(0.38, 0.43, 0.52) + vec3(0.008, 0.016, 0.028);
  float share = 1.0 - pow(1.0 - _Gloom, 1.0 + 4.0 * light);
  return mix(color, cold * (1.25 - 1.6 * min(dot(fromMiddle, fromMiddle), 0.6)), share);
}

#ifdef DEEP
float Behind(vec2 place) { return _Plane.x + _Plane.y * texture(_Depths, place).r; }
float Blurred(float away) { return smoothstep(_Plane.z, _Plane.w, away); }

float OutOfFocus(vec2 place) {
  float behind = Behind(place);
  vec2 aside = (place - _Middle.xy) * _Middle.zw;
  return max(Blurred(max(behind, -behind * _Foreground)), smoothstep(1.0, 4.0, dot(aside, aside)));
}
#endif

void main() {
#if PASS == 0
  vec3 sum = vec3(0.0);
  float weights = 0.0;
  float shine = 0.0;
  float blurred = 1.0;
  // By day it is glints that stand out from what is around them; a flock of clouds is none. Paper and white railings are
  // bright, too, but would be glaring lumps if they shone like lamps.
  vec2 far = texel * 14.0;
  float around = Luminance(texture(picture, uv + far).rgb + texture(picture, uv - far).rgb +
                           texture(picture, uv + vec2(far.x, -far.y)).rgb + texture(picture, uv + vec2(-far.x, far.y)).rgb) * 0.25;
  for (int i = 0; i < 4; ++i) {
    vec2 place = uv + texel * vec2((i & 1) * 2 - 1, (i & 2) - 1);
    vec3 color = texture(picture, place).rgb;
#ifdef DEEP
    blurred = min(blurred, OutOfFocus(place));
#endif
    float strongest = max(color.r, max(color.g, color.b));
    float light = Luminance(color);
    float shines = max(smoothstep(0.88, 1.0, strongest) * smoothstep(0.5, 0.8, light),
                       smoothstep(0.34, 0.7, light - around) * smoothstep(0.65, 0.95, light));
    shines *= sqrt(shines) * smoothstep(0.2, 0.05, color.g - max(color.r, color.b));  // banknotes and leaves don't
    float weight = 0.2 + shines;
    sum += color * (1.0 + 0.3 * shines * (1.0 - around)) * weight;  // a bright sky would burn out
    weights += weight;
    shine = max(shine, shines);
  }
  blurred = mix(1.0, blurred, _Focus);
  result = vec4(sum / weights, mix(kDull, 1.0, shine * blurred) * blurred);
#elif PASS == 1
  // Single texels: without a graphics card a look between them costs twice as much, and the next pass smooths them.
  vec2 place = uv / texel;
  ivec2 last = textureSize(picture, 0) - 1;
  vec2 way = vec2(1.0, 0.0);
  vec4 sum = vec4(texelFetch(picture, ivec2(place), 0).rgb, 1.0);
  sum *= vec4(sum.rgb, 1.0) * kFaint;
  for (int i = 0; i < kSamples; ++i) {
    way = kGoldenTurn * way;
    vec2 sampled = place + way * (_Reach * sqrt((float(i) + 0.5) / float(kSamples)));
    vec4 color = texelFetch(picture, clamp(ivec2(sampled), ivec2(0), last), 0);
    sum += vec4(color.rgb * color.rgb, 1.0) * color.a;
  }
  result = vec4(sqrt(sum.rgb / sum.a), min(sum.a * kFull, 1.0));
#elif PASS == 2
  vec2 shape = vec2(texel.y / texel.x, 1.0);
  vec2 wake = (_Wake.zw - _Wake.xy) * shape;
  vec2 fromBullet = (uv - _Wake.xy) * shape;
  vec2 place = vec2(dot(fromBullet, wake), wake.x * fromBullet.y - wake.y * fromBullet.x) / dot(wake, wake);
  float shock = (Shock(place, -0.25) + Shock(place, 0.0) * 0.7) * _Ripple;
  vec2 bent = uv + vec2(-wake.y, wake.x) * shock * 0.07;

  vec2 near = texel * max(_Reach * 0.35, kStep);
  vec2 slanting = near * 0.7;
  vec4 sum = Weighed(texture(picture, bent));
  for (int i = 0; i < 4; ++i) {
    vec2 corner = vec2((i & 1) * 2 - 1, (i & 2) - 1);
    sum += Weighed(texture(picture, bent + slanting * corner));
    sum += Weighed(texture(picture, bent + near * (i < 2 ? vec2(corner.x, 0.0) : vec2(0.0, corner.x))));
  }
  vec3 color = sum.rgb / sum.a;
  color = (_Focus > 0.0 ? color : Graded(color)) * (1.0 + shock * 0.35);
  result = vec4(Gloomed(color), 1.0);
#elif PASS == 3
  result = vec4(0.0);
#ifdef DEEP
  vec2 way = vec2(1.0, 0.0);
  for (int i = 0; i < kVeilSamples; ++i) {
    way = kGoldenTurn * way;
    float radius = 2.0 * _Reach * sqrt((float(i) + 0.5) / float(kVeilSamples));
    result += Blurred(-Behind(uv + way * texel * radius) * _Foreground);
  }
  result = min(result * (2.0 / float(kVeilSamples)), 1.0);  // all of it is there up to its own edge
#endif
#elif PASS == 5
  result = vec4(0.0);
  for (int i = 0; i < 4; ++i) {
    vec4 color = texture(picture, uv + texel * (vec2((i & 1) * 2 - 1, (i & 2) - 1) * 0.75));
    result += vec4(color.rgb * (color.a + kFaint), color.a);
  }
  result = vec4(result.rgb / (result.a + 4.0 * kFaint), result.a * 0.25);
#else
  float share = _Share;
  float veiled = 0.0;
  float spared = 1.0 / kDull;
#ifdef DEEP
  float own = OutOfFocus(uv);
  share *= 1.0 - _Focus * (1.0 - own);
  spared /= max(mix(1.0, own, _Focus), 0.01);  // what is sharper than this place sheds less on it
  if (_Foreground > 0.0) veiled = _Share * texture(_Veil, uv).r;
#endif
  result = texture(picture, uv);
  // Between sharp and blurred the discs grow; the two laid over each other would look like a reflection. Elsewhere the loop
  // ends at once, which saves a processor more than an `if` would.
  int samples = share > 0.0 && share < 1.0 ? kFewSamples : 0;
  vec2 way = vec2(1.0, 0.0);
  vec4 soft = vec4(result.rgb, 1.0) * 0.01;
  for (int i = 0; i < samples; ++i) {
    way = kGoldenTurn * way;
    vec4 color = texture(_Shrunk, uv + way * texel * (_Reach * kLargestDisc * share * sqrt((float(i) + 0.5) / float(kFewSamples))));
    soft += vec4(color.rgb, 1.0) * min(color.a * spared, 1.0);
  }
  result.rgb = mix(result.rgb, soft.rgb / soft.a, smoothstep(0.0, 0.35, share));
  result.rgb = Gloomed(result.rgb);
  result = mix(result, texture(_Blurred, uv), smoothstep(0.2, _Focus > 0.0 ? 1.0 : 0.7, max(share, veiled)));
  // Graded alone, the blurred part would end in a seam. What is sharp needs less of it, and would be too dark at night.
  if (_Focus > 0.0) result.rgb = mix(result.rgb, Graded(result.rgb), _Share * (1.0 - 0.7 * _Focus));
#endif
}
#endif
