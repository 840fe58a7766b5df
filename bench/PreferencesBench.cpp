#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "engine/storage/Preferences.h"
#include "tests/support/TemporaryFolder.h"

namespace {

// The busiest frame of the game, a mission's result: several records of some kilobytes each, and a few counters.
void PreferencesCommit(benchmark::State& state) {
  constexpr int kRecords = 4;
  constexpr size_t kRecordSize = 4000;
  const TemporaryFolder folder;
  Preferences preferences(folder.Path());
  std::chrono::duration<double, std::milli> slowest{};
  int frame = 0;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    ++frame;
    for (int record = 0; record < kRecords; ++record) {
      const std::string key = std::to_string(record);
      preferences.SetString("record" + key, std::string(kRecordSize, static_cast<char>('a' + frame % 26)));
      preferences.SetInt("counter" + key, frame);
      preferences.Flush();
    }
    preferences.CommitFlushed();
    slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
  }
  state.counters["slowest_ms"] = slowest.count();
}
// Enough commits for the log to be folded in, which is the slow one.
BENCHMARK(PreferencesCommit)->Iterations(5000)->Unit(benchmark::kMicrosecond);

}  // namespace
