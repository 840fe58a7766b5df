// A bullet's jacket in a close-up: copper that the barrel has engraved and heated. By day and night it mirrors an equally
// bright sky in the hour's own colours, a dark horizon and a ring of lamps, which stand still in the world: their
// highlights wander as the camera moves.
#pragma hard
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec3 onBullet;  // in metres from its middle; its tip is ahead
VARYING vec3 ahead;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  onBullet = position;
  ahead = normalize(vec4(0.0, 0.0, 1.0, 0.0) * Placement());
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kLamps = 3.0;
const float kHourOfDay = 0.55;  // how much of its colours
const float kLampsPerMetre = 0.35;  // they also pass by in flight
const vec3 kCopper = vec3(0.86, 0.47, 0.25);
const float kGrooves = 6.0;
const float kTwist = 30.0;  // grooves a metre
const vec3 kEmber = vec3(0.80, 0.16, 0.02);

void main() {
  Surface surface = ThisSurface();
  // The rifling has cut grooves into it where it is widest, and scratches beside them.
  float engraved = smoothstep(-0.0125, -0.0105, onBullet.z) * smoothstep(0.004, -0.005, onBullet.z);
  float turn = atan(onBullet.x, onBullet.y) / 6.2832 * kGrooves + onBullet.z * kTwist;
  float across = fract(turn) - 0.5;
  // Finer than the picture's grain, they would break up into dots.
  float pixel = length(fwidth(onBullet.xy)) / length(onBullet.xy) / 6.2832 * kGrooves + fwidth(onBullet.z) * kTwist;
  float sharpness = 1.0 / max(1.0 / 26.0, 1.5 * pixel);
  float edge = exp(-pow((abs(across) - 0.19) * sharpness, 2.0)) * sign(across) * (sharpness / 26.0);
  float scratch = (Noise(vec2(turn * 34.0, onBullet.z * 90.0)) - 0.5) * smoothstep(0.03, 0.01, pixel);
  vec3 aside = cross(ahead, surface.normal);
  vec3 normal = normalize(surface.normal + aside * ((0.9 * edge + 0.12 * scratch) * engraved));

  vec3 ray = reflect(-surface.toEye, normal);
  float sky = smoothstep(-0.02, 0.1, ray.y) * (1.25 - 0.6 * ray.y);
  float ground = 0.08 + 0.5 * smoothstep(-0.25, -0.95, ray.y);
  float bearing = atan(ray.x, ray.z) * kLamps + (eye.x + eye.z) * kLampsPerMetre;
  float lamp = smoothstep(0.2, 0.9, sin(bearing)) * smoothstep(0.28, 0.12, abs(ray.y - 0.55));

  vec3 jacket = mix(surface.color.rgb, surface.color.rgb * kCopper * 1.5, 0.65);
  jacket *= 1.0 - 0.45 * engraved * smoothstep(0.20, 0.17, abs(across));
  // Towards its tail it has run blue with heat, and soot clings to it.
  float heat = smoothstep(-0.006, -0.0150, onBullet.z);
  jacket = mix(jacket, vec3(0.20, 0.13, 0.16), 0.75 * heat);
  vec3 metal = mix(jacket, vec3(1.0), pow(surface.grazing, 4.0));
  // A light behind it draws its edge, most of all from above.
  float rim = smoothstep(0.55, 0.95, surface.grazing) * (0.55 + 0.45 * normal.y);
  vec3 hour = SkyColor(ray);
  hour = mix(vec3(1.0), hour / max(max(hour.r, hour.g), max(hour.b, 0.02)), kHourOfDay);
  vec3 light = metal * hour * max(sky, ground) + lamp * 0.9 + vec3(1.0, 0.92, 0.78) * rim;
  // Its base is lead, and still glows in the hollow that the powder has left there.
  float base = smoothstep(-0.01588, -0.01595, onBullet.z);
  float fromMiddle = length(onBullet.xy) / 0.0028;
  vec3 lead = vec3(0.09, 0.07, 0.07) + kEmber * (0.4 * smoothstep(0.9, 0.0, fromMiddle));
  light = mix(light, lead, base);
  result = vec4(pow(min(light, 1.0), vec3(1.0 / 2.2)), 1.0);
}
#endif
