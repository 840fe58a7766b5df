// What lies inside a person round whom `Dissolve` has burnt all else away, in a light of its own. A shot pierces it along
// the line through "_ShotPoint" that is square to "_ShotRight" and "_ShotUp", and comes out where that line is mirrored
// along "_ShotWay". Cracks spread from both holes and bone breaks out as "_Cracked" goes from 0 to 1, and "_Blow" tells
// how many metres the bullet drives organs out of its way. "_Pierced" counts the seconds since then: at first a shock
// wave runs through the body, and what is torn still glows.
// It is made for a slim body: "_Fit" tells how many times wider a stout trunk is, how much deeper in front, and behind,
// and at last how much of that goes for bones. "_Right" and "_Ahead" are the trunk's axes at "_StartPoint". Since he may
// bend and turn, "_FarRight" and "_FarAhead" are those at "_FarPoint", in another part of it. A head at "_Head" and arms
// keep their size and place, however near they come to the trunk.
#pragma property _Threshold 0
#pragma property _StartPoint 0 0 0 0
#pragma property _ShotPoint 0 0 0 0
#pragma property _ShotRight 1 0 0 0
#pragma property _ShotUp 0 1 0 0
#pragma property _ShotWay 0 0 1 0
#pragma property _Cracked 0
#pragma property _Blow 0
#pragma property _Pierced 0
#pragma property _Fit 1 1 1 1
#pragma property _Right 1 0 0 0
#pragma property _Ahead 0 0 1 0
#pragma property _FarPoint 0 1 0 0
#pragma property _FarRight 1 0 0 0
#pragma property _FarAhead 0 0 1 0
#pragma property _Head 0 9 0 0
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

const float kPaleAsBone = 0.38;
const float kShockSpeed = 1.5;  // metres a second: that one can watch it
const float kShockWidth = 0.045;
const float kSkull = 0.15;  // the radius about its middle

uniform float _Cracked;
uniform float _Pierced;
uniform vec4 _Head;

// How strongly the shock wave is felt so many metres from where it began.
float ShockAt(float metres) {
  float beyond = (metres - kShockSpeed * _Pierced) / kShockWidth;
  return _Cracked > 0.0 ? exp(-beyond * beyond - 3.5 * _Pierced) : 0.0;
}

VARYING vec3 onThing;  // in metres from its origin, along its own axes

#ifdef VERTEX
uniform vec4 _StartPoint;
uniform vec4 _Fit;
uniform vec4 _Right;
uniform vec4 _Ahead;
uniform vec4 _FarPoint;
uniform vec4 _FarRight;
uniform vec4 _FarAhead;
uniform vec4 _ShotPoint;
uniform vec4 _ShotRight;
uniform vec4 _ShotUp;
uniform float _Blow;

const float kWidest = 0.25;    // of one who stands at rest; beyond it there are arms
const float kShoulders = 1.2;  // they begin at that height of one who stands at rest
const float kCageFrom = 0.15;  // of the way from the belly to the chest
const float kCaged = 0.5;
const float kHighest = 0.24;   // metres beyond the two points: there are head and legs
const float kReachOfBlow = 0.11;
const float kWave = 0.010;      // metres that the shock wave lifts organs
const float kStiffness = 0.55;  // of bones, by that of organs

// The bullet drives all that is near its way aside, for a moment.
vec3 Thrown(vec3 offset) {
  vec3 across = _ShotRight.xyz * dot(offset, _ShotRight.xyz) + _ShotUp.xyz * dot(offset, _ShotUp.xyz);
  float near = length(across) / kReachOfBlow;
  return normalize(across + 1e-5) * (_Blow * min(near * 6.0, 1.0) * exp(-near * near));
}

void main() {
  // Its light is its own, so it needs no lamps or shadows.
  mat3x4 placement = Placement();
  vec3 offset = vec4(position, 1.0) * placement - _StartPoint.xyz;
  vec3 spine = _FarPoint.xyz - _StartPoint.xyz;
  float along = clamp(dot(offset, spine) / dot(spine, spine), 0.0, 1.0);
  vec3 right = mix(_Right.xyz, _FarRight.xyz, along);
  vec3 front = mix(_Ahead.xyz, _FarAhead.xyz, along);
  float aside = dot(offset - spine * along, right);
  float ahead = dot(offset - spine * along, front);
  vec3 filling = right * aside * (_Fit.x - 1.0) + front * ahead * ((ahead > 0.0 ? _Fit.y : _Fit.z) - 1.0);
  // Lungs and liver stay inside the ribs.
  bool isBone = min(color.r, color.b) > kPaleAsBone;
  filling *= mix(1.0, _Fit.w, isBone ? 1.0 : smoothstep(kCageFrom, kCaged, along));
  float beyond = abs(dot(offset, spine) / dot(spine, spine) - along) * length(spine);
#ifdef SKINNED
  aside = position.x;
  // Collar bones and shoulder blades lie just below the skin, and end at arms that keep their place.
  if (isBone && position.y > kShoulders) filling *= smoothstep(0.11, 0.04, abs(aside));
#endif
  filling *= smoothstep(kWidest, 0.7 * kWidest, abs(aside)) * smoothstep(kHighest, 0.5 * kHighest, beyond);
  filling *= smoothstep(kSkull, 1.4 * kSkull, distance(_StartPoint.xyz + offset, _Head.xyz));
  worldPosition = _StartPoint.xyz + offset + filling;
  vec3 fromShot = worldPosition - _ShotPoint.xyz;
  vec3 thrown = Thrown(fromShot) + normalize(fromShot + 1e-5) * (kWave * ShockAt(length(fromShot)));
  worldPosition += thrown * (isBone ? kStiffness : 1.0);
  worldNormal = normalize(vec4(LocalNormal(), 0.0) * placement);
  paint = LinearColor();
  onThing = position;
  gl_Position = WorldToClip(worldPosition);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"
#include "include/Opening.glsl"

uniform float _Threshold;
uniform vec4 _StartPoint;
uniform vec4 _ShotPoint;
uniform vec4 _ShotRight;
uniform vec4 _ShotUp;
uniform vec4 _ShotWay;

const vec3 kRim = vec3(0.10, 0.34, 0.50);
const vec3 kInShade = vec3(0.05, 0.09, 0.17);
const vec3 kLit = vec3(1.10, 1.04, 0.98);
const vec3 kDepths = vec3(0.030, 0.004, 0.006);
const float kDeepest = 0.16;  // metres behind the middle of the hole, where hardly any light comes
const vec3 kMarrow = vec3(0.22, 0.012, 0.01);
const vec3 kBlood = vec3(0.30, 0.004, 0.006);
const vec3 kEmber = vec3(1.0, 0.26, 0.05);
const float kCooling = 1.9;  // a second
const vec3 kShock = vec3(0.45, 0.85, 1.0);
const float kReachOfShot = 0.34;  // metres
const float kBulletSpeed = 0.8;   // metres a second, through him
const float kBleeding = 0.085;  // metres from the hole, at last
const float kTrunk = 0.4;  // metres from the middle; beyond it nothing lies deep
const float kBreast = 1.27;
const float kHoleRadius = 0.014;
const float kEntry = 0.050;  // how far bone breaks out, in metres
const float kExit = 0.060;
const float kPlate = 0.018;
const float kCracks = 9.0;
const float kLongestCrack = 0.15;

// The muscles have an outer and an inner side, which their alpha tells; bones and organs are opaque. Of the muscles only
// the far inner side is drawn, so that no light shines through him.
bool IsFlesh() { return paint.a < 0.75; }
bool IsWall() { return paint.a < 0.4; }

// Fibres run down the trunk, and across the breast.
vec3 Fibrous(vec3 color) {
  vec2 along = onThing.y > kBreast && onThing.z > 0.0 ? onThing.yx : onThing.xy;
  float fibre = Noise(vec2((along.x + 0.7 * onThing.z) * 420.0, along.y * 24.0));
  return color * vec3(0.30, 0.34, 0.62) * (0.62 + 0.7 * fibre);
}

// Bone breaks into plates, and those about the bullet's way are gone: many more where it has come out.
bool IsBrokenOut(vec2 across, float opening) {
  vec2 cell = floor(across / kPlate);
  vec2 nearest = vec2(0.0);
  float least = 9.0;
  for (int i = 0; i < 9; ++i) {
    vec2 corner = cell + vec2(i % 3 - 1, i / 3 - 1);
    vec2 middle = corner + 0.15 + 0.7 * fract(sin(corner * mat2(127.1, 269.5, 311.7, 183.3)) * 43758.5);
    float far = distance(across / kPlate, middle);
    if (far < least) nearest = middle;
    least = min(least, far);
  }
  return length(nearest) * kPlate < opening;
}

// Of two sizes and turned, or one would see the noise's squares.
float Ragged(vec2 across) {
  return 0.6 * Noise(across * mat2(48.0, 36.0, -36.0, 48.0)) + 0.4 * Noise(across * mat2(120.0, -50.0, 50.0, 120.0)) - 0.5;
}

// `glow` is what shines by itself there.
vec3 Pierced(vec3 color, vec3 normal, inout vec3 glow) {
  vec3 offset = worldPosition - _ShotPoint.xyz;
  // Its line goes on through a bowed head.
  bool isInHead = distance(_StartPoint.xyz, _Head.xyz) < kSkull;
  if (length(offset) > kReachOfShot || (!isInHead && distance(worldPosition, _Head.xyz) < kSkull)) return color;
  float along = dot(offset, _ShotWay.xyz);
  if (along > kBulletSpeed * _Pierced) return color;
  bool hasLeft = along > 0.0;
  if (hasLeft) offset -= 2.0 * along * _ShotWay.xyz;
  vec2 across = vec2(dot(offset, _ShotRight.xyz), dot(offset, _ShotUp.xyz));
  float radius = length(across);
  float jag = Noise(across * 110.0) - 0.5;
  float spread = radius / (kBleeding * _Cracked + 0.001) + 0.9 * Ragged(across);
  color = mix(color, kBlood, 0.75 * smoothstep(1.0, 0.55, spread));
  if (IsFlesh()) return color;

  float heat = exp(-kCooling * _Pierced);
  float turn = atan(across.y, across.x);
  float edge = radius / kHoleRadius + 0.16 * sin(3.0 * turn + 1.0) + 0.14 * sin(7.0 * turn) + jag * 0.6;
  // Along an organ's side the bullet tears a furrow. A hole would be a black bar there.
  float squarely = smoothstep(0.45, 0.8, abs(dot(normal, _ShotWay.xyz)));
  float torn = Noise(vec2(along * 70.0, turn * 2.0));
  if (min(paint.r, paint.b) > kPaleAsBone) {
    float opening = (hasLeft ? kExit : kEntry) * _Cracked;
    if (edge < 0.95 || (radius < opening + kPlate && IsBrokenOut(across, opening))) discard;
    float turns = (turn / 6.2832 + 0.5) * kCracks + jag * 0.007 / max(radius, kHoleRadius);
    float reach = kLongestCrack * _Cracked * (0.45 + 0.55 * fract(floor(turns) * 0.618));
    float beside = abs(fract(turns) - 0.5) * 6.2832 / kCracks * radius;
    float gap = 0.0024 * (1.0 - radius / reach) - beside;
    color *= 1.0 - 0.97 * smoothstep(0.0, 0.0007, gap);
    float rim = exp(-pow((radius - opening) / 0.012, 2.0));
    glow += kEmber * (heat * (smoothstep(-0.003, 0.0005, gap) + 0.8 * rim));
  } else {
    edge += (1.0 - squarely) * 1.1 * torn;
    glow += kEmber * (heat * smoothstep(3.2, 1.2, edge) * smoothstep(0.6, 1.1, edge));
  }
  color = mix(color, kMarrow, 0.85 * (1.0 - smoothstep(1.0, 1.9, edge)));
  return mix(kMarrow * ((0.25 + 0.9 * torn) * (1.0 - squarely)), color, smoothstep(0.9, 1.05 + 0.5 * (1.0 - squarely), edge));
}

void main() {
  vec3 offset = worldPosition - _StartPoint.xyz;
  vec3 toEye = normalize(eye - worldPosition);
#ifdef SKINNED
  float aside = onThing.x;
#else
  const float aside = 0.0;
#endif
  if (UntilOpen(offset, aside) > _Threshold || (IsFlesh() && !IsWall())) discard;
  vec3 normal = normalize(worldNormal);
  KeepLight(normal, vec3(0.0));
  vec3 color = paint.rgb;
  if (IsFlesh()) color = Fibrous(color);
  vec3 glow = vec3(0.0);
  if (_Cracked > 0.0) color = Pierced(color, normal, glow);
  // A soft lamp over the eye's left shoulder, whichever way he turns as he falls.
  vec3 toLeft = normalize(vec3(-toEye.z, 0.0, toEye.x));
  vec3 toLamp = normalize(toEye + 0.55 * toLeft + vec3(0.0, 0.75, 0.0));
  float lit = 0.5 + 0.5 * dot(normal, toLamp);
  float shine = pow(max(dot(normal, normalize(toLamp + toEye)), 0.0), 40.0);
  float behind = dot(_StartPoint.xyz - worldPosition, toEye);
  float depth = smoothstep(-0.02, kDeepest, behind) * smoothstep(kTrunk, 0.7 * kTrunk, length(offset));
  color = color * mix(kInShade, kLit, smoothstep(0.3, 1.0, lit)) + 0.10 * shine;
  color = mix(color, kDepths, (IsFlesh() ? 0.5 : 0.7) * depth);
  float grazing = 1.0 - clamp(dot(normal, toEye), 0.0, 1.0);
  glow += kRim * (pow(grazing, 3.0) * (1.0 - 0.6 * depth));
  glow += kShock * ((0.25 + 0.75 * grazing) * ShockAt(distance(worldPosition, _ShotPoint.xyz)));
  result = vec4(pow(color, vec3(1.0 / 2.2)) + glow, 1.0);
}
#endif
