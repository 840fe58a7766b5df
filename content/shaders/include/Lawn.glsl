// The colour of grass, for a lawn and for the blades that stand on it near by.
const float kGold = -0.12;  // how much greener than red it is, for how light it is
const float kGreen = 0.18;
const vec3 kLush = vec3(0.72, 0.84, 0.54);  // of the paint, where the soil is moist
const float kWatered = 1.1;  // how much more of it is dry on a gold hill, and moist in a green garden
const vec3 kLeaf = vec3(0.50, 1.06, 0.18);  // of its lightness, there
const float kCalm = 0.45;  // how much gold grass differs from place to place, beside a lawn
const vec3 kStraw = vec3(1.42, 1.13, 0.54);  // of its lightness, where it is dry
const vec3 kHay = vec3(1.70, 1.42, 0.66);  // the same on a wild hill
const vec3 kClover = vec3(1.30, 0.45, 0.10);  // how much yellower green grass is in one place than in another
const vec3 kBleached = vec3(0.20, 0.55, 1.10);  // and how much paler gold grass is
const float kLawnsPale = 0.30;  // or they would glare in the sun
const vec3 kGreenTip = vec3(1.10, 1.0, 0.70);  // of a blade: it is yellower than its foot
const vec3 kStrawTip = vec3(0.78, 0.74, 0.66);

float GreenIn(vec3 color) { return smoothstep(kGold, kGreen, (color.g - color.r) / (color.g + color.r + 1e-4)); }

// There are moist hollows and dry rises, and in them cushions of clover and moss. `patches`, `drift` and `cushions` are noise,
// from broad to fine. `green` is that of the paint; `lush` tells how much of the ground is grass, and `wild` how little
// anybody has to do with it: fields differ more from place to place, and keep the colour of what is sown.
vec3 Grown(vec3 color, float green, float patches, float drift, float cushions, float lush, float wild) {
  float dry = (0.5 - green) * kWatered + (drift * 1.1 + patches * 0.9 + cushions) * mix(1.0, kCalm, wild * (1.0 - green));
  float lightness = dot(color, vec3(0.3, 0.6, 0.1));
  vec3 moist = mix(color * kLush, lightness * kLeaf, 0.6 * wild);
  vec3 straw = lightness * mix(kStraw, kHay * (1.0 + clamp(drift * 2.5, -0.16, 0.10)), wild);
  float hue = drift + 0.4 * patches;
  vec3 grown = dry < 0.0 ? moist * (1.0 + hue * kClover) : straw * (1.0 + hue * kBleached);
  return mix(color, grown, min(abs(dry) * 1.9, 0.9) * lush);
}

#ifdef VERTEX
// After `PlaceVertex`. Shadows fall on the blades' tips, or the edge of one piece of ground would draw a line across the next.
void ShadeAtTips() {
  const float kBlade = 0.10;  // metres
  vec3 tip = worldPosition + vec3(0.0, kBlade, 0.0);
  inWholeShadow = (worldToWholeShadow * vec4(tip + worldNormal * wholeTexelMetres * 1.5, 1.0)).xyz;
  inFocusShadow = (worldToFocusShadow * vec4(tip + worldNormal * focusTexelMetres * 1.5, 1.0)).xyz;
}
#endif

#ifdef FRAGMENT
const float kBrightest = 0.76;
const float kBrightestGrass = 0.52;
const float kLeastBlue = 0.85;  // of the green light on it, or an evening's grass would glare
const float kLeastBlueOnStraw = 0.65;
const float kReddestOnGreen = 0.86;  // or a low sun would turn lawns yellow
const float kReddestOnStraw = 1.06;  // or to orange earth
const float kReddest = 4.0;

// `grass` tells how much of the paint is that, and not sand or a flower.
vec3 LitLawn(vec3 color, vec3 light, float green, float grass) {
  light.r = min(light.r, light.g * mix(kReddest, mix(kReddestOnStraw, kReddestOnGreen, green), grass));
  light.b = max(light.b, light.g * (mix(kLeastBlueOnStraw, kLeastBlue, green) * grass));
  light *= color;
  return light * Eased(light, mix(kBrightest, kBrightestGrass, grass));
}
#endif
