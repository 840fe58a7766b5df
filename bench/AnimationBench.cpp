/*
 * Times the posing of a crowd by itself, without the rest of a frame, and the loading of the clips
 * that people share. The crowd is set up and run for a frame before the timing starts.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/AnimationWorld.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "tests/support/GameTest.h"

namespace {

constexpr int kPosedPeople = 60;
constexpr int kIdle = 1, kWalk = 2, kSpecial = 6;

// With the argument 1, everybody is always in the middle of a fade.
void Pose60People(benchmark::State& state) {
  GameTest game;
  std::vector<Animator*> people;
  for (int i = 0; i < kPosedPeople; ++i) {
    Animator& person = *people.emplace_back(CloneTemplate("Prefabs/NpcModel/guard")->Find<Animator>());
    person.controller = Resources().Load<AnimatorController>("animators/Person");
    // Spreads the phases evenly from 0 to 59/60, so that people in the same state aren't all at
    // the same point of their clip.
    person.phase = static_cast<float>(i) / kPosedPeople;
    person.SetInteger("StateID", i % 2 == 0 ? kWalk : kSpecial);
    // Neighbours share a number: persons 0 and 1 get 4, persons 58 and 59 get 33. At first it
    // matters to the odd ones, who are in `kSpecial`.
    person.SetInteger("SpecialAction", 4 + i / 2);
  }
  game.Frames();
  int frame = 0;
  for (auto _ : state) {
    if (state.range(0) != 0 && ++frame % 20 == 0) {
      // Frame 20 sends everybody to `kSpecial`, frame 40 to `kIdle`, frame 60 back again. From
      // frame 40 on, each switch therefore changes everybody's state.
      for (Animator* person : people) person->SetInteger("StateID", frame % 40 == 0 ? kIdle : kSpecial);
    }
    Animation().Pose(Stepping::kFrameSeconds);
  }
}
BENCHMARK(Pose60People)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void LoadThePeoplesClips(benchmark::State& state) {
  GameTest game;
  for (auto _ : state) benchmark::DoNotOptimize(ClipSet::Load("art/people/clips.glb"));
}
BENCHMARK(LoadThePeoplesClips)->Unit(benchmark::kMillisecond);

}  // namespace
