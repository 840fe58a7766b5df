/*
 * Times drawing a district without a mission, and loading one. Both benchmarks open a `Studio`
 * first, which joins an offscreen display to a bare engine. The picture benchmark then puts a
 * camera at a nest and turns it a little before each picture, so that consecutive pictures differ.
 */
#include <benchmark/benchmark.h>

#include "bench/Measure.h"
#include "engine/district/District.h"
#include "engine/platform/Display.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/World.h"
#include "tests/support/BareDistrict.h"
#include "tests/support/TestEngine.h"

namespace {

constexpr float kSweepDegrees = 40;
constexpr float kLookDownDegrees = 14;

// The display is declared before the engine and is therefore destroyed after it, so the renderer
// never outlives what it draws to.
struct Studio {
  std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  TestEngine test;

  // On false the benchmark is already marked as skipped, and the caller must return without
  // entering its loop.
  bool Open(benchmark::State& state) {
    if (!display) {
      state.SkipWithError("There is no way to draw");
      return false;
    }
    Rendering().Attach(*display);
    return true;
  }
};

// An empty district from its first nest, while the view sweeps by a fiftieth of its height in each picture.
void DistrictPicture(benchmark::State& state, const std::string& scene) {
  Studio studio;
  if (!studio.Open(state)) return;
  Rendering().SetQualityLevel(static_cast<int>(state.range(0)));
  LoadBareDistrict(scene);
  // The scene must be loaded by now, and its list `nests` must not be empty, since `front` needs
  // an element.
  const Place& nest = District::Instance->GetPlaces().List("nests").front();
  Camera& camera = Objects().Create("Camera").Add<Camera>();
  camera.fieldOfView = static_cast<float>(state.range(1));

  // Lives outside the lambda, so the sweep goes on from the untimed pictures into the timed ones.
  float swept = 0;
  MeasurePictures(state, [&] {
    // The clock advances by the same step however long a picture takes, so each run renews the
    // scenery at the same pictures.
    Time().BeginFrame(1.0 / 60);  // what is kept of the scenery is renewed now and then
    swept += camera.fieldOfView / 50;
    // Swings between 20 degrees left and right of the nest's yaw. With a field of view of 50 a
    // picture adds 1 degree: the 16 untimed and 20 timed ones go from -19 to +16 without turning
    // back. With 6 it adds 0.12.
    const float yaw = nest.yaw + PingPong(swept, kSweepDegrees) - kSweepDegrees / 2;
    camera.Object().SetPose(nest.position, Quat::Euler(kLookDownDegrees, yaw, 0));
    Rendering().DrawCameras();
  });
}
BENCHMARK_CAPTURE(DistrictPicture, downtown, "CJ_01_Sunny")
    ->ArgNames({"quality", "fov"})
    ->ArgsProduct({{RenderWorld::kLowQuality, RenderWorld::kHighQuality}, {50, 6}})
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DistrictPicture, harbour, "CJ_02_Sunny")
    ->ArgNames({"quality", "fov"})
    ->ArgsProduct({{RenderWorld::kLowQuality, RenderWorld::kHighQuality}, {50, 6}})
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DistrictPicture, hill, "CJ_03_Sunny")
    ->ArgNames({"quality", "fov"})
    ->ArgsProduct({{RenderWorld::kLowQuality, RenderWorld::kHighQuality}, {50, 6}})
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

void DistrictLoad(benchmark::State& state) {
  Studio studio;
  if (!studio.Open(state)) return;
  for (auto _ : state) {
    LoadBareDistrict("CJ_01_Sunny");
    // Part of the timing, so that whatever a load leaves to the next frame is counted.
    studio.test.Frames();
  }
}
BENCHMARK(DistrictLoad)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
