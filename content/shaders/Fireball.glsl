// A blast from a sheet of pictures in sequence, painted in flat tones with crisp edges, which soften as it cools to smoke.
// The vertices' colour tells how far the sequence has come (red), how pale its soot is (green), how hot it burns (blue),
// and how much is left of it.
#pragma blend alpha
#pragma twoSided
#include "include/Puff.glsl"
#include "include/Sequence.glsl"
#pragma property _Own 1 0 1 0

flat VARYING vec4 shown;     // two pictures: their numbers, and by how much each is enlarged
flat VARYING vec4 age;       // whether it is young, dying, cold, late
flat VARYING vec2 sequence;  // how far it is between the two, and its heat

const float kRadius = 0.48;  // of a fireball, in widths of a picture

#ifdef VERTEX
const float kLumps = 0.45;  // or the ground would cut it along a line
const float kNearest = 0.1;  // of the way to the lens
const float kYoung = 0.3;  // of the sequence
const float kDies = 0.34;  // from here on only its seams glow
const float kDead = 0.56;

// As `art/props/effects/fireballs.py` has the first pictures.
float Enlarged(float number) { return 1.0 + 1.8 * exp(-number / 3.5); }

// It is as deep as it is wide, so that ground, walls and people cut it where they would cut a ball. Only its depth bulges:
// moved towards the lens, its picture would be warped.
void Bulge(float enlarged) {
  float radius = 2.0 * length(normal) * kRadius / enlarged;  // metres
  float aside = length(mainUv - 0.5) * enlarged / kRadius;
  float lump = 1.0 + kLumps * sin(dot(mainUv, vec2(37.0, 23.0))) * sin(dot(mainUv, vec2(-19.0, 41.0)));
  float nearer = radius * lump * sqrt(max(1.0 - aside * aside, 0.0)) * (1.0 - aroundEyeToClip[3].w);  // 1 without perspective
  float away = gl_Position.w;
  gl_Position.z += aroundEyeToClip[3].z * (away / max(away - nearer, kNearest * away) - 1.0);
}

void main() {
  vec4 what = ShownColor();
  PlacePuff(what.g * what.g * pow(_Color.rgb, vec3(2.2)));
  float place = clamp(what.r, 0.0, 1.0) * (kPictures - 1.0);
  float before = floor(place);
  float after = min(before + 1.0, kPictures - 1.0);
  shown = vec4(before, after, Enlarged(before), Enlarged(after));
  Bulge(mix(shown.z, shown.w, place - before));
  sequence = vec2(place - before, what.b);
  age = vec4(smoothstep(kYoung, 0.0, what.r), smoothstep(kDies, kDead, what.r), smoothstep(0.36, 0.72, what.r),
             smoothstep(0.50, 0.85, what.r));
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform vec4 _Own;  // two ways on a circle, by chance: no blast is quite like another

const float kHottest = 1.75;
const float kSoftest = 0.42;  // edge of smoke, as a share of what alpha tells
const float kClearness = 0.3;  // of smoke, or it would be cotton
const float kCoolerTops = 0.85;
const float kEmbers = 0.4;  // of the fire's light, on the smoke that it leaves
const float kCurls = 17.0;  // across a picture
const float kFarthest = 0.43;  // from the middle, in widths of a picture: beyond, it wears off along a round, ragged edge
const float kWearsOff = 14.0;
const float kRagged = 0.03;  // of a picture
const float kLobes = 0.16;
const float kUneven = 0.5;
const float kLong = 0.10;
const float kBulges = 0.04;
const float kStirred = 0.015;  // of a picture
const float kSwirls = 16.0;  // across it
const float kSootier = 0.5;
const float kSmooths = 0.16;  // heat, more than a step of the picture's: from near those would show as stairs

void main() {
  // At first all of it is white hot, and would be a disc: its lobes are cooler on top.
  float young = age.x;
  float dying = age.y;
  float cold = age.z;
  float late = age.w;

#ifdef SOFT_SHADOWS
  vec2 curl = vec2(Smooth(mainUv * kCurls), Smooth(mainUv.yx * kCurls + 31.0));
  float coarse = Smooth(mainUv * 8.0);
  float fine = Smooth(mainUv * kCurls * 2.6 + curl);
#else  // each is dear: creases of the same one do for a finer one
  float coarse = Smooth(mainUv * kCurls * 0.9);
  float fine = 0.5 - 4.0 * abs(coarse);
  vec2 curl = vec2(coarse, -coarse);
#endif
  curl = (curl + fine * cold) * (mix(0.35, 0.6, cold) / kCurls);
  // It is longer one way, has three bulges, and large and small lobes in turn with clefts between them. All of it stays
  // within its picture, which would else be cut off.
  vec2 fromMiddle = mainUv - 0.5;
  vec2 ball = fromMiddle * (shown.w / kRadius);
  ball *= inversesqrt(max(dot(ball, ball), 1.0));
  vec2 twice = vec2(ball.x * ball.x - ball.y * ball.y, 2.0 * ball.x * ball.y);
  vec2 thrice = vec2(twice.x * ball.x - twice.y * ball.y, twice.x * ball.y + twice.y * ball.x);
  vec2 fifth = vec2(twice.x * thrice.x - twice.y * thrice.y, twice.x * thrice.y + twice.y * thrice.x);
  float lobe = min(abs(dot(fifth, _Own.xy) + kUneven * dot(ball, _Own.zw)), 1.0);
  fromMiddle *= 1.02 + kLong + kBulges + kLong * dot(twice, _Own.xy) + kBulges * dot(thrice, _Own.zw) +
                kLobes * (1.0 - lobe);
  float worn = kWearsOff * max(length(fromMiddle) * shown.w + kRagged * (fine + coarse) - kFarthest, 0.0);
  curl += kStirred * sin(fromMiddle.yx * (kSwirls * shown.w) + _Own.xw * 3.0);
  vec2 placeAfter = 0.5 + fromMiddle * shown.w + curl;
  vec4 seen = mix(Picture(shown.x, 0.5 + fromMiddle * shown.z + curl), Picture(shown.y, placeAfter), sequence.x);
  seen.rgb /= max(seen.a, 1e-3);
  seen.a -= worn;
  float heat = (seen.r * kHottest - mix(kSootier * (0.5 + 0.5 * _Own.z), kCoolerTops, young) * seen.g) * sequence.y - 0.45 * dying + kSmooths * fine;

  // Before the lens it would be a veil: there it shrinks towards its middle, and its new edge is dark as the old one.
  float within = 1.0;
  if (inShade.a < 1.0) {
    float beyond = distance(placeAfter, vec2(0.5)) / kRadius;
    within = mix(inShade.a * 1.6 - beyond - 0.5 * coarse - 0.2 * fine, 1.0, late);
  }
  heat -= 0.9 * smoothstep(0.22, 0.0, within) + worn;

  // Smoke has softer edges, and is eaten up from there and from its hollows, in shreds.
  float soft = mix(0.01 + fwidth(seen.a), kSoftest, cold);
  float eaten = (1.0 - inShade.a) * (0.65 + 0.65 * inShade.a) * cold;  // slower towards its end
  float shred = cold > 0.0 ? (0.4 + 1.2 * eaten) * cold * (coarse + 0.5 * fine) : 0.0;
  float edge = 0.5 + soft * 0.5 + 0.7 * eaten;
  float cover = smoothstep(edge - soft, edge + soft, seen.a + shred) * smoothstep(0.0, 0.02 + fwidth(within), within);
  cover *= 1.0 - kClearness * cold * (0.75 - fine);

  vec3 soot = mix(inShade.rgb, inLight, LitShare(vec4(seen.rgb * (1.0 + 0.35 * fine), 1.0)));
  // What still burns below lights the smoke's undersides.
  float burning = sequence.y * mix(1.0, kEmbers * inShade.a, dying);
  soot += vec3(0.50, 0.19, 0.04) * (burning * smoothstep(0.5, 0.1, seen.g));
  result = vec4(Tone(heat, soot, dying, 0.012), cover * smoothstep(0.0, mix(0.1, 1.0, late), inShade.a));
}
#endif
