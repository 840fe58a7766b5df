// A sheet of pictures in sequence, which `flames.py` or `fireballs.py` of `art/props/effects` makes. Instead of colours
// they hold the glow (red) and how much light comes from above (green) and from the right (blue).
const float kAside = 6.0;  // pictures in a row, and in a column
const float kPictures = kAside * kAside;

#ifdef FRAGMENT
vec4 Picture(float number, vec2 place) {
  vec2 cell = vec2(mod(number, kAside), floor(number / kAside));
  return Painted((cell + clamp(place, 0.0, 1.0)) / kAside, 0.0);
}

// How much light reaches smoke that is seen so. Every other picture is mirrored, and takes up for down.
float LitShare(vec4 seen) {
  float aside = mix(1.0 - seen.b, seen.b, toLight.x * 0.5 + 0.5);
  float lit = mix(aside, seen.g, min(abs(toLight.y), 1.0));
  return clamp(smoothstep(0.1, 0.9, lit) + (1.0 - seen.a) * 0.08, 0.0, 1.0);
}

// From soot over embers, orange and yellow to white. What dies glows in soft seams. `blur`: heat, over which one tone
// becomes the next.
vec3 Tone(float heat, vec3 soot, float dying, float blur) {
  float perSoft = 0.5 / (blur + fwidth(heat) + 0.3 * dying);
  // One quotient serves all edges.
  vec4 hot = clamp((heat - vec4(0.34, 0.56, 0.82, 1.12)) * perSoft + 0.5, 0.0, 1.0);
  hot *= hot * (3.0 - 2.0 * hot);
  float embers = smoothstep(0.0, 1.0, (heat - 0.17) * perSoft + 0.5);
  vec3 tone = mix(soot, mix(vec3(0.40, 0.10, 0.03), soot + vec3(0.30, 0.10, 0.02), dying), embers);
  tone = mix(tone, vec3(0.92, 0.32, 0.05), hot.x);
  tone = mix(tone, vec3(1.0, 0.54, 0.08), hot.y);
  tone = mix(tone, vec3(1.0, 0.80, 0.22), hot.z);
  return mix(tone, vec3(1.0, 0.97, 0.80), hot.w);
}
#endif
