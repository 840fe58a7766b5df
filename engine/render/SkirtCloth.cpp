#include "engine/render/SkirtCloth.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"

namespace {

constexpr float kGravity = 9.81f;
constexpr float kHeavier = 2.5f;  // on one who lies: or it would still hang in the air when he is down
constexpr float kCalm = 5;        // how soon it stops swinging
constexpr float kCalmOnGround = 2;
constexpr float kOwnShape = 9;        // how soon it finds back to it on one who stands
constexpr float kTakenAlong = 0.85f;  // how much of its wearer's way it goes without a pull
constexpr float kFastest = 25;        // metres a second

constexpr float kThin = 0.010f;
constexpr float kFolded = 0.010f;  // how much thicker it lies on the ground, with its folds
constexpr float kOpens = 0.2f;     // see `Thread`
constexpr float kGives = 0.45f;
// On one who lies it opens by so much more, and is pushed together farther: or it would stand over his legs like a
// tent.
constexpr float kLooseOnGround = 5;
constexpr float kBunchesOnGround = 0.6f;
constexpr float kGivesOnGround = 0.04f;
constexpr float kTaut = 0.93f;     // what hangs from his hips isn't pulled farther there, or it would stand in the air
constexpr float kMostLeg = 0.08f;  // that a hem bares: farther up, clothes have none
constexpr float kGrip = 0.97f;     // of a leg that lies or sits
constexpr float kLevel = 0.1f, kSteep = 0.4f;  // down a leg that rises by so much of its length it slides
constexpr float kOffLap = 9;          // metres a second, each second: so the halves of a coat slide apart on it
constexpr float kSlipsOnSeat = 0.6f;  // there it finds its fall round the knees
// By how much of its thickness a limb keeps cloth on its side: more while it strides, and hardly on one who lies, or
// the halves of his coat would stand on edge beside his legs.
constexpr float kSidedness = 0.3f;
constexpr float kSidednessInStep = 0.6f;
constexpr float kSidednessOnGround = -0.4f;
constexpr float kNearby = 0.07f;
constexpr float kInLap = 0.2f;  // how near a thigh's middle a hand lies on it, and how far above
constexpr float kBesideThigh = 0.05f, kOnThigh = 0.07f;
constexpr float kClothedThigh = 0.09f;  // how thick a thigh is in trousers
constexpr float kUnderHand = 0.11f;     // how far aside of a hand cloth is pressed down

constexpr int kRounds = 6;
constexpr float kStep = 1 / 60.0f;
constexpr int kMostSteps = 6;
constexpr float kStepToSettle = 1 / 40.0f;
constexpr int kStepsToSettle = 45;
constexpr int kMoreToLie = 75;
constexpr double kForgotten = 0.3;   // seconds
constexpr float kStillFalls = 1.2f;  // metres a second, at the hips

float SidednessOf(const SkirtBody& body) {
  return Lerp(Lerp(kSidedness, kSidednessInStep, body.onFeet), kSidednessOnGround, body.flat);
}

// How the net runs at one knot: to the next one round the body and down it, and out of the cloth.
struct Weave {
  Vec3 around, down, out;
};

// `fromMiddle` is a hint, for cloth that is pushed together or folded over.
Weave WeaveOf(Vec3 around, Vec3 down, Vec3 fromMiddle) {
  const Vec3 along = Normalize(down);
  const Vec3 hint = Normalize(fromMiddle - along * Dot(along, fromMiddle));
  const Vec3 level = Normalize(Cross(around, down));
  return {around, down, Normalize(level * std::max(Dot(level, hint) + 0.3f, 0.0f) + hint * 0.4f)};
}

// Takes a place at rest to where it is now, and what is about it likewise. Where knots are pushed together, so is the
// cloth between them: at its full length it would stand out beyond them in spikes.
Mat4 Bent(Vec3 from, Vec3 to, const Weave& before, const Weave& after, float scale) {
  constexpr float kWidest = 1.1f;
  const auto atMost = [&](Vec3 now, Vec3 atRest) {
    return MoveTowards(Vec3::Zero, now, kWidest * scale * Length(atRest));
  };
  const Vec3 around = atMost(after.around, before.around);
  const Vec3 down = atMost(after.down, before.down);
  const Vec3 out = after.out * scale;
  const float volume = Dot(before.around, Cross(before.down, before.out));
  const Vec3 byAround = Cross(before.down, before.out) / volume;
  const Vec3 byDown = Cross(before.out, before.around) / volume;
  const Vec3 byOut = Cross(before.around, before.down) / volume;
  const auto bend = [&](Vec3 way) {
    return around * Dot(byAround, way) + down * Dot(byDown, way) + out * Dot(byOut, way);
  };
  const Vec3 origin = to - bend(from);
  const Vec3 x = bend(Vec3::Right), y = bend(Vec3::Up), z = bend(Vec3::Forward);
  return {{Vec4{x.x, x.y, x.z, 0}, {y.x, y.y, y.z, 0}, {z.x, z.y, z.z, 0}, {origin.x, origin.y, origin.z, 1}}};
}

}  // namespace

void SkirtCloth::AddThread(std::size_t a, std::size_t b, float shortest, float opens) {
  constexpr float kAboveKnees = 0.45f;
  constexpr float kBack = -0.02f;
  const Vec3 ends[] = {pattern->knots[a], pattern->knots[b]};
  const float length = Distance(ends[0], ends[1]);
  const bool isNearHips = ends[1].y > kAboveKnees;
  const bool isBehind = std::max(ends[0].z, ends[1].z) < kBack;
  threads.push_back({a, b, shortest * length, length, opens, isNearHips && isBehind ? kGives : 0});
}

void SkirtCloth::AddProbe(std::size_t a, std::size_t b) {
  Probe& probe = probes.emplace_back(Probe{a, b, {}, {}});
  const Vec3 place = (pattern->knots[a] + pattern->knots[b]) * 0.5f;
  for (int index = 0; index < SkirtBody::kLimbs; ++index) {
    const SkirtBody::Limb& limb = atRest->limbs[index];
    const float along = limb.Along(place);
    const Vec3 out = place - limb.CoreAt(Clamp01(along));
    probe.room[index] = 0.98f * Length(out);
    if (index != SkirtBody::kSeat && along > -0.05f && along < 1.05f) probe.side[index] = Normalize(out);
  }
}

void SkirtCloth::PutOn(const std::shared_ptr<const SkirtPattern>& worn) {
  // To what share of its length cloth can be pushed together. The last two keep it from folding sharply.
  constexpr float kBelowHips = 0.5f, kDown = 0.95f, kAround = 0.75f, kAslant = 0.5f;
  constexpr float kTwoRows = 0.7f, kTwoColumns = 0.6f;
  pattern = worn;
  atRest.emplace(*pattern, std::vector<Mat4>(pattern->mesh.bindPoses.size()));
  places = pattern->knots;
  speeds.assign(places.size(), {});
  placements.resize(places.size() - pattern->columns);
  threads.clear();
  probes.clear();
  for (int row = 1; row < pattern->rows; ++row) {
    for (int column = 0; column < pattern->columns; ++column) {
      const std::size_t knot = pattern->KnotAt(row, column);
      const std::size_t beside = pattern->KnotAt(row, column + 1);
      const std::size_t above = pattern->KnotAt(row - 1, column);
      const std::size_t aboveBeside = pattern->KnotAt(row - 1, column + 1);
      AddThread(above, knot, row == 1 ? kBelowHips : kDown, 0);
      if (row > 1) AddThread(pattern->KnotAt(row - 2, column), knot, kTwoRows, 0);
      const std::size_t first = threads.size();
      AddThread(knot, pattern->KnotAt(row, column + 2), kTwoColumns, kOpens);
      if (pattern->OpensBetween(row, column, column + 2)) threads.back().closes = true;
      AddThread(knot, beside, kAround, kOpens);
      AddThread(above, beside, kAslant, kOpens);
      AddThread(aboveBeside, knot, kAslant, kOpens);
      AddProbe(knot, knot);
      AddProbe(above, knot);
      if (pattern->OpensBetween(row, column, column + 1)) {
        for (std::size_t thread = first; thread < threads.size(); ++thread) threads[thread].closes = true;
        continue;
      }
      AddProbe(beside, knot);
      AddProbe(above, beside);
      AddProbe(aboveBeside, knot);
    }
  }
}

void SkirtCloth::Carry(std::span<const Mat4> bones) {
  // Heights at rest, from where to where one bone takes over from the next.
  constexpr Vec2 kKnees{0.36f, 0.50f}, kHips{0.80f, 0.97f};
  constexpr float kBetweenLegs = 0.14f;
  const auto shareAbove = [](Vec2 joint, float height) { return SmoothStep(InverseLerp(joint.x, joint.y, height)); };
  const SkirtPattern::Joints& joints = pattern->joints;
  const float firstSide = Sign(atRest->limbs[SkirtBody::kThighs].from.x);
  carried.clear();
  for (std::size_t knot = 0; knot < places.size(); ++knot) {
    const Vec3 rest = pattern->knots[knot];
    const auto onLeg = [&](int side) {
      return Lerp(bones[joints.shins[side]].TransformPoint(rest), bones[joints.thighs[side]].TransformPoint(rest),
                  shareAbove(kKnees, rest.y));
    };
    const Vec3 onBoth = Lerp(onLeg(1), onLeg(0), 0.5f + rest.x * firstSide / kBetweenLegs);
    carried.push_back(Lerp(onBoth, bones[joints.hips].TransformPoint(rest), shareAbove(kHips, rest.y)));
  }
}

// It falls from where skin would be.
void SkirtCloth::Settle(const SkirtBody& body) {
  places = carried;
  for (Vec3& speed : speeds) speed = {};
  lastLimbs = body.limbs;
  const int steps = kStepsToSettle + RoundToInt(kMoreToLie * body.lying);
  for (int step = 0; step < steps; ++step) Move(body, kStepToSettle, {});
  for (Vec3& speed : speeds) speed = {};
}

void SkirtCloth::Fall(const SkirtBody& body, float seconds, Vec3 takenAlong) {
  const float weight = kGravity * (1 + kHeavier * body.lying);
  const float keeps = std::exp(-Lerp(kCalm, kCalmOnGround, body.lying) * seconds);
  const float shaped = 1 - std::exp(-kOwnShape * body.upright * seconds);
  for (std::size_t knot = 0; knot < places.size(); ++knot) {
    const Vec3 shape = body.hips.TransformPoint(pattern->knots[knot]);
    if (body.seated > 0 && pattern->IsFrontOfCoat(knot)) SlideOffLap(body, knot, seconds);
    speeds[knot] = (speeds[knot] - Vec3::Up * (weight * seconds)) * keeps;
    places[knot] = IsSewn(knot) ? shape : Lerp(places[knot] + takenAlong + speeds[knot] * seconds, shape, shaped);
  }
}

// Its edges come to lie on his thighs, short of their crests: beyond those they would stand off.
void SkirtCloth::SlideOffLap(const SkirtBody& body, std::size_t knot, float seconds) {
  constexpr float kShortOfCrest = 0.03f;
  const float side = Sign(pattern->knots[knot].x);
  const SkirtBody::Limb& thigh =
      body.limbs[SkirtBody::kThighs + (side == Sign(atRest->limbs[SkirtBody::kThighs].from.x) ? 0 : 1)];
  const Vec3 aside = Normalize(body.hips.TransformVector(Vec3::Right)) * side;
  const Vec3 crest = thigh.CoreAt(Clamp01(thigh.Along(places[knot])));
  const float left = Clamp01((Dot(crest - places[knot], aside) / body.scale - kShortOfCrest) / kShortOfCrest);
  speeds[knot] += aside * (kOffLap * body.seated * left * seconds);
}

void SkirtCloth::Move(const SkirtBody& body, float seconds, Vec3 takenAlong) {
  before = places;
  Fall(body, seconds, takenAlong);
  FindNeighbours(body);
  touches.assign(places.size(), {});
  for (int round = 0; round < kRounds; ++round) {
    Stretch(body);
    if (Clings(body)) {
      Cling(body);
    } else {
      KeepDown(body);
    }
    KeepOut(body);
    KeepUnderHands(body);
  }
  if (!Clings(body)) Rub(body);
  lastLimbs = body.limbs;
  for (std::size_t knot = 0; knot < places.size(); ++knot) {
    speeds[knot] = MoveTowards(Vec3::Zero, (places[knot] - before[knot] - takenAlong) / seconds, kFastest);
  }
}

void SkirtCloth::Stretch(const SkirtBody& body) {
  for (const Thread& thread : threads) {
    if (thread.closes && Opens(body)) continue;
    const Vec3 way = places[thread.b] - places[thread.a];
    const float length = Length(way);
    const float loose = std::max(body.onFeet, kLooseOnGround * body.down);
    const float shortest = thread.shortest * (1 - kBunchesOnGround * body.down);
    const float longest =
        thread.longest * (1 + thread.opens * loose + thread.gives * body.bent + kGivesOnGround * body.flat);
    const float wanted = Clamp(length, shortest * body.scale, longest * body.scale);
    if (wanted == length || length < kTinyLength) continue;
    const Vec3 pull = way * ((length - wanted) / length);
    const float share = IsSewn(thread.a) ? 0 : 0.5f;  // only the first may be sewn
    places[thread.a] += pull * share;
    places[thread.b] += pull * (share - 1);
  }
}

// Few probes are near more than one limb, so that is found out once a step.
void SkirtCloth::FindNeighbours(const SkirtBody& body) {
  neighbours.clear();
  const float sidedness = SidednessOf(body);
  for (const Probe& probe : probes) {
    const Vec3 place = (places[probe.a] + places[probe.b]) * 0.5f;
    for (int index = 0; index < SkirtBody::kLimbs; ++index) {
      const SkirtBody::Limb& limb = body.limbs[index];
      const float along = Clamp01(limb.Along(place));
      const Vec3 out = place - limb.CoreAt(along);
      const Vec3 side = body.turns[index].TransformVector(probe.side[index]);
      const float reach = limb.ThickAt(along) + kNearby;
      // What has slid off a leg on the ground may lie on either side of it.
      const bool mayBeThere = side == Vec3::Zero || Dot(out, side) > reach * sidedness || body.lying > 0.5f;
      if (mayBeThere && LengthSquared(out) > reach * reach) continue;
      neighbours.push_back({probe.a, probe.b, index, probe.room[index] * body.scale, side});
    }
  }
}

void SkirtCloth::KeepOut(const SkirtBody& body) {
  const float sidedness = SidednessOf(body);
  for (const auto& [a, b, index, room, side] : neighbours) {
    const SkirtBody::Limb& limb = body.limbs[index];
    const Vec3 place = (places[a] + places[b]) * 0.5f;
    const float along = Clamp01(limb.Along(place));
    const float thick = std::min(limb.ThickAt(along), room);
    const Vec3 core = limb.CoreAt(along);
    Vec3 out = place - core;
    const bool isThrough = side != Vec3::Zero && Dot(out, side) < sidedness * thick;
    if (isThrough) out += side * (sidedness * thick - Dot(out, side));
    const float far = Length(out);
    if (!isThrough && far >= thick) continue;
    const Vec3 way = out / std::max(far, kTinyLength);
    const Vec3 moved = core + way * std::max(far, thick) - place;
    touches[a] = touches[b] = {index, along, way};
    if (!IsSewn(a)) places[a] += moved;
    if (!IsSewn(b) && b != a) places[b] += moved;
  }
  for (std::size_t knot = pattern->columns; knot < places.size(); ++knot) {
    const float support = body.SupportAt(places[knot]) + kThin + kFolded * body.lying;
    if (places[knot].y >= support) continue;
    places[knot].y = support;
    if (touches[knot].limb == kNothing) touches[knot] = {kGround, 0, Vec3::Up};
  }
}

// A hem doesn't slide up a leg, nor does the cloth about the hips of one who lies slide up to his waist.
void SkirtCloth::KeepDown(const SkirtBody& body) {
  constexpr int kRowsAboutHips = 3;
  constexpr float kLoosely = 0.4f;    // on one who sits or lies
  constexpr float kPushedUp = 0.15f;  // of the way
  const Vec3 up = Normalize(body.hips.TransformVector(Vec3::Up));
  for (int knot = pattern->columns; knot < kRowsAboutHips * pattern->columns; ++knot) {
    const Vec3 highest = Lerp(pattern->knots[knot], pattern->knots[knot % pattern->columns], kPushedUp);
    const float above = Dot(places[knot] - body.hips.TransformPoint(highest), up);
    if (above > 0) places[knot] -= up * (above * body.lying);
  }
  for (std::size_t knot = places.size() - pattern->columns; knot < places.size(); ++knot) {
    int nearest = 0;
    float least = kInfinity;
    for (int index = 0; index < SkirtBody::kSeat; ++index) {
      const SkirtBody::Limb& limb = body.limbs[index];
      const float far = Distance(places[knot], limb.CoreAt(Clamp01(limb.Along(places[knot]))));
      if (far >= least) continue;
      least = far;
      nearest = index;
    }
    const SkirtBody::Limb& limb = body.limbs[nearest];
    const float along = limb.Along(places[knot]);
    const float bare = atRest->limbs[nearest].CoreAt(along).y - pattern->knots[knot].y - kMostLeg;
    const float toEnd = (1 - along) * Distance(limb.from, limb.to);  // beyond a raised knee it would stand in the air
    const std::size_t sewn = knot % pattern->columns;
    const float slack = kTaut * body.scale * Distance(pattern->knots[sewn], pattern->knots[knot]) -
                        Distance(places[sewn], places[knot]);
    const float down = std::min({bare * body.scale, toEnd, Lerp(toEnd, slack, body.flat)});
    const Vec3 way = Normalize(limb.to - limb.from);
    const float raised = SmoothStep(InverseLerp(kLevel, kSteep, way.y));
    if (down > 0) places[knot] += way * (down * (1 - raised) * Lerp(kLoosely, 1.0f, body.onFeet));
  }
}

// Who sits has his hands on his skirt, not in it.
void SkirtCloth::KeepUnderHands(const SkirtBody& body) {
  if (body.seated <= 0) return;
  for (const SkirtBody::Limb& hand : body.hands) {
    const Vec3 middle = hand.CoreAt(0.5f);
    float thighs = -kInfinity;
    float nearest = kInfinity;
    for (const int thigh : {SkirtBody::kThighs, SkirtBody::kThighs + 1}) {
      const Vec3 core = body.limbs[thigh].CoreAt(Clamp01(body.limbs[thigh].Along(middle)));
      thighs = std::max(thighs, core.y);
      nearest = std::min(nearest, Distance(core, middle));
    }
    const float presses =
        body.seated * SmoothStep(InverseLerp(kBesideThigh, kOnThigh, (middle.y - thighs) / body.scale));
    if (presses <= 0 || nearest > kInLap * body.scale) continue;
    for (const Probe& probe : probes) {
      const Vec3 place = (places[probe.a] + places[probe.b]) * 0.5f;
      const Vec3 palm = hand.CoreAt(Clamp01(hand.Along(place)));
      const float over = place.y - std::max(palm.y - hand.thick, thighs + kClothedThigh * body.scale);
      if (over <= 0 || over > kInLap * body.scale || Length(Flat(place - palm)) > kUnderHand * body.scale) continue;
      const Vec3 moved = Vec3::Up * (-over * presses);
      if (!IsSewn(probe.a)) places[probe.a] += moved;
      if (!IsSewn(probe.b) && probe.b != probe.a) places[probe.b] += moved;
    }
  }
}

// The lower, the looser.
void SkirtCloth::Cling(const SkirtBody& body) {
  constexpr float kLoose = 0.08f;  // metres, for each metre from where it is sewn
  for (std::size_t knot = pattern->columns; knot < places.size(); ++knot) {
    const float hangs = pattern->knots[knot % pattern->columns].y - pattern->knots[knot].y;
    places[knot] = MoveTowards(carried[knot], places[knot], kLoose * hangs * body.scale);
  }
}

// Cloth stays where it lies, and goes with the leg that it lies on. Down the side of one on the ground it slides.
void SkirtCloth::Rub(const SkirtBody& body) {
  const float grip = kGrip * (1 - body.upright) * (1 - kSlipsOnSeat * body.seated);
  for (std::size_t knot = pattern->columns; knot < places.size(); ++knot) {
    const auto& [index, along, out] = touches[knot];
    if (index == kNothing) continue;
    Vec3 held = before[knot];
    if (index != kGround) held += body.limbs[index].CoreAt(along) - lastLimbs[index].CoreAt(along);
    const Vec3 moved = places[knot] - held;
    const float carried = Lerp(1.0f, Clamp01(out.y), body.lying);
    const float slope = index == kGround ? 0 : std::abs(Normalize(body.limbs[index].to - body.limbs[index].from).y);
    const float slips = body.lying * SmoothStep(InverseLerp(kLevel, kSteep, slope));
    places[knot] += (out * Dot(moved, out) - moved) * (grip * carried * (1 - slips));
  }
}

// Cloth has no horns: a knot that stands higher than its neighbours let one expect comes down to them.
void SkirtCloth::Smooth(const SkirtBody& body) {
  constexpr float kSofter = 0.4f;
  constexpr int kPasses = 2;
  const float share = kSofter * (clings ? 1 : body.lying);
  if (share <= 0) return;
  for (int pass = 0; pass < kPasses; ++pass) {
    const std::vector<Vec3> rough = places;
    for (int row = 1; row < pattern->rows; ++row) {
      for (int column = 0; column < pattern->columns; ++column) {
        const auto at = [&](int down, int aside) { return rough[pattern->KnotAt(row + down, column + aside)]; };
        const bool opens = Opens(body);
        const bool isFirst = opens && pattern->OpensBetween(row, column - 1, column);
        const bool isLast = opens && pattern->OpensBetween(row, column, column + 1);
        const bool isHem = row + 1 == pattern->rows;
        Vec3 expected;
        if (isHem && (isFirst || isLast)) {
          const int inwards = isFirst ? 1 : -1;
          expected = at(0, inwards) + at(-1, 0) - at(-1, inwards);
        } else if (isHem) {
          expected = (at(0, -1) + at(0, 1)) * 0.5f;
        } else if (isFirst || isLast) {
          expected = (at(-1, 0) + at(1, 0)) * 0.5f;
        } else {
          expected = (at(0, -1) + at(0, 1) + at(-1, 0) + at(1, 0)) * 0.25f;
        }
        const Vec3 knot = at(0, 0);
        Vec3& place = places[pattern->KnotAt(row, column)];
        place = Lerp(knot, expected, share);
        place.y = std::min(place.y, knot.y);  // its weight keeps it down
      }
    }
  }
  for (int pass = 0; pass < kPasses; ++pass) KeepOut(body);
}

void SkirtCloth::PlaceBones(const SkirtBody& body) {
  for (int row = 1; row < pattern->rows; ++row) {
    const auto middleIn = [&](const std::vector<Vec3>& net) {
      Vec3 sum;
      for (int column = 0; column < pattern->columns; ++column) sum += net[pattern->KnotAt(row, column)];
      return sum / static_cast<float>(pattern->columns);
    };
    const Vec3 middleAtRest = middleIn(pattern->knots);
    const Vec3 middle = middleIn(places);
    for (int column = 0; column < pattern->columns; ++column) {
      const std::size_t knot = pattern->KnotAt(row, column);
      const auto weaveIn = [&](const std::vector<Vec3>& net, Vec3 from) {
        const bool opens = Opens(body);
        const int next = opens && pattern->OpensBetween(row, column, column + 1) ? column : column + 1;
        const int last = opens && pattern->OpensBetween(row, column - 1, column) ? column : column - 1;
        const Vec3 around = net[pattern->KnotAt(row, next)] - net[pattern->KnotAt(row, last)];
        const Vec3 down =
            net[pattern->KnotAt(std::min(row + 1, pattern->rows - 1), column)] - net[pattern->KnotAt(row - 1, column)];
        return WeaveOf(around, down, net[knot] - from);
      };
      placements[knot - pattern->columns] =
          Bent(pattern->knots[knot], places[knot], weaveIn(pattern->knots, middleAtRest), weaveIn(places, middle),
               body.scale);
    }
  }
}

void SkirtCloth::Follow(const std::shared_ptr<const SkirtPattern>& worn, std::span<const Mat4> bones) {
  const double now = Time().GameTime();
  if (worn != pattern) {
    PutOn(worn);
    lastTime = -1;
  }
  if (now == lastTime) return;
  SkirtBody body(*pattern, bones);
  const Vec3 hips = body.hips.TransformPoint(Vec3::Up);
  const auto passed = static_cast<float>(now - lastTime);
  const bool isNew =
      lastTime < 0 || passed < 0 || passed > kForgotten || Distance(hips, lastHips) > 0.3f + kFastest * passed;
  if (!isNew && lastHips.y - hips.y > kStillFalls * passed) body.down = 0;  // from a roof he may fall as if he lay
  if (isNew || clings) Carry(bones);
  if (isNew) {
    Settle(body);
  } else {
    const int steps = Clamp(CeilToInt(passed / kStep - 0.1f), 1, kMostSteps);
    const Vec3 along = (hips - lastHips) * (kTakenAlong / static_cast<float>(steps));
    for (int step = 0; step < steps; ++step) Move(body, passed / static_cast<float>(steps), along);
  }
  floor = body.ground + kThin / 2 + 2 * kFolded * body.lying;
  lastHips = hips;
  lastTime = now;
  const std::vector<Vec3> unsmoothed = places;
  Smooth(body);
  PlaceBones(body);
  places = unsmoothed;
}

bool SkirtCloth::IsLong() const {
  constexpr float kBelowKnees = 0.33f;  // metres over the soles
  return pattern && pattern->knots.back().y < kBelowKnees;
}

void SkirtCloth::See() { lastSeen = Time().GameTime(); }

bool SkirtCloth::IsCurrent() const { return pattern && Time().GameTime() - lastSeen < kForgotten; }
