// What a painted surface of a district or a thing is made of, as its vertices' alpha tells:
// (1 - alpha) / kMadeStep. This list also serves the art's scripts (art/shared/made.py) and the game
// (engine/district/Made.h), so it has nothing but such lines.
const float kMadeStep = 16.0 / 255.0;

const int kPaint = 0;
const int kSlabs = 1;
const int kSetts = 2;
const int kAsphalt = 3;
const int kBrick = 4;
const int kPlaster = 5;
const int kAshlar = 6;
const int kPlanks = 7;
const int kPantiles = 8;
const int kFelt = 9;  // or concrete
const int kGrass = 10;
const int kSheet = 11;  // of metal
const int kSand = 12;
const int kLeaves = 13;
const int kPalm = 14;
const int kCanvas = 15;
