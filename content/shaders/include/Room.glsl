// The room behind a window. art/city/rooms.py has photographed it from outside its open front; here its walls are put
// back into space. Include it after Surface.glsl. "uv" is the place in metres from the pane's middle, "color" the light of
// the room's lamps, and which row of the pictures it is from.
#pragma texture _Rooms

// In the room, everything goes from -1 to 1 between its walls, and from 0 to 1 to its back.
VARYING vec2 entry;
VARYING vec3 sight;  // from the eye to the pane
flat VARYING vec2 cell;

const float kEyeOfPhotograph = 0.73;
const vec2 kCells = vec2(4.0, 4.0);

#ifdef VERTEX
void PlaceRoom() {
  vec3 right = normalize(vec3(1e-5 - worldNormal.z, 0.0, worldNormal.x));
  vec3 up = cross(right, worldNormal);
  vec3 middle = floor((worldPosition - right * uv.x - up * uv.y) * 2.7 + 0.13);
  vec4 chance = fract(sin(dot(middle, vec3(12.99, 78.23, 37.72)) + vec4(0.0, 1.0, 2.0, 3.0)) * 4375.85);

  vec2 pane = abs(uv);
  float sill = clamp(2.8 - 2.0 * pane.y, 0.05, 0.9);
  float height = max(2.0 * pane.y + sill + 0.25, 2.8);
  vec3 size = vec3(max(pane.x + 0.3, height * 0.62), height * 0.5, 0.0);
  size.z = size.x * 2.0;
  vec2 middleOfRoom = vec2((size.x - pane.x - 0.2) * (chance.x * 2.0 - 1.0), size.y - pane.y - sill);
  vec3 turned = vec3(chance.y < 0.5 ? 1.0 : -1.0, 1.0, 1.0) / size;  // half of the rooms are mirrored

  vec3 fromEye = worldPosition - eye;
  entry = (uv - middleOfRoom) * turned.xy;
  sight = vec3(dot(fromEye, right), dot(fromEye, up), -dot(fromEye, worldNormal)) * turned;
  if (sunColor.g > 0.5 && fract(chance.w * 7.3) < 0.5) paint.rgb = vec3(0.0);  // many have no lamp on before night
  float row = floor(color.a * 4.0 + 0.5);
  // Never the same room next door.
  float alongWall = floor((dot(middle, right) / 2.7) / (2.0 * pane.x) + 0.31);
  cell = vec2(mod(alongWall + floor(chance.z * 2.0) * 2.0 + floor(middle.y * 0.5), kCells.x), row == 0.0 ? floor(chance.w * 2.0) : row + 1.0);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _Rooms;

const float kMostDaylight = 1.5;

const float kLamps = 2.2;
const float kDaylight = 1.1;

// The street's lamps light the wall, and not what is behind it.
vec3 Room(Surface surface, vec3 lamps) {
  vec3 ways = (vec3(sign(sight.xy), 1.0) - vec3(entry, 0.0)) / (sight + vec3(sign(sight.xy), 1.0) * 1e-5);
  float way = min(ways.x, min(ways.y, ways.z));
  vec3 point = vec3(entry, 0.0) + sight * way;
  vec2 onPhotograph = vec2(point.x, point.y - kEyeOfPhotograph) / (1.0 + point.z) + vec2(0.0, kEyeOfPhotograph);
  vec2 place = clamp(onPhotograph * vec2(0.5, -0.5) + 0.5, 0.01, 0.99);
  vec3 paint = texture(_Rooms, (cell + place) / kCells).rgb;
  vec3 daylight = surface.light - lampLight;
  daylight *= kMostDaylight / max(daylight.r, kMostDaylight);  // the low sun is redder than bright
  return paint * paint * (lamps * kLamps + daylight * (kDaylight / (1.0 + point.z)));
}
#endif
