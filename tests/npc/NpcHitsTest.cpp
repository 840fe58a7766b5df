/*
 * Follows blows from the moment they land to the body at rest: how much health they take, who is
 * exempt, when the death is announced, how the body falls and where it bleeds. The tests shoot or
 * hit people directly, let time pass and then read health, bone heights, the events heard and the
 * pools found in the scene. Targets are special in that their fall and their death event wait for
 * the kill to be announced. The last tests cover groups of people and the choice of a death clip
 * by kind of blow and direction.
 */
#include <gmock/gmock.h>

#include <vector>

#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/World.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/KillShow.h"
#include "game/data/ConfigManager.h"
#include "game/effects/EffectController.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcGroup.h"
#include "game/npc/NpcWounds.h"
#include "tests/support/PeopleStage.h"
#include "tests/support/TestEngine.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr MissionEventType kDeath = MissionEventType::目标死亡;

float HeadHeight(const NpcController& npc) { return npc.GetGuidTransformHead()->Position().y; }

std::vector<Vec3> PoolsOfBlood() {
  std::vector<Vec3> places;
  // Inactive objects are skipped, so a pool that exists but is switched off is not counted.
  Objects().Walk(Inactive::Skip, [&](const SceneObject& object) {
    if (object.Find<EffectController>() && Contains(object.name, "blood_pool")) places.push_back(object.Position());
  });
  return places;
}

TEST(NpcHits, AShotBodyFallsWithThePushComesToRestAndBleeds) {
  PeopleStage stage;
  GameManager::Instance().SetBloodEffect(true);
  NpcController& npc = stage.Place();
  npc.npcEntityId = "304";
  stage.Frames(3);

  stage.Shoot(npc, HumanBone::LeftLowerLeg, 60);
  // A leg takes the plain damage, 100 - 60 = 40, and the next 60 to the head then kills.
  EXPECT_EQ(npc.curHp, 40);
  EXPECT_EQ(npc.CurHitPos, HitPos::LeftLeg);
  stage.Shoot(npc, HumanBone::Head, 60);
  stage.Shoot(npc, HumanBone::Spine, 60);  // too late to count
  // The later shot to the spine must neither undo the headshot nor count as another kill.
  EXPECT_EQ(stage.mission->HeadKillNum, 1);
  EXPECT_EQ(npc.GetGuidTransformHead()->layer, Layer_Dead);

  stage.Advance(6);
  EXPECT_THAT(stage.Heard(kDeath, npc), SizeIs(1));
  const Vec3 head = npc.GetGuidTransformHead()->Position();
  EXPECT_NEAR(head.y, 0.15f, 0.15f);
  // The push of the shots goes towards negative z, and the head must end up on that side.
  EXPECT_LT(head.z, 0);
  stage.Advance(1);
  EXPECT_LT(Distance(head, npc.GetGuidTransformHead()->Position()), 0.001f);
  EXPECT_THAT(PoolsOfBlood(), SizeIs(1));
}

TEST(NpcHits, WhoeverIsThrownOffABalconyBleedsWhereHeLands) {
  PeopleStage stage;
  GameManager::Instance().SetBloodEffect(true);
  NpcController& npc = stage.Place({0, 5, 0});
  stage.Frames(3);

  // Damage equal to his health kills him up on the balcony, 5 m above the place where the pool has
  // to appear.
  npc.OnHit({.damage = npc.curHp, .force = 30, .direction = Vec3::Forward, .hitType = HitType::Drop});
  stage.Advance(5);
  ASSERT_THAT(PoolsOfBlood(), SizeIs(1));
  EXPECT_NEAR(PoolsOfBlood().front().y, 0, 0.1f);
}

TEST(NpcHits, APoolLiesAboveAStripOfPavingThatCrossesIt) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  SceneObject& strip = stage.mission->Object().AddChild("strip");
  strip.layer = Layer_Scene;
  // The strip is 0.03 m thick, so its top is at 0.03, and it covers x from 0.25 to 0.45, which are
  // the two edges tried below.
  strip.SetPosition({0.35f, 0.015f, 0});
  strip.Add<BoxCollider>().size = {0.2f, 0.03f, 4};
  stage.Frames(3);

  const EffectController* const pool = NpcWounds::PlayPool(npc, {0, 0.3f, 0});
  ASSERT_TRUE(pool);
  for (const float x : {0.25f, 0.45f}) {
    // Gives the height of the pool's plane over a point on the strip, measured along the pool's
    // own normal since the pool may be tilted. A level pool at 0.05 would give 0.05 - 0.03 = 0.02.
    // Trying both edges catches a plane that clears one and cuts into the other.
    const float above = Dot(pool->Object().Up(), pool->Object().Position() - Vec3{x, 0.03f, 0.2f});
    EXPECT_GT(above, 0);
    EXPECT_LT(above, 0.05f);
  }
}

TEST(NpcHits, ATargetStandsUntilTheKillShow) {
  for (const bool killCam : {false, true}) {
    PeopleStage stage;
    NpcController& target = stage.Place();
    stage.mission->targets = {&target};
    stage.Frames(3);

    stage.Shoot(target, HumanBone::Spine, target.maxHp);
    stage.Advance(1);
    // The kill is recorded at once, but the event and the fall are held back.
    EXPECT_THAT(stage.mission->DieNpcList, ElementsAre(&target));
    EXPECT_THAT(stage.Heard(kDeath, target), IsEmpty());
    EXPECT_GT(HeadHeight(target), 1.4f);

    EngineNotifications::RaiseKill(killCam);
    // Raised twice on purpose: the death must still be heard once.
    EngineNotifications::RaiseKill(killCam);
    stage.Advance(3);
    EXPECT_THAT(stage.Heard(kDeath, target), SizeIs(1));
    EXPECT_LT(HeadHeight(target), 0.5f);
  }
}

TEST(NpcHits, ABossTakesFourBlowsButNoMoreThanOneFall) {
  PeopleStage stage;
  NpcController& shot = stage.Place();
  NpcController& landing = stage.Place({5, 8, 0});
  NpcController& overTheVoid = stage.Place({500, 0, 0});
  for (NpcController* const boss : {&shot, &landing, &overTheVoid}) {
    boss->npcType = NpcType::Boss;
    // Set before the first frames so that current health starts from it; the first blow below then
    // leaves 700.
    boss->maxHp = 1000;
  }
  stage.Frames(3);

  // A blow of 500 is cut to 300, which is 30 percent of the maximum: 1000, 700, 400, 100, and the
  // fourth takes what remains.
  for (const float left : {700, 400, 100, 0}) {
    shot.OnHit({.damage = 500, .hitType = HitType::Bomb});
    EXPECT_EQ(shot.curHp, left);
  }

  landing.OnDrop();
  overTheVoid.OnDrop();
  stage.Advance(5.3);
  EXPECT_FALSE(landing.IsAlive());
  // The cap does not apply to a fall, which kills him outright.
  EXPECT_EQ(landing.CurHitType(), HitType::Drop);
  EXPECT_GT(HeadHeight(landing), 0);
  // Nothing lies under him to strike, so he is still alive after 5.3 seconds of falling and has
  // died by 5.7.
  EXPECT_TRUE(overTheVoid.IsAlive());
  stage.Advance(0.4);
  EXPECT_FALSE(overTheVoid.IsAlive());
}

TEST(NpcHits, SomeBlowsAreIgnored) {
  struct Case {
    bool shieldedFromPlayer;
    MissionType mode;
    MissionState state;
    HitType type;
    bool hurts;
  };
  using enum MissionState;
  PeopleStage stage;
  NpcController& npc = stage.Place();
  stage.Frames(3);
  // A shield against the player stops bullets and their spread but not electricity. A bomb is
  // ignored during the kill camera and after a pass; after a failure it hurts in the campaign but
  // not in the agent mode.
  for (const Case& c : {Case{true, MissionType::Main, Sniping, HitType::Bullet, false},
                        Case{true, MissionType::Main, Sniping, HitType::BulletSpread, false},
                        Case{true, MissionType::Main, Sniping, HitType::Electric, true},
                        Case{false, MissionType::Main, KillCam, HitType::Bomb, false},
                        Case{false, MissionType::Main, Pass, HitType::Bomb, false},
                        Case{false, MissionType::Main, Fail, HitType::Bomb, true},
                        Case{false, MissionType::Agent, Fail, HitType::Bomb, false}}) {
    npc.invincible2Player = c.shieldedFromPlayer;
    GameController::Instance().missionType = c.mode;
    stage.mission->SetCurMissionState(c.state);
    // One person goes through all the cases, so health is compared with its value just before the
    // blow. At damage 1 he survives the two blows that hurt.
    const float before = npc.curHp;
    npc.OnHit({.damage = 1, .hitType = c.type});
    EXPECT_EQ(npc.curHp < before, c.hurts) << ToText(c.state) << ' ' << ToText(c.type);
  }
}

TEST(NpcHits, AnAgentsBossTakesEverybodyWithHim) {
  PeopleStage stage;
  GameController::Instance().missionType = MissionType::Agent;
  NpcController& boss = stage.Place();
  NpcController& henchman = stage.Place({3, 0, 0});
  NpcController& shielded = stage.Place({6, 0, 0});
  boss.npcType = NpcType::Boss;
  // Invincibility also holds against the boss's death, which otherwise takes everybody present.
  shielded.SetInvincible(true);
  stage.Frames(3);

  // Blows to a boss are capped, so three of them leave him alive and it takes a fourth.
  for (int blow = 0; blow < 4; ++blow) boss.OnHit({.damage = 100, .hitType = HitType::RPG});
  EXPECT_THAT(stage.mission->DieNpcList, ElementsAre(&boss, &henchman));
}

TEST(NpcHits, AnAnimatedDeathPlaysItsClipAndBleedsOnlyWhereBloodIsShown) {
  for (const bool blood : {false, true}) {
    PeopleStage stage;
    GameManager::Instance().SetBloodEffect(blood);
    NpcController& npc = stage.Place();
    // With this set he plays a death clip, so the animator can be asked for its name long after
    // the shot.
    npc.diePosture.bone.apply = true;
    stage.Frames(3);

    stage.Shoot(npc, HumanBone::Hips, 100);
    stage.Advance(4);
    EXPECT_EQ(npc.animator->ClipName(), "505");
    EXPECT_THAT(PoolsOfBlood(), SizeIs(blood ? 1 : 0));
  }
}

TEST(NpcHits, AClipsFallEndsOnWhateverStandsInItsWay) {
  struct Case {
    const char* clip;
    float height;
    float metres;  // behind him
    float highestHips;
  };
  // His head never sinks into a step. He may lie across a low thing, but never hangs on a high one.
  for (const auto& [clip, height, metres, highestHips] :
       {Case{"512", 0, 1, 0.3f}, Case{"571", 0.17f, 2, 0.3f}, Case{"512", 0.45f, 0.95f, 0.7f},
        Case{"512", 1, 0.95f, 0.3f}}) {
    SCOPED_TRACE(height);
    PeopleStage stage;
    const Vec3 size{1.2f, height, 0.4f};
    const Vec3 middle{0, height / 2, -metres};
    if (height > 0) {
      SceneObject& crate = stage.mission->Object().AddChild("crate");
      crate.layer = Layer_Collider;
      crate.SetPosition(middle);
      crate.Add<BoxCollider>().size = size;
    }
    NpcController& npc = stage.Place();
    npc.dieAnimXRay = clip;  // on his back
    stage.Frames(3);
    // Prepares the filmed death that uses the clip set above; it must come after the frames and
    // before the shot.
    npc.humanSkeleton->Init(HitArea::Chest, KillMgr::Instance());

    PeopleStage::Shoot(npc, HumanBone::Spine, 1000);
    stage.Advance(5);
    // With an obstacle the clip gives way to a limp body, which can come to rest against it.
    EXPECT_EQ(npc.IsLimp(), height > 0) << "on level ground his clip plays to its end";
    // Rebuilds the crate's space from the same size and centre, reaching from the ground to its
    // height. No bone tried may end inside it.
    const Bounds crate{middle - size / 2, middle + size / 2};
    for (const HumanBone bone : {HumanBone::Head, HumanBone::Spine, HumanBone::Hips, HumanBone::LeftLowerLeg}) {
      EXPECT_FALSE(crate.Contains(npc.BoneNode(bone)->Position())) << static_cast<int>(bone);
    }
    EXPECT_LT(npc.BoneNode(HumanBone::Hips)->Position().y, highestHips);
  }
}

TEST(NpcHits, WhoIsDownNeverRisesToDieAndASeatKeepsItsSitterUntilHeIsFilmed) {
  struct Case {
    const char* animation;
    bool isSeated;
  };
  for (const auto& [animation, isSeated] :
       {Case{"611", true}, Case{"615", true}, Case{"616", false}, Case{"617", false}, Case{"618", false},
        Case{"628", false}, Case{"113", false}, Case{"627", false}}) {
    for (const bool underXRay : {false, true}) {
      SCOPED_TRACE(Format("{0} {1}", animation, underXRay));
      const bool staysSeated = isSeated && !underXRay;  // filmed, he falls off: there is no table before him
      PeopleStage stage;
      NpcController& npc = stage.Place();
      npc.defaultAnimId = animation;
      npc.diePosture.anim.apply = true;
      stage.Advance(1);
      const SceneObject& hips = *npc.BoneNode(HumanBone::Hips);
      const float before = hips.Position().y;
      float highest = 0;
      // Returning false keeps AdvanceUntil going for its full time, which turns it into a way to
      // look at the hips throughout and not just at the end.
      const auto watch = [&] {
        highest = std::max(highest, hips.Position().y);
        return false;
      };

      if (underXRay) {
        npc.humanSkeleton->Init(HitArea::Chest, KillMgr::Instance());
        // Slow motion makes the clip outlast the first 1.5 seconds, so a filmed man is not limp
        // yet at the check below, while an unfilmed one already is.
        SetPace(KillMgr::kSlowMotion);
      }
      PeopleStage::Shoot(npc, HumanBone::Spine, 1000);
      stage.AdvanceUntil(watch, 1.5);
      EXPECT_EQ(npc.IsLimp(), !underXRay);
      // The pace is set back before the second wait so that the fall can finish, and so that the
      // next case starts at normal speed.
      SetPace(1);
      stage.AdvanceUntil(watch, 4);
      EXPECT_TRUE(npc.IsLimp());
      // A clip that began from a standing pose would lift the hips far above where they were; 0.12
      // m of play is allowed.
      EXPECT_LT(highest, before + 0.12f);
      // A sitter who keeps his seat stays within 0.02 m of his former height; the others end
      // between 0.03 and 0.27 m.
      EXPECT_NEAR(hips.Position().y, staysSeated ? before : 0.15f, staysSeated ? 0.02f : 0.12f);  // maybe on his side
    }
  }
}

TEST(NpcGroup, AnnouncesEachElementOnceAndWaitsForThoseWhoAreYetToCome) {
  PeopleStage stage;
  NpcController& first = stage.Place();
  NpcController& second = stage.Place({3, 0, 0});
  NpcController& latecomer = stage.Place({6, 0, 0});
  latecomer.Object().SetActive(false);
  NpcGroup& group = Objects().Create("Group").Add<NpcGroup>();
  // Element 0 needs both people, 1 is empty, 2 needs the second person alone, and 3 waits for
  // somebody who is still inactive.
  group.groupElementList = {{{&first, &second}}, {}, {{&second}}, {{&latecomer}}};
  stage.Frames(3);

  first.Succumb(HitType::Gas, HumanBone::Head);
  EXPECT_THAT(stage.Heard(kDeath, group), IsEmpty());
  second.Succumb(HitType::Gas, HumanBone::Head);
  // The second death completes elements 0 and 2 together. The empty element is not announced, nor
  // is the one whose member has yet to come.
  EXPECT_THAT(stage.Heard(kDeath, group), testing::UnorderedElementsAre("0", "2"));
}

TEST(DiePosture, ChoosesByTheKindOfBlowAndTheLists) {
  const TestEngine engine;  // for its random numbers
  const DiePostureElement none;
  const DiePostureElement defaults{.anim = {true, {}, {}}, .bone = {true, {}}};
  // Each list holds a single clip, so the random pick has one possible result: the first list
  // serves the bomb and the second the collision.
  const DiePostureElement listed{.anim = {true, {DieAnim::死亡360}, {DieAnim::死亡被砸1}}, .bone = {}};
  // An empty id means that no clip is chosen. Even a posture with nothing set yields one for the
  // kind of blow on the next line.
  EXPECT_EQ(none.Choose(HitType::Bullet, true), "");
  EXPECT_EQ(none.Choose(HitType::JZX, false), "501");
  EXPECT_EQ(defaults.Choose(HitType::Electric, true), "");
  EXPECT_EQ(defaults.Choose(HitType::Collide, true), "505");
  EXPECT_EQ(defaults.Choose(HitType::Collide, false), "506");
  EXPECT_EQ(defaults.Choose(HitType::Bullet, false), "502");
  EXPECT_EQ(listed.Choose(HitType::Bomb, true), "504");
  EXPECT_EQ(listed.Choose(HitType::Collide, false), "503");
}

TEST(DiePosture, TheDirectionIsTheVictimsOwn) {
  const Quat facingEast = Quat::Euler(0, 90, 0);
  // Facing east he looks along +x. The push of -30 downwards is larger than the rest but is left
  // out, so 10 along x decides and he falls forward.
  EXPECT_EQ(DieDirOf(facingEast, {10, -30, 1}), DieDir::Forward);
  EXPECT_EQ(DieDirOf(facingEast, {-10, 0, 1}), DieDir::Back);
  // For somebody who looks along +x, +z is on his left.
  EXPECT_EQ(DieDirOf(facingEast, {1, 0, 10}), DieDir::Left);
  EXPECT_EQ(DieDirOf(facingEast, {1, 0, -10}), DieDir::Right);
  // Without rotation he looks along +z, so this push goes equally left and back; on such a tie the
  // side wins.
  EXPECT_EQ(DieDirOf({}, {-1, 0, -1}), DieDir::Left);
}

}  // namespace
