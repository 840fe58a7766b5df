/*
 * Times frames of a crowd of sixty, in peace, under fire and while some of them fall. `SetScene`
 * writes the templates, places the player and the people, starts the level and lets three seconds
 * pass, so that the measured frames show a scene in full swing.
 */
#include <benchmark/benchmark.h>

#include "bench/Measure.h"
#include "engine/scene/Template.h"
#include "engine/storage/FileStore.h"
#include "game/core/EventsManager.h"
#include "game/player/PlayerController.h"
#include "tests/support/PeopleStage.h"

namespace {

constexpr int kPeople = 60;
constexpr int kInRow = 10;
constexpr float kSpacing = 3;

void WriteParts() {
  // These must be in the store before `SetScene` places anybody, since it asks for them by name.
  Files().Put("templates/Bench/Shooter.xml", R"(
    <object template="Npc/Guard">
      <NpcController affectedPanicLevel="None" defaultEquips="1"/>
      <Kill><killActions>
        <KillAction type="Player" killAnimId="304" attackToPlayer="0.001" actTime="0"/>
      </killActions></Kill>
    </object>)");
  Files().Put("templates/Bench/Walker.xml", R"(
    <object template="Npc/Bystander">
      <NpcController defaultEquips="8 31"/>
      <Move><moveActions><MoveAction points="0 0 40, 30 0 40, 30 0 60, 0 0 60" mode="Loop"/></moveActions></Move>
    </object>)");
}

// The first row fires bursts at the player, if anybody does; of the others, half walk and half stand.
std::vector<NpcController*> SetScene(PeopleStage& stage, int shooters) {
  WriteParts();
  CloneTemplate("Prefabs/Player/Player", &stage.mission->Object())->SetPosition({15, 10, -40});
  std::vector<NpcController*> people;
  for (int i = 0; i < kPeople; ++i) {
    // With 10 shooters, persons 0 to 9 shoot, and of the other 50 the even ones walk and the odd
    // ones stand, 25 each. With none, the first row is split the same way, 30 and 30.
    const char* const part = i < shooters ? "Bench/Shooter" : i % 2 == 0 ? "Bench/Walker" : "Npc/Bystander";
    // The integer division gives the row: person 37 is in column 7 of row 3, at (21, 0, 9). The
    // player stands beyond row 0, at z = -40.
    people.push_back(&stage.Place(Vec3(i % kInRow, 0, i / kInRow) * kSpacing, part));
  }
  // Everybody is in the scene and has had two frames before the event goes out.
  stage.Frames(2);
  EventsManager::Instance().ThrowEvent(MissionEventType::关卡开始);
  stage.Advance(3);
  return people;
}

// The argument: how many of them shoot.
void FrameWith60People(benchmark::State& state) {
  PeopleStage stage;
  SetScene(stage, static_cast<int>(state.range(0)));
  Measure(state, [&] { stage.Frames(); });
  // Read after the loop: 1 means that the player has lost health, and so that the shooting had an
  // effect.
  state.counters["playerHurt"] = !PlayerController::Instance->CheckFullHp();
}
BENCHMARK(FrameWith60People)->Arg(0)->Arg(10)->Unit(benchmark::kMillisecond);

void FightWhile5Of60Fall(benchmark::State& state) {
  PeopleStage stage;
  const std::vector<NpcController*> people = SetScene(stage, 10);
  // Persons 10 to 14, in the second row, so all ten shooters go on firing while these fall.
  for (int i = 0; i < 5; ++i) stage.Shoot(*people[kInRow + i], HumanBone::Spine, 100);
  Measure(state, [&] { stage.Frames(); });
}
BENCHMARK(FightWhile5Of60Fall)->Unit(benchmark::kMillisecond)->Iterations(120);

}  // namespace
