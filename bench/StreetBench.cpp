/*
 * Measures the street with a doubled crowd: its frames with all standing, with some falling and
 * with many fallen, the rays of shots, and the pictures; the loading is timed with the plain
 * street. Apart from that last one, each benchmark makes a game of its own and calls
 * LoadCrowdedStreet before anything else touches the people, because the helpers find "People" and
 * "Sniper" by name in the loaded scene.
 */
#include <benchmark/benchmark.h>

#include "bench/Measure.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/platform/Display.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/Clone.h"
#include "engine/scene/World.h"
#include "game/core/Layers.h"
#include "tests/support/GameTest.h"
#include "trials/StreetPerson.h"
#include "trials/StreetSniper.h"
#include "trials/StreetTraveller.h"

namespace {

constexpr LayerMask kShootable = LayerMask::Of({Layer_Npc, Layer_Vehicle, Layer_Scene});

// The street, with a twin for each of its thirty people.
void LoadCrowdedStreet(GameTest& game) {
  game.Load("street");
  SceneObject& people = *Objects().FindObject("People");
  for (const StreetPerson* person : people.FindAllBelow<StreetPerson>()) {
    SceneObject& twin = Clone(person->Object(), &people);
    twin.Move({0, 0, 2}, Space::World);
    // Not everybody travels, and Find gives null for those who don't.
    if (auto* traveller = twin.Find<StreetTraveller>()) traveller->start += 0.1f;
  }
  game.Advance(1);
}

// The direction has length 1, so a caller can scale it: FellPeople multiplies it by 110 to get its
// push. The street must be loaded, and the person must have a "chest" below it.
Ray RayAtChest(const SceneObject& person) {
  const Vec3 eye = Objects().FindObject("Sniper")->Position();
  return {eye, Normalize(person.Descendant("chest")->Position() - eye)};
}

// Strikes the first `count` children of "People", who must be at least that many. The hit is put
// together by hand on the chest instead of being cast, so nobody who stands in between can take
// it.
void FellPeople(int count) {
  for (int i = 0; i < count; ++i) {
    SceneObject& person = *Objects().FindObject("People")->Child(i);
    Collider& chest = *person.Descendant("chest")->Find<Collider>();
    const RayHit hit{&chest, &chest.Object(), chest.Object().Position(), Vec3::Up, 0};
    person.Find<StreetPerson>()->Fall(hit, RayAtChest(person).direction * 110);
  }
}

void StreetFrameWith60People(benchmark::State& state) {
  GameTest game;
  LoadCrowdedStreet(game);
  Measure(state, [&] { game.Frames(); });
}
BENCHMARK(StreetFrameWith60People)->Unit(benchmark::kMillisecond);

void StreetFrameWhile10Of60Fall(benchmark::State& state) {
  GameTest game;
  LoadCrowdedStreet(game);
  FellPeople(10);
  // The fall is started once, before the measuring, so the fixed number of frames also fixes which
  // part of it is measured.
  Measure(state, [&] { game.Frames(); });
}
BENCHMARK(StreetFrameWhile10Of60Fall)->Unit(benchmark::kMillisecond)->Iterations(120);

void StreetFrameWith30Of60AtRest(benchmark::State& state) {
  GameTest game;
  LoadCrowdedStreet(game);
  FellPeople(30);
  // Gives the fallen time to settle outside the measuring. The counter below is taken after it and
  // tells how many ragdolls really came to rest.
  game.Advance(10);
  Measure(state, [&] { game.Frames(); });
  state.counters["atRest"] =
      static_cast<double>(std::ranges::count_if(Objects().FindAll<Ragdoll>(), &Ragdoll::IsAtRest));
}
BENCHMARK(StreetFrameWith30Of60AtRest)->Unit(benchmark::kMillisecond);

// Each is aimed at somebody: the dearest kind.
void HundredAllHitsRaysInTheStreet(benchmark::State& state) {
  GameTest game;
  LoadCrowdedStreet(game);
  const SceneObject& people = *Objects().FindObject("People");
  std::vector<Ray> rays;
  // With 60 people, rays 0 to 59 go to each of them once, and rays 60 to 99 to the first 40 again.
  for (int i = 0; i < 100; ++i) rays.push_back(RayAtChest(*people.Child(i % people.ChildCount())));

  std::vector<RayHit> hits;
  size_t hitCount = 0;
  Measure(state, [&] {
    // Starts anew in each pass, so the counter tells the hits of one hundred rays, however many
    // passes are run.
    hitCount = 0;
    for (const Ray& ray : rays) {
      Physics().RayAll(ray, 500, kShootable, hits);
      hitCount += hits.size();
    }
  });
  state.counters["hits"] = static_cast<double>(hitCount);
}
BENCHMARK(HundredAllHitsRaysInTheStreet)->Unit(benchmark::kMillisecond);

void LoadingTheStreet(benchmark::State& state) {
  for (auto _ : state) {
    // Making the game is left out of the time. It is destroyed at the end of the body, with the
    // timer running again.
    state.PauseTiming();
    GameTest game;
    state.ResumeTiming();
    game.Load("street");
  }
}
BENCHMARK(LoadingTheStreet)->Unit(benchmark::kMillisecond)->Iterations(3);

// A picture may take 300 draw calls and 300,000 triangles; at low quality without a graphics card, 33 ms on 8 cores.
void StreetPictureWith60People(benchmark::State& state) {
  // Made before the game and so destroyed after it: the rendering is attached to it as long as the
  // game lives.
  const auto display = Display::Open({.title = "bench", .width = 1280, .height = 720, .offscreen = true});
  if (!display) {
    state.SkipWithError("nothing to draw with");
    return;
  }
  GameTest game;
  Rendering().Attach(*display);
  LoadCrowdedStreet(game);
  Rendering().SetQualityLevel(static_cast<int>(state.range(0)));
  SceneObject& sniper = *Objects().FindObject("Sniper");
  // Switched off, so that the view set up below stays as it is while the pictures are measured.
  sniper.Find<StreetSniper>()->SetEnabled(false);
  sniper.LookAt(Objects().FindObject("Mobster")->Position());
  // A zoom of 8 leaves an eighth of the angle: 60 degrees would become 7.5.
  sniper.Find<Camera>()->fieldOfView /= static_cast<float>(state.range(1));

  MeasurePictures(state, [&] { game.game->Frame(GameTest::kFrameSeconds, Picture::Draw); });
}
BENCHMARK(StreetPictureWith60People)
    ->ArgNames({"quality", "zoom"})
    ->ArgsProduct({{RenderWorld::kLowQuality, RenderWorld::kHighQuality}, {1, 8}})
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

}  // namespace
