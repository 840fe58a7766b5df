// What holds for a whole picture. `ViewUniforms` in the engine has the same layout. Colours are linear.
layout(std140) uniform View {
  mat4 aroundEyeToClip;
  vec3 eye;           float seconds;
  vec3 skyTop;        float stars;
  vec3 skyHorizon;    float sunRadius;
  vec3 skyBelow;      float lampStrength;
  vec3 toSun;         float glowPaint;
  vec3 sunColor;      float glowShine;
  vec3 sunGlow;       float hazeStart;
  vec3 ambientAbove;  float hazeDensity;
  vec3 ambientBelow;  float hazeThinning;
  vec3 hazeColor;     float hazeMost;
  vec3 fogColor;      float fogStart;  // this colour is as it looks on the screen
  mat4 worldToWholeShadow;
  mat4 worldToFocusShadow;
  float wholeTexelMetres;
  float focusTexelMetres;
  float stillTexels;
  float movingTexels;
  float hasWholeShadow;
  float sharpShadowLayer;
  float hasMovingShadow;
  float fogPerMetre;
  float keepsShade;
  float pixelWidth;  // of what is seen a metre away
  float snow;
  float wet;
  float gale;
  float mirrorLevel;  // of what `seaMirror` shows: the sea, or wet streets
  float nearestDepth;  // of `depthsOfSolids`: 1 / metres at 0, and how that changes until 1. Without them, 0
  float depthChange;
  mat4 worldToSeaMirror;
  vec4 roadMiddles[9];  // every 50 metres: where the road lies, seen from the eye, and how far it leans
  vec4 roadWays[9];     // which way it leads there; with how far ahead the first place is
};

// In a picture that is kept, the alpha of solid things runs from here to 1 and tells how they would look in the shade.
// Water leaves 0, so what lies between is partly water.
const float kLeastAlpha = 0.8;
// Beside it lies, for lights that come later, where each surface faces, and as alpha the root of the light on it, as a
// share of this.
const float kMostKeptLight = 6.0;

// `Bend` in the engine does the same, but for the sea. It keeps the way straight on which the world's things are.
vec3 AlongRoad(vec3 point) {
  const float kStep = 50.0;
  const float kVerge = 14.0;
  const float kMostOfBend = 0.97;
  float ahead = point.z - eye.z - roadWays[0].w;
  int place = int(clamp(ahead / kStep, 0.0, 7.0));
  float metres = ahead - float(place) * kStep;
  vec4 change = roadWays[place + 1] - roadWays[place];
  vec3 way = roadWays[place].xyz + change.xyz * (metres / kStep);
  vec4 middle = mix(roadMiddles[place], roadMiddles[place + 1], metres / kStep);
  middle.xyz = roadMiddles[place].xyz + (roadWays[place].xyz + change.xyz * (0.5 * metres / kStep)) * metres;
  // The sea far below a bridge stays level while that climbs.
  middle.y -= max(middle.y, 0.0) * smoothstep(4.0, 11.0, -point.y);
  float rise = point.y - eye.y + middle.w * clamp(point.x, -kVerge, kVerge);
  // Beyond the middle of a bend things would be turned inside out. The land's outer edge has two sides, and fills the
  // place behind it.
  const float kEdge = 94.0;
  float bend = (change.x * way.z - change.z * way.x) / (kStep * kMostOfBend);
  bool isTurned = point.x * bend > 1.0;
  float aside = isTurned && abs(point.x) < kEdge ? 1.0 / bend : point.x;
  vec3 shown = middle.xyz + vec3(way.z * aside, rise, -way.x * aside);
  // There it may lie right beside the eye. Where the road climbs it would hang before the sky.
  if (isTurned && abs(point.x) >= kEdge) shown.y = min(shown.y, -1.0);
  return shown;
}

// The eye is taken off first. Kilometres from the origin, a matrix that held it would round the depths of near surfaces
// into each other.
vec4 WorldToClip(vec3 point) {
#ifdef ROAD_BENDS
  vec3 shown = AlongRoad(point);
  // What the fog has swallowed whole lies behind the skyline, however near a bend has brought it. Likewise the land aside
  // lies as far off as the road to it is long, or pale hills would stand before the green ones that one passes first.
  const float kBehindSkyline = 1.22;
  const float kLandAside = 28.0;
  float endOfFog = fogStart + 1.0 / fogPerMetre;
  float ahead = point.z - eye.z;
  float least = ahead > endOfFog ? kBehindSkyline * endOfFog : abs(point.x) > kLandAside ? ahead : 0.0;
  if (least > 0.0) shown *= max(1.0, least / length(shown));
  return aroundEyeToClip * vec4(shown, 1.0);
#else
  return aroundEyeToClip * vec4(point - eye, 1.0);
#endif
}
