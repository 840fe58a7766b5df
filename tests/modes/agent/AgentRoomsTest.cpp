// Holds every room to the rules of content/templates/Prefabs/Agent/README.md, and every region to what it asks for.
// Each is played with every point's first room, and then with its second and its third.
#include <gmock/gmock.h>

#include "engine/animation/HumanBone.h"
#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/progression/CardMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/AirDropWindow.h"
#include "tests/support/AgentStage.h"

namespace {

// On the walk the player's object moves at the height of his eyes, so this is taken off to find
// his feet.
constexpr float kEyeHeight = 1.6f;

// Nothing solid lies between the two points. People are in none of these layers, so one foe
// doesn't hide another. The points must differ, or the ray has no direction.
bool IsWayClear(Vec3 from, Vec3 to) {
  constexpr LayerMask kSolid = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle});
  return !Physics().RayNearest({from, Normalize(to - from)}, Distance(from, to), kSolid);
}

// By two rays, as one may slip through a crack that a foot would bridge.
bool HasGround(Vec3 feet) {
  // A short ray straight down through the feet. Ground up to 0.35 above or below still counts,
  // which allows for steps and slopes.
  const auto isHole = [](Vec3 at) { return IsWayClear(at + Vec3::Up * 0.35f, at - Vec3::Up * 0.35f); };
  return !isHole(feet) || !isHole(feet + Vec3{0.3f, 0, 0.3f});
}

constexpr size_t kRoomsOfPoint = 3;

// Plays the five rooms of one way. The first parameter names the way, the second says which of a
// point's rooms to take.
class AgentWay : public testing::TestWithParam<std::tuple<const char*, size_t>>, public AgentStage {
 protected:
  static void ExpectEverybodyCanBeShot() {
    const CameraPlayer& view = *Agent().PlayerCameraCtrl();
    const Vec3 eye = view.Object().Position();
    const float reach = Mgr().CurLevel()->agentEntity->region == 1 ? 51 : 86;
    for (const NpcController* const foe : Foes()) {
      SCOPED_TRACE(foe->Name());
      const Vec3 toChest = ChestOf(*foe) - eye;
      const float middle = (view.horizontalRange.min + view.horizontalRange.max) / 2;
      // Puts the angle within half a turn of the middle of the range. With a range from 150 to 210
      // a foe at -170 becomes 180 + 10 = 190, which is inside, while the bare -170 would seem to
      // be outside.
      const float yaw = middle + DeltaAngle(middle, Degrees(std::atan2(toChest.x, toChest.z)));
      // Looking up is negative, hence the sign.
      const float pitch = -Degrees(std::atan2(toChest.y, Length(Flat(toChest))));
      // Clamping leaves an angle alone just when it lies in the range, and a failure prints both
      // numbers.
      EXPECT_EQ(view.horizontalRange.Clamped(yaw), yaw);
      EXPECT_EQ(view.verticalRange.Clamped(pitch), pitch);
      EXPECT_LE(Length(toChest), reach);
      // A boss's plate leaves his head free.
      EXPECT_TRUE(foe->npcType == NpcType::Boss || IsWayClear(eye, ChestOf(*foe)));
      EXPECT_TRUE(IsWayClear(eye, foe->BoneNode(HumanBone::Head)->Position()));
      EXPECT_TRUE(HasGround(foe->Object().Position()));
    }
  }

  void WatchForTenSeconds() {
    // He must live through ten seconds of fire, and the check for the first hit needs a value to
    // compare with.
    const float hp = Agent().curHp = Agent().maxHp = 1e5f;
    const size_t everybody = Foes().size();
    for (int second = 1; second <= 10; ++second) {
      Advance(1);
      ExpectEverybodyCanBeShot();
      // Four seconds of grace: until then his hit points must be untouched, and by the tenth
      // second somebody must have hit him.
      EXPECT_TRUE(second > 4 || Agent().curHp == hp) << "he is hit too soon";
    }
    EXPECT_LT(Agent().curHp, hp) << "nobody hits him";
    EXPECT_EQ(Foes().size(), everybody);
    for (const NpcController* const foe : Foes()) {
      // Even those who come at him must leave the player ten seconds before they are close.
      EXPECT_GT(Distance(foe->Object().Position(), Agent().Object().Position()), 4)
          << foe->Name() << " is there too soon";
    }
  }

  void ExpectWalkToNextPost() {
    // Turns false when the walker is gone with his room. The loop then ends, and place and facing
    // keep his last values for the comparison with the next room.
    const Ref<AgentPlayerCtrl> walker = &Agent();
    Vec3 place = walker->Object().Position();
    Vec3 facing;
    const auto follow = [&] {
      if (!walker) return true;
      const Vec3 before = std::exchange(place, walker->Object().Position());
      facing = walker->Object().Forward();
      // Tests the step from one frame to the next, not just the spots. A standing man is let
      // through first, since IsWayClear needs two different points.
      EXPECT_TRUE(before == place || (IsWayClear(before, place) && HasGround(place - Vec3::Up * kEyeHeight)))
          << "at " << ToText(place);
      // Ends the walk at the first fault, which would otherwise be reported again in each frame.
      return HasFailure();
    };
    ASSERT_TRUE(AdvanceUntil(follow, 20));
    ASSERT_TRUE(AdvanceUntil([] { return State() == MissionState::Briefing; }));
    const SceneObject& eye = Agent().playerCamera->Object();
    // The next room's camera must take over where the walk ended, to within 0.1 in place and 2
    // degrees in direction, so that the change of room doesn't show as a jump.
    EXPECT_LT(Distance(place, eye.Position()), 0.1f);
    EXPECT_LT(Angle(facing, eye.Forward()), 2);
  }
};

TEST_P(AgentWay, EveryRoomIsFairIsWonAndLeadsToTheNext) {
  const auto [way, variant] = GetParam();
  GameMode::Of(MissionType::Agent).Choose(Format("Agent_{0}_1", way));
  // Comes between the two: Choose has set up the run whose rooms it picks, and LoadTurn loads what
  // was picked.
  TakeRooms(variant);
  LoadTurn();
  for (int room = 1; room <= AgentLevel::kPerTurn; ++room) {
    ASSERT_EQ(Mgr().CurLevel()->agentEntity->point, Format("{0}{1}", way, room));
    SCOPED_TRACE(room);
    BeginFight();
    WatchForTenSeconds();
    WinFight();
    // Also waits until the next room is in its briefing, which is where BeginFight takes over. The
    // fifth room has no next post, so WalkOn after the loop ends the turn.
    if (room < AgentLevel::kPerTurn) ExpectWalkToNextPost();
    if (HasFailure()) return;
  }
  WalkOn();
  Advance(2);
  // A way may be the last turn of its region or an earlier one. The region is passed, and the air
  // drop shown, just when no turn is left.
  const bool isRunOver = Mgr().CurAgentMission->CheckComplete();
  EXPECT_TRUE(
      FairyUIManager::Instance().PanelIsShow(isRunOver ? PanelName::AirDropWindow : PanelName::AgentSuccessWindow));
  EXPECT_EQ(AgentMgr::CheckRegionPass(Mgr().curRegion), isRunOver);
}
INSTANTIATE_TEST_SUITE_P(All, AgentWay,
                         testing::Combine(testing::Values("fountain", "avenue", "quay", "pier", "villas", "hotel"),
                                          testing::Range<size_t>(0, kRoomsOfPoint)));

// A player with just the hit points and the attack that the region asks for, and the first rifle's bolt and clip.
class AgentRegion : public testing::TestWithParam<std::tuple<int, size_t>>, public AgentStage {
 protected:
  static constexpr double kSecondsBetweenShots = 3;

  AgentRegion() {
    const auto [region, variant] = GetParam();
    ActivityManager::Instance().GetHPandAttack(region, hpNeed, attackNeed);
    // Needs the hit points that GetHPandAttack has just filled in.
    Dress();
    Mgr().InitAgentMission(AgentMgr::Mode::NORMAL, region);
    TakeRooms(variant);
    LoadTurn();
  }

  // The plainest suit that gives the hit points, upgraded no further than it takes.
  void Dress() const {
    EquipmentManager& armour = EquipmentManager::Instance();
    for (int suit = 1; suit <= 9; ++suit) {
      // The first four steps put on the four pieces of a suit, and the other twenty upgrade them
      // in turn, up to five times each. Hit points are judged from step 4 on, when the suit is
      // whole. If it still falls short, the next suit has its turn.
      for (int step = 0; step < 24; ++step) {
        if (step >= 4 && armour.GetHPShow() >= hpNeed) return;
        // The hundreds name the piece and the rest the suit: step 6 of suit 2 gives 2 * 100 + 2 =
        // 202.
        const std::string piece = ToText(step % 4 * 100 + suit);
        if (!armour.CheckEquipmentIsUnlock(piece)) armour.UnlockEquipment(piece);
        armour.SetChange(piece);
        if (step >= 4) armour.UpgradeEquipment(piece);
      }
    }
  }

  // The free one of a hand, chosen with common sense.
  static void TakeCard() {
    using enum FightAdditionType;
    // Brings unlike cards to one scale, roughly that of a percentage. The cast to a reference
    // throws if a card of another kind is dealt.
    const auto worth = [](const auto& dealt) {
      const auto& card = dynamic_cast<const FightAddition&>(*dealt);
      switch (card.type) {
        case 血量为0恢复所有血量: return 75.0f;
        // Worth more the worse he is hurt: a card of 40 counts 40 * 0.5 * 2.2 = 44 at half his hit
        // points and nothing at full.
        case 立即回复血量: return card.value * (1 - Agent().HpPercent()) * 2.2f;
        case 低血量时自动回复血量: return card.value * 0.8f;
        case 嗜血: return card.value * 4;
        case 自身伤害提升:
        case 狙击枪伤害提升:
        case 敌人伤害降低:
        case 敌人血量降低:
        // A disposable card is soon gone, so 45 of it count as 18 and lose to a lasting 20.
        case 最大护盾: return card.value * (card.disposable || card.type == 最大护盾 ? 0.4f : 1);
        default: return 0.0f;
      }
    };
    Take(std::ranges::max(CardMgr::Instance().GetAgentCardsFight(false), {}, worth));
  }

  // The boss first, else the nearest; whoever stands behind a boss's plate is left for later.
  void Fight() {
    const float suit = EquipmentManager::Instance().GetBonusByType(AttributeprimeType::攻击力提升百分比);
    const auto isCovered = [](const NpcController* foe) {
      return !IsWayClear(Agent().playerCamera->Object().Position(), ChestOf(*foe));
    };
    // The lowest comes first: a boss in the open at 0, then the others by distance. Whoever is
    // covered, even the boss, gets 1000 and is shot at when nobody else is left.
    const auto urgency = [isCovered](const NpcController* foe) {
      if (isCovered(foe)) return 1e3f;
      return foe->npcType == NpcType::Boss ? 0 : Distance(foe->Object().Position(), Agent().Object().Position());
    };
    while (State() != MissionState::Pass) {
      Advance(kSecondsBetweenShots);
      ASSERT_TRUE(Agent().IsAlive()) << "he falls in " << MissionCtrl::Current()->GetMissionID();
      // The gun may still be busy after three seconds. The second condition keeps the wait from
      // hanging on the gun once the fight is over.
      AdvanceUntil([] { return Gun().CurState() == WeaponState::Idle || State() != MissionState::Sniping; });
      // Takes the suit's bonus out beforehand, so that gun and suit together give what the region
      // asks for: 120 with a suit of 20 percent leaves 100 for the gun.
      Gun().weaponProperty.damage = static_cast<float>(attackNeed) / (1 + suit / 100);
      // The last foe may be down before the state says so, and the minimum of an empty list is
      // undefined.
      if (Foes().empty()) continue;
      const NpcController& foe = *std::ranges::min(Foes(), {}, urgency);
      FireAt(isCovered(&foe) ? foe.BoneNode(HumanBone::Head)->Position() : ChestOf(foe));
    }
  }

  int hpNeed = 0;
  int attackNeed = 0;
};

// About one run in twenty is dealt so badly that it takes a revive. So the hands are fixed, whatever else draws
// numbers.
TEST_P(AgentRegion, IsWonByAShotEveryThreeSeconds) {
  while (Mgr().CurLevel()) {
    // Set anew in each room, right before the cards are dealt, so that numbers drawn during a
    // fight can't change the next hand.
    Random().Seed(Mgr().GetMode_Loop());
    TakeCard();
    BeginFight();
    // A fatal failure inside Fight leaves just that function, so the macro is needed to end the
    // test as well.
    ASSERT_NO_FATAL_FAILURE(Fight());
    // WalkOn fails at the end of a turn. If a level is left, the next turn has to be loaded. If
    // not, the run is won and the loop ends.
    if (!WalkOn() && Mgr().CurLevel()) LoadTurn();
  }
}

// The other side of the balance: with the same suit, a player who holds his fire must be down
// within four minutes.
TEST_P(AgentRegion, KillsWhoDoesNothing) {
  BeginFight();
  EXPECT_TRUE(AdvanceUntil([] { return State() == MissionState::Revive; }, 240));
}
// The end of a range is left out, so this covers regions 1 to 4, each with three sets of rooms.
INSTANTIATE_TEST_SUITE_P(All, AgentRegion,
                         testing::Combine(testing::Range(1, 5), testing::Range<size_t>(0, kRoomsOfPoint)));

}  // namespace
