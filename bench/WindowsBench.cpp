/*
 * Measures windows without any display attached: a long list that scrolls, a huge window that is
 * opened, and each of the game's own windows. The first two windows are made up here and put into
 * the file store as XML, where Open finds them by package and component. Paint is part of what is
 * timed, and an error logged during the first two benchmarks is reported in place of their result.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/ui/Ui.h"
#include "engine/ui/paint/Painter.h"
#include "tests/support/TestEngine.h"

namespace {

// The renderer in ScrollThousandRows looks up "place", "player" and "score", so those names must
// change in both places.
constexpr const char* kRow = R"(
  <button skin="card" height="72" layout="row" gap="m" padding="0 m">
    <text name="place" type="value" width="64" text="1"/>
    <icon url="icons/role"/>
    <text name="player" type="label" width="fill" fit="ellipsis" text="Night Owl"/>
    <label name="score" skin="amount" icon="icons/trophy" title="2,480"/>
  </button>)";

// The window stays below the root until the caller disposes of it.
ui::Panel& Open(std::string_view package, std::string_view component) {
  ui::Panel& window = Ui().Packages().Create(package, component);
  Ui().Root().AddChild(window);
  return window;
}

void Paint(ui::Painter& painter) {
  painter.Begin(Ui().ScreenPixels(), Ui().PixelsPerUnit());
  Ui().Paint(painter);
}

// A whole frame with its painting, while a board of 1,000 rows moves at the speed of a hard flick.
void ScrollThousandRows(benchmark::State& state, bool isVirtual) {
  constexpr float kUnitsPerFrame = 50;
  TestEngine game;
  Files().Put(
      "windows/Bench/Board.xml",
      Format(R"(<window><list name="list" inset="32 200" gap="s" virtual="{0}">{1}</list></window>)", isVirtual, kRow));
  ui::List& list = Open("Bench", "Board").Child<ui::List>("list");
  // Each row gets texts of its own, so a row that is used again has to be laid out anew. Index 0
  // shows 1, "Marksman 0" and 90000; index 999 shows 1000, "Marksman 36963" and 7083.
  list.SetRenderer([](int index, ui::Panel& row) {
    row.Child<ui::Text>("place").SetText(ToText(index + 1));
    row.Child<ui::Text>("player").SetText(Format("Marksman {0}", index * 37));
    row.Child<ui::Label>("score").SetTitle(ToText(90000 - index * 83));
  });
  // The renderer is set by now, so rows can be filled as soon as the count asks for them.
  list.SetCount(1000);
  ui::Scroller& scroller = *list.GetScroller();
  ui::Painter painter;
  // The first painting, with all that it has to prepare, stays out of the time.
  Paint(painter);
  for (auto _ : state) {
    // Wraps round at the end, so the list keeps moving for any number of frames: with a range of
    // 1000, position 980 is followed by 30.
    scroller.ScrollTo(std::fmod(scroller.Position() + kUnitsPerFrame, scroller.Range()));
    game.Frames();
    Paint(painter);
  }
  if (!game.log.errors.empty()) state.SkipWithError(game.log.errors.front().c_str());
}
BENCHMARK_CAPTURE(ScrollThousandRows, Pooled, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ScrollThousandRows, Virtual, true)->Unit(benchmark::kMillisecond);

// From its file to its first picture: a made-up window of 700 objects, more than any of the game has.
void OpenHugeWindow(benchmark::State& state) {
  constexpr int kRows = 100;
  TestEngine game;
  std::string rows;
  for (int row = 0; row < kRows; ++row) rows += kRow;
  Files().Put("windows/Bench/Huge.xml", Format(R"(<window><grid inset="0" columns="5">{0}</grid></window>)", rows));
  ui::Painter painter;
  for (auto _ : state) {
    ui::Panel& window = Open("Bench", "Huge");
    Paint(painter);
    window.Dispose();
    // With its package gone, the next pass has to build the window from the file again. The frame
    // after it lets the stage free what was disposed of.
    Ui().Packages().Remove("Bench");
    game.Frames();
  }
  if (!game.log.errors.empty()) state.SkipWithError(game.log.errors.front().c_str());
}
BENCHMARK(OpenHugeWindow)->Unit(benchmark::kMillisecond);

// Each window of the game for the first time, with letters and pictures still to be loaded; the time is the slowest's.
void OpenSlowestWindow(benchmark::State& state) {
  TestEngine game;
  ui::Painter painter;
  for (auto _ : state) {
    std::chrono::duration<double> slowest{0};
    for (const std::string& component : Ui().Packages().AllComponents()) {
      // A component is named by package and window: "Common/GameTipWindow" gives "Common" and
      // "GameTipWindow".
      const std::vector<std::string> path = Split(component, '/');
      const auto start = std::chrono::steady_clock::now();
      ui::Panel& window = Open(path[0], path[1]);
      Paint(painter);
      // Taken before the clearing up, which is thus not counted.
      const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
      // Must come before `slowest` is raised, or no window would ever be slower than it and the
      // label would stay empty.
      if (taken > slowest) state.SetLabel(component);
      slowest = std::max(slowest, taken);
      window.Dispose();
      Ui().Packages().Remove(path[0]);
      game.Frames();
    }
    // Reports the slowest window alone; the pass itself lasts as long as all of them together.
    state.SetIterationTime(slowest.count());
  }
}
BENCHMARK(OpenSlowestWindow)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
