/*
 * Plays whole duels against the computer's man and checks the course of rounds, his behaviour, the
 * damage, the cameras and what leaving costs. LoadMatch comes first, because Match and Rival read
 * the running arena, and a score must be set before it. BeginPlay then leads into a round, and
 * PlayRound also decides it with one deadly hit. Results are read from the managers, from the
 * windows and from the rival's state.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/input/InputState.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpSoloCtrl.h"
#include "game/modes/pvp/match/PvpSoloVirtualPlayerCtrl.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/RankMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/CommonRank.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/PvpAccomplishWindow.h"
#include "game/ui/panels/PvpDisconnectedWindow.h"
#include "game/ui/panels/PvpMissionBiefingPanel.h"
#include "game/ui/panels/PvpScoreInfoPanel.h"
#include "tests/support/MatchStage.h"

namespace {

class SoloMatch : public testing::Test, public MatchStage {
 protected:
  // Both helpers look the objects up at each call, so they follow when a test loads another match.
  static PvpSoloCtrl& Match() { return *PvpSoloCtrl::Instance; }
  static PvpSoloVirtualPlayerCtrl& Rival() { return *Match().otherCtrl; }
  static bool IsShown(PanelName::Id panel) { return FairyUIManager::Instance().PanelIsShow(panel); }

  void PlayRound(bool wins, HitPos where = HitPos::Body) {
    BeginPlay();
    EXPECT_TRUE(Match().selfCtrl->CheckFullHp());
    // The sum of both sides rises whoever dies, so one condition serves won and lost rounds.
    const int kills = Match().selfKillNum + Match().otherKillNum;
    if (wins) {
      // Damage equal to his full health kills at once, wherever it strikes.
      Shoot(Rival(), Rival().maxHp, where);
    } else {
      // A million is far beyond the player's 5000 and whatever his suit adds.
      Match().selfCtrl->OnHit({.damage = 1e6f, .hitType = HitType::Bullet});
    }
    ASSERT_TRUE(AdvanceUntil([&] { return Match().selfKillNum + Match().otherKillNum > kills; }));
  }

  void GoAwayAndReturn() {
    // Pausing and resuming stands for a switch to another app; the second after it lets the notice
    // come up.
    game->SetPaused(true);
    game->SetPaused(false);
    Advance(1);
  }
};

TEST_F(SoloMatch, TheRoundsDecideTheScore) {
  struct Case {
    std::vector<bool> rounds;
    int own;
    int other;
    int rewardIndex;
  };
  // Two straight wins bring 22 and cost the loser 8; with a round lost in between it is 16 and 5.
  // The same numbers change sides when the player loses, and rewardIndex runs from 0, the best, to
  // 3.
  const Case cases[] = {{{true, true}, 22, -8, 0},
                        {{true, false, true}, 16, -5, 1},
                        {{false, true, false}, -5, 16, 2},
                        {{false, false}, -8, 22, 3}};
  for (const Case& one : cases) {
    PvpMgr::SetScore(20, PvpMode::Solo);
    LoadMatch(kSolo);
    for (const bool wins : one.rounds) PlayRound(wins, HitPos::Head);
    // The result doesn't come up at once after the last round.
    Advance(4);

    const auto result = FairyUIManager::Instance().LastRecord<PvpResultItem>(PanelName::PvpAccomplishWindow);
    ASSERT_TRUE(result);
    EXPECT_EQ(result->won, one.own > 0);
    EXPECT_EQ(result->rewardIndex, one.rewardIndex);
    // Every round he wins ends with a shot in the head, so the two counts agree.
    EXPECT_EQ(result->headShotKills, std::ranges::count(one.rounds, true));
    EXPECT_EQ(result->standings.enemy.at(0).scoreChange, one.other);
    EXPECT_TRUE(std::ranges::equal(result->rounds, one.rounds, {}, &PvpRound::won));
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 20 + one.own);
  }
  // The four matches run on one record: two won, then two lost. That ends the run of wins and
  // leaves two losses in a row.
  EXPECT_EQ(PvpMgr::GetPvpWinCountPeriod(PvpMode::Solo), 2);
  EXPECT_EQ(PvpMgr::PvpRepeatWinCount(), 0);
  EXPECT_EQ(PvpMgr::PvpRepeatFailCount(), 2);
}

TEST_F(SoloMatch, AHastyShotWarnsEachAttackIsOneHitAndTheIdleLiveTenSeconds) {
  LoadMatch(kSolo);
  // Equal limits take the chance out of how long he seeks.
  Rival().aiEntity.seekDurationMax = Rival().aiEntity.seekDurationMin;
  Match().selfCtrl->Object().Turn(Quat::AngleAxis(180, Vec3::Up));
  std::vector<double> hits;
  BeginPlay();
  // hits holds seconds of game time since play began, so the values can be compared with the
  // rival's intervals.
  const double start = Time().Now(TimeBase::Game);
  EngineNotifications::PlayerInjured.Add(&Match(), [&] { hits.push_back(Time().Now(TimeBase::Game) - start); });

  const auto isArrowShown = [] {
    return ui::FindShown("FightPanel/FightLable/markers/Com_HurtPositionTip") != nullptr;
  };
  ASSERT_TRUE(AdvanceUntil(isArrowShown, 20));
  EXPECT_TRUE(hits.empty()) << "the first shot strikes his cover";
  Advance(1);
  EXPECT_TRUE(hits.empty()) << "he has a second to answer";
  ASSERT_TRUE(AdvanceUntil([&] { return !hits.empty(); }));
  ASSERT_TRUE(AdvanceUntil([] { return !Match().selfCtrl->IsAlive(); }));
  // The next line reads the second hit, so there must be one.
  ASSERT_GE(hits.size(), 2u);
  EXPECT_NEAR(hits[1] - hits[0], Rival().aiEntity.atkInterval + 0.5, 0.1);
  // The last entry is the deadly hit, since time stopped running when he died.
  EXPECT_GE(hits.back(), 10);
}

TEST_F(SoloMatch, OnlyOneWhoSeeksIsStunnedAndMayStrikeBack) {
  LoadMatch(kSolo);
  BeginPlay();
  // With odds of 0 he goes back to seeking after the hit, with 100 he always strikes back. Damage
  // of 1 leaves him alive for both.
  for (const auto& [odds, next] : {std::pair{0, StateID::Seek}, {100, StateID::StrikeBack}}) {
    Rival().aiEntity.strikeBackOdds = odds;
    Shoot(Rival(), 1);
    EXPECT_EQ(Rival().CurState(), StateID::Hurt);
    EXPECT_TRUE(Rival().npcModelCtrl->curPropCtrl->propModel->IsActive());
    Advance(1.1);
    EXPECT_EQ(Rival().CurState(), next);
  }
  // While he waits behind his cover, a hit must leave his state as it is.
  ASSERT_TRUE(AdvanceUntil([] { return Rival().CurState() == StateID::Wait; }));
  Shoot(Rival(), 1);
  EXPECT_EQ(Rival().CurState(), StateID::Wait);
}

TEST_F(SoloMatch, AMissTellsHimWhereThePlayerIsAndACloseOneAlwaysMakesHimDuck) {
  const auto missBy = [this](float metres) {
    SceneObject& eye = Match().selfCtrl->playerCamera->Object();
    // Aims a metre over his feet. The offset is level and at right angles to the line, so the shot
    // passes him at about the given distance.
    const Vec3 way = Rival().Object().Position() + Vec3::Up - eye.Position();
    eye.SetRotation(Quat::LookRotation(way + Normalize(Cross(Vec3::Up, way)) * metres));
    EngineNotifications::RaiseShootEnter();
    Frames(2);
    return Rival().CurState();
  };
  LoadMatch(kSolo);
  BeginPlay();
  ASSERT_EQ(Rival().CurState(), StateID::Seek);
  // A miss by 8 metres turns his seeking into aiming, and another changes nothing more. One by 1
  // metre makes him duck, even when he was already aiming.
  EXPECT_EQ(missBy(8), StateID::Aim);
  EXPECT_EQ(missBy(8), StateID::Aim);
  EXPECT_EQ(missBy(1), StateID::StrikeBack) << "he must take aim anew";

  // The same close miss in a fresh match, this time while he still seeks.
  LoadMatch(kSolo);
  BeginPlay();
  EXPECT_EQ(missBy(1), StateID::StrikeBack);
}

TEST_F(SoloMatch, WhoAimsHasTheButtOfHisRifleInHisShoulderAndHisEyeBehindItsScope) {
  struct Case {
    const char* weapon;
    float scope;  // its height over the grip
    float butt;   // how far that is behind the grip
  };
  for (const auto& [weapon, height, butt] : {Case{"101", 0.1265f, 0.345f}, {"110", 0.1515f, 0.351f}}) {
    LoadMatch(kSolo);
    // A copy, so that Init isn't given the very member it may be replacing.
    Player armed = Rival().player;
    armed.weapon = weapon;
    Rival().Init(armed, Rival().aiEntity, nullptr);
    BeginPlay();
    ASSERT_TRUE(AdvanceUntil([] { return Rival().CurState() == StateID::Aim; }, 20));
    // The pose needs a moment to settle after the change of state.
    Advance(1);
    const SceneObject& eyes = *Rival().animator->Bone("eyes");
    const SceneObject& gun = *Rival().npcModelCtrl->curPropCtrl->propModel;
    // Measured in the gun's own axes: x to the side, y over the grip, z along the barrel. For
    // weapon 101 the eye belongs at a height of 0.1265 + 0.034 = 0.1605, and the shoulder at
    // 0.0965 and 0.405 behind the grip.
    const Vec3 rightEye = gun.ToLocal(eyes.Position() + eyes.Right() * 0.034f);
    EXPECT_NEAR(rightEye.x, 0, 0.02f) << weapon;
    EXPECT_NEAR(rightEye.y, height + 0.034f, 0.01f) << weapon << ": over the axis, or the stock would hide his mouth";
    EXPECT_NEAR(rightEye.z, -0.18f, 0.03f) << weapon << ": a hand's breadth behind the eyepiece";
    const Vec3 shoulder = gun.ToLocal(Rival().animator->Bone(HumanBone::RightUpperArm)->Position());
    EXPECT_NEAR(shoulder.x, 0, 0.02f) << weapon;
    EXPECT_NEAR(shoulder.y, height - 0.03f, 0.02f) << weapon << ": over the butt, which would else be at his chin";
    EXPECT_NEAR(shoulder.z, -butt - 0.06f, 0.02f) << weapon << ": the joint is that deep below the skin";
  }
}

TEST_F(SoloMatch, WhoDiesCrouchingBehindHisCoverLiesThereAndHisRifleBesideHim) {
  LoadMatch(kSolo);
  BeginPlay();
  // Heights are taken from his own ground, so the limits below hold wherever his place lies.
  const auto place = [](HumanBone bone) {
    return Rival().animator->Bone(bone)->Position() - Vec3::Up * Rival().Object().Position().y;
  };
  // Hips under 0.4 mean that he is crouching, which is the moment to kill him.
  ASSERT_TRUE(AdvanceUntil([&] { return place(HumanBone::Hips).y < 0.4f; }, 30));
  // Held from before his death, so the test can tell whether the rifle still exists and where it
  // has come to lie.
  const Ref<SceneObject> gun = Rival().npcModelCtrl->curPropCtrl->propModel;
  Shoot(Rival(), Rival().maxHp * 2);
  float highest = 0;
  // The condition is never met on purpose: it runs for the whole 2.5 seconds and notes the highest
  // point of his hips.
  AdvanceUntil(
      [&] {
        highest = std::max(highest, place(HumanBone::Hips).y);
        return false;
      },
      2.5);
  EXPECT_LT(highest, 0.6f) << "he doesn't rise again";
  EXPECT_LT(place(HumanBone::Head).y, 0.35f);
  EXPECT_GT(Distance(place(HumanBone::Head), place(HumanBone::Hips)), 0.5f) << "he isn't folded over his legs";
  ASSERT_TRUE(gun);
  EXPECT_LT(gun->Position().y - Rival().Object().Position().y, 0.35f);
  EXPECT_GT(Distance(gun->Position(), Rival().animator->Bone(HumanBone::Head)->Position()), 0.3f);
}

TEST_F(SoloMatch, APatientRivalKneelsToFireAgainUnlessHisCoverIsTooHighForThat) {
  for (const float top : {0.9f, 1.2f}) {
    LoadMatch(kSolo);
    PvpAIEntity patient = Rival().aiEntity;
    patient.level = 3;
    Rival().Init(Player(Rival().player), patient, nullptr);
    // His own covers are switched off, so that the box made here is the one he has before him.
    for (const PvpSoloCtrl::SelfElement& element : Match().selfElementList) element.cover->SetActive(false);
    SceneObject& cover = Objects().Create("Cover");
    // Rays that look for walls go by this layer.
    cover.layer = Layer_Scene;
    cover.Add<BoxCollider>().size = {3, top, 0.4f};
    BeginPlay();
    const auto risesAgain = [&] {
      const SceneObject& rival = Rival().Object();
      // Moved along at every step, since he may change his place. The centre is at half the
      // height, 0.45 for a box of 0.9, so that it stands on the ground.
      cover.SetPose(rival.Position() + rival.Forward() * 0.8f + Vec3::Up * (top / 2), rival.Rotation());
      return Rival().CurState() == StateID::Wait && (Rival().curAnimId == "104" || Rival().curAnimId == "113");
    };
    ASSERT_TRUE(AdvanceUntil(risesAgain, 40));
    // Over 0.9 he can fire kneeling, over 1.2 he has to stand up.
    EXPECT_EQ(Rival().curAnimId == "113", top < 1) << top;
  }
}

TEST_F(SoloMatch, APatientRivalDoesNotLookOutWhileAScopeRestsOnHim) {
  LoadMatch(kSolo);
  Rival().aiEntity.level = 3;
  // He is to go on seeking for the whole test, so that the scope alone decides whether he looks
  // out.
  Rival().aiEntity.seekDurationMin = Rival().aiEntity.seekDurationMax = 1000;
  BeginPlay();
  SceneObject& eye = Match().selfCtrl->playerCamera->Object();
  const auto looksOut = [] { return Rival().curAnimId == "102" || Rival().curAnimId == "103"; };
  const auto aim = [&](Vec3 to) { eye.SetRotation(Quat::LookRotation(to - eye.Position())); };
  ASSERT_TRUE(AdvanceUntil(looksOut)) << "he begins each round looking about him";
  ASSERT_TRUE(AdvanceUntil([&] { return !looksOut(); }));

  Match().selfCtrl->weaponCtrl->SetCross(1);
  // The scope takes time to open, and aiming before that would prove nothing.
  ASSERT_TRUE(AdvanceUntil([] { return Match().selfCtrl->weaponCtrl->CurState() == WeaponState::Open; }));
  const auto looksOutUnderTheScope = [&] {
    // Aimed again at every step, because the rival moves.
    aim(Rival().Object().Position());
    return looksOut();
  };
  EXPECT_FALSE(AdvanceUntil(looksOutUnderTheScope, 15));
  const auto looksOutBesideIt = [&] {
    // The point mirrored at the eye, straight away from him. The scope is still open, so the
    // difference must come from where it points.
    aim(eye.Position() * 2 - Rival().Object().Position());
    return looksOut();
  };
  EXPECT_TRUE(AdvanceUntil(looksOutBesideIt, 15));
}

TEST_F(SoloMatch, TheSuitAddsHealthSoftensHitsAndSharpensHeadShots) {
  EquipmentManager& armour = EquipmentManager::Instance();
  for (const char* const piece : {"5", "105"}) {
    // Each piece is unlocked before it is put on.
    armour.UnlockEquipment(piece);
    armour.SetChange(piece);
  }
  const float defence = armour.GetBonusByType(AttributeprimeType::防御力提升);
  const float critical = armour.GetBonusByType(AttributeprimeType::暴击伤害百分比);
  // Without a noticeable bonus the checks below would pass or fail for the wrong reason.
  ASSERT_TRUE(defence >= 17 && critical >= 16);
  PvpMgr::SetScore(2480, PvpMode::Solo);
  LoadMatch(kSolo);
  BeginPlay();

  PvpPlayerCtrl& self = *Match().selfCtrl;
  EXPECT_EQ(self.maxHp, 5000 + armour.GetBonusByType(AttributeprimeType::生命力提升));
  // Defence is taken off the damage as a plain amount, so 250 must be left of the hit.
  self.OnHit({.damage = 250 + defence, .hitType = HitType::Bullet});
  EXPECT_NEAR(self.maxHp - self.curHp, 250, 0.01);

  Shoot(Rival(), 10);
  // Read after an ordinary hit, so that the loss by the shot in the head is measured alone.
  const float health = Rival().curHp;
  Shoot(Rival(), 10, HitPos::Head);
  // With a bonus of 16 that is 1.8 * (10 + 1.6) = 20.88.
  EXPECT_NEAR(health - Rival().curHp, 1.8f * (10 + critical / 10), 0.01);
}

TEST_F(SoloMatch, HeBearsThreeOrFourHitsAlsoOfARifleThatIsPoorForTheRank) {
  const float bullet = WeaponManager::Instance().GetCurWeaponProperty().GetRealDamage();
  // The rifle stays the same while the rank rises, so at 2480 it is weak for its opponent.
  for (const int score : {200, 1100, 2480}) {
    PvpMgr::SetScore(score, PvpMode::Solo);
    LoadMatch(kSolo);
    // More than two and at most four hits: with a bullet of 100 his health lies over 200 and not
    // over 400.
    EXPECT_GT(Rival().maxHp, 2 * bullet) << score;
    EXPECT_LE(Rival().maxHp, 4 * bullet) << score;
  }
}

TEST_F(SoloMatch, TheFirstHitInTheBodyCountsMoreUntilHeHasHit) {
  const auto lossBy = [](float damage) {
    const float health = Rival().curHp;
    Shoot(Rival(), damage);
    return health - Rival().curHp;
  };
  LoadMatch(kSolo);
  BeginPlay();
  // The first hit counts one and a half times, 15 in place of 10, the second plainly.
  EXPECT_NEAR(lossBy(10), 15, 0.01);
  EXPECT_NEAR(lossBy(10), 10, 0.01);

  LoadMatch(kSolo);
  BeginPlay();
  // The player waits to be hit first, after which even his first shot gets no bonus.
  ASSERT_TRUE(AdvanceUntil([] { return !Match().selfCtrl->CheckFullHp(); }, 30));
  EXPECT_NEAR(lossBy(10), 10, 0.01);
}

TEST_F(SoloMatch, HisHealthBarGoesOutWhileCoverHidesHim) {
  LoadMatch(kSolo);
  BeginPlay();
  Shoot(Rival(), 1);
  Advance(0.3);
  const ui::Object* const bar = ui::FindShown("FightPanel/markers/bar_hp_npc");
  ASSERT_TRUE(bar);
  EXPECT_EQ(bar->Alpha(), 1);

  SceneObject& wall = Objects().Create("Wall");
  wall.layer = Layer_Scene;
  // Halfway between the two, 6 metres each way, so the line from the camera to him is surely cut.
  wall.SetPosition(
      Lerp(PlayerController::Instance->playerCamera->Object().Position(), Rival().Object().Position(), 0.5f));
  wall.Add<BoxCollider>().size = Vec3::One * 6;
  Advance(0.3);
  // The bar stays the same object and merely turns transparent, so the pointer from before still
  // serves.
  EXPECT_EQ(bar->Alpha(), 0);
}

TEST_F(SoloMatch, ATapEndsTheFilmOfARoundAndAnotherTheLineUp) {
  LoadMatch(kSolo);
  const auto tap = [this] {
    Input().FingerDown(0, {600, 300});
    Frames(1);
    Input().FingerUp(0, {600, 300});
    Frames(2);
  };
  PlayRound(true);
  // Right after the hit a tap must be ignored; 1.5 seconds later the same tap ends the film.
  tap();
  EXPECT_FALSE(IsShown(PanelName::PvpMissionBiefingPanel)) << "he wants to see him fall";
  Advance(1.5);
  tap();
  EXPECT_TRUE(IsShown(PanelName::PvpMissionBiefingPanel));
  // The film changes the speed of time, and ending it early has to set that back.
  EXPECT_EQ(Time().Scale(), 1);
  tap();
  EXPECT_TRUE(MissionCtrl::IsSniping());
}

TEST_F(SoloMatch, ANewRoundLeavesNothingOfTheLast) {
  LoadMatch(kSolo);
  const auto countObjects = [] { return Match().Object().FindAllBelow<Renderer>(Inactive::Include).size(); };
  // Two frames pass before either count, so that things made at the start are there both times.
  Frames(2);
  const size_t renderers = countObjects();
  // A Ref goes empty when its object is destroyed, so it shows later that the old camera has been
  // replaced and not reused.
  const Ref<CameraKill> camera = Match().cameraKill;
  PlayRound(true);
  Advance(0.8);
  EXPECT_TRUE(Match().cameraDeath->IsLive()) << "one sees him fall behind his cover";
  BeginPlay();
  Frames(2);

  EXPECT_FALSE(Match().cameraDeath->IsLive());
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(countObjects(), renderers);
  EXPECT_TRUE(!camera && Match().cameraKill);
  EXPECT_EQ(Rival().Object().layer, Layer_Npc);
  EXPECT_EQ(Rival().curHp, Rival().maxHp);
  // Zero means that the name begins with it.
  EXPECT_EQ(Rival().npcModelCtrl->smr_Default->mesh->name.find("CombineMesh"), 0u) << "the suit is the body";
}

TEST_F(SoloMatch, LeavingCostsOnePenaltyAndNothingGoesOnUnderTheNotice) {
  PvpMgr::SetScore(20, PvpMode::Solo);
  LoadMatch(kSolo);
  PlayRound(true);
  GoAwayAndReturn();
  // Leaving a second time must not cost again: 20 less 5 is 15, not 10.
  GoAwayAndReturn();
  // Long enough for the next line-up to have come, had the match gone on under the notice.
  Advance(15);

  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 15);
  EXPECT_EQ(Match().CurMissionState(), MissionState::Paused);
  EXPECT_TRUE(IsShown(PanelName::PvpDisconnectedWindow));
  EXPECT_FALSE(IsShown(PanelName::PvpMissionBiefingPanel));
}

TEST_F(SoloMatch, WhoLeavesAfterItsEndKeepsTheResult) {
  // He leaves once before the result has come up and once when it is already there.
  for (const float secondsAfterTheEnd : {0.0f, 4.0f}) {
    SCOPED_TRACE(secondsAfterTheEnd);
    PvpMgr::SetScore(0, PvpMode::Solo);
    LoadMatch(kSolo);
    PlayRound(true);
    PlayRound(true);
    Advance(secondsAfterTheEnd);
    GoAwayAndReturn();
    Advance(5);
    // The full gain for two straight wins, without a penalty taken off.
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 22);
    EXPECT_TRUE(IsShown(PanelName::PvpAccomplishWindow));
    EXPECT_FALSE(IsShown(PanelName::PvpDisconnectedWindow));
    EXPECT_FALSE(FairyUIManager::Instance().GetPanelVisible(PanelName::PvpScoreInfoPanel))
        << "it would lie on the result";
  }
}

TEST_F(SoloMatch, OneWhoLeavesWhileItLoadsIsNotLeftWithoutAWayOut) {
  bool wasTold = false;
  // Each pass leaves five frames later in the loading, and the loop ends when the loading is done
  // before he can leave.
  for (int frames = 0;; frames += 5) {
    SCOPED_TRACE(frames);
    GameMode::Of(MissionType::Pvp).Choose(kSolo);
    LoadingSceneManager::Instance().LoadScene();
    Frames(frames);
    if (!LoadingSceneManager::IsLoading()) break;
    GoAwayAndReturn();
    ASSERT_TRUE(AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); }));
    Advance(1);
    // Either the notice with its button or the usual line-up must be there, for with neither he
    // would be stuck.
    ASSERT_TRUE(ui::FindShown("PvpDisconnectedWindow/btn_close") || ui::FindShown("PvpMissionBiefingPanel"));
    wasTold |= IsShown(PanelName::PvpDisconnectedWindow);
    // Back to the lobby, so that the next pass loads the match from the same place.
    LoadingSceneManager::Instance().LoadUI(PanelName::PVPPanel);
    ASSERT_TRUE(AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); }));
  }
  // If no pass had met the notice, the loop would have proved little.
  EXPECT_TRUE(wasTold);
}

TEST_F(SoloMatch, ClosingTheGameCostsThePenaltyToo) {
  PvpMgr::SetScore(20, PvpMode::Solo);
  LoadMatch(kSolo);
  // Paused and never resumed before the restart, as when the system ends the game in the
  // background.
  game->SetPaused(true);
  Restart();

  // The penalty must have reached the board and not just the memory of the game that ended.
  // Without an answer it would stay 0 and fail.
  float onBoard = 0;
  RankMgr::GetRanks(RankMode::PVP_Solo, [&](const CommonRankData& board, RankMode) { onBoard = board.myRank->score; });
  Advance(1);
  EXPECT_EQ(onBoard, 15);
}

TEST_F(SoloMatch, AGameKilledRightAfterTheLastRoundKeepsItsPayAndItsScore) {
  PvpMgr::SetScore(20, PvpMode::Solo);
  LoadMatch(kSolo);
  PlayRound(true);
  // Counted before the deciding round, so a later rise can only come from the end of the match.
  const int tokens = ItemManager::Instance().GetItem(ItemType::Token);
  PlayRound(true);
  ASSERT_EQ(Match().CurMissionState(), MissionState::Pass);
  // Far less time than the result window needs, so pay and score must already be saved when the
  // match ends.
  Frames();
  Restart();
  EXPECT_GT(ItemManager::Instance().GetItem(ItemType::Token), tokens);
  // 20 and the 22 for two straight wins.
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 42);
}

TEST_F(SoloMatch, NoResultFollowsOneWhoHasLeftForTheMenus) {
  LoadMatch(kSolo);
  PlayRound(true);
  PlayRound(true);
  LoadingSceneManager::Instance().LoadUI(PanelName::HomePanel);
  // Longer than the four seconds after which a result can be up, so one still on its way would
  // show.
  Advance(6);
  EXPECT_FALSE(IsShown(PanelName::PvpAccomplishWindow));
}

}  // namespace
