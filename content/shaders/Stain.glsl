// What lies on a surface: blood, bullet holes and cracks. It is lit as bits are that fly about.
#pragma onSurface
#include "LitParticle.glsl"
