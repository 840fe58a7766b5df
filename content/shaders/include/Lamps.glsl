// The lights near what is drawn: those that `#pragma lit` asks for.

uniform highp int lightCount;  // as both stages may declare it
// Two for each: a position and its reach, or the direction to the light and 0; and its colour, with how much a district's
// lamp also weakens with the square of the distance, else 0. With a list for each, drivers would take their length for the
// number of rounds, and write the loop out twelve times: without a graphics card every corner paid for all of them.
uniform vec4 lights[24];

vec3 LightOfLamps(vec3 point, vec3 facing) {
  vec3 ofLamps = vec3(0.0);
  vec3 ofLights = vec3(0.0);
  for (int i = 0; i < lightCount; ++i) {
    vec4 place = lights[i * 2];
    vec4 color = lights[i * 2 + 1];
    float reach = place.w;
    vec3 toLight = place.xyz - (reach > 0.0 ? point : vec3(0.0));
    float metres = length(toLight) + 1e-3;
    float left = reach > 0.0 ? max(1.0 - metres / reach, 0.0) : 1.0;
    float turned = clamp(dot(toLight, facing) / metres * 0.85 + 0.15, 0.0, 1.0);
    vec3 light = color.rgb * (turned * left * left / (1.0 + metres * metres * color.w));
    if (color.w > 0.0) {
      ofLamps += light;
    } else {
      ofLights += light;
    }
  }
  // Several lamps at once would burn out a face.
  ofLamps /= 1.0 + max(ofLamps.r, max(ofLamps.g, ofLamps.b)) * 0.28;
  ofLights /= 1.0 + max(max(ofLights.r, max(ofLights.g, ofLights.b)) - 1.0, 0.0) * 0.3;
  return ofLamps + ofLights;
}
