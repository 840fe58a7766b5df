// How a palm's leaf is cut, for it and for its shadow: `place` is the way along its rib, from 0 to 1, and from there to its edge.
const float kLeaflets = 21.0;

// Counts them. They point to the leaf's tip.
float AlongLeaflet(vec2 place) { return place.x * kLeaflets - place.y * 2.2; }

// From afar they run into each other.
bool IsBetweenLeaflets(vec2 place, float pixel) {
  float wide = 0.47 * sqrt(max(1.0 - place.y * place.y, 0.0)) * (1.0 - 0.35 * place.x) + 0.03;
  float from = abs(fract(AlongLeaflet(place)) - 0.5);
  return place.y > 0.05 && mix(from, 0.3, clamp(pixel * 1.5 - 0.4, 0.0, 1.0)) > wide;
}
