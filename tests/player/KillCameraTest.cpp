/*
 * Plays kill films in a simulated world and checks what the viewer gets: when the mission passes,
 * what the lens shows, how the body falls and when time runs normally again. Tests on a KillStage
 * set walls, heading and settings first, then call Kill and step the clock until a condition
 * holds. In a film with a bullet, the mission turning to Pass is the sign that it has arrived, and
 * a time scale of 1 is the sign that the slow motion is over. The clock, the physics world and the
 * game managers are reached through global accessors, so settings made there act on the film
 * without being handed to it.
 */
#include <gmock/gmock.h>

#include <string_view>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/KillShow.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/RestingHead.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/cameras/XRayEnding.h"
#include "tests/player/KillStage.h"
#include "tests/support/LevelStage.h"

namespace {

TEST(KillCamera, TheVictimStandsUntilTheBulletArrivesAndThenFallsToTheGround) {
  struct Case {
    // The X-ray is expected only if blood is on both at the start and at the shot, and the bone
    // lies in the head or trunk. The leg fails on the bone, the last two cases on one of the two
    // settings.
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
    // These frames let the stage run under the first setting, so that the change before the shot
    // is a real change and not just a second assignment.
    stage.Frames(2);
    GameManager::Instance().SetBloodEffect(kill.bloodAtShot);
    stage.Kill(kill.bone);
    // At a time scale of 0.01 the bullet is still under way here. With the limit of 0.7 below, the
    // strike has to come between 2 and 2.7 after the shot.
    stage.Advance(2);
    EXPECT_FALSE(stage.IsPassed());
    EXPECT_FLOAT_EQ(Time().Scale(), 0.01f);

    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }, 0.7));
    // At the moment of passing the head is still above 1.4 m, so the fall has not begun before the
    // bullet is at the bone.
    EXPECT_GT(stage.HeadHeight(), 1.4f);
    EXPECT_LT(Distance(stage.film->Bullet()->Position(), stage.victim.BoneNode(kill.bone)->Position()), 0.3f);
    EXPECT_EQ(stage.ShowsBones(), kill.xRay);
    EXPECT_EQ(KillMgr::IsSlowMotion(), kill.xRay);

    ASSERT_TRUE(stage.AdvanceUntil([] { return Time().Scale() == 1; }, 3));
    stage.Advance(4);
    EXPECT_FALSE(stage.ShowsBones());
    // The lower bound catches a body that sinks through the floor, the upper one a body that stays
    // on its feet or knees.
    EXPECT_THAT(stage.HeadHeight(), testing::AllOf(testing::Gt(0), testing::Lt(0.5f)));
  }
}

TEST(KillCamera, TheLastMetreShowsHeadAndWoundTheXRayTheWoundAndTheEndHisFace) {
  for (const std::string_view shot : kFilms) {
    for (const HumanBone bone : {HumanBone::Head, HumanBone::Spine, HumanBone::Hips, HumanBone::LeftLowerLeg}) {
      SCOPED_TRACE(Format("{0}, {1}", shot, bone));
      KillStage stage(shot);
      stage.Kill(bone);
      // A reference to the bone's node, not a copy of its position: each call of Position() below
      // gives the place the wound has by then, also while he falls.
      const SceneObject& wound = *stage.victim.BoneNode(bone);
      ASSERT_TRUE(stage.AdvanceUntil([&] { return Distance(stage.film->Bullet()->Position(), wound.Position()) < 1; }));
      // OffMiddle divides the sideways offset by the aspect, so the narrowest screen is the
      // strictest. A point half its depth to the side counts 0.375 before the field of view at
      // 4:3, but 0.28 at 16:9.
      constexpr float kNarrowest = 4.0f / 3;
      // Where he lies, the picture is composed for the screen that there is.
      for (int frame = 0; frame < 120 && stage.HeadHeight() > 0.5f; ++frame) {
        // Prolongs the line from neck to head by 0.27 beyond the head bone, because keeping the
        // joint in the picture would still allow the top of the head to be cut off.
        const Vec3 crown = stage.At("head") + Normalize(stage.At("head") - stage.At("neck")) * 0.27f;
        const auto* const xRay = stage.film->Object().Find<XRayEnding>();
        // A film without an XRayEnding counts as not opened, so the crown has to stay in view
        // throughout. Once the X-ray has opened, only the wound must.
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
      // For unit vectors a dot product of 0.4 is an angle of about 66 degrees, the most by which
      // head and chest may be bent against each other.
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

TEST(KillCamera, ItEndsWhereOneSeesTheFaceWhicheverWayHeLooksAndWhoeverStandsBeside) {
  for (const std::string_view shot : kFilms) {
    for (const float turned : {0.0f, 90.0f, 180.0f, 270.0f}) {
      for (const float wallAt : {0.0f, -0.9f, 0.9f}) {
        SCOPED_TRACE(Format("{0}, turned by {1}, wall at {2}", shot, turned, wallAt));
        KillStage stage(shot);
        stage.victim.Object().Turn(Quat::AngleAxis(turned, Vec3::Up));
        // The wall stands beside him along z. Turned by 90 or 270 degrees he would have it right
        // before his face or at his back, so those headings run without one.
        const bool isFreeThere = turned == 0 || turned == 180;
        if (wallAt != 0 && isFreeThere) stage.Wall({wallAt, 2, 0.8f}, {0.1f, 4, 3});
        stage.Kill(HumanBone::Head);
        ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
        // Height is left out, so only the compass direction counts: a result above 0 puts the lens
        // less than 90 degrees off the way he faces.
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
        // Adds up how far the trunk faces the lens, from 1 for full front to -1 for his back. The
        // mean over the fall is judged, so a brief turn away is allowed.
        front += Dot(trunk.Forward(), Normalize(stage.film->Object().Position() - trunk.Position()));
        ++frames;
        return stage.HeadHeight() < 0.4f;
      });
      // Has to precede the division: a fall that was seen means the condition ran at least once,
      // so frames is not 0.
      ASSERT_TRUE(hasFallen);
      EXPECT_GT(front / static_cast<float>(frames), -0.3f);
      // The sniper is on the side of positive z, so the bullet flies towards negative z and the
      // head has to land that way.
      EXPECT_LT(stage.At("head").z, -0.5f);
    }
  }
}

TEST(KillCamera, TheVictimSinksIntoNoWallAndIsSeenBehindAParapet) {
  for (const bool isCornered : {false, true}) {
    SCOPED_TRACE(isCornered ? "no room to fall" : "room to one side");
    KillStage stage;
    // Three sides of a small room: a wall whose face is at z -0.8 behind him, a parapet 1.1 m high
    // before him, and a wall with its face at x -0.9. The cornered case closes the last side as
    // well.
    stage.Wall({0, 2, -0.9f}, {8, 4, 0.2f});
    stage.Wall({0, 0.55f, 0.7f}, {8, 1.1f, 0.2f});
    stage.Wall({-1, 2, 0}, {0.2f, 4, 1.6f});
    if (isCornered) stage.Wall({1, 2, 0}, {0.2f, 4, 1.6f});
    stage.Kill(HumanBone::Head);
    stage.Advance(7);
    for (const char* part : {"head", "hips"}) {
      constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});
      // The ray starts where he stood. A wall between that point and a part of his body would mean
      // that the part has gone into the wall or through it.
      EXPECT_FALSE(Physics().Between({0, 1, 0}, stage.At(part), kWalls)) << part;
      EXPECT_FALSE(Physics().Between(stage.film->Object().Position(), stage.At(part) + Vec3::Up * 0.1f, kWalls))
          << part;
    }
  }
}

TEST(KillCamera, APassWithoutAFlightKeepsTheSnipersView) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Mark"/>)", LevelStage::Person("Mark", "0 0 0"));
  stage.Advance(2);
  // The state is set by hand, with no shot before it. The mission has to go straight on to Pass
  // and leave the player's camera switched on.
  stage.mission->SetCurMissionState(MissionState::KillCam);
  EXPECT_EQ(stage.State(), MissionState::Pass);
  EXPECT_TRUE(PlayerController::Instance->playerCamera->IsEnabled());
}

TEST(KillCamera, NoVictimFallsIntoTheCameraEvenInANarrowPassage) {
  for (const HumanBone bone : {HumanBone::Head, HumanBone::Spine, HumanBone::Hips, NpcCollider::kEgg}) {
    for (const auto& [shot, halfWidth] : {std::pair{"Chase", 0.3f}, {"Chase", 20.0f}, {"Wayside", 20.0f}}) {
      SCOPED_TRACE(Format("{0}, bone {1}, walls at {2} m", shot, static_cast<int>(bone), halfWidth));
      KillStage stage(shot);
      // The extra 0.1 is half the wall's thickness, so halfWidth is the free space on each side:
      // 0.3 leaves a passage of 60 cm, and 20 is as good as open ground.
      for (const float side : {-1.0f, 1.0f}) stage.Wall({side * (halfWidth + 0.1f), 2, 0}, {0.2f, 4, 10});
      stage.Kill(bone);
      const auto isInBody = [&] {
        return Physics().SphereTouchesAny(stage.film->Object().Position(), 0.15f, LayerMask::Of({Layer_Display}));
      };
      // Waits for something that must not happen: success is running the full time without the
      // lens, taken as a ball of 15 cm radius, touching the body.
      EXPECT_FALSE(stage.AdvanceUntil(isInBody, 9));
    }
  }
}

TEST(KillCamera, WithoutABulletTheFilmBeginsBesideWhoIsStruckDown) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Mark"/>)", LevelStage::Person("Mark", "0 0 0"));
  stage.Advance(1);
  // A bomb leaves no bullet to follow, so the film expected here is the mission's cameraDeath and
  // not its cameraKill.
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
    // The mission still passes if the victim is destroyed or switched off, but not if the film
    // itself is gone.
    EXPECT_EQ(stage.IsPassed(), static_cast<bool>(stage.film));
  }
}

TEST(KillCamera, WaitsWhileTheGameIsHeld) {
  KillStage stage;
  stage.Kill(HumanBone::Head);
  // The wait of 8 is far longer than this flight takes when nothing holds it, so a pass here would
  // show that the film ignores the hold. Release names the same holder as Hold.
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
  // Added only after the state has changed, so a show raised during that change would not be
  // counted. The one that is counted has to come in the frames that follow.
  EngineNotifications::KillShow.Add(stage.mission.Get(), [&](bool) { ++shows; });
  stage.Frames(2);
  EXPECT_EQ(shows, 1);
  EXPECT_FALSE(stage.IsPassed());
}

}  // namespace
