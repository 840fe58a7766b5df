float Hash(vec3 cell) {
  vec3 mixed = fract(cell * 0.1031);
  mixed += dot(mixed, mixed.zyx + 31.32);
  return fract((mixed.x + mixed.y) * mixed.z);
}

// Smooth, from 0 to 1, with one bump to a unit.
float Noise(vec2 point) {
  vec3 cell = vec3(floor(point), 7.0);
  vec2 within = smoothstep(0.0, 1.0, fract(point));
  return mix(mix(Hash(cell), Hash(cell + vec3(1, 0, 0)), within.x),
             mix(Hash(cell + vec3(0, 1, 0)), Hash(cell + vec3(1, 1, 0)), within.x), within.y);
}
