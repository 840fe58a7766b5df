/*
 * Times reading all the tables, with a new ConfigManager for each pass, and finding one text in
 * tables that were loaded beforehand.
 */
#include <benchmark/benchmark.h>

#include "game/data/ConfigManager.h"
#include "tests/support/TestEngine.h"

namespace {

void LoadAllTables(benchmark::State& state) {
  const TestEngine engine;
  for (auto _ : state) {
    ConfigManager config;
    if (!config.Load()) state.SkipWithError("the tables can't be read");
  }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

// Windows do this for every label that they fill.
void FindText(benchmark::State& state) {
  const TestEngine engine;
  ConfigManager config;
  config.Load();
  // Without DoNotOptimize the compiler might drop a lookup whose result nobody uses.
  for (auto _ : state) benchmark::DoNotOptimize(config.GetLanguageEntity("Main_01_01_name"));
}
BENCHMARK(FindText);

}  // namespace
