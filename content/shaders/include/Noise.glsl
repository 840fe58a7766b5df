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

// Four at once, each from -0.5 to 0.5.
vec4 Hashes(vec4 x, vec4 y) {
  vec4 mixed = fract(x * 0.1031 + y * 0.3713) + fract(y * 0.0973 - x * 0.2171);
  return fract(mixed * (mixed + 33.33) * (mixed + 7.7)) - 0.5;
}

// As `Noise`, but from -0.5 to 0.5, and cheap enough for all of a district's ground.
float Smooth(vec2 point) {
  vec2 cell = floor(point);
  vec2 within = smoothstep(0.0, 1.0, point - cell);
  vec4 corners = Hashes(cell.x + vec4(0, 1, 0, 1), cell.y + vec4(0, 0, 1, 1));
  vec2 sides = mix(corners.xy, corners.zw, within.y);
  return mix(sides.x, sides.y, within.x);
}

// Likewise in space, for things that have sides.
float Solid(vec3 point) {
  const float kNextLayer = 37.0;
  vec3 cell = floor(point);
  vec3 within = smoothstep(0.0, 1.0, point - cell);
  vec4 x = cell.x + vec4(0, 1, 0, 1);
  vec4 y = cell.y + vec4(0, 0, 1, 1) + cell.z * kNextLayer;
  vec4 corners = mix(Hashes(x, y), Hashes(x, y + kNextLayer), within.z);
  vec2 sides = mix(corners.xy, corners.zw, within.y);
  return mix(sides.x, sides.y, within.x);
}
