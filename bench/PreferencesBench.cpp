/*
 * Times what storing preferences costs, in a folder on the real disk. One benchmark writes and
 * flushes four records and four counters a frame, commits what was flushed and keeps the slowest
 * such frame. The other changes a single counter and commits everything.
 */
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
  constexpr int kCommitsPerScene = 500;
  const TemporaryFolder folder(TemporaryFolder::Place::Disk);
  Preferences preferences(folder.Path());
  std::chrono::duration<double, std::milli> slowest{};
  int frame = 0;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    ++frame;
    for (int record = 0; record < kRecords; ++record) {
      const std::string key = std::to_string(record);
      // The letter changes with each frame, so that no record is set to the text it already holds:
      // frame 1 writes 'b', frame 26 writes 'a'.
      preferences.SetString("record" + key, std::string(kRecordSize, static_cast<char>('a' + frame % 26)));
      preferences.SetInt("counter" + key, frame);
      preferences.Flush();
    }
    preferences.CommitFlushed();
    slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);

    // The slowest frame was noted above and the timer is paused, so this commit counts in neither
    // figure. 5000 frames make ten of them.
    if (frame % kCommitsPerScene == 0) {
      state.PauseTiming();
      preferences.CommitAll();
      state.ResumeTiming();
    }
  }
  state.counters["slowest_ms"] = slowest.count();
}
BENCHMARK(PreferencesCommit)->Iterations(5000)->Unit(benchmark::kMicrosecond);

// What a pause or a change of scene costs.
void PreferencesCommitAll(benchmark::State& state) {
  const TemporaryFolder folder(TemporaryFolder::Place::Disk);
  Preferences preferences(folder.Path());
  int count = 0;
  for (auto _ : state) {
    preferences.SetInt("counter", ++count);
    preferences.CommitAll();
  }
}
BENCHMARK(PreferencesCommitAll)->Iterations(100)->Unit(benchmark::kMicrosecond);

}  // namespace
