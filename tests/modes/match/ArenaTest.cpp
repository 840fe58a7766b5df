/*
 * Checks the arenas of the PvP table for fairness: opponents within reach and in view, legs behind
 * cover, free ways to the next cover, and no one in water. The single test loads each prefab once,
 * builds the drawn scenery and hands the arena to the ExpectFair for its mode, which goes through
 * the pairs of places with the smaller checks. Physics rays tell what stops a bullet, and rays
 * through Scenery tell what merely blocks the view. ExpectInSight looks the Scenery up among the
 * loaded objects, so DrawnTown must have run before.
 */
#include <gtest/gtest.h>

#include <set>
#include <tuple>

#include "engine/district/District.h"
#include "engine/model/ModelFile.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Scenery.h"
#include "engine/scene/World.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpEntity.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpSoloCtrl.h"
#include "tests/support/MatchStage.h"

namespace {

// Heights in metres over the feet: where the shooter looks from, and the two parts of his target
// that must show.
constexpr float kEye = 1.6f;
constexpr float kChest = 1.3f;
constexpr float kHead = 1.7f;
// Rays look at the scenery alone, so men standing about don't block them.
constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});

// Loads what is drawn of the district. A test, which draws nothing, has only its colliders.
Scenery& DrawnTown(SceneObject& parent) {
  Scenery& town = parent.AddChild("Drawn").Add<Scenery>();
  for (const ResourceFile& file : Resources().Locate(District::Instance->Scene(), "scene")) {
    // Models ending in _col.glb are for collisions and would hide things that nobody sees.
    if (file.path.ends_with(".glb") && !file.path.ends_with("_col.glb")) town.Build(*ModelFile::Load(file.path));
  }
  return town;
}

// Bars, crowns and awnings hide him, though bullets pass through them.
bool IsDrawnFree(const Scenery& town, const SceneObject& own, const SceneObject& other) {
  // The ray ends this far before him, so that what he touches or leans on doesn't count as hiding
  // him.
  constexpr float kHisRoom = 0.3f;
  const Vec3 eye = own.Position() + Vec3::Up * kEye;
  // Level and at right angles to the line of sight, so the offsets spread over his width as the
  // shooter sees it.
  const Vec3 right = Normalize(Cross(Vec3::Up, other.Position() - eye));
  // Five heights from 1.3 to 1.7 times five offsets make 25 rays, and one blocked ray is enough to
  // fail. The extra 0.01 keeps 1.7 in despite rounding.
  for (float height = kChest; height < kHead + 0.01f; height += 0.1f) {
    for (const float aside : {-0.2f, -0.1f, 0.0f, 0.1f, 0.2f}) {
      const Vec3 way = other.Position() + Vec3::Up * height + right * aside - eye;
      const float length = Length(way) - kHisRoom;
      // A distance shorter than the ray means that something drawn was struck.
      if (town.Trace({eye, Normalize(way)}, length) < length) return false;
    }
  }
  return true;
}

// One who begins on `own` has a fair chance to find and hit one who stands on `other`.
void ExpectInSight(const SceneObject& own, const SceneObject& other, float reach) {
  SCOPED_TRACE(own.name + " to " + other.name);
  const Vec3 way = other.Position() - own.Position();
  EXPECT_LE(Length(way), reach);
  const BornPoint* const look = own.Find<BornPoint>();
  // The first look is tilted by viewPitch about his own right axis. A place without a BornPoint
  // looks level.
  const Quat firstLook = own.Rotation() * Quat::AngleAxis(look ? look->viewPitch : 0, Vec3::Right);
  EXPECT_LE(Angle(way, firstLook * Vec3::Forward), 40);
  for (const float height : {kChest, kHead}) {
    // Between is true when a wall lies on the line, so a clear view wants false, and the floor
    // under his feet further down wants true.
    EXPECT_FALSE(Physics().Between(own.Position() + Vec3::Up * kEye, other.Position() + Vec3::Up * height, kWalls));
  }
  EXPECT_TRUE(IsDrawnFree(*Objects().FindAll<Scenery>().front(), own, other)) << "something drawn hides him";
  // The line runs from 10 cm above his soles to 10 cm below them and must meet ground.
  EXPECT_TRUE(Physics().Between(other.Position() + Vec3::Up * 0.1f, other.Position() - Vec3::Up * 0.1f, kWalls))
      << "he floats";
}

// He runs straight, and through anything.
void ExpectFreeWay(const SceneObject& from, const SceneObject& to) {
  // The low line finds kerbs and boxes he would stumble over, the high one what would stop his
  // body.
  for (const float height : {0.3f, kChest}) {
    const Vec3 up = Vec3::Up * height;
    EXPECT_FALSE(Physics().Between(from.Position() + up, to.Position() + up, kWalls)) << from.name;
  }
}

// Nobody stands, runs or takes cover on the water of a pool, or with a foot in it.
void ExpectDry(const SceneObject& arena, const Scenery& town) {
  constexpr float kFeet = 0.3f;
  constexpr float kFloorOverWater = 0.03f;
  constexpr float kStorey = 2;
  const auto isWet = [&town](Vec3 place) {
    return std::ranges::any_of(town.Pools(), [place](const Pool& pool) {
      // Positive when the place lies below the surface. With water at 5.0, a floor at 5.02 is wet,
      // one at 5.05 is dry, and a place at 2.9 belongs to the storey below.
      const float depth = pool.bounds.max.y - place.y;
      return depth > -kFloorOverWater && depth < kStorey && pool.Covers(place);
    });
  };
  // Tries nine points, the centre, the corners and the middles of the edges, in a rectangle turned
  // with the thing.
  const auto touchesWater = [&](const SceneObject& thing, Vec3 place, float halfWidth, float halfDepth) {
    for (const float aside : {-halfWidth, 0.0f, halfWidth}) {
      for (const float ahead : {-halfDepth, 0.0f, halfDepth}) {
        if (isWet(place + thing.Rotation() * Vec3{aside, 0, ahead})) return true;
      }
    }
    return false;
  };
  for (const BornPoint* const point : arena.FindAllBelow<BornPoint>()) {
    const SceneObject& begin = point->Object();
    // Without a next cover the way shrinks to the place where he begins.
    const Vec3 end = point->nextCover ? point->nextCover->Position() : begin.Position();
    bool isWay = true;
    for (float share = 0; share <= 1; share += 0.1f) {
      isWay = isWay && !touchesWater(begin, Lerp(begin.Position(), end, share), kFeet, kFeet);
    }
    EXPECT_TRUE(isWay) << begin.name << " is in a pool, or his way leads through one";
  }
  // Covers may be switched off at this moment and must be dry all the same.
  for (const BoxCollider* const cover : arena.FindAllBelow<BoxCollider>(Inactive::Include)) {
    const SceneObject& thing = cover->Object();
    EXPECT_FALSE(touchesWater(thing, thing.Position(), cover->size.x / 2, cover->size.z / 2))
        << thing.Parent()->name << " is in a pool";
  }
}

// None of those waits in the line of fire.
void ExpectFreeLine(const SceneObject& own, const SceneObject& other, const std::vector<Ref<SceneObject>>& side) {
  constexpr float kShoulders = 0.5f;
  const Vec3 way = other.Position() - own.Position();
  for (const Ref<SceneObject>& mate : side) {
    const Vec3 to = mate->Position() - own.Position();
    // How far along the line the mate stands, 0 at the shooter and 1 at the target; one behind
    // either end can't be in the way.
    const float share = Dot(to, way) / Dot(way, way);
    if (mate.Get() == &own || share <= 0 || share >= 1) continue;
    // What remains is his distance sideways. With the target 40 ahead and a mate 10 ahead and 0.3
    // aside, share is 0.25 and 0.3 is left, which is too close.
    EXPECT_GT(Length(to - way * share), kShoulders)
        << mate->name << " stands between " << own.name << " and " << other.name;
  }
}

// Only his chest and head show.
void ExpectCover(const SceneObject& own, const SceneObject& other) {
  const Vec3 knees = own.Position() + Vec3::Up * 0.5f;
  // Reversed from the check of sight: here a wall must lie between the other's eyes and the knees.
  EXPECT_TRUE(Physics().Between(other.Position() + Vec3::Up * kEye, knees, kWalls))
      << own.name << " shows his legs to " << other.name;
}

void ExpectFair(PvpSoloCtrl& arena, float usualReach) {
  constexpr float kFar = 80;  // from where on it takes a master's rifle
  constexpr float kMastersReach = 165;
  EXPECT_GE(arena.selfElementList.size(), 8u);
  // A copy, because RelateionPointsTest is about to work on the arena's own list. The copy keeps
  // the points as authored, to be compared by index with the result.
  const std::vector<PvpSoloCtrl::SelfElement> authored = arena.selfElementList;
  // It looks for a man's knees.
  for (const PvpSoloCtrl::SelfElement& element : authored) element.cover->SetActive(false);
  // Runs while the covers are off, since they would hide the knees it looks for.
  arena.RelateionPointsTest();
  for (size_t index = 0; index < authored.size(); ++index) {
    EXPECT_GE(authored[index].relationPointList.size(), 2u);
    // All covers were switched off above, and the checks of cover below need those of this start
    // back.
    arena.ShowCoverOf(arena.selfElementList[index]);
    for (const Ref<SceneObject>& other : authored[index].relationPointList) {
      // Beyond 80 the arena's usual reach gives way to the long one, so far opponents are allowed
      // where a better rifle is needed.
      const bool isFar = Distance(authored[index].bornPoint->Position(), other->Position()) > kFar;
      const float reach = isFar ? kMastersReach : usualReach;
      ExpectInSight(*authored[index].bornPoint, *other, reach);
      ExpectCover(*other, *authored[index].bornPoint);
      ExpectCover(*authored[index].bornPoint, *other);
      const auto covers = authored[index].cover->Children();
      const bool isOnRoof = covers.begin() == covers.end();  // whose parapet hides his knees
      // The search must have found an authored point exactly once. On a roof it must not have
      // found it at all, since the parapet stays when covers are off.
      EXPECT_EQ(std::ranges::count(arena.selfElementList[index].relationPointList, other), !isOnRoof) << other->name;

      const BornPoint& limits = *other->Find<BornPoint>();
      if (limits.nextCover) {
        ExpectInSight(*authored[index].bornPoint, *limits.nextCover, reach);
        ExpectCover(*limits.nextCover, *authored[index].bornPoint);
        ExpectFreeWay(*other, *limits.nextCover);
      }
      // The allowed turn to both sides must not cross 0 or 360. With limits of 30 and 40 the yaw
      // has to lie between 30 and 320.
      const float yaw = Repeat(other->Angles().y, 360);
      EXPECT_TRUE(yaw > limits.eulerAnglesLeft && yaw + limits.eulerAnglesRight < 360) << other->name;
    }
  }
}

// From here the player sees his mates before him, while they fight.
void ExpectMatesInView(const SceneObject& own) {
  const BornPoint& look = *own.Find<BornPoint>();
  EXPECT_GE(look.matesPoints.size(), 3u);
  // The mate's place is turned into the frame of the first look, first by the inverse rotation and
  // then by the pitch. Turning keeps lengths, so the same vector also gives the distance.
  for (const Ref<SceneObject>& mate : look.matesPoints) {
    SCOPED_TRACE(own.name + " to " + mate->name);
    const Vec3 way =
        Quat::AngleAxis(-look.viewPitch, Vec3::Right) * (Inverse(own.Rotation()) * (mate->Position() - own.Position()));
    EXPECT_LE(Angle(way, Vec3::Forward), 36);
    EXPECT_LE(Length(way), 28);
    EXPECT_FALSE(Physics().Between(own.Position() + Vec3::Up * kEye, mate->Position() + Vec3::Up * kChest, kWalls));
  }
}

void ExpectFair(const PvpMultiCtrl& arena, float reach) {
  const auto& allied = arena.alliedBornPointList;
  const auto& enemy = arena.enemyBornPointList;
  int views = 0;
  // Goes through the arena twice, so that each side is once the one that looks.
  for (const auto& [side, others] : {std::tie(allied, enemy), std::tie(enemy, allied)}) {
    EXPECT_TRUE(side.size() >= 5 && side.size() <= 8);
    for (const Ref<SceneObject>& point : side) {
      const BornPoint* const look = point->Find<BornPoint>();
      if (look->nextCover) ExpectFreeWay(*point, *look->nextCover);
      // Only places with mates listed are views of the player; for the rest the free way to the
      // next cover is enough.
      if (look->matesPoints.empty()) continue;
      ++views;
      ExpectMatesInView(*point);
      for (const Ref<SceneObject>& other : others) {
        const Ref<SceneObject> next = other->Find<BornPoint>()->nextCover;
        // An opponent must be fair to shoot at where he begins and also where he runs to, if he
        // runs at all.
        for (const Ref<SceneObject>& place : {other, next}) {
          if (!place) continue;
          ExpectInSight(*point, *place, reach);
          ExpectFreeLine(*point, *place, look->matesPoints);
          ExpectCover(*place, *point);
        }
      }
    }
  }
  EXPECT_GE(views, 2);
}

TEST(Arenas, EveryOpponentStandsInSightAndWithinReachOfTheWeakestScope) {
  std::set<std::string> seen;
  MatchStage stage;
  for (const PvpEntity& row : ConfigManager::Instance().lstPvpEntity) {
    // Several rows may share a prefab, and loading it once is enough.
    if (!seen.insert(row.prefab).second) continue;
    SCOPED_TRACE(row.prefab);
    // The order matters: a name ending in Solo_01 also ends in 01 and would otherwise get 57 in
    // place of 51.
    const float reach = row.prefab.ends_with("Solo_01") ? 51 : row.prefab.ends_with("01") ? 57 : 86;
    PvpMatchCtrl& match = stage.LoadMatch(row.id);
    ExpectDry(match.Object(), DrawnTown(match.Object()));
    if (match.mode == PvpMode::Solo) {
      ExpectFair(*PvpSoloCtrl::Instance, reach);
    } else {
      ExpectFair(*PvpMultiCtrl::Instance, reach);
    }
  }
  // Guards against a table that has lost an arena, which the loop alone wouldn't notice.
  EXPECT_EQ(seen.size(), 6u);
}

}  // namespace
