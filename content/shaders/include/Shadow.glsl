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

// Four filtered look-ups: a tent over three by three texels, or as much as the pixel shows of the ground, if that is
// more. Seen at a slant it would else hit and miss the shadow of a wire, and turn that into dashes.
struct Tent {
  mat4x3 places;
  vec4 weights;
};

// How a place changes from one pixel to the next, to the right and upwards.
#ifdef FRAGMENT
mat2x3 Pixel(vec3 place) { return mat2x3(dFdx(place), dFdy(place)); }
#else
mat2x3 Pixel(vec3 place) { return mat2x3(0.0); }
#endif

Tent TentAt(vec3 place, mat2x3 pixel, float texels) {
  vec2 scaled = place.xy * texels + 0.5;
  vec2 corner = floor(scaled);
  vec2 within = scaled - corner;
  vec2 first = 3.0 - 2.0 * within;
  vec2 second = 1.0 + 2.0 * within;
  vec2 low = (corner - 1.5 + (2.0 - within) / first) / texels;
  vec2 high = (corner + 0.5 + within / second) / texels;
  vec4 weights = vec4(first.x, second.x, first.x, second.x) * vec4(first.yy, second.yy) / 16.0;

  vec2 largest = max(abs(pixel[0].xy), abs(pixel[1].xy)) * texels;
  float wide = clamp(max(largest.x, largest.y) * 0.5 - 0.5, 0.0, 1.0);
  vec3 aside = (pixel[0] * 0.19 + pixel[1] * 0.56) * wide;
  vec3 along = (pixel[0] * 0.56 - pixel[1] * 0.19) * wide;
  return Tent(mat4x3(vec3(low, place.z) - aside, vec3(high.x, low.y, place.z) + along,
                     vec3(low.x, high.y, place.z) - along, vec3(high, place.z) + aside),
              mix(weights, vec4(0.25), wide));
}

float StillLight(vec3 place, mat2x3 pixel, float layer) {
  Tent tent = TentAt(place, pixel, stillTexels);
  return dot(tent.weights, vec4(texture(stillShadows, vec4(tent.places[0].xy, layer, tent.places[0].z)),
                                texture(stillShadows, vec4(tent.places[1].xy, layer, tent.places[1].z)),
                                texture(stillShadows, vec4(tent.places[2].xy, layer, tent.places[2].z)),
                                texture(stillShadows, vec4(tent.places[3].xy, layer, tent.places[3].z))));
}

float MovingLight(vec3 place, mat2x3 pixel) {
  Tent tent = TentAt(place, pixel, movingTexels);
  return dot(tent.weights, vec4(texture(movingShadows, tent.places[0]), texture(movingShadows, tent.places[1]),
                                texture(movingShadows, tent.places[2]), texture(movingShadows, tent.places[3])));
}

#else

mat2x3 Pixel(vec3 place) { return mat2x3(0.0); }
float StillLight(vec3 place, mat2x3 pixel, float layer) { return texture(stillShadows, vec4(place.xy, layer, place.z)); }
float MovingLight(vec3 place, mat2x3 pixel) { return texture(movingShadows, place); }

#endif

// The share of the sun that reaches a point, given its places in the two kinds of map.
float SunShare(vec3 inWhole, vec3 inFocus) {
  float focused = Inside(inFocus);
  mat2x3 focusedPixel = Pixel(inFocus);
#ifdef ROAD_BENDS
  float still = 1.0;  // a race has no scenery
#else
  bool sharp = min(focused, sharpShadowLayer) > 0.5;
  mat2x3 wholePixel = Pixel(inWhole);
  float still = StillLight(sharp ? inFocus : inWhole, sharp ? focusedPixel : wholePixel, sharp ? sharpShadowLayer : 0.0);
  still = mix(1.0, still, sharp ? 1.0 : Inside(inWhole) * hasWholeShadow);
#endif
  return still * mix(1.0, MovingLight(inFocus, focusedPixel), focused * hasMovingShadow);
}
