// What a car's paint and panes mirror. Include it after Surface.glsl.
#ifdef FRAGMENT
// The sky, paled by what stands around, over a dark horizon. Two long lamps hang in it, in a garage and, as bright clouds,
// on the road: their lines bend with each panel, and by them one sees its shape.
vec3 Overhead(Surface surface, float lamps) {
  const vec2 kLamps = vec2(0.62, 0.13);  // how far aside they hang for each metre of height, and half their width
  const float kLampsEnd = 2.6;
  vec3 ray = reflect(-surface.toEye, surface.normal);
  vec3 sky = SkyColor(vec3(ray.x, max(ray.y, 0.02), ray.z));
  sky = mix(vec3(dot(sky, vec3(0.3, 0.6, 0.1))), sky, 0.45);
  vec3 light = mix(ambientBelow * 0.2, sky * 0.55, smoothstep(-0.04, 0.16, ray.y));
  vec2 place = ray.xz / max(ray.y, 0.04);
  float soft = 0.03 + 1.5 * fwidth(place.x);
  float lamp = smoothstep(kLamps.y + soft, kLamps.y - soft, abs(abs(place.x) - kLamps.x));
  lamp *= smoothstep(kLampsEnd, kLampsEnd - 0.6, abs(place.y)) * smoothstep(0.04, 0.2, ray.y);
  return light + vec3(1.0, 0.95, 0.86) * (lamp * lamps * (0.25 + 0.75 * min(ambientAbove.g * 1.6, 1.0)));
}
#endif
