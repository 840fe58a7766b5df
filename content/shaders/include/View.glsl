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
  vec4 bend;         // by the square and the cube of the way ahead: aside and up
  mat4 worldToSeaMirror;
};

// In a picture that is kept, the alpha of solid things runs from here to 1 and tells how they would look in the shade.
// Water leaves 0, so what lies between is partly water.
const float kLeastAlpha = 0.8;
// Beside it lies, for lights that come later, where each surface faces, and as alpha the root of the light on it, as a
// share of this.
const float kMostKeptLight = 6.0;

// The eye is taken off first. Kilometres from the origin, a matrix that held it would round the depths of near surfaces
// into each other.
vec4 WorldToClip(vec3 point) {
  vec3 fromEye = point - eye;
  float ahead = max(fromEye.z, 0.0);
  fromEye.xy += (bend.xy + bend.zw * ahead) * (ahead * ahead);
  return aroundEyeToClip * vec4(fromEye, 1.0);
}
