// A blast from a sheet of pictures in sequence: fire that cools to smoke. The vertices' colour tells how far the sequence has
// come (red), how pale its soot is (green), how hot it burns (blue), and how much is left of it.
#pragma blend alpha
#pragma twoSided
#pragma property _Floor 0 0 0 1
#include "include/Puff.glsl"
#include "include/Sequence.glsl"

flat VARYING vec4 shown;  // two pictures: their numbers, and by how much each is enlarged
flat VARYING vec2 age;  // whether it is dying, and cold
flat VARYING vec2 sequence;  // how far it is between the two, and its heat
VARYING float risen;  // from the ground that would cut it: at 1 it is as thick as ever

const float kRadius = 0.48;  // of a fireball, in widths of a picture

#ifdef VERTEX
const float kLumps = 0.45;  // or the ground would cut it along a line
const float kNearest = 0.1;  // of the way to the lens
const float kDies = 0.34;  // of the sequence: from here on only its seams glow
const float kDead = 0.56;

// As `art/props/effects/fireballs.py` has the first pictures.
float Enlarged(float number) { return 1.0 + 1.8 * exp(-number / 3.5); }

uniform vec4 _Floor;  // a plane

// It is as deep as it is wide, so that ground, walls and people cut it where they would cut a ball. Only its depth bulges:
// moved towards the lens, its picture would be warped.
void Bulge(float enlarged) {
  float radius = 2.0 * length(normal) * kRadius / enlarged;  // metres
  float aside = length(mainUv - 0.5) * enlarged / kRadius;
  float lump = 1.0 + kLumps * sin(dot(mainUv, vec2(37.0, 23.0))) * sin(dot(mainUv, vec2(-19.0, 41.0)));
  float nearer = radius * lump * sqrt(max(1.0 - aside * aside, 0.0)) * (1.0 - aroundEyeToClip[3].w);  // 1 without perspective
  float away = gl_Position.w;
  gl_Position.z += aroundEyeToClip[3].z * (away / max(away - nearer, kNearest * away) - 1.0);
  risen = dot(vec4(mix(worldPosition, eye, min(nearer / away, 1.0)), 1.0), _Floor);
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
  age = vec2(smoothstep(kDies, kDead, what.r), smoothstep(0.36, 0.72, what.r));
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kHottest = 1.75;
const float kEmbers = 0.4;  // of the fire's light, on the smoke that it leaves
const float kCurls = 15.0;  // across a picture: close by it would else be a blur
const float kCurled = 0.022;  // of a picture
const float kBlur = 0.10;
const float kTorn = 0.7;
const float kThinSide = 0.5;  // at its rim, which goes before its middle

void main() {
  float dying = age.x;
  float cold = age.y;
  float curl = Smooth(mainUv * kCurls);
  float crease = 1.0 - 4.0 * abs(curl);
  vec2 fromMiddle = mainUv - 0.5;
  vec2 curled = fromMiddle + vec2(curl, -curl) * (kCurled / shown.w);
  vec4 seen = mix(Picture(shown.x, 0.5 + curled * shown.z), Picture(shown.y, 0.5 + curled * shown.w), sequence.x);
  seen.rgb /= max(seen.a, 1e-3);

  // It is eaten up from its rim and its hollows, in shreds: before the lens, and in the end.
  float gone = 1.0 - inShade.a;
  float thick = seen.a * (1.0 - kThinSide * gone * length(fromMiddle) * shown.w / kRadius) + kTorn * curl * gone;
  float cover = smoothstep(0.75 * gone, 1.0 + 0.15 * gone, thick) * smoothstep(0.0, 0.5, inShade.a);
  cover *= clamp(risen + 1.5 * curl, 0.0, 1.0);

  float heat = seen.r * kHottest * sequence.y + 0.06 * crease - 0.45 * dying - 0.5 * gone;
  vec3 soot = mix(inShade.rgb, inLight, LitShare(vec4(seen.rgb * (1.0 + 0.15 * crease), 1.0)));
  // What still burns below lights the smoke's undersides.
  float burning = sequence.y * mix(1.0, kEmbers * inShade.a, dying);
  soot += vec3(0.50, 0.19, 0.04) * (burning * smoothstep(0.5, 0.1, seen.g));
  result = vec4(Tone(heat, soot, dying, kBlur), cover);
}
#endif
