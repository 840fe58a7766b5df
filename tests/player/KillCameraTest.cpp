#include <gmock/gmock.h>

#include <array>
#include <span>
#include <string_view>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/combat/HitInfo.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/RestingHead.h"
#include "game/npc/Tableau.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropCollider.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/Consequence.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/weapons/WeaponController.h"
#include "tests/support/LevelStage.h"
#include "tests/support/PeopleStage.h"

namespace {

// The first six ride with the bullet all the way.
constexpr std::string_view kFilms[] = {"Chase",    "Flank",   "Spiral", "Lead",    "Above",   "Dash",
                                       "Shoulder", "Orbit",   "Await",  "Unaware", "Wayside", "Behind",
                                       "Stride",   "Witness", "Ground", "Spotter"};
constexpr std::span kRides = std::span(kFilms).first(6);

// A target at the origin who faces the sniper, and a mission that lets him fall when it is passed.
class KillStage : public PeopleStage {
 public:
  explicit KillStage(std::string_view shot = "Chase")
      : victim(Place()),
        film(CloneTemplate(Format("Prefabs/CameraKill/{0}", shot), &mission->Object())->Find<CameraKill>()) {
    mission->targets = {&victim};
    EngineNotifications::MissionStateChanged.Add(mission.Get(), [](MissionState, MissionState state) {
      if (state == MissionState::Pass) EngineNotifications::RaiseKill(true);
    });
  }

  NpcController& victim;
  Ref<CameraKill> film;

  void Kill(HumanBone bone, float range = 100) {
    Advance(0.2);
    Shoot(victim, bone, 1000);
    const Vec3 eye = victim.BoneNode(bone)->Position() + Vec3::Forward * range;
    film->Show(victim.npcModelCtrl->curHitInfo, eye, eye + Vec3{-0.09f, -0.14f, -0.9f});
  }
  void Wall(Vec3 center, Vec3 size) {
    SceneObject& wall = mission->Object().AddChild("Wall");
    wall.layer = Layer_Scene;
    wall.SetPosition(center);
    wall.Add<BoxCollider>().size = size;
  }
  bool IsPassed() const { return mission->CurMissionState() == MissionState::Pass; }
  float HeadHeight() const { return victim.BoneNode(HumanBone::Head)->Position().y; }
  // How far from the picture's middle that point is; 1 is its edge.
  float OffMiddle(Vec3 point, float aspect) const {
    const Vec3 seen = film->Object().ToLocal(point);
    if (seen.z <= 0) return kInfinity;
    return std::max(std::abs(seen.x) / aspect, std::abs(seen.y)) / seen.z / std::tan(Radians(film->FieldOfView() / 2));
  }
  Vec3 At(std::string_view bone) const { return victim.animator->Bone(bone)->Position(); }
  bool ShowsBones() const {
    return victim.humanSkeleton && victim.humanSkeleton->Object().Child("bones")->Find<Renderer>()->IsEnabled();
  }
};

TEST(KillCamera, TheVictimStandsUntilTheBulletArrivesAndThenFallsToTheGround) {
  struct Case {
    HumanBone bone;
    bool bloodAtStart;
    bool bloodAtShot;
    bool xRay;
  };
  for (const Case& kill : {Case{HumanBone::Head, true, true, true}, Case{HumanBone::Spine, true, true, true},
                           Case{HumanBone::LeftLowerLeg, true, true, false}, Case{HumanBone::Head, true, false, false},
                           Case{HumanBone::Head, false, true, false}}) {
    SCOPED_TRACE(Format("{0}, blood {1} then {2}", kill.bone, kill.bloodAtStart, kill.bloodAtShot));
    KillStage stage;
    GameManager::Instance().SetBloodEffect(kill.bloodAtStart);
    stage.Frames(2);
    GameManager::Instance().SetBloodEffect(kill.bloodAtShot);
    stage.Kill(kill.bone);
    stage.Advance(2);
    EXPECT_FALSE(stage.IsPassed());
    EXPECT_FLOAT_EQ(Time().Scale(), 0.01f);

    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }, 0.7));
    EXPECT_GT(stage.HeadHeight(), 1.4f);
    EXPECT_LT(Distance(stage.film->Bullet()->Position(), stage.victim.BoneNode(kill.bone)->Position()), 0.3f);
    EXPECT_EQ(stage.ShowsBones(), kill.xRay);
    EXPECT_EQ(KillMgr::IsSlowMotion(), kill.xRay);

    ASSERT_TRUE(stage.AdvanceUntil([] { return Time().Scale() == 1; }, 3));
    stage.Advance(4);
    EXPECT_FALSE(stage.ShowsBones());
    EXPECT_THAT(stage.HeadHeight(), testing::AllOf(testing::Gt(0), testing::Lt(0.5f)));
  }
}

TEST(KillCamera, TheLastMetreShowsHeadAndWoundTheXRayTheWoundAndTheEndHisFace) {
  for (const std::string_view shot : kFilms) {
    for (const HumanBone bone : {HumanBone::Head, HumanBone::Spine, HumanBone::Hips, HumanBone::LeftLowerLeg}) {
      SCOPED_TRACE(Format("{0}, {1}", shot, bone));
      KillStage stage(shot);
      stage.Kill(bone);
      const SceneObject& wound = *stage.victim.BoneNode(bone);
      ASSERT_TRUE(stage.AdvanceUntil([&] { return Distance(stage.film->Bullet()->Position(), wound.Position()) < 1; }));
      constexpr float kNarrowest = 4.0f / 3;
      // Where he lies, the picture is composed for the screen that there is.
      for (int frame = 0; frame < 120 && stage.HeadHeight() > 0.5f; ++frame) {
        const Vec3 crown = stage.At("head") + Normalize(stage.At("head") - stage.At("neck")) * 0.27f;
        const auto* const xRay = stage.film->Object().Find<XRayEnding>();
        const bool isOpened = xRay && xRay->CurStep() != XRayEnding::Step::Waiting;
        ASSERT_LT(stage.OffMiddle(wound.Position(), kNarrowest), 0.9f) << frame;
        if (!isOpened) {
          ASSERT_LT(stage.OffMiddle(crown, kNarrowest), 0.95f) << frame;
        }
        stage.Frames();
      }

      ASSERT_TRUE(stage.AdvanceUntil([] { return Time().Scale() == 1; }));
      stage.Advance(3);
      const SceneObject& lens = stage.film->Object();
      EXPECT_THAT(lens.Position().y, testing::AllOf(testing::Gt(0.3f), testing::Lt(4)));
      EXPECT_TRUE(Vantage::IsFaceTurnedTo(lens.Position(), stage.victim));
      EXPECT_GT(
          Dot(PointsTo(stage.victim, HumanBone::Head, Vec3::Up), PointsTo(stage.victim, HumanBone::Chest, Vec3::Up)),
          0.4f)
          << "nobody has a broken neck";
      for (const char* part : {"head", "hips"}) {
        EXPECT_LT(stage.OffMiddle(stage.At(part), stage.film->camera->Aspect()), 0.85f) << part;
      }
    }
  }
}

TEST(KillCamera, ATapHurriesTheBulletAndTheNextLeadsOnButBothLeaveTheMomentInWhichItStrikes) {
  const auto secondsOf = [](std::string_view shot, bool taps) {
    constexpr int kThumb = 1;
    KillStage stage(shot);
    stage.Kill(HumanBone::Head);
    stage.Advance(0.6);
    const auto* const xRay = stage.film->Object().Find<XRayEnding>();
    if (taps) Input().FingerDown(kThumb, {});
    const double start = Time().RealTime();
    EXPECT_TRUE(stage.AdvanceUntil([&] { return xRay->CurStep() != XRayEnding::Step::Waiting; }));
    const double opened = Time().RealTime();
    EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
    if (taps) Input().FingerUp(kThumb, {});
    const double struck = Time().RealTime();
    stage.Advance(0.5);
    if (taps) Input().FingerDown(kThumb, {});
    EXPECT_TRUE(stage.AdvanceUntil([&] { return xRay->CurStep() >= XRayEnding::Step::Closing; }));
    if (taps) Input().FingerUp(kThumb, {});
    return std::array{opened - start, struck - opened, Time().RealTime() - struck};
  };
  for (const std::string_view shot : {"Chase", "Unaware", "Wayside"}) {
    SCOPED_TRACE(shot);
    const auto [flight, strike, wound] = secondsOf(shot, false);
    const auto [hurried, seen, shortened] = secondsOf(shot, true);
    EXPECT_LT(hurried, flight / 3);
    EXPECT_NEAR(seen, strike, 0.1);
    EXPECT_LT(shortened, wound - 0.1);
  }
}

TEST(KillCamera, ItEndsWhereOneSeesTheFaceWhicheverWayHeLooksAndWhoeverStandsBeside) {
  for (const std::string_view shot : kFilms) {
    for (const float turned : {0.0f, 90.0f, 180.0f, 270.0f}) {
      for (const float wallAt : {0.0f, -0.9f, 0.9f}) {
        SCOPED_TRACE(Format("{0}, turned by {1}, wall at {2}", shot, turned, wallAt));
        KillStage stage(shot);
        stage.victim.Object().Turn(Quat::AngleAxis(turned, Vec3::Up));
        const bool isFreeThere = turned == 0 || turned == 180;
        if (wallAt != 0 && isFreeThere) stage.Wall({wallAt, 2, 0.8f}, {0.1f, 4, 3});
        stage.Kill(HumanBone::Head);
        ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
        const Vec3 toCamera = Normalize(Flat(stage.film->Object().Position() - stage.At("head")));
        EXPECT_GT(Dot(stage.victim.Object().Forward(), toCamera), 0);
        EXPECT_FALSE(
            Physics().Between(stage.film->Object().Position(), stage.At("head"), LayerMask::Of({Layer_Scene})));
      }
    }
  }
}

TEST(KillCamera, HeFallsTheWayTheBulletFliesAndDoesntTurnHisBackToTheCamera) {
  for (const std::string_view shot : {"Chase", "Await", "Witness"}) {
    for (const float turned : {0.0f, 90.0f, 180.0f, 270.0f}) {
      SCOPED_TRACE(Format("{0}, turned by {1}", shot, turned));
      KillStage stage(shot);
      stage.film->xRay = false;
      stage.victim.Object().Turn(Quat::AngleAxis(turned, Vec3::Up));
      stage.Kill(HumanBone::Head);
      ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
      float front = 0;
      int frames = 0;
      const bool hasFallen = stage.AdvanceUntil([&] {
        const SceneObject& trunk = *stage.victim.BoneNode(HumanBone::Spine);
        front += Dot(trunk.Forward(), Normalize(stage.film->Object().Position() - trunk.Position()));
        ++frames;
        return stage.HeadHeight() < 0.4f;
      });
      ASSERT_TRUE(hasFallen);
      EXPECT_GT(front / static_cast<float>(frames), -0.3f);
      EXPECT_LT(stage.At("head").z, -0.5f);
    }
  }
}

TEST(KillCamera, WhoLooksItsWaySeesTheBulletCome) {
  for (const bool looks : {true, false}) {
    KillStage stage;
    if (!looks) stage.victim.Object().Turn(Quat::AngleAxis(180, Vec3::Up));
    stage.Kill(HumanBone::Head);
    float mouth = 0;
    ASSERT_TRUE(stage.AdvanceUntil([&] {
      if (stage.IsPassed()) return true;
      mouth = stage.victim.npcModelCtrl->smr_Default->features[0].x;
      return false;
    }));
    EXPECT_EQ(mouth > 0.4f, looks);
  }
}

TEST(KillCamera, TheVictimSinksIntoNoWallAndIsSeenBehindAParapet) {
  for (const bool isCornered : {false, true}) {
    SCOPED_TRACE(isCornered ? "no room to fall" : "room to one side");
    KillStage stage;
    stage.Wall({0, 2, -0.9f}, {8, 4, 0.2f});
    stage.Wall({0, 0.55f, 0.7f}, {8, 1.1f, 0.2f});
    stage.Wall({-1, 2, 0}, {0.2f, 4, 1.6f});
    if (isCornered) stage.Wall({1, 2, 0}, {0.2f, 4, 1.6f});
    stage.Kill(HumanBone::Head);
    stage.Advance(7);
    for (const char* part : {"head", "hips"}) {
      constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});
      EXPECT_FALSE(Physics().Between({0, 1, 0}, stage.At(part), kWalls)) << part;
      EXPECT_FALSE(Physics().Between(stage.film->Object().Position(), stage.At(part) + Vec3::Up * 0.1f, kWalls))
          << part;
    }
  }
}

TEST(KillCamera, ABulletThroughAnArmGoesOnIntoTheChest) {
  for (const float turned : {0.0f, 90.0f}) {
    KillStage stage;
    stage.victim.Object().Turn(Quat::AngleAxis(turned, Vec3::Up));
    stage.Kill(turned == 0 ? HumanBone::LeftLowerLeg : HumanBone::LeftLowerArm);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
    EXPECT_EQ(stage.ShowsBones(), turned != 0);
  }
}

TEST(KillCamera, WhomABulletReachesThroughASlitIsAwaitedWhereOneSeesHim) {
  for (const std::string_view shot : kFilms) {
    SCOPED_TRACE(shot);
    KillStage stage(shot);
    // Boards before him and on both sides, with a gap for the bullet.
    for (const float side : {-1.0f, 1.0f}) {
      stage.Wall({side * 1.05f, 1.5f, 0.6f}, {2, 3, 0.1f});
      stage.Wall({side * 2, 1.5f, -0.5f}, {0.1f, 3, 2.2f});
    }
    stage.Kill(HumanBone::Spine);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
    EXPECT_FALSE(Physics().Between(stage.film->Object().Position(), stage.At("head"), LayerMask::Of({Layer_Scene})));
  }
}

TEST(KillCamera, AFilmSuitsTheRangeAndWhomTheBulletStrikesAndDiffersFromTheLast) {
  KillStage stage;
  stage.Advance(0.2);
  std::vector<Ref<SceneObject>> films;
  for (const std::string_view name : kFilms) {
    films.emplace_back(CloneTemplate(Format("Prefabs/CameraKill/{0}", name), &stage.mission->Object()));
  }
  std::vector<std::string> recent;
  for (const float turned : {0.0f, 180.0f}) {
    stage.victim.Object().SetRotation(Quat::AngleAxis(turned, Vec3::Up));
    for (const float metres : {14.0f, 44.0f, 130.0f}) {
      SCOPED_TRACE(Format("{0} m, turned by {1}, after {2}", metres, turned, Join(recent, "; ")));
      const KillFilm* const film = KillFilm::For(&stage.victim, -Vec3::Forward * metres, films, recent, 0);
      ASSERT_TRUE(film);
      EXPECT_THAT(metres, testing::AllOf(testing::Ge(film->nearest), testing::Lt(film->farthest)));
      EXPECT_TRUE(film->star == StarOfFilm::Anyone || (turned == 180 && film->star == StarOfFilm::Unaware));
      EXPECT_THAT(recent, testing::Not(testing::Contains(film->order)));
      recent.insert(recent.begin(), film->order);
    }
  }
}

TEST(KillCamera, APassWithoutAFlightKeepsTheSnipersView) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Mark"/>)", LevelStage::Person("Mark", "0 0 0"));
  stage.Advance(2);
  stage.mission->SetCurMissionState(MissionState::KillCam);
  EXPECT_EQ(stage.State(), MissionState::Pass);
  EXPECT_TRUE(PlayerController::Instance->playerCamera->IsEnabled());
}

TEST(KillCamera, BulletAndCameraPassThroughASlitAndStayOutOfWallsAndBody) {
  constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});
  for (const std::string_view shot : kRides) {
    for (const float range : {12.0f, 300.0f}) {
      SCOPED_TRACE(Format("{0} at {1} m", shot, range));
      KillStage stage(shot);
      stage.Advance(0.2);
      const Vec3 chest = stage.victim.BoneNode(HumanBone::Spine)->Position();
      // A slit of 16 cm half way, with a sill just below the line of sight; the victim stands in a corner.
      for (const float side : {-1.0f, 1.0f}) stage.Wall(chest + Vec3{side * 2.08f, 0, range / 2}, {4, 4, 0.3f});
      stage.Wall(chest + Vec3{0, -0.53f, range / 2}, {4, 1, 0.3f});
      stage.Wall({-0.7f, 2, 0}, {0.2f, 4, 8});
      stage.Wall({0, 2, -1.9f}, {8, 4, 0.2f});
      stage.Kill(HumanBone::Spine, range);

      Vec3 camera = stage.film->Object().Position();
      Vec3 bullet = stage.film->Bullet()->Position();
      for (int frame = 0; frame < 600; ++frame) {
        stage.Frames();
        const Vec3 cameraBefore = std::exchange(camera, stage.film->Object().Position());
        const Vec3 bulletBefore = std::exchange(bullet, stage.film->Bullet()->Position());
        ASSERT_FALSE(Physics().Between(cameraBefore, camera, kWalls)) << frame;
        ASSERT_FALSE(Physics().Between(bulletBefore, bullet, kWalls)) << frame;
        ASSERT_FALSE(Physics().SphereTouchesAny(camera, 0.15f, LayerMask::Of({Layer_Dead, Layer_Display}))) << frame;
      }
      EXPECT_GT(Distance(camera, chest), 1);
    }
  }
}

TEST(KillCamera, NoVictimFallsIntoTheCameraEvenInANarrowPassage) {
  for (const HumanBone bone : {HumanBone::Head, HumanBone::Spine, HumanBone::Hips, NpcCollider::kEgg}) {
    for (const auto& [shot, halfWidth] : {std::pair{"Chase", 0.3f}, {"Chase", 20.0f}, {"Wayside", 20.0f}}) {
      SCOPED_TRACE(Format("{0}, bone {1}, walls at {2} m", shot, static_cast<int>(bone), halfWidth));
      KillStage stage(shot);
      for (const float side : {-1.0f, 1.0f}) stage.Wall({side * (halfWidth + 0.1f), 2, 0}, {0.2f, 4, 10});
      stage.Kill(bone);
      const auto isInBody = [&] {
        return Physics().SphereTouchesAny(stage.film->Object().Position(), 0.15f, LayerMask::Of({Layer_Display}));
      };
      EXPECT_FALSE(stage.AdvanceUntil(isInBody, 9));
    }
  }
}

TEST(KillCamera, FilmsTheShotThatWinsALevelFromTheMuzzleOn) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Mark"/>)", LevelStage::Person("Mark", "0 0 0"));
  stage.Advance(2);
  PlayerController& player = *PlayerController::Instance;
  NpcController& mark = stage.Npc("Mark");
  mark.curHp = 1;
  player.playerCamera->Object().LookAt(mark.BoneNode(HumanBone::Spine)->Position());
  player.weaponCtrl->DoShoot();

  ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::KillCam; }, 1));
  const CameraKill& film = *stage.mission->cameraKill;
  EXPECT_TRUE(film.IsLive());
  EXPECT_LT(Distance(film.Bullet()->Position(), player.weaponCtrl->bulletBornPoint->Position()), 0.3f);
  ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::Pass; }));
  EXPECT_TRUE(stage.AdvanceUntil([&] { return mark.BoneNode(HumanBone::Head)->Position().y < 0.6f; }, 6));
  EXPECT_FALSE(player.weaponCtrl->IsFire()) << "nobody works the bolt over the corpse";
}

TEST(KillCamera, InTheMidstOfPlayItFilmsAShotThatMayWinByWhatComesOfIt) {
  for (const auto& [markAt, isFilmed] : {std::pair{"0 0 1.5", true}, {"0 0 30", false}}) {
    SCOPED_TRACE(markAt);
    LevelStage stage;
    stage.Play(R"(<PassElement Targets="**/Mark"/>)",
               LevelStage::Person("Mark", markAt) + R"(<object name="Drum" template="Props/PetrolDrum"/>)");
    stage.Advance(2);
    const PropBase& drum = *stage.mission->Object().FindBelow<PropBase>();
    const CameraKill& film = *stage.mission->cameraKill;
    PlayerController& player = *PlayerController::Instance;
    player.playerCamera->Object().LookAt(drum.Object().Position() + Vec3::Up * 0.4f);
    player.weaponCtrl->DoShoot();

    stage.Advance(0.5);
    EXPECT_EQ(film.IsLive(), isFilmed);
    EXPECT_EQ(drum.IsTrigger(), !isFilmed);
    EXPECT_NE(player.playerCamera->IsEnabled(), isFilmed);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return drum.IsTrigger(); }, 5));
    stage.Advance(3);
    EXPECT_EQ(stage.State(), isFilmed ? MissionState::Pass : MissionState::Sniping);
    EXPECT_FALSE(film.IsLive());
  }
}

TEST(KillCamera, FilmsWhoeverWearsABombAndTakesTheLastAlong) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Vest **/Mark"/>)",
             LevelStage::Person("Vest", "0 0 0",
                                R"(<Bomb><BombAction triggerEvents="death" ATKValue="999" ATKRadius="4"/></Bomb>)") +
                 LevelStage::Person("Mark", "2 0 0"));
  stage.Advance(2);
  PlayerController& player = *PlayerController::Instance;
  player.playerCamera->Object().LookAt(stage.Npc("Vest").BoneNode(HumanBone::Head)->Position());
  player.weaponCtrl->DoShoot();
  stage.Advance(0.5);
  EXPECT_TRUE(stage.mission->cameraKill->IsLive());
  EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::Pass; }, 8));
}

TEST(KillCamera, OfThingsThatHoldSomebodyBackFilmsTheLastAndGivesTheScopeBack) {
  LevelStage stage;
  stage.Play(R"(<PassElement type="arrival" Targets="**/Prisoner"/>)",
             LevelStage::Person("Prisoner", "8 0 0") +
                 R"(<object name="FirstLock" position="-1 0 0"><PropDecorate id="260"/></object>)"
                 R"(<object name="SecondLock" position="1 0 0"><PropDecorate id="260"/></object>)");
  stage.Advance(2);
  const CameraKill& film = *stage.mission->cameraKill;
  PlayerController& player = *PlayerController::Instance;
  for (const auto& [lock, isFilmed] : {std::pair{"FirstLock", false}, {"SecondLock", true}}) {
    SCOPED_TRACE(lock);
    const PropBase& prop = *stage.mission->Object().Descendant(lock)->Find<PropBase>();
    player.playerCamera->Object().LookAt(prop.Object().FindBelow<Collider>()->Placed().pose.position);
    player.weaponCtrl->DoShoot();
    stage.Advance(0.5);
    EXPECT_EQ(film.IsLive(), isFilmed);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return prop.IsTrigger() && !film.IsLive(); }, 6));
    EXPECT_EQ(stage.State(), MissionState::Sniping);
    stage.Advance(4);  // until he may shoot again
  }
}

TEST(KillCamera, WithoutABulletTheFilmBeginsBesideWhoIsStruckDown) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Mark"/>)", LevelStage::Person("Mark", "0 0 0"));
  stage.Advance(1);
  stage.Strike("Mark", HitType::NpcBomb);
  const CameraDeath& film = *stage.mission->cameraDeath;
  ASSERT_TRUE(stage.AdvanceUntil([&] { return film.IsLive(); }, 3));
  EXPECT_LT(Distance(film.Object().Position(), stage.Npc("Mark").Object().Position()), 4.5f);
}

TEST(KillCamera, TheSlowMotionEndsWhateverHappens) {
  const std::function<void(KillStage&)> mishaps[] = {
      [](KillStage& stage) { Destroy(stage.film->Object()); }, [](KillStage& stage) { Destroy(stage.victim.Object()); },
      [](KillStage& stage) { stage.victim.Object().SetActive(false); },  // no step of the X-ray reports its end
  };
  for (const auto& mishap : mishaps) {
    KillStage stage;
    stage.Kill(HumanBone::Head);
    stage.Advance(1);
    mishap(stage);
    EXPECT_TRUE(stage.AdvanceUntil([] { return Time().Scale() == 1; }, 20));
    EXPECT_EQ(stage.IsPassed(), static_cast<bool>(stage.film));
  }
}

TEST(KillCamera, WaitsWhileTheGameIsHeld) {
  KillStage stage;
  stage.Kill(HumanBone::Head);
  Time().Hold(*stage.mission);
  stage.Advance(8);
  EXPECT_FALSE(stage.IsPassed());
  Time().Release(*stage.mission);
  EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
}

TEST(KillCamera, WithoutAHitAMissionPassesAtOnceAndADuelShowsTheKillAFrameLater) {
  KillStage stage;
  stage.Frames(2);
  stage.mission->SetCurMissionState(MissionState::KillCam);
  EXPECT_TRUE(stage.IsPassed());
  EXPECT_EQ(Time().Scale(), 1);

  GameController::Instance().missionType = MissionType::Pvp;
  stage.mission->SetCurMissionState(MissionState::Sniping);
  stage.mission->SetCurMissionState(MissionState::KillCam);
  int shows = 0;
  EngineNotifications::KillShow.Add(stage.mission.Get(), [&](bool) { ++shows; });
  stage.Frames(2);
  EXPECT_EQ(shows, 1);
  EXPECT_FALSE(stage.IsPassed());
}

// Whoever lures his man to a window needs the scope, not a film of the lure.
TEST(KillCamera, ComesForAThingThatMayStrikeTheLastManDownAndForNoLure) {
  const struct {
    const char* mission;
    const char* thing;
    bool isFilmed;
  } shots[] = {{"Main_01_03", "Piano", true},
               {"Main_01_04", "Car", false},
               {"Main_01_09", "Hydrant", false},
               {"Main_02_10", "Pin", true},
               {"Main_03_06", "GeneralsTap", false}};
  for (const auto& [mission, thing, isFilmed] : shots) {
    SCOPED_TRACE(Format("{0}: {1}", mission, thing));
    GameTest game;
    game.PlayMission(mission);
    game.Frames(2);
    PropCollider* const collider = MissionCtrl::Current()->Object().Descendant(thing)->FindBelow<PropCollider>();
    HitInfo hit;
    hit.hitAble = collider;
    hit.point = collider->Object().Position();
    EXPECT_EQ(!Consequence::Of(hit).empty(), isFilmed);
  }
}

}  // namespace
