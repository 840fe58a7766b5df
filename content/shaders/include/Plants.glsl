// How light changes the paint of plants. For the vertex stage, after Surface.glsl.

const float kLeastMoonlit = 0.5;  // or a crown beside a lamp would be neon

// `green` tells how much of a plant the thing is, `pale` by how much less green than its paint. Plants stay green under
// yellow lamps, and where only the moon shines one hardly sees their colour.
void LightPlants(float green, float pale) {
  lampLight = mix(lampLight, dot(lampLight, vec3(0.3, 0.6, 0.1)) * vec3(0.74, 0.86, 0.62), 0.7 * green);
  float moonlit = smoothstep(0.12, 0.06, ambientAbove.g) * clamp(1.0 - lampLight.g * 2.0, kLeastMoonlit, 1.0);
  vec3 hue = mix(vec3(1.0), vec3(0.5, 0.7, 0.95), moonlit);
  paint.rgb = mix(paint.rgb, dot(paint.rgb, vec3(0.3, 0.6, 0.1)) * hue, mix(pale * green, 0.6, moonlit));
}
