// A light amplifier. It makes its own vignette, lines and grain; the three textures are multiplied on top if set.
#pragma property _Contrast 2
#pragma property _Brightness 1
#pragma property _NightVisionColor 0.35 1 0.45 1
#pragma property _RandomValue 0
#pragma property _Distortion 0
#pragma property _distortion 0
#pragma property _Scale 0
#pragma property _scale 0
#pragma texture _VignetteTex
#pragma texture _ScanLineTileTex
#pragma property _ScanLineTileAmount 4
#pragma texture _NoiseTex
#pragma property _NoiseXSpeed 100
#pragma property _NoiseYSpeed 100
#include "include/Picture.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform float _Contrast;
uniform float _Brightness;
uniform vec4 _NightVisionColor;
uniform float _RandomValue;
uniform float _Distortion;
uniform float _distortion;
uniform float _Scale;
uniform float _scale;
uniform sampler2D _VignetteTex;
uniform sampler2D _ScanLineTileTex;
uniform float _ScanLineTileAmount;
uniform sampler2D _NoiseTex;
uniform float _NoiseXSpeed;
uniform float _NoiseYSpeed;

const float kLinesPerTile = 45.0;

void main() {
  vec2 fromMiddle = uv - 0.5;
  float squared = dot(fromMiddle, fromMiddle);
  // The lens only bends the rim, so that what is aimed at stays where it is.
  float bulge = (_Distortion + _distortion) * (_Scale + _scale) * squared;
  vec3 scene = texture(picture, 0.5 + fromMiddle * (1.0 - bulge)).rgb;

  float amplified = 1.0 - exp(-Luminance(scene) * 4.0 * _Brightness);
  float level = pow(max(amplified, 1e-4), 0.5 + _Contrast * 0.5);
  float grain = Hash(vec3(floor(gl_FragCoord.xy * 0.7), 40.0 + _RandomValue * 37.0));
  level += (grain - 0.5) * 0.09 + 0.04;
  level *= 0.94 + 0.06 * sin(uv.y * _ScanLineTileAmount * kLinesPerTile * 6.2832);
  level *= 1.0 - smoothstep(0.10, 0.55, squared) * 0.85;

  vec2 drift = vec2(_NoiseXSpeed, _NoiseYSpeed) * realSeconds * _RandomValue;
  vec3 masks = texture(_VignetteTex, uv).rgb * texture(_ScanLineTileTex, fract(uv * _ScanLineTileAmount)).rgb *
               texture(_NoiseTex, fract(uv + drift)).rgb;
  result = vec4(mix(_NightVisionColor.rgb, vec3(1.0), smoothstep(0.7, 1.3, level)) * level * masks, 1.0);
}
#endif
