// How a pane breaks about a shot: cracks run outwards, the hole's edge is straight from one to the next, and round it
// stands a ring of loose pieces.
#ifdef FRAGMENT
const float kSplits = 15.0;
const float kTurn = 6.2832;
const float kCrack = 0.0028;  // metres from its middle; beside it the glass is dark, so that it shows on any ground
const float kSeenFrom = 0.024;  // the size of a pixel, in metres, from which on cracks fade

// How much of a pixel a crack fills, `away` metres from its middle.
float CrackIn(float pixel, float away) { return clamp((kCrack - away) / pixel + 0.5, 0.0, 1.0) * min(kSeenFrom / pixel, 1.0); }

struct Breakage {
  float intoHole;  // metres; outside it less than 0
  float toCrack;
  float piece;     // its number
};

float Chance(float number, float seed) { return fract(sin(number * 12.9898 + seed) * 4375.85); }

// The distance at which a line between two corners is met, `share` of the way round from the first to the second.
float Between(float one, float other, float share) {
  const float angle = kTurn / kSplits;
  return one * other * sin(angle) / (one * sin(share * angle) + other * sin((1.0 - share) * angle));
}

// `offset` is on the pane, in metres from the shot; `hole` is how far the glass has fallen out. Each seed breaks in
// another way.
Breakage BreakageAt(vec2 offset, float hole, float seed) {
  float radius = length(offset);
  float angle = atan(offset.y, offset.x);
  // None runs quite straight.
  float turns = mod((angle / kTurn + 0.5) * kSplits + 0.05 * sin(min(radius / hole, 3.0) * 2.6 + 2.0 * angle), kSplits);
  float split = floor(turns);
  float next = mod(split + 1.0, kSplits);
  float within = turns - split;
  vec2 corners = vec2(Chance(split, seed), Chance(next, seed));
  float intoHole = hole * Between(0.55 + 0.45 * corners.x, 0.55 + 0.45 * corners.y, within) - radius;
  float toRing = hole * Between(1.2 + 0.5 * corners.y, 1.2 + 0.5 * Chance(mod(split + 2.0, kSplits), seed), within) - radius;
  float toSplit = min(within, 1.0 - within) / kSplits * kTurn * radius;
  // Finer ones end soon, and farther rings have gaps.
  float fine = fract(within * 3.0 + 0.5);
  float toFine = min(fine, 1.0 - fine) / (3.0 * kSplits) * kTurn * radius + 0.0015;
  toFine += max(radius - hole * (1.3 + 1.1 * Chance(split + floor(within * 3.0 + 0.5) * 7.0, seed)), 0.0);
  float toFarRing = abs(hole * Between(1.9 + 0.5 * corners.x, 1.9 + 0.5 * corners.y, within) - radius) + step(0.6, Chance(split + 60.0, seed));
  return Breakage(intoHole, min(min(abs(toRing), toFarRing), min(toSplit, toFine)), split + (toRing < 0.0 ? 20.0 : 0.0));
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
