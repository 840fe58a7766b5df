/*
 * Times four ways of starting the game, from the engine alone to a restart. The first three build
 * and destroy a game in each round, so the teardown is timed too; the last keeps one `GameTest`
 * and restarts it.
 */
#include <benchmark/benchmark.h>

#include "engine/base/LogCapture.h"
#include "engine/storage/FileStore.h"
#include "game/data/ConfigManager.h"
#include "game/flow/Game.h"
#include "tests/support/GameTest.h"

namespace {

// Each of these includes the one before it, and the end of the game.
void BootEngineOnly(benchmark::State& state) {
  const LogCapture log;
  for (auto _ : state) Game game({.contentFolder = PackedFolderOfProgram()});
}

void BootUpToTheTables(benchmark::State& state) {
  const LogCapture log;
  for (auto _ : state) {
    Game game({.contentFolder = PackedFolderOfProgram()});
    // The one step that the benchmark above lacks, so the difference between the two is what the
    // tables cost.
    ConfigManager::Instance().Load();
  }
}

void BootFirstRun(benchmark::State& state) {
  for (auto _ : state) GameTest game;
}

void BootWithRecords(benchmark::State& state) {
  GameTest game;
  // This second passes outside the timing, before the first restart.
  game.Advance(1);
  for (auto _ : state) game.Restart();
}

BENCHMARK(BootEngineOnly)->Unit(benchmark::kMillisecond);
BENCHMARK(BootUpToTheTables)->Unit(benchmark::kMillisecond);
BENCHMARK(BootFirstRun)->Unit(benchmark::kMillisecond);
BENCHMARK(BootWithRecords)->Unit(benchmark::kMillisecond);

}  // namespace
