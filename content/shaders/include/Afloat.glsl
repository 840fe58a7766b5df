// Water hides what is below its surface. So of one who floats, and of all that he wears, that is drawn on it, at the point
// through which one sees it: light bends there, and waves sway it.
const float kInOrder = 0.0018;  // the share that is left of the depth of what is seen through water

#ifdef VERTEX
vec3 ImageInWater(vec3 point, float level) {
  const float kLooksAsDeep = 0.75;
  float below = level - point.y;
  vec3 image = vec3(point.x, level - below * kLooksAsDeep, point.z);
  image.xz += sin(image.y * 9.0 + seconds * vec2(2.1, 1.7) + point.zx * 3.0) * (0.05 * min(below, 1.0));
  return image;
}
#endif

#ifdef AFLOAT
VARYING vec3 onScreen;           // the third: by what to divide the others
flat VARYING vec3 nearnessOfSurface;  // on the screen, where it is even: by x, by y, and in the middle

#ifdef VERTEX
void PlaceAfloat(float level) {
  nearnessOfSurface = vec3(0.0, 0.0, -1.0);
  if (eye.y > level) {
    if (worldPosition.y < level) gl_Position = WorldToClip(ImageInWater(worldPosition, level));
    vec4 plane = vec4(0.0, 1.0, 0.0, eye.y - level) * inverse(aroundEyeToClip);
    nearnessOfSurface = vec3(plane.xy, plane.z + plane.w) / plane.z;
  }
  onScreen = gl_Position.xyw;
}
#else
// Each pixel for itself: between a corner above the surface and one below it, depths aren't even, and skin would come
// through clothes. What is below comes before the surface by a little, and what is just above it before that.
float DepthAfloat() {
  const float kShare = 0.012;  // of their depths: masks lie close to faces
  const float kBefore = 1.1 * kShare;
  float nearness = 2.0 * (1.0 - gl_FragCoord.z);
  float ofSurface = dot(nearnessOfSurface, vec3(onScreen.xy / onScreen.z, 1.0));
  if (ofSurface <= 0.0) return gl_FragCoord.z;
  float before = nearness - ofSurface;
  if (before < 0.0) before *= kShare;
  before += max(kBefore * ofSurface - 0.25 * max(before, 0.0), 0.0);
  return 1.0 - 0.5 * (ofSurface + before);
}
#endif
#endif
