// Where a vertex is in the world. Meshes are placed by bones or as one of many copies; triangles that are made for each
// picture come in the world's space already.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec4 bakedLight;

#ifdef IN_WORLD

mat3x4 Placement() { return mat3x4(1.0); }
vec3 LocalNormal() { return vec3(0.0, 1.0, 0.0); }
vec4 LinearColor() { return vec4(pow(color.rgb, vec3(2.2)), color.a); }
vec4 ShownColor() { return color; }

#else

uniform vec4 placements[198];  // three rows for each

mat3x4 PlacementAt(int index) {
  return mat3x4(placements[index * 3], placements[index * 3 + 1], placements[index * 3 + 2]);
}

#ifdef SKINNED
layout(location = 5) in vec4 bones;
layout(location = 6) in vec4 weights;

mat3x4 Placement() {
  return PlacementAt(int(bones.x)) * weights.x + PlacementAt(int(bones.y)) * weights.y +
         PlacementAt(int(bones.z)) * weights.z + PlacementAt(int(bones.w)) * weights.w;
}
#elif defined(COPIES)
mat3x4 Placement() { return PlacementAt(gl_InstanceID); }
#else
mat3x4 Placement() { return PlacementAt(0); }
#endif

vec3 LocalNormal() { return normal; }
vec4 LinearColor() { return color; }
vec4 ShownColor() { return vec4(pow(color.rgb, vec3(1.0 / 2.2)), color.a); }

#endif
