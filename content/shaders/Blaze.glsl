// A fire from a sheet of pictures in sequence. The vertices' colour tells how far the sequence has come (red),
// how pale its soot is (green), how hot it burns (blue), and how much is left of it.
#pragma blend premultiplied
#pragma twoSided
#include "include/Puff.glsl"

VARYING vec2 sequence;  // its place, and its heat

#ifdef VERTEX
void main() {
  vec4 what = ShownColor();
  PlacePuff(vec3(what.g * what.g));
  sequence = what.rb;
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"
#include "include/Sequence.glsl"

const float kHottest = 1.7;

const float kFloor = 0.93;  // of the way down a picture
const float kFoot = 0.17;
const float kArch = 1.4;  // feet, by which the outer flames begin higher than the middle ones
const float kClear = 1.3;  // feet, up to which one looks through the flames at what burns
const float kHeatOfFoot = 0.5;
const float kThinnest = 0.12;  // of the flames, as a share of what covers
const float kThickest = 0.85;
const float kShines = 0.35;  // the share of thin flames that adds light instead of covering
const float kBlur = 0.13;

const float kCurls = 22.0;  // across a picture: close by it would else be a blur

void main() {
  float place = clamp(sequence.x, 0.0, 1.0) * (kPictures - 1.0);
  float before = floor(place);
  float after = min(before + 1.0, kPictures - 1.0);

  vec2 rising = vec2(0.0, place * 0.25);
  vec2 curl = vec2(Smooth(mainUv * kCurls + rising), Smooth(mainUv.yx * kCurls + rising + 31.0));
  float fine = curl.x + Smooth(mainUv * kCurls * 2.6 + curl + rising * 2.0);
  vec2 curled = clamp(mainUv + curl * (0.5 / kCurls), 0.0, 1.0);
  vec4 seen = mix(Picture(before, curled), Picture(after, curled), place - before);
  seen.rgb /= max(seen.a, 1e-3);
  seen.rgb *= 1.0 + 0.35 * fine;
  seen.a *= clamp(1.0 + (1.0 - seen.a) * 1.2 * fine, 0.0, 1.0 / max(seen.a, 1e-3));

  // Gas hardly glows where it leaves what burns, or a fire would stand on a straight edge.
  float aside = mainUv.x * 2.0 - 1.0;
  float tongues = 0.35 * sin(mainUv.x * 19.0 + place * 0.7) + 0.8 * (curl.x + curl.y);
  float risen = (kFloor - mainUv.y) / kFoot + tongues - kArch * aside * aside;
  seen.a *= smoothstep(0.0, 1.0, risen);

  // It goes in shreds, and isn't a ghost before the lens.
  float shred = 0.45 + 0.7 * Smooth(mainUv * 7.0 + curl * 0.5 + rising) + 0.25 * fine;
  float left = inShade.a * smoothstep(shred - 0.3, shred + 0.3, inShade.a * 1.15);

  // A flame has no edge: where it is thin it shines on what is behind it, and its core is the brightest.
  vec3 soot = mix(inShade.rgb, inLight, LitShare(seen));
  float body = smoothstep(kThinnest, kThickest, left * seen.a);
  float thick = smoothstep(0.1, kClear, risen);
  float heat = seen.r * sequence.y * kHottest * mix(kHeatOfFoot, 1.0, thick) * mix(0.8, 1.1, body);
  float cover = body * thick;
  result = vec4(Tone(heat, soot, 0.0, kBlur) * cover, cover * mix(1.0 - kShines, 1.0, body));
}
#endif
