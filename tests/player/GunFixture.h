/*
 * Gives the gun tests a player with a real weapon in an otherwise empty world, under a mission
 * that only does the bookkeeping. The gun announces shots, reloads and weapon changes as
 * notifications; BareMission answers them by counting bullets and by noting some of them in heard.
 * A test takes a weapon with Take, may put slabs before it with Put, and then reads the gun, heard
 * or the blows of a Dummy.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/combat/IHitAble.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameController.h"
#include "game/core/Layers.h"
#include "game/core/notifications/GunBtnEnable.h"
#include "game/core/notifications/MissionFail.h"
#include "game/core/notifications/PlayerBulletExhaust.h"
#include "game/core/notifications/ReloadCompleted.h"
#include "game/core/notifications/ReloadStart.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/core/notifications/WeaponChanged.h"
#include "game/mission/MissionDirector.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/GameTest.h"

// A mission without rules, which keeps the clip's count in the HUD's place and notes what the gun announces.
class BareMission : public MissionDirector {
 public:
  std::vector<std::string> heard;

  std::string GetMissionID() const override { return "Bare"; }
  void OnCreate() override {
    MissionDirector::OnCreate();
    using namespace EngineNotifications;
    // The count falls when a shot is announced: a test that sets CurBulletNum to 1 has an empty
    // clip after one shot.
    ShootEnter.Add(this, [this] { --Gun().CurBulletNum; });
    ReloadCompleted.Add(this, [this] { Refill(); });
    // A newly taken weapon starts with a full clip, so tests that need another count set it after
    // Take.
    WeaponChanged.Add(this, [this] { Refill(); });
    ReloadStart.Add(this, [this] { heard.push_back("reload"); });
    GunBtnEnable.Add(this, [this](bool on) { heard.push_back(on ? "button on" : "button off"); });
    PlayerBulletExhaust.Add(this, [this] { heard.push_back("exhausted"); });
    MissionFail.Add(this, [this] { heard.push_back("failed"); });
  }
  // Asks the player on each call, so it follows whatever weaponCtrl points to at that moment.
  WeaponController& Gun() const { return *PlayerCtrl()->weaponCtrl; }

 private:
  void Refill() { Gun().CurBulletNum = Gun().CurClipSize(); }
};

// Notes the blows that it takes.
class Dummy : public Component, public IHitAble {
 public:
  std::vector<Blow> blows;

  void OnHit(const Blow& blow) override { blows.push_back(blow); }
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return Object().name; }
  // Looks on the same object, which is where Put adds the box.
  Collider* CurCollider() const override { return Object().Find<Collider>(); }
};

// The player at the origin, looking along z into an empty world, with play begun.
class GunFixture : public testing::Test, public GameTest {
 protected:
  static constexpr char kBoltRifle[] = "101";
  static constexpr char kSelfLoader[] = "103";

  // Mission and player are made by their member initialisers before this body runs. The frames let
  // both start up before the mission goes through Briefing to Sniping, in which the tests shoot.
  GunFixture() {
    Frames(2);
    mission.SetCurMissionState(MissionState::Briefing);
    mission.SetCurMissionState(MissionState::Sniping);
  }

  WeaponController& Take(const std::string& weaponId) {
    // An ASSERT cannot be used in a function that returns a value, so a refused weapon is noted
    // and the test goes on.
    EXPECT_TRUE(player.ChangeWeapon(WeaponManager::Instance().InitWeaponData(weaponId, 0)));
    Advance(1);
    return mission.Gun();
  }

  // A thin slab across the line of fire.
  Dummy& Put(const std::string& name, std::string_view tag, float distance) {
    SceneObject& slab = mission.Object().AddChild(name);
    slab.tag = tag;
    slab.layer = Layer_Scene;
    slab.SetPosition({0, 0, distance});
    // The box is 0.02 thick, so its faces lie within 0.01 of the distance asked for.
    slab.Add<BoxCollider>().size = {4, 4, 0.02f};
    return slab.Add<Dummy>();
  }

  // Must stay declared before player, whose initialiser clones the prefab below this mission's
  // object.
  BareMission& mission = Objects().Create("Mission").Add<BareMission>();
  PlayerController& player = *CloneTemplate("Prefabs/Player/Player", &mission.Object())->FindBelow<PlayerController>();
};
