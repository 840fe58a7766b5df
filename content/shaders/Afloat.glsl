// All moored boats of a district as one mesh, in which each rocks about its own middle: uv, at height 0.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

#ifdef VERTEX
const vec3 kHeeling = vec3(0.0, 0.0, -0.16);  // in a gale
const float kThroughSails = 0.85;
const float kBeyondSail = 4.0;  // metres: it throws no shadow on its own back

void main() {
  vec3 swell = sin(seconds * vec3(1.15, 0.9, 1.4) + uv.x * vec3(0.7, 0.3, 0.2) + uv.y * vec3(0.4, 0.9, 0.3));
  vec3 tilt = vec3(swell.x, 0.0, swell.y) * (0.028 + 0.03 * gale) + kHeeling * gale;  // radians
  PlaceVertex(cross(tilt, position - vec3(uv.x, 0.0, uv.y)) + vec3(0.0, swell.z * 0.05, 0.0), LocalNormal());
  if (color.a > 0.5) return;
  // A sail, which the sun shines through.
  float behind = max(-dot(worldNormal, toSun), 0.0);
  worldNormal += 2.0 * behind * toSun;
  paint.rgb *= mix(1.0, kThroughSails, min(behind * 4.0, 1.0));
  vec4 beyond = vec4(worldPosition + toSun * kBeyondSail, 1.0);
  inWholeShadow = (worldToWholeShadow * beyond).xyz;
  inFocusShadow = (worldToFocusShadow * beyond).xyz;
}
#endif

#ifdef FRAGMENT
void main() {
  Surface surface = ThisSurface();
  float wetted = 1.0 - smoothstep(0.05, 0.30, worldPosition.y - mirrorLevel);
  result = vec4(Shown(surface, surface.color.rgb * surface.light * (0.85 - 0.55 * wetted)), 1.0);
}
#endif
