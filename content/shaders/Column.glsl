// Smoke that billows up without end, from a sheet of pictures in sequence whose last leads back to its first.
#pragma blend alpha
#pragma twoSided
#pragma thinsAtSolids
#include "include/Puff.glsl"

#ifdef VERTEX
void main() { PlacePuff(LinearColor().rgb); }
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"
#include "include/Sequence.glsl"

const float kPicturesASecond = 7.0;
const float kRise = 0.018;  // of a picture's height, from one to the next
const vec2 kClear = vec2(2.0, 5.0);  // metres from the lens: who passes by would else have a veil before his eyes
const float kCurls = 15.0;  // across a picture: close by it would else be a blur

void main() {
  float moment = mod(seconds * kPicturesASecond, kPictures);
  float before = floor(moment);
  float since = moment - before;
  float after = mod(before + 1.0, kPictures);

  vec2 rising = mainUv * vec2(1.0, 2.25) * kCurls + vec2(0.0, seconds * kPicturesASecond * kRise * 2.25 * kCurls);
  float curl = Smooth(rising) + 0.6 * Smooth(rising * 2.3 + 7.0);
  vec2 place = mainUv + vec2(curl * 0.02, curl * 0.008);
  // Between two pictures the smoke goes on rising.
  vec4 seen = mix(Picture(before, place + vec2(0.0, since * kRise)),
                  Picture(after, place - vec2(0.0, (1.0 - since) * kRise)), since);
  seen.rgb = seen.rgb / max(seen.a, 1e-3) * (1.0 + 0.3 * curl);
  seen.a *= clamp(1.0 + (1.0 - seen.a) * 1.2 * curl, 0.0, 1.0 / max(seen.a, 1e-3));
  float clear = smoothstep(kClear.x, kClear.y, 1.0 / gl_FragCoord.w);
  result = vec4(mix(inShade.rgb, inLight, LitShare(seen)), inShade.a * seen.a * clear * LeftAtSolids());
}
#endif
