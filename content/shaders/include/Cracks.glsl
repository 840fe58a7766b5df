// How a pane breaks about a shot: cracks run outwards, the hole's edge is straight from one to the next, and round it
// stands a ring of loose pieces.
#ifdef FRAGMENT
const float kSplits = 15.0;
const float kTurn = 6.2832;
const float kCrack = 0.006;  // metres from its middle; beside it the glass is dark, so that it shows on any ground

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
  float turns = (atan(offset.y, offset.x) / kTurn + 0.5) * kSplits;
  float split = floor(turns);
  float next = mod(split + 1.0, kSplits);
  float within = turns - split;
  vec2 corners = vec2(Chance(split, seed), Chance(next, seed));
  float intoHole = hole * Between(0.55 + 0.45 * corners.x, 0.55 + 0.45 * corners.y, within) - radius;
  float toRing = hole * Between(1.2 + 0.5 * corners.y, 1.2 + 0.5 * Chance(mod(split + 2.0, kSplits), seed), within) - radius;
  float toSplit = min(within, 1.0 - within) / kSplits * kTurn * radius;
  return Breakage(intoHole, min(abs(toRing), toSplit), split + (toRing < 0.0 ? 20.0 : 0.0));
}
#endif
