/*
 * Times the engine's groundwork without the game: running the components of many objects, raising
 * an event, and cloning and destroying a tree. The small components here stand for typical ones,
 * and each benchmark builds its objects before the timing.
 */
#include <benchmark/benchmark.h>

#include "bench/Measure.h"
#include "engine/base/Event.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Clone.h"
#include "tests/support/TestEngine.h"

namespace {

struct Walker : Component {
  float speed = 1;
  std::vector<float> pauses{1, 2, 3};
  Ref<SceneObject> leader;
  int heard = 0;

  void OnFrame() override { Object().Move(Vec3::Forward * speed * Time().Delta()); }
  void Hear(int loudness) { heard += loudness; }

  DESCRIBE(Walker, (Component), speed, pauses, leader)
};

// Has no `OnFrame` of its own, so the 9000 objects with it show what idle ones cost.
struct Bystander : Component {};

void FrameOf10000ObjectsOfWhich1000Move(benchmark::State& state) {
  TestEngine engine;
  for (int i = 0; i < 10'000; ++i) {
    SceneObject& object = Objects().Create("Object");
    if (i % 10 == 0) {
      object.Add<Walker>();
    } else {
      object.Add<Bystander>();
    }
  }
  Measure(state, [&] { engine.Frames(); });
}
BENCHMARK(FrameOf10000ObjectsOfWhich1000Move)->Unit(benchmark::kMicrosecond);

void RaiseWith10Listeners(benchmark::State& state) {
  std::array<Walker, 10> listeners;
  Event<int> noise;
  for (Walker& listener : listeners) noise.Add(&listener, &Walker::Hear);
  // Zero leaves `heard` as it is, so it can't overflow however many rounds are run.
  Measure(state, [&] { noise(0); });
}
BENCHMARK(RaiseWith10Listeners);

void CloneAndDestroy50Objects(benchmark::State& state) {
  TestEngine engine;
  // Registered before the first clone is made.
  Classes().Add<Walker>();
  SceneObject original("Crowd");
  // Counting from 1 gives 49 children, 50 objects with the root. Each `leader` points to the root,
  // so the tree that is cloned is full of references into itself.
  for (int i = 1; i < 50; ++i) original.AddChild("Walker").Add<Walker>().leader = &original;
  Measure(state, [&] {
    Destroy(Clone(original));
    // Counts the work that `Destroy` may put off to the frame, and keeps copies from piling up
    // over the rounds.
    engine.Frames();
  });
}
BENCHMARK(CloneAndDestroy50Objects)->Unit(benchmark::kMicrosecond);

}  // namespace
