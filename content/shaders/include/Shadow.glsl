// The sun's shadows. `stillShadows` holds the scenery: all of it in layer 0, and in `sharpShadowLayer`, unless that is 0 too,
// the part that the camera looks at. `movingShadows` holds everything else in that part.
uniform sampler2DArrayShadow stillShadows;
uniform sampler2DShadow movingShadows;

// 1 inside a map, fading to 0 at its rim.
float Inside(vec3 place) {
  vec3 fromMiddle = abs(place - 0.5);
  return clamp((0.5 - max(max(fromMiddle.x, fromMiddle.y), fromMiddle.z)) * 40.0, 0.0, 1.0);
}

#ifdef SOFT_SHADOWS

// A tent over three by three texels, from four filtered look-ups.
struct Tent {
  vec4 places;   // the two x, then the two y
  vec4 weights;  // of (x0, y0), (x1, y0), (x0, y1), (x1, y1)
};

Tent TentAt(vec2 place, float texels) {
  vec2 scaled = place * texels + 0.5;
  vec2 corner = floor(scaled);
  vec2 within = scaled - corner;
  vec2 first = 3.0 - 2.0 * within;
  vec2 second = 1.0 + 2.0 * within;
  vec2 low = (corner - 1.5 + (2.0 - within) / first) / texels;
  vec2 high = (corner + 0.5 + within / second) / texels;
  return Tent(vec4(low.x, high.x, low.y, high.y),
              vec4(first.x, second.x, first.x, second.x) * vec4(first.yy, second.yy) / 16.0);
}

float StillLight(vec3 place, float layer) {
  Tent tent = TentAt(place.xy, stillTexels);
  vec2 rest = vec2(layer, place.z);
  return dot(tent.weights,
             vec4(texture(stillShadows, vec4(tent.places.xz, rest)), texture(stillShadows, vec4(tent.places.yz, rest)),
                  texture(stillShadows, vec4(tent.places.xw, rest)), texture(stillShadows, vec4(tent.places.yw, rest))));
}

float MovingLight(vec3 place) {
  Tent tent = TentAt(place.xy, movingTexels);
  return dot(tent.weights, vec4(texture(movingShadows, vec3(tent.places.xz, place.z)),
                                texture(movingShadows, vec3(tent.places.yz, place.z)),
                                texture(movingShadows, vec3(tent.places.xw, place.z)),
                                texture(movingShadows, vec3(tent.places.yw, place.z))));
}

#else

float StillLight(vec3 place, float layer) { return texture(stillShadows, vec4(place.xy, layer, place.z)); }
float MovingLight(vec3 place) { return texture(movingShadows, place); }

#endif

// The share of the sun that reaches a point, given its places in the two kinds of map.
float SunShare(vec3 inWhole, vec3 inFocus) {
  float focused = Inside(inFocus);
  bool sharp = min(focused, sharpShadowLayer) > 0.5;
  float still = StillLight(sharp ? inFocus : inWhole, sharp ? sharpShadowLayer : 0.0);
  still = mix(1.0, still, sharp ? 1.0 : Inside(inWhole) * hasWholeShadow);
  return still * mix(1.0, MovingLight(inFocus), focused * hasMovingShadow);
}
