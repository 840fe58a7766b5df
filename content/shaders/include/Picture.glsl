// The common part of shaders that cover the whole target. `uv` counts from the bottom left.
#ifdef VERTEX
out vec2 uv;

void main() {
  uv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
  gl_Position = vec4(uv * 2.0 - 1.0, 1.0, 1.0);
}
#endif

#ifdef FRAGMENT
uniform sampler2D picture;
uniform vec2 texel;  // the size of one of the picture's
uniform float realSeconds;

in vec2 uv;
out vec4 result;

float Luminance(vec3 color) { return dot(color, vec3(0.2125, 0.7154, 0.0721)); }
#endif
