/*
 * Checks the life around a mission: traffic and riders on splines, strolling figures, and how
 * bystanders take a shot. Levels are loaded in real scenes, and the tests then look up components
 * in the object tree and compare positions before and after time passes. HasTrafficAt serves the
 * tests of closed lanes. Several tests depend on order, since quality, barriers and starting
 * positions must be in place before the load, notification or shot that acts on them.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "game/combat/BulletFlight.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/mission/scenery/Carried.h"
#include "game/mission/scenery/CityLife.h"
#include "game/mission/scenery/Figure.h"
#include "game/mission/scenery/Fright.h"
#include "game/mission/scenery/KeepClear.h"
#include "game/mission/scenery/Procession.h"
#include "game/npc/PasserBy.h"
#include "game/npc/SplineAnimator.h"
#include "game/npc/actions/Anim.h"
#include "tests/support/GameTest.h"

namespace {

// Whether traffic passes this place of the first district's roads.
bool HasTrafficAt(Vec3 place) {
  // This asks whether a procession's path comes within 1 unit of the place, not whether anybody is
  // there at the moment. Each Procession must share its object with a Spline, as the result of
  // Find is dereferenced unchecked.
  return std::ranges::any_of(Objects().FindAll<Procession>(), [&](const Procession* procession) {
    const Spline& path = *procession->Object().Find<Spline>();
    return Distance(path.PositionAt(path.NearestParameter(place)), place) < 1;
  });
}

constexpr Vec3 kLanePastTheCarousel{1.85f, 0, -40};
constexpr Vec3 kLanePastTheHotel{-1.85f, 0, 40};

}  // namespace

TEST(SplineAnimator, RestsAtTheEndOrStartsOver) {
  // The path is 10 long and the speed 2. After 3 seconds both riders are at 6; after 7 they would
  // be at 14, where Clamp holds at 10 and Repeat starts over and reaches 14 - 10 = 4.
  for (const auto& [wrap, reached] : {std::pair{SplineWrap::Clamp, 10.0f}, {SplineWrap::Repeat, 4.0f}}) {
    GameTest game;
    game.Load("CJ_01_Sunny");
    SceneObject& holder = Objects().FindObject("District")->AddChild("Path");
    Spline& path = holder.Add<Spline>();
    path.points = {{0, 0, 0}, {0, 0, 10}};
    SplineAnimator& animator = holder.AddChild("Rider").Add<SplineAnimator>();
    animator.spline = &path;
    animator.wrapMode = wrap;
    animator.realSpeed = 2;

    game.Advance(3);
    EXPECT_NEAR(animator.Object().Position().z, 6, 0.1f);
    game.Advance(4);
    EXPECT_NEAR(animator.Object().Position().z, reached, 0.2f);
  }
}

TEST(CityLife, TheCarouselCarriesARiderRoundFaceFirst) {
  GameTest game;
  game.Load("CJ_01_Night");
  SceneObject& rider = Objects().FindObject("District")->AddChild("Rider");
  rider.Add<Carried>().by = "saddle_2";
  // The first second lets the rider be taken to the saddle, so that this jump is not measured as
  // riding.
  game.Advance(1);
  const Vec3 from = rider.Position();
  game.Advance(0.5f);
  // The product is positive only if he moves the way he faces. More than 0.5 in half a second
  // means over 1 unit per second forwards.
  EXPECT_GT(Dot(rider.Position() - from, rider.Forward()), 0.5f);
}

TEST(CityLife, StopsNoBullet) {
  for (const char* const scene : {"CJ_01_Sunny", "CJ_02_Dusk", "CJ_03_Night"}) {
    GameTest game;
    game.Load(scene);
    // The call at(0) throws if the scene has no CityLife, so a scene without one cannot pass
    // unnoticed.
    for (const Collider* collider : Objects().FindAll<CityLife>().at(0)->Object().FindAllBelow<Collider>()) {
      EXPECT_FALSE(collider->IsRunning()) << scene << " " << collider->Object().name;
    }
  }
}

TEST(CityLife, ALevelClosesTheLanesThatItUsesOrKeepsClear) {
  GameTest game;
  game.LoadMission("Main_01_10");
  EXPECT_FALSE(HasTrafficAt(kLanePastTheCarousel));

  game.LoadMission("Main_01_01");
  EXPECT_TRUE(HasTrafficAt(kLanePastTheCarousel));
  SceneObject& barrier = MissionCtrl::Current()->Object().AddChild("Barrier");
  barrier.SetPosition(kLanePastTheCarousel);
  barrier.Add<KeepClear>();
  // The barrier was added after the level had loaded, so the notification is raised again to have
  // the lanes examined with it in place. The other lane must stay open.
  EngineNotifications::RaiseMissionEntitiesLoaded();
  EXPECT_FALSE(HasTrafficAt(kLanePastTheCarousel));
  EXPECT_TRUE(HasTrafficAt(kLanePastTheHotel));
}

TEST(CityLife, FiguresKeepAwayFromTheTargetAndAreFewerAtLowQuality) {
  const auto figuresAt = [](PictureQualityType quality) {
    GameTest game;
    // The quality is set before the load, because the number of figures is settled by the time the
    // mission stands. Each call has its own GameTest, so the two counts do not mix.
    GameManager::Instance().SetPictureQuality(quality);
    game.LoadMission("Main_01_01");
    const std::vector<Figure*> figures = Objects().FindAll<Figure>();
    for (const Figure* figure : figures) {
      EXPECT_GT(Distance(figure->Object().Position(), Objects().FindObject("Pike")->Position()), 12);
    }
    return figures.size();
  };
  const size_t atLow = figuresAt(PictureQualityType::Low);
  EXPECT_GT(atLow, 20u);
  EXPECT_GT(figuresAt(PictureQualityType::Mid), atLow);
}

TEST(CityLife, ABulletThrowsDownWhomItPassesAndSendsOthersRunning) {
  GameTest game;
  game.PlayMission("Main_01_01");
  struct Person {
    Figure* figure;
    Vec3 start;
    float distance;  // from the bullet
  };
  std::vector<Person> people;
  std::vector<Figure*> figures = CityLife::Instance->Object().FindAllBelow<Figure>();
  const auto strolls = [](const Figure* figure) { return figure->Object().Parent()->Find<Procession>() != nullptr; };
  // Partition moves those who walk in a procession to the front, so the figure aimed at below is a
  // stroller. The test needs at least one.
  std::ranges::partition(figures, strolls);
  const Vec3 chest = figures.front()->Object().Position() + Vec3::Up;
  const BulletFlight bullet{chest + Vec3::Up * 40, chest};
  for (Figure* figure : figures) {
    const Vec3 feet = figure->Object().Position();
    // Start and distance are noted before the shot, because the figures run afterwards and could
    // no longer be compared with the limit of 30.
    people.push_back({figure, feet, bullet.DistanceTo(feet)});
  }

  MissionCtrl::Current()->CreateNearMiss(bullet);
  game.Advance(1);
  EXPECT_EQ(people.front().figure->Object().Find<Animator>()->ClipName(), "617");
  for (const auto& [figure, start, distance] : people) {
    // The check works both ways: whoever is within 30 must have taken fright, and whoever is
    // farther away must not.
    EXPECT_EQ(figure->Object().Find<Fright>() != nullptr, distance <= 30) << distance;
  }
  game.Advance(8);
  EXPECT_GT(Distance(people.front().figure->Object().Position(), people.front().start), 3);

  game.Advance(130);
  EXPECT_TRUE(Objects().FindAll<Fright>().empty()) << "all have gone back to what they did";
}

TEST(Bystanders, TakeFrightEachInHisOwnWayAndTime) {
  GameTest game;
  game.LoadMission("Main_01_08");
  std::set<std::string> reactions;
  std::set<float> delays;
  for (const Anim* anim : Objects().FindAll<Anim>()) {
    const Anim::AnimAction& entry = anim->animActions.front();
    // Entries without alternatives are skipped, since only those with a choice can differ from one
    // person to the next. The sets drop duplicates, so their sizes count distinct reactions and
    // delays.
    if (entry.oneOf.empty()) continue;
    reactions.insert(ToText(entry.animElement));
    delays.insert(entry.delay);
  }
  EXPECT_GE(reactions.size(), 4u);
  EXPECT_GE(delays.size(), 8u);
}

TEST(Bystanders, SomeRunFromAShotAndOthersStay) {
  GameTest game;
  game.LoadMission("Main_01_02");
  game.Advance(1);
  std::vector<std::pair<const SceneObject*, Vec3>> starts;
  for (const PasserBy* mark : Objects().FindAll<PasserBy>()) {
    starts.emplace_back(&mark->Object(), mark->Object().Position());
  }
  MissionCtrl::Current()->CreatePanic({}, 200, PanicLevel::Level_2);
  game.Advance(6);
  const auto ran = std::ranges::count_if(
      starts, [](const auto& start) { return Distance(start.first->Position(), start.second) > 3; });
  EXPECT_GE(ran, 2);
  // At least two must run and two must stay, so the level needs four or more passers-by. The
  // signed size keeps the subtraction from wrapping round when there are fewer than two.
  EXPECT_LE(ran, std::ssize(starts) - 2);
}
