// A window and the room behind it. art/city/rooms.py has photographed that from outside its open front; here its walls are
// put back into space. Include it after Surface.glsl. "uv" is the place in metres from the pane's middle, "color" the light
// of the room's lamps, and `glazing` of art/city/kit.py, which tells what the window is like.
#pragma texture _Rooms
#pragma texture _Goods

// In the room, everything goes from -1 to 1 between its walls, and from 0 to 1 to its back.
VARYING vec2 entry;
VARYING vec3 sight;  // from the eye into the room
flat VARYING vec2 cell;
flat VARYING float own;  // a number of this window, from 0 to 1

VARYING vec2 onPane;           // in metres from its middle
flat VARYING vec4 fields;      // half of the glass within the frame's middle line; how many it has across and up
flat VARYING vec4 framePaint;  // w: half the width of its bars
flat VARYING vec4 blindPaint;  // w: how far down it comes
VARYING vec2 hidden;           // by how much the bars, which stand out, hide more of the pane from a slanting eye
flat VARYING vec4 drapes;      // their colour; w: how much of half the pane each of the two covers
flat VARYING float veil;        // how much a net hides the room: beside the eye its photograph would be a blur
flat VARYING vec3 goods;       // which strip of goods.png a shop shows, and where it begins on the pane, in strips

const float kEyeOfPhotograph = 0.73;
const vec2 kCells = vec2(4.0, 4.0);
const float kAskew = 0.05;
const float kBarDepth = 0.05;
const float kShopsRow = 3.0;
const float kStrips = 18.0;
const float kStripsAcross = 2.0;

#ifdef VERTEX
const int kHome = 0;
const int kShop = 2;
const vec2 kVeiledWithin = vec2(7.0, 11.0);  // metres
const vec3 kShopsLamps = vec3(0.46, 0.39, 0.29);  // on all day, so that their goods show from the street
const vec3 kDrapes[4] = vec3[](vec3(0.74, 0.68, 0.56), vec3(0.30, 0.07, 0.05), vec3(0.10, 0.20, 0.22), vec3(0.62, 0.42, 0.14));
const vec3 kFramePaints[8] = vec3[](
    vec3(0.05, 0.06, 0.07), vec3(0.82, 0.77, 0.68), vec3(0.13, 0.06, 0.04), vec3(0.46, 0.53, 0.57),
    vec3(0.07, 0.05, 0.04), vec3(0.04, 0.05, 0.05), vec3(0.04, 0.06, 0.07), vec3(0.05, 0.14, 0.25));
const int kShopBehind[18] = int[](1, 3, 1, 1, 3, 1, 3, 3, 0, 0, 3, 1, 3, 3, 1, 0, 3, 1);  // which room, for each strip
const float kMostAslant = 1.3;  // or what stands in a room would be drawn out along its walls
const float kStreetsBlock = 37.0;  // within which all shops without a sign show the same, in `middle`'s steps
const float kBlinds[4] = float[](-0.1, 0.3, 0.45, 0.65);
const vec3 kBlindPaints[3] = vec3[](vec3(0.62, 0.55, 0.44), vec3(0.52, 0.46, 0.37), vec3(0.42, 0.47, 0.49));

void PlaceRoom() {
  int glazing = int(color.a * 65535.0 + 0.5);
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

  own = chance.y;
  vec3 fromEye = worldPosition - eye;
  entry = (uv - middleOfRoom) * turned.xy;
  sight = vec3(dot(fromEye, right), dot(fromEye, up), -dot(fromEye, worldNormal)) * turned;
  if (sunColor.g > 0.5 && fract(chance.w * 7.3) < 0.5) paint.rgb = vec3(0.0);  // many have no lamp on before night
  paint.rgb *= glowShine;
  int row = glazing & 3;
  if (row == kShop) paint.rgb = max(paint.rgb, kShopsLamps * smoothstep(0.1, 0.3, ambientAbove.g));
  // Never the same room next door.
  float alongWall = floor((dot(middle, right) / 2.7) / (2.0 * pane.x) + 0.31);
  cell = vec2(mod(alongWall + floor(chance.z * 2.0) * 2.0 + floor(middle.y * 0.5), kCells.x), row == 0 ? floor(chance.w * 2.0) : float(row + 1));

  onPane = uv;
  int paintOfFrame = glazing >> 2 & 7;
  framePaint = vec4(kFramePaints[paintOfFrame], paintOfFrame == 0 ? 0.015 : 0.03);
  fields = vec4(pane - framePaint.w, vec2(glazing >> 5 & 7, glazing >> 8 & 7) + 1.0);
  blindPaint = vec4(kBlindPaints[glazing >> 13 & 3], pane.y * (1.0 - 2.0 * kBlinds[glazing >> 11 & 3]));

  goods = vec3(0.0);
  if (row == kShop) {
    int strip = (glazing >> 11 & 31) - 1;
    if (strip < 0) strip = int(fract(sin(dot(floor(middle.xz / kStreetsBlock), vec2(12.99, 78.23))) * 4375.85) * kStrips);
    cell.x = float(kShopBehind[strip]);
    goods = vec3(strip % int(kStripsAcross), strip / int(kStripsAcross), chance.z);
  }
  bool hasDrapes = row == kHome && fract(chance.y * 5.7) < 0.6;
  drapes = vec4(kDrapes[int(chance.w * 3.99)], hasDrapes ? mix(0.2, 0.6, fract(chance.x * 9.1)) : 0.0);

  // The same for all of a pane, or its shelves would be bent.
  vec3 toPane = fromEye - right * uv.x - up * uv.y;
  vec2 slant = vec2(dot(toPane, right), dot(toPane, up)) * turned.xy / max(-dot(toPane, worldNormal) * turned.z, 1e-4);
  sight.xy *= inversesqrt(1.0 + dot(slant, slant) / (kMostAslant * kMostAslant));

  veil = row == kShop ? 0.0 : smoothstep(kVeiledWithin.y, kVeiledWithin.x, length(toPane));

  hidden = clamp(vec2(dot(fromEye, right), dot(fromEye, up)) / max(-dot(fromEye, worldNormal), 0.01), -5.0, 5.0) * kBarDepth;

  // No pane hangs quite straight, so each mirrors a little more or less of the sky than its neighbours.
  worldNormal = normalize(worldNormal + (right * (chance.x - 0.5) + up * (chance.z - 0.5)) * kAskew);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _Rooms;
uniform sampler2D _Goods;

const float kMostDaylight = 1.5;
const vec3 kNetPaint = vec3(0.60, 0.57, 0.50);
const float kNetHides = 0.82;

const float kLamps = 2.2;
const float kDaylight = 1.1;

const float kToGoods = 0.25;  // metres behind the pane
const float kCounter = 0.38;  // what they stand on, above the pane's lower edge
const vec3 kCounterPaint = vec3(0.42, 0.30, 0.18);
const vec2 kStripMetres = vec2(2.4, 1.05) * 1.2;  // a little larger than life, to be known from across the street
const float kBelowCounter = 0.05 * 1.2;

// What a shop shows in its window, and the counter's front. a: by how much they hide the shop.
vec4 Goods() {
  vec2 place = onPane + hidden * (kToGoods / kBarDepth);
  vec2 inStrips = vec2(place.x, kCounter - kBelowCounter - fields.y - place.y) / kStripMetres + vec2(goods.z, 1.0);
  vec2 strips = vec2(kStripsAcross, kStrips / kStripsAcross);
  vec2 within = vec2(fract(inStrips.x), clamp(inStrips.y, 0.005, 0.995));
  vec4 shown = textureGrad(_Goods, (goods.xy + within) / strips, dFdx(inStrips) / strips, dFdy(inStrips) / strips);
  vec3 paintOfGoods = shown.rgb / max(shown.a, 0.01);
  float above = place.y + fields.y - kCounter;
  float onCounter = clamp(0.5 - above / (fwidth(above) + 1e-4), 0.0, 1.0) * (1.0 - shown.a);
  return vec4(mix(paintOfGoods * paintOfGoods, kCounterPaint, onCounter), max(shown.a, onCounter));
}

// A net before the room, which hangs in folds and ends in a hem above the sill.
vec3 Net(vec3 light) {
  float across = onPane.x + 0.012 * sin(onPane.y * 3.0 + onPane.x * 5.0);
  float folds = 0.55 * sin(across * 47.0) + 0.45 * sin(across * 29.0 + 1.7 * sin(across * 7.0));
  float aboveHem = abs(onPane.y + fields.y - 0.09) - 0.012;
  float hem = clamp(0.5 - aboveHem / (fwidth(onPane.y) + 1e-4), 0.0, 1.0);
  return kNetPaint * light * (0.80 + 0.20 * folds - 0.16 * hem);
}

// The street's lamps light the wall, and not what is behind it.
vec3 Room(Surface surface, vec3 lamps) {
  vec3 ways = (vec3(sign(sight.xy), 1.0) - vec3(entry, 0.0)) / (sight + vec3(sign(sight.xy), 1.0) * 1e-5);
  float way = min(ways.x, min(ways.y, ways.z));
  vec3 point = vec3(entry, 0.0) + sight * way;
  vec2 onPhotograph = vec2(point.x, point.y - kEyeOfPhotograph) / (1.0 + point.z) + vec2(0.0, kEyeOfPhotograph);
  vec2 place = clamp(onPhotograph * vec2(0.5, -0.5) + 0.5, 0.01, 0.99);
  vec3 paint = texture(_Rooms, (cell + place) / kCells).rgb;
  // A shadow on the pane hardly shows in the room.
  vec3 sunlight = sunColor * max(dot(surface.normal, toSun), 0.0);
  vec3 daylight = surface.light - lampLight + sunlight * ((0.5 - surface.sunShare) * 0.7);
  daylight *= kMostDaylight / max(daylight.r, kMostDaylight);  // the low sun is redder than bright
  vec3 light = paint * paint * (lamps * kLamps + daylight * (kDaylight / (1.0 + point.z)));
  if (cell.y == kShopsRow) {
    vec4 shown = Goods();
    return mix(light, shown.rgb * (lamps * 1.6 + daylight * 0.8), shown.a);
  }
  vec2 pixel = fwidth(onPane) + 1e-4;
  float fromSide = 1.0 - abs(onPane.x) / fields.x;
  float folds = sin(fromSide * 26.0 + onPane.y * 0.6);
  float onDrapes = clamp((drapes.w + folds * 0.012 - fromSide) * fields.x / pixel.x + 0.5, 0.0, 1.0) * step(0.01, drapes.w);
  float onBlind = clamp((onPane.y - blindPaint.w) / pixel.y + 0.5, 0.0, 1.0);
  if (veil > 0.0) light = mix(light, Net(lamps * 0.6 + daylight * 0.8), veil * kNetHides);
  light = mix(light, drapes.rgb * (lamps * 0.7 + daylight) * (0.72 + 0.28 * folds), onDrapes);
  return mix(light, blindPaint.rgb * (lamps * 0.5 + daylight), onBlind);
}

// The light of the frame's bars, and by how much they cover the pixel.
vec4 Frame(Surface surface) {
  vec2 pixel = fwidth(onPane) + 1e-5;
  vec2 spacing = 2.0 * fields.xy / fields.zw;
  vec2 along = (onPane - hidden * 0.5 + fields.xy) / spacing;
  vec2 toBar = abs(along - clamp(floor(along + 0.5), vec2(0.0), fields.zw)) * spacing;
  vec2 halfWidth = framePaint.w + abs(hidden) * 0.5;
  vec2 share = clamp((halfWidth - toBar) / pixel + 0.5, 0.0, 1.0) * min(2.0 * halfWidth / pixel, 1.0);
  return vec4(framePaint.rgb * surface.light, max(share.x, share.y));
}
#endif
