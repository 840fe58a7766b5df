/*
 * Puts vehicles, their riders and bystanders on a small stage and checks what shots, driving, exit
 * events and model changes do to them. A test parks a vehicle, seats people in it, acts on it,
 * lets frames or seconds pass and then reads health, places, outlines and the kind of hit a person
 * took. The fixture joins the test framework with PeopleStage, whose mission object becomes the
 * parent of the parked vehicles. Park and Seat both run three frames before they return, so a test
 * begins with a vehicle that has already been updated.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/combat/IHitAble.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/Gps.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EffectEntity.h"
#include "game/data/rows/VehicleEntity.h"
#include "game/effects/EffectController.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/npc/vehicles/VehicleModelController.h"
#include "game/player/weapons/BulletPath.h"
#include "tests/support/PeopleStage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* kSaloon = "101";
constexpr const char* kLift = "150";
constexpr const char* kHelicopter = "301";
constexpr const char* kParaglider = "401";
// Given in the vehicle's own space: it serves as a seat position and is turned into a world point
// with ToWorld. The negative z puts it behind the origin, as vehicles drive along Forward.
constexpr Vec3 kBackSeat{0.4f, 0.2f, -0.94f};

class Vehicles : public testing::Test, public PeopleStage {
 protected:
  // The id is set after the controller is added but before the frames run, and it is in those
  // frames that the vehicle of that row takes shape. Tests use vehicleModelCtrl straight
  // afterwards, so the frames can't be left out.
  VehicleController& Park(const std::string& id, Vec3 position = {}) {
    SceneObject& object = Objects().Create("Vehicle" + id, &mission->Object());
    object.SetPosition(position);
    VehicleController& vehicle = object.Add<VehicleController>();
    vehicle.entityId = id;
    Frames(3);
    return vehicle;
  }

  // The clip is chosen before the person is handed to the vehicle, and the frames let both settle.
  // Tests tell a sitting rider from a standing one by this clip.
  NpcController& Seat(VehicleController& vehicle, const VehicleSeat& seat, const std::string& animId = "631") {
    NpcController& rider = Place();
    rider.defaultAnimId = animId;
    vehicle.AddBehaviorAble(rider.Object(), seat);
    Frames(3);
    return rider;
  }

  // Moves the object from outside, by current speed times frame time, and runs one frame after
  // each move so that contacts are noticed along the way. The speed is read anew each time, so a
  // vehicle that comes to a halt stays where it is.
  void Drive(VehicleController& vehicle, float seconds) {
    for (float time = 0; time < seconds; time += kFrameSeconds) {
      vehicle.Object().Move(Vec3::Forward * vehicle.CurMoveSpeed() * kFrameSeconds);
      Frames();
    }
  }

  // The names of what a level shot from that side hurts, on its way to the point.
  static std::vector<std::string> ShootAt(Vec3 point, Vec3 side, float damage) {
    std::vector<RayHit> hits;
    // The ray starts 20 metres out and is 40 long, so it goes as far beyond the point as it came.
    // This holds for a side of length 1; callers with a slanted side normalize it first.
    Physics().RayAll({point + side * 20, -side}, 40, LayerMask::Of({Layer_Npc, Layer_Vehicle}), hits);
    std::vector<std::string> hurt;
    for (const BulletImpact& impact : FollowBullet(hits, Penetration::Yes)) {
      // A bullet may also meet things that can't be hurt; they are left out of the list.
      if (!impact.target) continue;
      hurt.push_back(impact.target->GetName());
      impact.target->OnHit({.damage = damage, .direction = -side, .hitType = HitType::Bullet});
    }
    return hurt;
  }

  // Counts the effects present in the scene by the id of their row, so that a test can tell "not
  // yet" from "exactly once".
  static int Playing(std::string_view effectId) {
    return std::ranges::count(Objects().FindAll<EffectController>(), effectId,
                              [](const EffectController* effect) { return effect->entity->id; });
  }
};

TEST_F(Vehicles, ACarWhoseDriverIsShotThroughTheGlassIsWreckedWithAllInIt) {
  VehicleController& car = Park(kSaloon);
  NpcController& driver = Seat(car, {.isDriver = true}, "630");
  NpcController& passenger = Seat(car, {.position = kBackSeat});
  car.ChangeAnim("201");

  // The same shot from the left is fired twice. At the height of the driver's centre it hurts
  // neither him nor the car; at his head it reaches him and nothing else.
  EXPECT_THAT(ShootAt(driver.GetCenterPoint()->Position(), -Vec3::Right, 100), IsEmpty());
  EXPECT_EQ(car.curHp, 100);
  EXPECT_THAT(ShootAt(driver.GetGuidTransformHead()->Position(), -Vec3::Right, 100), ElementsAre(driver.Name()));
  // The wreck comes a little after the driver's death: the car still counts as alive at 0.1
  // seconds and no longer at 0.2.
  Advance(0.1);
  EXPECT_TRUE(car.IsAlive());
  Advance(0.1);
  EXPECT_FALSE(car.IsAlive());
  EXPECT_EQ(passenger.CurHitType(), HitType::Vehicle);

  Advance(0.3);
  EXPECT_GT(car.Object().Position().z, 1) << "it keeps its way";
  Advance(6);
  // Taken more than six seconds after the wreck and compared a second later, which shows that the
  // car has come to rest.
  const Vec3 wreck = car.Object().Position();
  // An upright car has an Up().y of 1; below 0.5 it leans by more than 60 degrees. The passenger
  // is then looked for at his seat as the tilted car carries it.
  EXPECT_LT(car.Object().Up().y, 0.5f) << "it rolls over";
  EXPECT_LT(Distance(car.Object().ToWorld(kBackSeat), passenger.GetCenterPoint()->Position()), 0.6f);
  Advance(1);
  EXPECT_LT(Distance(wreck, car.Object().Position()), 0.001f);
}

TEST_F(Vehicles, ADeadPassengerStopsNothingAndFallsOffOnlyIfHeStood) {
  VehicleController& car = Park(kSaloon);
  NpcController& sitting = Seat(car, {.position = kBackSeat});
  // Both riders get the same deadly shot later on. This one has a standing clip, and he is the one
  // who no longer belongs to the car afterwards.
  NpcController& standing = Seat(car, {.position = {0, 1.5f, 0}}, "101");
  sitting.affectedPanicLevel = PanicLevel::Level_1;
  // The panic is raised at the origin, where the car is parked, so it isn't distance that keeps
  // the seated man out of it.
  mission->CreatePanic({}, 10, PanicLevel::Level_3);
  EXPECT_FALSE(sitting.EffectedPanic());

  Shoot(sitting, HumanBone::Head, 100);
  Shoot(standing, HumanBone::Head, 100);
  Advance(1);
  EXPECT_TRUE(car.IsAlive());
  EXPECT_EQ(sitting.CurVehicle(), &car);
  EXPECT_EQ(standing.CurVehicle(), nullptr);
}

TEST_F(Vehicles, ATankTakesOneBulletForItsOwnVehicleWhichThenStands) {
  VehicleController& car = Park(kSaloon);
  // Stands by so that damage credited to the wrong vehicle would show in its health.
  VehicleController& other = Park("102", {0, 0, 20});
  car.invincible2Player = true;
  car.ChangeAnim("201");
  // The damage equals the car's full health, yet with the flag set it drives on. The flag doesn't
  // keep bullets from the tank, as the next shots show.
  car.OnHit({.damage = 100, .hitType = HitType::RPG});
  EXPECT_GT(car.CurMoveSpeed(), 0);

  const Vec3 tank = car.vehicleModelCtrl->GetVitalPart()->Position();
  ShootAt(tank, Vec3::Right, 40);
  ShootAt(tank, Vec3::Right, 40);
  // Two shots of 40 leave 60 of 100, not 20: the second costs nothing.
  EXPECT_EQ(car.curHp, 60);
  EXPECT_EQ(car.CurMoveSpeed(), 0);
  EXPECT_EQ(other.curHp, 100);
}

TEST_F(Vehicles, TankAndDriverOfEveryRowCanBeShotFromSomeSide) {
  const auto canBeShot = [](Vec3 point, const std::string& name) {
    return std::ranges::any_of(std::array{Vec3::Right, -Vec3::Right, Vec3::Forward, -Vec3::Forward}, [&](Vec3 side) {
      // The side is raised by 0.2, so the shot comes from about 11 degrees above level. Damage 0
      // leaves the vehicle as it was for the sides still to be tried.
      return std::ranges::count(ShootAt(point, Normalize(side + Vec3::Up * 0.2f), 0), name) > 0;
    });
  };
  // Moves on by 30 along both x and z for each vehicle, which keeps the shots at one from meeting
  // its neighbours.
  Vec3 place;
  for (int number = 100; number < 600; ++number) {
    const VehicleEntity* const row = ConfigManager::Instance().GetVehicleEntity(ToText(number));
    // Numbers without a row are passed over, and so is the lift.
    if (!row || row->id == kLift) continue;
    SCOPED_TRACE(row->name);
    VehicleController& vehicle = Park(row->id, place += Vec3{30, 0, 30});
    const NpcController& driver = Seat(vehicle, {.isDriver = true}, row->id == kParaglider ? "633" : "630");
    EXPECT_TRUE(canBeShot(driver.GetGuidTransformHead()->Position(), driver.Name()));
    // A row may have no such part, and then the driver alone is checked.
    if (const SceneObject* const tank = vehicle.vehicleModelCtrl->GetVitalPart()) {
      EXPECT_TRUE(canBeShot(tank->Position(), tank->name));
    }
  }
}

TEST_F(Vehicles, OnlyAMovingOneRunsOverAndOnlyThoseWhoAllowIt) {
  VehicleController& car = Park(kSaloon);
  NpcController& leaning = Place({0, 0, 2.4f});
  // Stands nearer than the victim and also in the car's way. The car must pass him to reach the
  // victim, so his survival can't come from the car stopping short.
  NpcController& charmed = Place({0.4f, 0, 6});
  NpcController& victim = Place({-0.4f, 0, 9});
  leaning.hitByVehicle = victim.hitByVehicle = true;
  // The car stands still here with a man close in front of it who may be run over; nothing happens
  // to him.
  Advance(0.5);
  EXPECT_TRUE(leaning.IsAlive());

  car.ChangeAnim("201");
  Drive(car, 2);
  EXPECT_TRUE(charmed.IsAlive());
  EXPECT_FALSE(victim.IsAlive());
  EXPECT_EQ(victim.CurHitType(), HitType::Vehicle);
}

TEST_F(Vehicles, PeopleLeaveByTheExitThatAnEventNames) {
  VehicleController& car = Park(kSaloon);
  NpcController& driver = Seat(car, {.isDriver = true});
  NpcController& passenger = Seat(car, {.position = kBackSeat});
  const auto leave = [&](SceneObject* who, const std::string& exit) {
    EventsManager::Instance().ThrowEvent(MissionEventType::脱离载具, &car.Object(), who, {exit});
  };

  // No one is named here, and exit 4 leaves the driver at the wheel, as CheckDriver confirms
  // below.
  leave(nullptr, "4");
  leave(&passenger.Object(), "1");
  // No frame runs between the event and these checks, so the passenger is put out at once, exactly
  // on the exit's point.
  EXPECT_EQ(passenger.Object().Position(), car.vehicleModelCtrl->GetOffPoint(1)->Position());
  EXPECT_FALSE(passenger.Object().IsBelow(car.Object()));
  EXPECT_TRUE(car.CheckDriver(driver.Object()));

  // Exit 0 does take the driver out. The proof is indirect: his death no longer wrecks the car,
  // though a whole second passes.
  leave(nullptr, "0");
  Shoot(driver, HumanBone::Head, 100);
  Advance(1);
  EXPECT_TRUE(car.IsAlive());
}

TEST_F(Vehicles, TrafficChangesItsModelButKeepsItsDriverAndATargetsOutline) {
  VehicleController& car = Park(kSaloon);
  // Held as a Ref so that the loop can ask whether he still exists after the models have changed.
  const Ref<NpcController> driver = &Seat(car, {.isDriver = true});
  NpcController& target = Place();
  mission->targets = {&target};
  Frames(3);
  EngineNotifications::RaiseGps(true);
  // The outline was called for while the target stood outside. Once he is aboard, his own goes out
  // and the car's model has to show it, in each new model too.
  car.AddBehaviorAble(target.Object(), {.position = kBackSeat});
  EXPECT_FALSE(target.hlCtrl->IsShown());

  std::set<std::string> models;
  // The choice is random, so twelve rounds are given to meet at least three different models.
  for (int round = 0; round < 12; ++round) {
    car.ChangeModelRandom();
    Frames();
    const SceneObject& model = car.vehicleModelCtrl->Object();
    models.insert(model.name);
    ASSERT_TRUE(driver);
    EXPECT_EQ(driver->Object().Position(), car.vehicleModelCtrl->OnPoint()->Position());
    EXPECT_TRUE(model.Find<HighlightingCtrl>()->IsShown());
  }
  EXPECT_GT(models.size(), 2u);
}

TEST_F(Vehicles, ACarGlowsForTheTargetInItWhomTheGpsFindsUntilHeIsDead) {
  VehicleController& car = Park(kSaloon);
  NpcController& target = Seat(car, {.position = kBackSeat});
  mission->targets = {&target};
  const HighlightingCtrl& outline = *car.vehicleModelCtrl->Object().Find<HighlightingCtrl>();
  EXPECT_FALSE(outline.IsShown());
  EngineNotifications::RaiseGps(true);
  EXPECT_TRUE(outline.IsShown());
  // The outline is checked without a frame in between, so it goes out with the hit itself.
  target.OnHit({.damage = 1000, .hitType = HitType::Bomb});
  EXPECT_FALSE(outline.IsShown());
}

TEST_F(Vehicles, AHelicopterCrashesOnceAndAParagliderDropsItsPilot) {
  VehicleController& helicopter = Park(kHelicopter, {0, 10, 0});
  VehicleController& paraglider = Park(kParaglider, {30, 10, 0});
  NpcController& pilot = Seat(paraglider, {.isDriver = true}, "633");

  helicopter.OnHit({.damage = 100, .hitType = HitType::RPG});
  paraglider.OnHit({.damage = 1, .hitType = HitType::NpcBomb});
  Advance(1);
  // The effect is missing one second after the hit and present exactly once after five, so the
  // crash takes time and isn't repeated. The pilot likewise outlives the hit on his paraglider and
  // dies of the drop.
  EXPECT_EQ(Playing("109"), 0);
  EXPECT_TRUE(pilot.IsAlive());
  Advance(4);
  EXPECT_EQ(Playing("109"), 1);
  EXPECT_EQ(pilot.CurHitType(), HitType::Drop);
}

TEST_F(Vehicles, EveryRowCanDriveAndBeWrecked) {
  // Levels say where on these somebody sits.
  const std::set<std::string> withoutDriversPlace = {"bathtub", "bicycle", "loose_barrel", "runaway_piano"};
  float x = -90;
  for (const VehicleEntity& row : ConfigManager::Instance().lstVehicleEntity) {
    VehicleController& vehicle = Park(row.id, {x += 7, 1, 0});
    ASSERT_TRUE(vehicle.vehicleModelCtrl) << row.model;
    // Works both ways: a listed model must have no driver's place, and one that isn't listed must
    // have it.
    EXPECT_EQ(!vehicle.vehicleModelCtrl->OnPoint(), withoutDriversPlace.contains(row.model)) << row.model;
    vehicle.ChangeAnim("201");
    // Nothing is expected of the result; the row passes if this runs through. The frames of the
    // next Park carry the earlier wrecks along.
    vehicle.OnHit({.damage = 100, .hitType = HitType::Bomb});
  }
}

TEST_F(Vehicles, AModelMayBringAnAnimatorAndPartsThatOnlyMarkIt) {
  // The loaded template itself is changed, so this has to come before Park, which makes the car's
  // model from it.
  SceneObject& original =
      *LoadTemplate("Prefabs/VehicleModel/" + ConfigManager::Instance().GetVehicleEntity(kSaloon)->model);
  original.Add<Animator>();
  original.Descendant("body_col")->tag = Tag_VehicleOff;
  VehicleController& car = Park(kSaloon);
  const SceneObject& model = car.vehicleModelCtrl->Object();
  EXPECT_EQ(model.Descendant("body_col")->tag, Tag_VehicleOff);
  EXPECT_TRUE(model.Descendant("body_col")->Find<Collider>()->isTrigger);

  const Animator& animator = *model.Find<Animator>();
  // The hundreds go into StateID and the rest into the state's own parameter: 802 gives StateID 8
  // and WalkAction 2.
  for (const auto& [id, parameter] : {std::pair(103, "IdleAction"), {802, "WalkAction"}, {404, "HurtAction"}}) {
    car.ChangeAnim(ToText(id));
    EXPECT_EQ(animator.GetInteger("StateID") * 100 + animator.GetInteger(parameter), id);
  }
  // The car is at the origin, so the two points are about 0.42 and 0.57 away, and the reach ends
  // between them.
  EXPECT_TRUE(car.ReachTarget({0.3f, 0.3f, 0}));
  EXPECT_FALSE(car.ReachTarget({0.4f, 0.4f, 0}));
}

}  // namespace
