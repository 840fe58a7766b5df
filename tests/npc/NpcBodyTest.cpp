/*
 * Covers the body of a person as a target and as a picture: which collider a ray meets, how a fall
 * ends, how the highlighted twin of the mesh replaces the plain one, and where a hit is marked.
 * Between these, the rules that pick a death posture from the struck part, direction and damage
 * are tested without a scene full of people. The tests that need a body let some frames or time
 * pass after placing a person, then act on him and read his bones, meshes or colliders.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/OutlineEffect.h"
#include "engine/scene/World.h"
#include "game/combat/HitInfo.h"
#include "game/core/GameController.h"
#include "game/core/Layers.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/CurvesController.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcModelController.h"
#include "game/sdk/QZSDKManager.h"
#include "tests/support/PeopleStage.h"

namespace {

TEST(NpcBody, ARayTellsWhichPartOfWhomItMet) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  npc.npcEntityId = "201";
  stage.Advance(0.2);

  const auto at = [&](HumanBone bone) { return npc.BoneNode(bone)->Position(); };
  // Aims are taken from the posed bones once and stay valid because no time passes in the loop.
  // The head is aimed at 0.1 m above its bone and the part below the hips 0.12 m under theirs, so
  // that the ray meets the intended collider and not a neighbour.
  const std::map<HitPos, Vec3> aims = {{HitPos::Head, at(HumanBone::Head) + Vec3::Up * 0.1f},
                                       {HitPos::Body, at(HumanBone::Spine)},
                                       {HitPos::Hips, at(HumanBone::Hips)},
                                       {HitPos::Egg, at(HumanBone::Hips) - Vec3::Up * 0.12f},
                                       {HitPos::LeftArm, at(HumanBone::LeftLowerArm)},
                                       {HitPos::RightArm, at(HumanBone::RightLowerArm)},
                                       {HitPos::LeftLeg, at(HumanBone::LeftLowerLeg)},
                                       {HitPos::RightLeg, at(HumanBone::RightLowerLeg)}};
  for (const auto& [part, aim] : aims) {
    SCOPED_TRACE(static_cast<int>(part));
    // The ray comes from 200 m in front, ends at the aim and sees nothing but the person layer.
    const auto hit = Physics().Between(aim + Vec3::Forward * 200, aim, LayerMask::Of({Layer_Npc}));
    ASSERT_TRUE(hit);
    const NpcCollider& bone = *hit->object->Find<NpcCollider>();
    EXPECT_EQ(bone.GetHitPos(), part);
    EXPECT_EQ(bone.GetName(), npc.Name());
    EXPECT_EQ(hit->object->tag, part == HitPos::Head ? Tag_NpcHead : Tag_NpcBody);
  }
  // There are more colliders than the eight parts tried, so several of them may report the same
  // part.
  EXPECT_EQ(npc.npcModelCtrl->bodyColliders.size(), 13u);
}

TEST(NpcBody, TheGroundKillsOnlyOneWhoFalls) {
  PeopleStage stage;
  NpcController& standing = stage.Place({3, 0, 0});
  NpcController& falling = stage.Place({0, 6, 0});
  stage.Advance(0.2);
  falling.OnDrop();

  // A free fall of 6 m takes about 1.1 seconds at 9.8 m/s², so three seconds leave ample time to
  // land.
  ASSERT_TRUE(stage.AdvanceUntil([&] { return !falling.IsAlive(); }, 3));
  EXPECT_EQ(falling.CurHitType(), HitType::Drop);
  EXPECT_LT(falling.Object().Position().y, 0.5f);
  stage.Advance(3);
  // Read from the hips, because the body must rest on the ground and not sink through it.
  EXPECT_GT(falling.BoneNode(HumanBone::Hips)->Position().y, 0);
  EXPECT_TRUE(standing.IsAlive());
}

TEST(NpcBody, NoCurveDragsADeadOneThroughTheGround) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  stage.Frames(3);
  npc.Succumb(HitType::Npc, HumanBone::Spine);
  stage.Advance(3);
  // The curve's points lead to 8 m below the ground; it starts when he has been dead for three
  // seconds, and his hips must stay above it.
  CurvesController::Instance().DoCurve(npc.Object(), {}, {0, -4, 0}, {0, -8, 0}, 1);
  stage.Advance(2);
  EXPECT_GT(npc.BoneNode(HumanBone::Hips)->Position().y, 0);
}

TEST(NpcBody, TheGlowIsItsOwnAndEndsWithItsDeath) {
  PeopleStage stage;
  NpcController& found = stage.Place();
  NpcController& twin = stage.Place({3, 0, 0});
  stage.Advance(0.2);
  NpcModelController& body = *found.npcModelCtrl;
  const auto glow = [](const Ref<SkinnedMeshRenderer>& mesh) {
    // Reads the glow from the first material of the mesh. The twin is checked the same way, so a
    // material shared between two people would show up as a glow on both.
    return mesh->sharedMaterials[0]->GetFloat("_AddValue");
  };

  body.HighlightON();
  stage.Advance(2);
  // Highlighting swaps the meshes: the threshold mesh glows while the default one is disabled, and
  // switching it off reverses that.
  EXPECT_EQ(glow(body.smr_Threshold), 1);
  EXPECT_FALSE(body.smr_Default->IsEnabled());
  EXPECT_EQ(glow(twin.npcModelCtrl->smr_Default), 0);

  body.HighlightOFF();
  stage.Advance(2);
  EXPECT_TRUE(body.smr_Default->IsEnabled());
  EXPECT_FALSE(body.smr_Threshold->IsEnabled());

  body.HighlightON();
  // He dies while the glow is still coming on, and it must have gone from the threshold mesh two
  // seconds later.
  stage.Frames(5);
  PeopleStage::Shoot(found, HumanBone::Head, 1000);
  stage.Advance(2);
  EXPECT_EQ(glow(body.smr_Threshold), 0);
}

TEST(KillMgr, ThePostureFitsThePartAndTheDirection) {
  GameTest game;
  KillMgr& rules = KillMgr::Instance();
  const auto fallsLike = [&](HitPos struck, HitPos listed, DieDir dir) {
    const std::string fall = rules.GetDieAnimID(struck, dir);
    return std::ranges::any_of(rules.DieAnimElements, [&](const KillMgr::DieAnimElement& posture) {
      // Looks the chosen id up together with the part and direction it is listed under, so a fall
      // listed for another part does not count.
      return posture.id == fall && posture.hitPos == listed && posture.dieDir == dir;
    });
  };
  EXPECT_TRUE(fallsLike(HitPos::Body, HitPos::Body, DieDir::Forward));
  // A neck hit borrows the postures listed for the head.
  EXPECT_TRUE(fallsLike(HitPos::Neck, HitPos::Head, DieDir::Left));
  EXPECT_THAT(rules.GetDieAnimID(HitPos::Egg, DieDir::Right), testing::AnyOf("505", "541"));
  // For a leg struck from this side the choice falls back to the first posture in the list.
  EXPECT_EQ(rules.GetDieAnimID(HitPos::LeftLeg, DieDir::Right), rules.DieAnimElements.front().id);
}

TEST(KillMgr, NoFallComesAgainBeforeTheOthers) {
  GameTest game;
  std::set<std::string> falls;
  // Four draws must give four different ids; a single repeat would leave the set smaller.
  for (int i = 0; i < 4; ++i) falls.insert(KillMgr::Instance().GetDieAnimID(HitPos::Body, DieDir::Back));
  EXPECT_EQ(falls.size(), 4u);
}

TEST(KillMgr, AHeavyRifleThrowsPeopleWhereverItStrikes) {
  GameTest game;
  KillMgr& rules = KillMgr::Instance();
  const auto throws = [&](HitPos struck, DieDir dir, float damage) {
    const std::string id = rules.GetDieAnimID(struck, dir, damage);
    return std::ranges::any_of(rules.DieAnimElements,
                               [&](const auto& posture) { return posture.id == id && posture.isThrown; });
  };
  for (const HitPos struck : {HitPos::Head, HitPos::Body, HitPos::Hips}) {
    for (const DieDir dir : {DieDir::Forward, DieDir::Back, DieDir::Left, DieDir::Right}) {
      // From the upper threshold on, each of the twelve pairs of part and direction gives a thrown
      // fall, and just below the lower one none does. What happens between the two is left open
      // here.
      EXPECT_TRUE(throws(struck, dir, rules.leastDamageToThrowAll));
      EXPECT_FALSE(throws(struck, dir, rules.leastDamageToThrow - 1));
    }
  }
}

TEST(Outlines, KeepTheirFirstColourAndGoOutWhenACampaignMissionIsDecided) {
  PeopleStage stage;
  SceneObject& thing = Objects().Create("Thing");
  HighlightingCtrl& outline = HighlightingMgr::InitHighlightingCtrl(thing);
  outline.Show(Color::White);
  outline.Show(Color::Clear);
  // The second call passes a transparent colour, yet alpha stays 1 because the first colour is
  // kept.
  EXPECT_EQ(thing.Find<Outline>()->color.a, 1);

  SceneObject& camera = Objects().Create("Camera");
  const auto drawOutlinesIn = [&](MissionType type) {
    GameController::Instance().missionType = type;
    HighlightingMgr::Instance().InitHighlightingEffect(camera, 0, 1, 1, 1, 1);
    return camera.Find<OutlineEffect>();
  };
  // Racing comes first because both calls use the same camera: once the campaign mission has added
  // the effect, it would be found there in any case.
  EXPECT_FALSE(drawOutlinesIn(MissionType::Racing));
  const OutlineEffect* const effect = drawOutlinesIn(MissionType::Main);
  ASSERT_TRUE(effect);
  stage.mission->SetCurMissionState(MissionState::Fail);
  EXPECT_FALSE(effect->IsEnabled());
}

TEST(NpcBody, NamesTheTwinThatIsDrawnAndMarksAHitInsideOnlyWithBlood) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  stage.Frames(3);
  NpcModelController& body = *npc.npcModelCtrl;
  EXPECT_EQ(body.GetEnableSMR(), body.smr_Default.Get());
  body.HighlightON();
  EXPECT_EQ(body.GetEnableSMR(), body.smr_Threshold.Get());

  const NpcCollider& head = *body.GetBodyColliderByBone(HumanBone::Head);
  HitInfo hit;
  hit.hitPos = HitPos::Head;
  hit.point = head.Object().Position();
  // With blood the mark hangs somewhere below the skeleton's object; with the effect switched off
  // it is a direct child of the struck collider's object.
  EXPECT_TRUE(head.GetHitPoint(hit).IsBelow(npc.humanSkeleton->Object()));
  QZSDKManager::Instance().bloodEffect = false;
  EXPECT_EQ(head.GetHitPoint(hit).Parent(), &head.Object());
}

}  // namespace
