/*
 * Starts a race and steers its car by trying out the road ahead. For each decision Drive notes the
 * car's box and the obstacles nearby, then searches depth-first through turns to come, simulating
 * the car step by step. The first input of a way that works is applied, the game runs on until the
 * next decision, and the search starts afresh. StartRace must come first, since the driver works
 * on RacingCtrl::Instance.
 */
#include "tests/support/RaceDriver.h"

#include <stdexcept>
#include <utility>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/modes/racing/road/RacingObstacleSpringboard.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/modes/RacingCarMgr.h"

namespace {

using enum Steering::Dir;

// Decisions count from 0, so a full search simulates 16 of them.
constexpr int kDecisionsAhead = 15;

// The box is taken along the axes, without the object's rotation: at z = 100, a centre of 1 and a
// size of 4 give 99 to 103.
Bounds FirstBoxOf(const SceneObject& object, Vec3 place) {
  const BoxCollider& box = *object.Find<BoxCollider>();
  return {place + box.center - box.size / 2, place + box.center + box.size / 2};
}

void AwaitNextDecision(GameTest& game) {
  constexpr double kSeconds = Clock::kStepLength * RaceDriver::kStepsOfADecision;
  // Frames are half a decision long. Aiming slightly short keeps a rounding error in the summed
  // time from costing a third frame. A scale of 0 must end the loop too, as the game time would no
  // longer move.
  constexpr double kJustBefore = 0.001;
  // A jump slows the race down.
  for (const double next = Time().GameTime() + kSeconds - kJustBefore;
       Time().GameTime() < next && Time().Scale() > 0;) {
    game.game->Frame(kSeconds / 2, Picture::Skip);
  }
}

}  // namespace

RacingCtrl& StartRace(GameTest& game, const std::string& rowId, const std::string& carId) {
  for (const char* tip : {"tip037", "tip038"}) VariousTimesManager::Instance().SetGameTipTimes(tip);
  RacingCarMgr::Instance().SelectCar(carId);
  GameMode::Of(MissionType::Racing).Choose(rowId);
  LoadingSceneManager::Instance().LoadScene();
  game.AdvanceUntil([] { return !LoadingSceneManager::IsLoading() && RacingCtrl::Instance; });
  if (!RacingCtrl::Instance || !RacingCtrl::Instance->carCtrl) throw std::runtime_error("no race: " + rowId);
  game.Frames(2);
  RacingCtrl::Instance->SetCurMissionState(MissionState::Sniping);
  return *RacingCtrl::Instance;
}

// The loop ends because Recycle takes the zombie off this list.
void RemoveZombies(RacingCtrl& race) {
  while (!race.zombieList.empty()) race.zombieList.back()->Recycle();
}

void RaceDriver::Drive(GameTest& game) {
  RacingCarCtrl& driven = *RacingCtrl::Instance->carCtrl;
  car = &driven;
  LookAhead();
  // It is drawn up to a step behind where it is.
  const Guess now{car->CurSteering(),
                  car->Object().Position() + car->Speed * Clock::kStepLength * (1 - Time().StepBlend()), car->Speed.z};
  // Wide clearances are tried first, so a tight gap is taken when nothing roomier exists. If all
  // three fail, the car goes straight, or back towards the middle when it is within 1 of the
  // road's edge.
  const auto choose = [&] {
    for (const float wanted : {0.6f, 0.3f, 0.1f}) {
      clearance = wanted;
      // A dead end at 0.6 may be open at 0.3, so the notes don't carry over to another clearance.
      // They do carry over between the three inputs.
      deadEnds.clear();
      for (const Steering::Dir input : {Forward, Left, Right}) {
        if (FindsWay(now, input, 0)) return input;
      }
    }
    // Off the rail, if a bend has carried him there.
    return std::abs(now.position.x) < RacingCarCtrl::kRoadHalfWidth - 1 ? Forward : now.position.x < 0 ? Right : Left;
  };
  const Steering::Dir input = choose();
  input == Forward ? driven.StopTurning() : input == Left ? driven.TurningLeft() : driven.TurningRight();
  AwaitNextDecision(game);
}

void RaceDriver::Race(GameTest& game, int eighthsMissed) {
  constexpr int kDecisionsOfThreeSeconds = 24;
  RacingCarCtrl& driven = *RacingCtrl::Instance->carCtrl;
  if (driven.CheckBurstReady()) driven.ChangeRunningMode(RunningMode::Burst);
  // With eighthsMissed at 6, decisions 0 to 5 of each 24 go straight without looking and 6 to 23
  // are driven. With 0 none is missed.
  if (decisions++ % kDecisionsOfThreeSeconds >= eighthsMissed) return Drive(game);
  driven.StopTurning();
  AwaitNextDecision(game);
}

void RaceDriver::LookAhead() {
  body = FirstBoxOf(car->Object(), Vec3::Zero);
  things.clear();
  for (const Ref<RacingObstacleCtrl>& obstacle : RacingCtrl::Instance->obstacleList) {
    const SceneObject& object = obstacle->Object();
    const float ahead = object.Position().z - car->Object().Position().z;
    if (!object.IsActive() || ahead < -10 || ahead > 160) continue;
    // He takes ramps, but leaves speed strips to the greedy. The finish is driven over.
    const auto* const springboard = object.Find<RacingObstacleSpringboard>();
    // Springboards of another type count as obstacles and are steered round.
    const bool isRamp = springboard && springboard->GetObstacleType() == RacingObstacleType::ShangPo;
    if (!springboard && !object.Find<Rigidbody>()) continue;
    const bool moves = obstacle->travel != Vec3::Zero;
    things.push_back({FirstBoxOf(object, object.Position()), isRamp, moves ? obstacle.Get() : nullptr});
  }
}

// The guess is passed by value, so each branch goes on from its own copy.
bool RaceDriver::FindsWay(Guess guess, Steering::Dir input, int decision) {
  guess.steering.input = input;
  for (int step = 0; step < kStepsOfADecision; ++step) {
    guess.steering.Step();
    // Turning costs speed down to MinSpeed; below that the car gains speed even in a turn.
    const bool slows = input != Forward && guess.speed >= car->MinSpeed;
    const float gain = slows ? -car->DecelerationRotate : car->Acceleration;
    guess.speed = std::min(guess.speed + gain * Clock::kStepLength, car->MaxSpeed);
    const float turn = car->RotateCuver.Evaluate(guess.steering.offset);
    const float slide = RacingCtrl::Instance->journey.SlideAt(guess.position.z) * guess.speed;
    guess.position += Vec3{turn * car->HorizontalSpeed + slide, 0, guess.speed} * Clock::kStepLength;
    const float onRoad = Clamp(guess.position.x, -RacingCarCtrl::kRoadHalfWidth, RacingCarCtrl::kRoadHalfWidth);
    // The exchange stores the clamped x and returns the old one. On a road of half width 5, an x
    // of 5.2 differs from 5, so this way fails at the edge.
    if (std::exchange(guess.position.x, onRoad) != onRoad) return false;
    // This is the time from now to the end of this step: with 4 steps to a decision, step 0 of
    // decision 2 is the ninth.
    const float seconds = Clock::kStepLength * static_cast<float>(decision * kStepsOfADecision + step + 1);
    const Thing* const touched = TouchedAt(guess.position, turn * car->MaxRotateAngle, seconds);
    // Reaching a ramp ends the search as a success, and what lies behind it isn't examined.
    if (touched) return touched->isRamp;
  }
  if (decision == kDecisionsAhead) return true;
  // Finding a place here again means that it has already failed, since a success would have ended
  // the search. Places are rounded to thirds of x and eighths of the offset, so x = 1.0 and 1.1
  // share one. Speed isn't part of the key.
  if (!deadEnds.emplace(decision, RoundToInt(guess.position.x * 3), RoundToInt(guess.steering.offset * 8)).second) {
    return false;
  }
  return FindsWay(guess, Forward, decision + 1) || FindsWay(guess, Left, decision + 1) ||
         FindsWay(guess, Right, decision + 1);
}

const RaceDriver::Thing* RaceDriver::TouchedAt(Vec3 position, float yaw, float seconds) const {
  const float slant = std::tan(Radians(yaw));
  for (const Thing& thing : things) {
    const Vec3 moved =
        thing.moving ? thing.moving->PlaceAfter(seconds) - thing.moving->Object().Position() : Vec3::Zero;
    const Bounds box{thing.box.min + moved, thing.box.max + moved};
    // The stretch of the car that is level with the thing.
    const float back = std::max(body.min.z, box.min.z - position.z - 1);
    const float front = std::min(body.max.z, box.max.z - position.z + 1);
    // With a car from -2 to 2 and a thing 4 to 6 ahead, back is 3 and front is 2: they aren't
    // level yet.
    if (back > front) continue;
    // An obstacle must be missed by the clearance, but a ramp must be overlapped by it. With a
    // half width of 1 and a clearance of 0.3, the reach is 1.3 or 0.7.
    const float reach = body.max.x + (thing.isRamp ? -clearance : clearance);
    // A turned car is shifted sideways by a different amount at either end of the stretch; taking
    // the smaller and the larger covers both directions of yaw.
    const float left = position.x + std::min(back * slant, front * slant) - reach;
    const float right = position.x + std::max(back * slant, front * slant) + reach;
    if (left < box.max.x && right > box.min.x) return &thing;
  }
  return nullptr;
}
