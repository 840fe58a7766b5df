// How the wind moves plants, for the vertex stage. In a picture that is kept they stand still.

const vec3 kDownwind = vec3(0.8, 0.0, 0.6);

// Gusts run over the land, and what they bend swings back. Around 0, rarely more than 1.
vec3 Wind(vec3 place) {
  float along = dot(place, kDownwind) * 0.10;
  float gust = sin(along - seconds * 0.9) * sin(along * 0.37 - seconds * 0.31 + 1.7);
  float swing = sin(dot(place, vec3(0.31, 0.17, 0.23)) - seconds * 2.2);
  vec3 aside = vec3(-kDownwind.z, 0.25, kDownwind.x) * cos(dot(place, vec3(0.19, 0.11, 0.37)) - seconds * 1.7);
  return (kDownwind * (gust + 0.45 * swing) + aside * 0.35) * (1.0 + 2.0 * gale) * (1.0 - keepsShade);
}

vec2 Flutter(vec3 seed) {
  return sin(vec2(seed.x + seed.y, seed.z - seed.y) * 3.0 + seconds * vec2(4.3, 5.1)) * (1.0 + gale) * (1.0 - keepsShade);
}
