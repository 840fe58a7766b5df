// The sky, and what the air and the film do to light on its way to the screen.

const float kGamma = 2.2;
const float kFogThins = 5.0;  // with the height, so much faster than haze
const float kLeastFog = 0.4;

vec3 ToLinear(vec3 shown) { return pow(shown, vec3(kGamma)); }

float ToThe8th(float value) {
  float squared = value * value;
  float fourth = squared * squared;
  return fourth * fourth;
}

vec3 SkyColor(vec3 direction) {
  float height = direction.y;
  vec3 above = mix(skyHorizon, skyTop, pow(clamp(height * 1.15, 1e-5, 1.0), 0.55));
  vec3 color = mix(above, skyBelow, clamp(-height * 4.0, 0.0, 1.0));
  float wide = ToThe8th(max(dot(direction, toSun), 0.0));
  float halo = wide * 0.35 + ToThe8th(wide) * wide * wide * wide * 0.6;
  return color + sunGlow * halo * smoothstep(-0.12, 0.08, height);
}

// Paint in the sun stays below `brightest`, or it would lose its hue. Gives what is left of its light.
float Eased(vec3 light, float brightest) {
  float peak = max(light.r, max(light.g, light.b)) / brightest;
  return inversesqrt(sqrt(1.0 + peak * peak * peak * peak));
}

// The same, but strong light also bleaches: red brick in the evening sun would else be a flat orange.
vec3 Bleached(vec3 light, float brightest) {
  float eased = Eased(light, brightest);
  return mix(light, vec3(dot(light, vec3(0.3, 0.6, 0.1))), (1.0 - eased) * 0.45) * eased;
}

// More colour, but least where there is much already; a soft shoulder, which keeps the folds of white clothes in the
// sun; and contrast by day. From linear light to the screen's values.
vec3 Tone(vec3 light) {
  float strongest = max(light.r, max(light.g, light.b));
  float paleness = min(light.r, min(light.g, light.b)) / max(strongest, 1e-4);
  vec3 color = max(mix(vec3(dot(light, vec3(0.3, 0.6, 0.1))), light, 1.13 + 0.14 * paleness), 0.0);
  // The shoulder and the screen's gamma in one, to within a step of the screen's. Without a graphics card roots,
  // powers and quotients are dear.
  vec3 root = sqrt(color);
  vec3 shown = min(0.0046 + root * (1.2022 + root * (root * 0.0970 - 0.3971)), 1.0);
  return mix(shown, shown * shown * (3.0 - 2.0 * shown), ambientAbove.g * 0.6);
}

// It leaves what is near clear, and thickens with the distance.
float FogAt(float metres) {
  float share = clamp((metres - fogStart) * fogPerMetre, 0.0, 1.0);
  return share * share;
}

// How light that leaves a point looks on the screen.
vec3 Develop(vec3 light, vec3 point) {
  // As the surface's `toEye`, which is then worked out only once.
  vec3 back = eye - point;
  float squared = dot(back, back);
  float perMetre = inversesqrt(squared);
  float metres = squared * perMetre;
  // (1 - exp(-depth)) * exp(-thinned)
  float depth = max(metres - hazeStart, 0.0) * hazeDensity;
  float thinned = max(point.y, 0.0) * hazeThinning;
  float haze = depth / ((1.0 + depth * (0.5 + depth * 0.083)) * (1.0 + thinned * (1.0 + thinned * 0.5)));
  float sunward = max(-dot(back, toSun) * perMetre, 0.0);
  float cubed = sunward * sunward * sunward;
  vec3 hazed = mix(light, hazeColor + sunGlow * (cubed * cubed * 0.35), min(haze, hazeMost));
  // Fog lies on the ground.
  return mix(Tone(hazed), fogColor, FogAt(metres) * max(1.0 - thinned * kFogThins, kLeastFog));
}
