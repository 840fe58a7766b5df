#include "include/Picture.glsl"

#ifdef FRAGMENT
void main() { result = texture(picture, uv); }
#endif
