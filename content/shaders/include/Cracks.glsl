// How a pane breaks about a shot. A few cracks run outwards, each as far as it likes, and fork. Between two of them the glass
// has fallen out up to a chord of its own, so the hole is a star of long teeth, and here and there a broken ring is left.
#ifdef FRAGMENT
const float kSplits = 9.0;
const float kTurn = 6.2832;
const float kCrack = 0.0022;  // metres from its middle, where it begins; it thins out
const float kSeenFrom = 0.024;  // the size of a pixel, in metres, from which on cracks fade
const float kThick = 0.007;  // of the glass, as one sees it along the hole's edge

// How much of a pixel a crack fills, `away` metres from its middle.
float CrackIn(float pixel, float away) { return clamp((kCrack - away) / pixel + 0.5, 0.0, 1.0) * min(kSeenFrom / pixel, 1.0); }

struct Breakage {
  float intoHole;  // metres; outside it less than 0
  float toCrack;   // to the nearest, which grows towards a crack's end
  vec2 run;        // which way that one runs on the pane
  float piece;     // its number
  float loose;     // 1 beside the hole, and less and less away from it
};

float Chance(float number, float seed) { return fract(sin(number * 12.9898 + seed) * 4375.85); }

// Where a crack leaves the hole, counted in splits. They are never evenly spread.
float SplitAt(float split, float seed) { return split + 0.62 * (Chance(mod(split, kSplits) + 7.0, seed) - 0.5); }

// The distance at which a line between two corners is met, `share` of the way round from the first to the second.
float Between(float one, float other, float share, float angle) {
  return one * other * sin(angle) / (one * sin(share * angle) + other * sin((1.0 - share) * angle));
}

// How far the glass has fallen out between this split and the next, as a share of the hole.
float FallenOut(float split, float share, float angle, float seed) {
  float first = 0.42 + 0.58 * Chance(split + 13.0, seed);
  float second = clamp(first + 0.5 * (Chance(split + 23.0, seed) - 0.5), 0.42, 1.0);
  return Between(first, second, share, angle);
}

// `offset` is on the pane, in metres from the shot; `hole` is how far the glass has fallen out. Each seed breaks in
// another way.
Breakage BreakageAt(vec2 offset, float hole, float seed) {
  float scale = min(hole, 1.2);
  vec2 bent = offset / scale;
  offset += 0.035 * scale * sin(bent.yx * vec2(3.1, 3.7) + seed) + 0.008 * scale * sin(bent.yx * vec2(13.0, 11.0) + bent * 5.0);
  float radius = length(offset);
  float turns = (atan(offset.y, offset.x) / kTurn + 0.5) * kSplits;
  float split = floor(turns);
  split += step(SplitAt(split + 1.0, seed), turns) - step(turns, SplitAt(split, seed));
  float start = SplitAt(split, seed);
  float width = SplitAt(split + 1.0, seed) - start;
  float share = (turns - start) / width;
  float angle = width / kSplits * kTurn;
  float here = mod(split, kSplits);
  bool isFirst = share < 0.5;
  float nearest = mod(split + (isFirst ? 0.0 : 1.0), kSplits);
  float beyond = mod(split + (isFirst ? -1.0 : 1.0), kSplits);

  // The hole's edge is a chord, and where the neighbour has lost more or less than this, the crack between them.
  float toSplit = min(share, 1.0 - share) * angle * radius;
  float intoHole = hole * FallenOut(here, share, angle, seed) - radius;
  float intoNext = hole * FallenOut(beyond, isFirst ? 1.0 : 0.0, angle, seed) - radius;
  if (intoHole > 0.0) intoHole = intoNext > 0.0 ? intoHole : min(intoHole, toSplit);
  else if (intoNext > 0.0) intoHole = max(intoHole, -toSplit);

  vec2 outwards = offset / max(radius, 1e-4);
  vec2 run = outwards;
  float length = Chance(nearest + 31.0, seed);
  float thins = max(radius / scale - 1.1 - 3.2 * length * length, 0.0) * 0.02 + radius / scale * 0.0003;
  float toCrack = toSplit + thins;
  // From each second one another forks off.
  float forks = scale * (0.75 + 0.9 * Chance(here + 41.0, seed));
  float leans = (Chance(here + 43.0, seed) < 0.5 ? 1.0 : -1.0) * (0.35 + 0.35 * Chance(here + 47.0, seed));
  float fromSplit = (leans > 0.0 ? share : share - 1.0) * angle;
  float toFork = radius > forks ? abs(fromSplit - leans * (1.0 - forks / radius)) * radius : 1.0;
  toFork += max(radius - forks * (1.5 + 0.9 * Chance(here + 53.0, seed)), 0.0) * 0.05 + 0.0007;
  if (toFork < toCrack) {
    toCrack = toFork;
    run = normalize(outwards + vec2(-outwards.y, outwards.x) * leans);
  }
  // A piece or two has a crack across it.
  float ring = scale * Between(1.12 + 0.4 * Chance(here + 61.0, seed), 1.12 + 0.4 * Chance(here + 67.0, seed), share, angle);
  float toRing = radius - ring;
  bool hasRing = Chance(here + 71.0, seed) < 0.45;
  if (hasRing && abs(toRing) + 0.0005 < toCrack) {
    toCrack = abs(toRing) + 0.0005;
    run = vec2(-outwards.y, outwards.x);
  }
  float loose = exp(-1.6 * max(radius / scale - 0.8, 0.0));
  return Breakage(intoHole, toCrack, run, here + (hasRing && toRing < 0.0 ? 20.0 : 0.0), loose);
}

// How brightly a crack shines: each is a small mirror across the pane, so one flashes while the next is hardly seen, and
// others do as one walks by.
float Glint(Breakage broken, vec3 normal, vec3 toEye, vec3 toLight) {
  vec3 right = normalize(vec3(-normal.z, 1e-3, normal.x));
  vec3 run = right * broken.run.x + cross(right, normal) * broken.run.y;
  vec3 across = normalize(cross(run, normal) + normal * (Chance(broken.piece + 80.0, 1.0) - 0.5));
  float turned = abs(dot(across, normalize(toEye + toLight)));
  return 0.14 + 1.1 * turned * turned * turned;
}

// The broken edge of what still stands, as thick as the pane: one looks into green glass, and where it faces up it shines.
// `intoHole` as in a Breakage, `day` the light about it. Alpha tells how much of the pixel it fills.
vec4 BrokenEdge(float intoHole, float pixel, vec3 day) {
  const vec3 kGreen = vec3(0.34, 0.80, 0.66);
  vec2 outwards = vec2(dFdx(intoHole), dFdy(intoHole)) + 1e-7;
  float steep = min(length(outwards), 4.0 * pixel);  // for a pixel; from one piece to the next it leaps
  float share = clamp(max(kThick / pixel, 1.1) + intoHole / steep + 0.5, 0.0, 1.0) * min(4.0 * kThick / pixel, 1.0);
  float lit = smoothstep(-0.2, 0.9, outwards.y / steep);
  return vec4(mix(kGreen * (0.03 + 0.30 * day), day * 0.95 + 0.1, lit), share * mix(0.75, 0.95, lit));
}

// How far the glass still reaches from the frame, `along` metres down one of its sides.
float Teeth(float along, float side, float seed) {
  float cell = floor(along);
  float peak = 0.2 + 0.6 * Chance(cell + side, seed);
  float within = along - cell;
  float height = Chance(cell + side + 0.5, seed);
  return height * height * height * min(within / peak, (1.0 - within) / (1.0 - peak));
}

// Metres from the last teeth that stand in the frame; in them less than 0. `halfSize` is the pane's.
float PastTeeth(vec2 onPane, vec2 halfSize, float seed) {
  vec2 toFrame = halfSize - abs(onPane);
  vec2 side = step(0.0, onPane) * 40.0;
  float teeth = max(Teeth(onPane.y * 2.7, 11.0 + side.x, seed) * 0.34 - toFrame.x,
                    Teeth(onPane.x * 2.7, 131.0 + side.y, seed) * 0.34 - toFrame.y);
  teeth = max(teeth, max(Teeth(onPane.y * 9.0, 311.0 + side.x, seed) * 0.1 - toFrame.x,
                         Teeth(onPane.x * 9.0, 431.0 + side.y, seed) * 0.1 - toFrame.y));
  return min(-teeth, min(toFrame.x, toFrame.y) - 0.012);
}
#endif
