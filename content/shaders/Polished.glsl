// Polished metal for a close-up. By day and night it mirrors an equally bright sky in the hour's own colours, a dark horizon
// and a ring of lamps, which stand still in the world: their highlights wander as the camera moves.
#include "include/Surface.glsl"

#ifdef FRAGMENT
const float kLamps = 3.0;
const float kHourOfDay = 0.55;  // how much of its colours
const float kLampsPerMetre = 0.35;  // they also pass by in flight

void main() {
  Surface surface = ThisSurface();
  vec3 ray = reflect(-surface.toEye, surface.normal);
  float sky = smoothstep(-0.02, 0.1, ray.y) * (1.25 - 0.6 * ray.y);
  float ground = 0.08 + 0.5 * smoothstep(-0.25, -0.95, ray.y);
  float bearing = atan(ray.x, ray.z) * kLamps + (eye.x + eye.z) * kLampsPerMetre;
  float lamp = smoothstep(0.2, 0.9, sin(bearing)) * smoothstep(0.28, 0.12, abs(ray.y - 0.55));
  vec3 metal = mix(surface.color.rgb, vec3(1.0), pow(surface.grazing, 4.0));
  // A light behind it draws its edge, most of all from above.
  float rim = smoothstep(0.55, 0.95, surface.grazing) * (0.55 + 0.45 * surface.normal.y);
  vec3 hour = SkyColor(ray);
  hour = mix(vec3(1.0), hour / max(max(hour.r, hour.g), max(hour.b, 0.02)), kHourOfDay);
  vec3 light = metal * hour * max(sky, ground) + lamp * 0.9 + vec3(1.0, 0.92, 0.78) * rim;
  result = vec4(pow(min(light, 1.0), vec3(1.0 / 2.2)), 1.0);
}
#endif
