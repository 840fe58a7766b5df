// One colour: for the masks of outlines and, without any colour buffer, for shadow maps. With "_Seen" only a trace is left of
// what lies behind the "_Depths" of a scene: no outline begins there, nor runs there. "_Seen" holds the size of a texel there, and what turns its depths into the
// reciprocal of metres.
#pragma twoSided
#pragma property _Color 1 1 1 1
#pragma property _Seen 0 0 0 0
#pragma option _Seen ONLY_SEEN
#pragma texture _Depths
#include "include/View.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

void main() { gl_Position = WorldToClip(vec4(position, 1.0) * Placement()); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color;
out vec4 result;

#ifdef ONLY_SEEN
uniform vec4 _Seen;
uniform sampler2D _Depths;
#endif

void main() {
#ifdef ONLY_SEEN
  const float kSlack = 0.06;  // metres
  const vec4 kTrace = vec4(0.0, 0.0, 0.0, 0.01);  // see Outline.glsl
  // The mask's pixels aren't quite the picture's: beside the edge of his arm, his chest counts as seen.
  float farthest = 0.0;
  for (int i = 0; i < 4; ++i) {
    vec2 beside = vec2(i & 1, i >> 1) * 2.0 - 1.0;
    farthest = max(farthest, texture(_Depths, (gl_FragCoord.xy + beside) * _Seen.xy).r);
  }
  bool isHidden = (1.0 / gl_FragCoord.w - kSlack) * (_Seen.z + _Seen.w * farthest) > 1.0;
  result = isHidden ? kTrace : _Color;
#else
  result = _Color;
#endif
}
#endif
