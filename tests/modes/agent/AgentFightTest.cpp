/*
 * Plays rooms of an agent run on AgentStage and checks what a fight does to the player, his gun,
 * his foes and the run's records. A test enters a room by its row, begins the fight, fells foes
 * outright or fires at them, and then lets time pass or walks on to the next room. Results are
 * read from the player, from the panels on show and from AgentMgr, which carries the run from room
 * to room. Entering and beginning are separate steps, because cards and guns are offered between
 * them.
 */
#include <gmock/gmock.h>

#include "engine/animation/HumanBone.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/hud/HurtTipItem.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/progression/CardMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "game/ui/panels/ActivityWeaponWindow.h"
#include "game/ui/panels/AgentFailedWindow.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "tests/support/AgentStage.h"

namespace {

class AgentFight : public testing::Test, public AgentStage {
 protected:
  static constexpr char kFirstRoom[] = "Agent_fountain_1";
  static constexpr char kLauncher[] = "202";

  static bool Shows(PanelName::Id panel) { return FairyUIManager::Instance().PanelIsShow(panel); }
  static int Owned(ItemType type) { return ItemManager::Instance().GetItem(type); }
  // A bomb's, which no suit weakens.
  static void Hurt(float damage) { Agent().OnHit({.damage = damage, .hitType = HitType::NpcBomb}); }
  // Makes him succumb at once, whatever his hit points. Tests that are about the shot itself use
  // FireAt instead.
  static void Fell(NpcController& foe) { foe.Succumb(HitType::Bomb, HumanBone::Spine); }
  static void Arm(const char* weapon) { Agent().ChangeWeapon(WeaponManager::Instance().InitWeaponData(weapon, 0)); }
  static void GetUp() {
    FairyUIManager::Instance().DestroyPanel(PanelName::AgentFailedWindow);
    Agent().OnRevive();
  }

  void Play(const char* row) {
    Enter(row);
    BeginFight();
  }
};

TEST_F(AgentFight, IsPlayedToTheMusicOfTheMenusWhichTheLoadingHasFadedOut) {
  AudioManager& sounds = AudioManager::Instance();
  const AudioSource& music = *sounds.Object().Child("MusicSourceUI")->Find<AudioSource>();
  sounds.PlayMusic_UI(sounds.uiMusic);
  Advance(10);
  Play(kFirstRoom);
  // Six seconds into the fight the music must be back at 0.5, whatever the loading did to it.
  Advance(6);
  EXPECT_TRUE(music.IsPlaying());
  EXPECT_EQ(music.volume, 0.5f);
}

TEST_F(AgentFight, TheShieldTakesTheFirstOfABlowAndBothAreCarriedOn) {
  Play(kFirstRoom);
  const float full = Agent().maxHp;
  Agent().AddMaxShield(30);
  // The shield takes 30 of the 50 and his hit points the other 20, so AddMaxShield must fill the
  // shield as well as raise its cap. The 5 added next then start from an empty shield.
  Hurt(50);
  Agent().AddCurShield(5);
  for (NpcController* const foe : Foes()) Fell(*foe);
  WalkOn();
  EXPECT_EQ(Agent().curHp, full - 20);
  EXPECT_EQ(Agent().curShield, 5);
  EXPECT_EQ(Agent().maxShield, 30);
  // WalkOn has led to the next room, but BeginFight hasn't been called there.
  Hurt(50);
  EXPECT_EQ(Agent().curHp, full - 20) << "nothing harms him before the fight";
}

TEST_F(AgentFight, HeWalksOnWhateverHisGunIsDoing) {
  struct Case {
    const char* what;
    const char* weapon;
    float zoom;
    int bullets;
  };
  for (const Case& one :
       {Case{"a bolt, in the scope", "101", 1, 3}, Case{"the last bullet", "101", 1, 1},
        Case{"a self-loader, in the scope", "103", 1, 3}, Case{"a reload at the hip", kLauncher, 0, 1}}) {
    SCOPED_TRACE(one.what);
    Play(kFirstRoom);
    Arm(one.weapon);
    // Enough for one shot to fell the last foe, so that the room is won while the gun is still
    // busy with that shot.
    Gun().weaponProperty.damage = 1000;
    Gun().SetCross(one.zoom);
    while (Foes().size() > 1) Fell(*Foes().back());
    Advance(1.5);
    // Uses up the clip by bare events, without bullets that could hit somebody. The start value is
    // read once, so a clip of 5 with 3 wanted raises two events.
    for (int left = Gun().CurBulletNum; left > one.bullets; --left) EngineNotifications::RaiseShootEnter();
    FireAt(ChestOf(*Foes().front()));
    EXPECT_TRUE(WalkOn());
  }
}

TEST_F(AgentFight, ABlastNearbyMakesThemDuckAndHoldTheirFire) {
  Play(kFirstRoom);
  // Enough to outlive the whole test, while a single hit still shows as a difference from 1e5.
  Agent().curHp = Agent().maxHp = 1e5f;
  NpcController& foe = *Foes().front();
  // Measured from his own feet, so that a change of the ground under him doesn't pass for ducking.
  const auto head = [&foe] { return foe.BoneNode(HumanBone::Head)->Position().y - foe.Object().Position().y; };
  const float upright = head();
  const Vec3 burst = foe.Object().Position() + Vec3{3, 0, 0};
  // Twelve rounds of 0.9 seconds keep him scared for almost eleven seconds, longer than one panic
  // has to last. The head is measured 0.3 seconds after each blast, when he must already be down.
  for (int second = 0; second < 12; ++second) {
    MissionCtrl::Current()->CreatePanic(burst, 100, PanicLevel::Level_3);
    Advance(0.3);
    EXPECT_LT(head(), upright - 0.25f) << second;
    Advance(0.6);
  }
  EXPECT_EQ(Agent().curHp, 1e5f);
  Advance(8);
  EXPECT_GT(head(), upright - 0.15f);
  EXPECT_LT(Agent().curHp, 1e5f) << "they go on";
}

TEST_F(AgentFight, APassThatComesAsHeFallsWaitsForTheReviveAndCountsOnce) {
  Play(kFirstRoom);
  for (NpcController* const foe : Foes()) Fell(*foe);
  // Comes in the same moment as the last foe's fall, so the pass and the defeat compete.
  Hurt(1000);
  Advance(2);
  EXPECT_TRUE(Shows(PanelName::AgentFailedWindow));
  // Time stands still behind the window, so the pass can't go on until GetUp.
  EXPECT_EQ(Time().Scale(), 0);
  GetUp();
  WalkOn();
  // A second pass, raised by hand, must change nothing. Levels count from 0, so an id of 1 means
  // that the run has moved on by one room and not by two.
  EventsManager::Instance().ThrowEvent(MissionEventType::关卡通过);
  EXPECT_EQ(Mgr().CurLevel()->id, 1);
  EXPECT_EQ(Mgr().GetStatistics(AgentStatisticsType::Kill), 3);
  EXPECT_EQ(Mgr().GetStatistics(AgentStatisticsType::Revive), 1);
  EXPECT_EQ(Mgr().AgentRewardList.size(), 3);
}

TEST_F(AgentFight, AReviveBuysOffTheRuleThatWasBroken) {
  Play(kFirstRoom);
  NpcController& ward = *Foes().front();
  // Makes the death of this foe a reason to fail, so felling him breaks the rule. He stays dead
  // after the revive, and the fight must still be winnable.
  MissionDirector::Current()->failElements.push_back({MissionFailType::目标死亡, {&ward.Object()}});
  Fell(ward);
  ASSERT_TRUE(AdvanceUntil([] { return Shows(PanelName::AgentFailedWindow); }));
  GetUp();
  WinFight();
}

TEST_F(AgentFight, TheBossesBulletIsFilmedAndHisMenFallWithHim) {
  Play("Agent_fountain_5");
  const int diamonds = Owned(ItemType::Diamond);
  // With one hit point left the next bullet is sure to kill him, which is what the kill camera
  // waits for.
  Foes().front()->curHp = 1;
  FireAt(ChestOf(*Foes().front()));
  EXPECT_TRUE(AdvanceUntil([] { return State() == MissionState::KillCam; }, 1));
  ASSERT_TRUE(AdvanceUntil([] { return Shows(PanelName::AgentSuccessWindow); }, 30));
  // One bullet, four kills: the men who fall with the boss count as well.
  EXPECT_EQ(Mgr().GetStatistics(AgentStatisticsType::Kill), 4);
  EXPECT_GE(Owned(ItemType::Diamond), diamonds + 5);
}

TEST_F(AgentFight, AnEndlessRecordCountsTheLastToFallAndPassesNoRegion) {
  // Set before InitAgentMission, which builds the run from it. One turn has five rooms, so the
  // loop below ends after the fifth, when WalkOn finds no further room, and the record is 5.
  Mgr().roundMax_Loop = 1;
  Mgr().InitAgentMission(AgentMgr::Mode::LOOP, 1);
  LoadTurn();
  do {
    BeginFight();
    WinFight();
  } while (WalkOn());
  Advance(2);
  EXPECT_EQ(AgentMgr::MaxRoundLoop(), 5);
  EXPECT_EQ(AgentMgr::MaxScoreLoop(), Mgr().GetScore(true));
  // The run was started with region 1, yet winning it to the end leaves the region unpassed.
  EXPECT_FALSE(AgentMgr::CheckRegionPass(1));
}

TEST_F(AgentFight, AGunIsLentForSomeRoomsAndThenOfferedAgain) {
  Enter("Agent_fountain_2");
  ASSERT_TRUE(Shows(PanelName::ActivityWeaponWindow));
  const std::shared_ptr<WeaponTrial> loan = CardMgr::Instance().GetAgentCardWeapon(kLauncher);
  loan->rooms = 2;
  Mgr().CollectCard(loan);
  for (int room = 0; room < loan->rooms; ++room) {
    // The first room offered a gun, so there is no hand of ordinary cards. From the second room
    // on, with the gun still on loan, there is one.
    EXPECT_EQ(Shows(PanelName::ActivityRandomWindow), room > 0);
    BeginFight();
    Hurt(1000);
    GetUp();
    EXPECT_EQ(Gun().weaponEntity->id, kLauncher) << "also after a revive";
    for (NpcController* const foe : Foes()) Fell(*foe);
    WalkOn();
  }
  // The two rooms are used up, so a gun is offered again. As nobody takes it, the fight begins
  // with another gun than the launcher.
  EXPECT_TRUE(Shows(PanelName::ActivityWeaponWindow));
  BeginFight();
  EXPECT_NE(Gun().weaponEntity->id, kLauncher);
}

TEST_F(AgentFight, RocketClubAndBombStrikeWithTheRunsAttackAndShowFromWhere) {
  for (const NpcType type : {NpcType::RPG, NpcType::Melee, NpcType::Bomb, NpcType::Sniper}) {
    SCOPED_TRACE(NameOf(type));
    Play(type == NpcType::Sniper ? "Agent_avenue_3" : "Agent_avenue_4");
    for (NpcController* const foe : Foes()) {
      // Leaves foes of one type standing, so that the first harm done to him can only be theirs.
      if (foe->npcType != type) Fell(*foe);
    }
    const float defence = EquipmentManager::Instance().GetBonusByType(AttributeprimeType::防御力提升);
    // Defence divides the attack: with 50 of it an attack of 12 does 12 / 1.2 = 10. A bomb ignores
    // it and does the full 12.
    const float expected = Mgr().GetNpcATK(type) / (type == NpcType::Bomb ? 1 : 1 + defence / 250);
    // Stops at the first harm, so that the difference below is a single blow.
    ASSERT_TRUE(AdvanceUntil([] { return !Agent().CheckFullHp(); }, 30));
    EXPECT_NEAR(Agent().maxHp - Agent().curHp, expected, 0.01f);
    EXPECT_EQ(Objects().FindAll<HurtTipItem>().size(), 1);
  }
}

TEST_F(AgentFight, ARocketCanBeShotDown) {
  Play("Agent_avenue_4");
  for (NpcController* const foe : Foes()) {
    if (foe->npcType != NpcType::RPG) Fell(*foe);
  }
  ASSERT_TRUE(AdvanceUntil([] { return !Objects().FindAll<NpcMissileCtrl>().empty(); }, 12));
  Advance(1);
  FireAt(Objects().FindAll<NpcMissileCtrl>().front()->Object().Position());
  // Long enough to tell a rocket that burst on the way from one that still arrives.
  Advance(4.5);
  EXPECT_TRUE(Agent().CheckFullHp());
}

}  // namespace
