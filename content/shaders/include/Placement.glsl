// Where a vertex is in the world. Meshes are placed whole or by bones; triangles that are made for each picture come in
// the world's space already.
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

#ifdef SKINNED
uniform vec4 placements[198];  // three rows for each bone
#else
uniform vec4 placements[3];
#endif

mat3x4 PlacementAt(int index) {
  return mat3x4(placements[index * 3], placements[index * 3 + 1], placements[index * 3 + 2]);
}

#ifdef SKINNED
layout(location = 5) in vec4 bones;
layout(location = 6) in vec4 weights;

mat3x4 Blend() {
  return PlacementAt(int(bones.x)) * weights.x + PlacementAt(int(bones.y)) * weights.y +
         PlacementAt(int(bones.z)) * weights.z + PlacementAt(int(bones.w)) * weights.w;
}

#ifdef HELD
mat3x4 Placement() { return Blend(); }  // the shooter's own arms end below the elbow
#else
// The left shoulder, elbow and knee of people at rest, who all share one skeleton, and the ways from there to wrist and
// ankle.
const vec3 kShoulder = vec3(0.172, 1.402, -0.015);
const vec3 kElbow = vec3(0.363, 1.190, -0.015);
const vec3 kKnee = vec3(0.100, 0.505, 0.005);
const vec3 kForearm = vec3(0.669, -0.743, 0.0);
const vec3 kShin = vec3(0.0, -1.0, 0.0);

// The sum of two turns shrinks whatever lies between bones that point apart: a bent elbow would fold like paper, and a
// sleeve be wrung to a point. This is the turn half-way instead, which follows from the shrunk one and its cofactors.
mat3 TurnHalfWay(mat3 turn, out float shrunk) {
  mat3 cofactors = mat3(cross(turn[1], turn[2]), cross(turn[2], turn[0]), cross(turn[0], turn[1]));
  float size = length(placements[int(bones.x) * 3].xyz);
  shrunk = max(sqrt(max(dot(turn[0], cofactors[0]), 0.0) / (size * size * size)), 0.1);
  return (turn + cofactors / (size * shrunk)) / (1.0 + shrunk);
}

mat3x4 PlacementAbout(vec3 joint, mat3x4 blend, mat3 turn, mat3 whole, vec3 aside) {
  vec3 moved = joint * (turn - whole) - aside;
  return mat3x4(vec4(whole[0], blend[0].w + moved.x), vec4(whole[1], blend[1].w + moved.y), vec4(whole[2], blend[2].w + moved.z));
}

// Near elbows and knees limbs turn half-way about the joint. In the crook, both halves of the limb meet in a plane, or they
// would come through each other. Shoulders turn so the more, the farther the arm is raised.
mat3x4 Placement() {
  const float kNear = 0.12;
  const float kNearShoulder = 0.15;
  mat3x4 blend = Blend();
  if (weights.y == 0.0) return blend;
  mat3 turn = mat3(blend[0].xyz, blend[1].xyz, blend[2].xyz);
  vec3 mirrored = vec3(sign(position.x), 1.0, 1.0);
  float shrunk;

  vec3 fromShoulder = position - kShoulder * mirrored;
  if (dot(fromShoulder, fromShoulder) < kNearShoulder * kNearShoulder) {
    mat3 whole = TurnHalfWay(turn, shrunk);
    float wrung = smoothstep(0.95, 0.75, shrunk);
    return PlacementAbout(kShoulder * mirrored, blend, turn, turn + (whole - turn) * wrung, vec3(0.0));
  }

  bool isArm = position.y > 0.85;
  vec3 joint = (isArm ? kElbow : kKnee) * mirrored;
  vec3 fromJoint = position - joint;
  bool areNeighbours = weights.z == 0.0 && abs(abs(bones.x - bones.y) - 1.0) < 0.1;
  if (!areNeighbours || dot(fromJoint, fromJoint) > kNear * kNear) return blend;
  mat3 whole = TurnHalfWay(turn, shrunk);

  vec4 along = vec4((isArm ? kForearm : kShin) * mirrored, 0.0);
  vec3 down = along * PlacementAt(int(max(bones.x, bones.y)));
  vec3 up = -along * PlacementAt(int(min(bones.x, bones.y)));
  vec3 across = normalize(down - up) * (dot(fromJoint, along.xyz) < 0.0 ? -1.0 : 1.0);
  vec3 place = fromJoint * whole;
  float beyond = dot(place, down + up) > 0.0 ? min(dot(place, across), 0.0) : 0.0;
  return PlacementAbout(joint, blend, turn, whole, across * beyond);
}
#endif
#else
mat3x4 Placement() { return PlacementAt(0); }
#endif

vec3 LocalNormal() { return normal; }
vec4 LinearColor() { return color; }
vec4 ShownColor() { return vec4(pow(color.rgb, vec3(1.0 / 2.2)), color.a); }

#endif
