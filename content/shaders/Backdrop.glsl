// Hills and towers that stand behind the fog: their feet are lost in it, their tops rise out of it. At night their lamps
// pierce it. The vertices' alpha tells how clear the air before them is, and "uv", where there is any, counts windows.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#pragma property _Shine 0

VARYING vec2 window;
VARYING float fogTop;

#ifdef VERTEX
// However the road bends, they stay. They show only above the fog, which lies as high as the road leads: the houses in it
// would cut pieces out of the towers.
void main() {
  const float kFogMetres = 250.0;
  const float kRoofsInFog = 0.03;
  fogTop = AlongRoad(vec3(0.0, eye.y, eye.z + kFogMetres)).y / kFogMetres + kRoofsInFog;
  PlaceVertex(vec3(0.0), LocalNormal());
  window = uv;
  gl_Position = aroundEyeToClip * vec4(worldPosition - eye, 1.0);
}
#endif

#ifdef FRAGMENT
uniform float _Shine;

const float kMostShown = 0.78;
const vec3 kPanes = vec3(0.55, 0.68, 0.82);

// How much of the wall is glass here. Panes finer than pixels would flicker.
float Glazed() {
  vec2 pixel = fwidth(window) + 1e-4;
  vec2 pane = clamp((0.3 - abs(fract(window) - 0.5)) / pixel + 0.5, 0.0, 1.0);
  return window.x > 0.0 ? mix(pane.x * pane.y, 0.36, clamp(max(pixel.x, pixel.y) * 2.0 - 0.6, 0.0, 1.0)) : 0.0;
}

void main() {
  Surface surface = ThisSurface();
  float rise = smoothstep(fogTop - 0.04, fogTop + 0.11, -surface.toEye.y);
  surface.color.rgb *= mix(vec3(1.0), kPanes, Glazed());
  // Snow is bright on all its sides, though not so that one no longer sees them, and takes no blue from the air.
  float snow = smoothstep(0.85, 0.93, surface.color.b);
  float facing = max(dot(surface.normal, toSun), 0.0);
  vec3 light = mix(surface.light, ambientAbove * 0.9 + sunColor * (0.05 + 0.5 * facing), snow);
  vec3 shaded = mix(Tone(surface.color.rgb * light), Tone(skyTop), 0.3 * (1.0 - snow)) * mix(0.8, 1.0, snow);
  float lamp = min(_Shine * glowShine, 1.0);
  result = vec4(mix(mix(fogColor, shaded, rise * surface.color.a * mix(kMostShown, 0.95, snow)), Tone(surface.color.rgb), lamp), 1.0);
}
#endif
