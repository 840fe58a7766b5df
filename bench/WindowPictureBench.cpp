#include <benchmark/benchmark.h>

#include "engine/platform/Display.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "engine/ui/paint/Canvas.h"
#include "tests/support/TestEngine.h"

namespace {

// A window drawn to the last pixel at 1280 x 720, with the reading back that makes the driver finish.
struct WindowPicture {
  std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  TestEngine test;
  ui::Canvas canvas;

  WindowPicture() { Rendering().Attach(*display); }

  ui::Panel& Open(const char* url) {
    ui::Panel& window = Ui().Packages().Create(url);
    Ui().Root().AddChild(window);
    return window;
  }
  void Draw() {
    Rendering().BindScreen();
    canvas.Draw(Ui());
    Rendering().ReadScreen();
  }
};

void DrawWindow(benchmark::State& state, const char* url) {
  WindowPicture picture;
  picture.Open(url);
  picture.test.Advance(1);
  picture.Draw();
  for (auto _ : state) picture.Draw();
  state.counters["calls"] = picture.canvas.DrawCalls();
}
BENCHMARK_CAPTURE(DrawWindow, Toast, "ui://Common/FloatingMessage")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawWindow, Dialog, "ui://Common/GameTipWindow")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawWindow, Crowded, "ui://Trials/Skins")->UseRealTime()->Unit(benchmark::kMillisecond);

// From the file to the finished picture, with none of its pictures and hardly a letter loaded yet. Shaders are built.
void FirstPictureOfWindow(benchmark::State& state, const char* url) {
  WindowPicture picture;
  ui::Panel& warmUp = picture.Open("ui://Common/ActivityLoadingPanel");
  warmUp.AddChild(picture.Open("ui://Common/FloatingMessage"));
  for (const bool greyed : {false, true}) {
    warmUp.SetGreyed(greyed);
    picture.Draw();
  }
  warmUp.Dispose();
  for (auto _ : state) {
    picture.Open(url);
    picture.Draw();
  }
}
BENCHMARK_CAPTURE(FirstPictureOfWindow, Crowded, "ui://Trials/Skins")
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FirstPictureOfWindow, Loading, "ui://Common/LoadingPanel")
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
