// The common part of all unlit shaders: vertex colour times "_Color" times "_MainTex".
#include "include/View.glsl"
#include "include/Air.glsl"

#pragma property _Color 1 1 1 1
#pragma texture _MainTex

#ifdef VERTEX
#include "include/Placement.glsl"

uniform vec4 _Color;
uniform vec4 _MainTexPlacement;

out vec4 tint;
out vec2 mainUv;
out float fog;

void main() {
  vec3 point = vec4(position, 1.0) * Placement();
  tint = ShownColor() * _Color;
  mainUv = uv * _MainTexPlacement.xy + _MainTexPlacement.zw;
  fog = FogAt(distance(point, eye));
  gl_Position = WorldToClip(point);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;

in vec4 tint;
in vec2 mainUv;
in float fog;
out vec4 result;

// Premultiplied.
vec4 FlatColor() {
  vec4 color = vec4(tint.rgb * tint.a, tint.a);
#ifdef TEXTURED
  color *= texture(_MainTex, mainUv);
#endif
  return color;
}

vec4 Fogged(vec4 color) { return vec4(mix(color.rgb, fogColor * color.a, fog), color.a); }
#endif
