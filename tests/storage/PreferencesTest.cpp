#include "engine/storage/Preferences.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/Engine.h"
#include "engine/base/LogCapture.h"
#include "engine/base/Random.h"
#include "tests/support/StartProcess.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace std::string_literals;

class PreferencesTest : public testing::Test {
 protected:
  // Runs `play` on the folder's preferences in a process of its own, which then dies without closing anything.
  pid_t StartChild(auto play) {
    return StartProcess([&] {
      Preferences preferences(folder.Path());
      play(preferences);
      raise(SIGKILL);
    });
  }

  void RunChild(auto play) { waitpid(StartChild(play), nullptr, 0); }

  TemporaryFolder folder;
  LogCapture log;
};

TEST_F(PreferencesTest, ValuesKeepTheirTypesAcrossRuns) {
  {
    Preferences preferences(folder.Path());
    preferences.SetInt("coins", -5);
    preferences.SetFloat("volume", 1);
    preferences.SetString("'; DROP TABLE preferences; --", "12\0\xFF"s);
    preferences.SetString("empty", "");
    preferences.SetInt("gone", 1);
    ASSERT_TRUE(preferences.CommitAll());
    preferences.DeleteKey("gone");
  }
  const Preferences preferences(folder.Path());
  const PreferenceValues expected = {
      {"coins", -5}, {"volume", 1.0f}, {"'; DROP TABLE preferences; --", "12\0\xFF"s}, {"empty", ""}};
  EXPECT_EQ(preferences.All(), expected);
  EXPECT_EQ(preferences.GetInt("volume", 9), 9);
}

TEST_F(PreferencesTest, OnlyWhatWasFlushedAndCommittedSurvivesAKill) {
  RunChild([](Preferences& preferences) {
    preferences.SetInt("shown", 1);
    preferences.Flush();
    preferences.CommitFlushed();
    preferences.SetInt("never flushed", 1);
    preferences.CommitFlushed();
    preferences.SetInt("in the last frame", 1);
    preferences.Flush();
  });
  EXPECT_EQ(Preferences(folder.Path()).All(), (PreferenceValues{{"shown", 1}}));
}

TEST_F(PreferencesTest, TheEngineCommitsFlushesWithTheirFrameAndEverythingOnAPause) {
  const auto survives = [&](const char* key, auto goOn) {
    const pid_t child = StartProcess([&] {
      Engine engine({.preferencesFolder = folder.Path()});
      Prefs().SetInt(key, 1);
      goOn(engine);
      raise(SIGKILL);
    });
    waitpid(child, nullptr, 0);
    return Preferences(folder.Path()).HasKey(key);
  };
  EXPECT_FALSE(survives("set", [](Engine& engine) { engine.Frame(0); }));
  EXPECT_TRUE(survives("paused", [](Engine& engine) { engine.SetPaused(true); }));
  EXPECT_TRUE(survives("flushed", [](Engine& engine) {
    Prefs().Flush();
    engine.Frame(0);
  }));
}

// Each frame of the child moves a coin into a long record and then reports that its picture is on show.
TEST_F(PreferencesTest, KilledInTheMiddleOfSavingItLosesNothingThatWasShown) {
  constexpr int kKills = 300;
  const auto recordOf = [](int frame) { return std::string(20'000, static_cast<char>('a' + frame % 26)); };
  RandomGenerator random;
  for (int round = 0; round < kKills; ++round) {
    int pipeEnds[2];
    ASSERT_EQ(pipe(pipeEnds), 0);
    const pid_t child = StartChild([&](Preferences& preferences) {
      for (int frame = preferences.GetInt("bought") + 1;; ++frame) {
        preferences.SetInt("coins", -frame);
        preferences.Flush();
        preferences.SetString("record", recordOf(frame));
        preferences.SetInt("bought", frame);
        preferences.Flush();
        const bool pausing = frame % 64 == 0;
        if (!(pausing ? preferences.CommitAll() : preferences.CommitFlushed())) return;
        if (write(pipeEnds[1], &frame, sizeof frame) < 0) return;
      }
    });
    close(pipeEnds[1]);
    int shown = 0;
    const bool started = read(pipeEnds[0], &shown, sizeof shown) > 0;
    usleep(random.Range(0, 1000));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    for (int frame = 0; read(pipeEnds[0], &frame, sizeof frame) > 0;) shown = frame;
    close(pipeEnds[0]);
    ASSERT_TRUE(started);

    const Preferences preferences(folder.Path());
    const int bought = preferences.GetInt("bought");
    ASSERT_THAT(log.errors, testing::IsEmpty());
    ASSERT_THAT(bought, testing::AnyOf(shown, shown + 1));
    ASSERT_EQ(preferences.GetInt("coins"), -bought);
    ASSERT_TRUE(preferences.GetString("record") == recordOf(bought));
  }
}

TEST_F(PreferencesTest, DamagedFilesAreSetAsideEachUnderItsOwnName) {
  Preferences(folder.Path()).SetString("record", std::string(20'000, 'x'));
  const std::string cutShort = folder.Read("preferences.db").substr(0, 6000);
  const std::string noise(5000, '?');

  for (const std::string& damaged : {cutShort, noise}) {
    folder.Write("preferences.db", damaged);
    folder.Write("preferences.db-wal", "");
    Preferences preferences(folder.Path());
    EXPECT_TRUE(preferences.All().empty());
    preferences.SetInt("anew", 1);
  }
  EXPECT_EQ(log.Count("set aside"), 2);
  EXPECT_TRUE(folder.Read("preferences.db.damaged-1") == cutShort);
  EXPECT_TRUE(folder.Read("preferences.db.damaged-2") == noise);
  EXPECT_EQ(Preferences(folder.Path()).GetInt("anew"), 1);
}

TEST_F(PreferencesTest, ASecondRunLeavesTheFirstOnesFileAlone) {
  {
    Preferences first(folder.Path());
    first.SetInt("coins", 1);
    Preferences second(folder.Path());
    second.SetInt("coins", 2);
    EXPECT_FALSE(first.IsFailing());
    EXPECT_TRUE(second.IsFailing());
    EXPECT_FALSE(second.CommitAll());
  }
  EXPECT_EQ(log.Count("saves nothing"), 1);
  EXPECT_EQ(Preferences(folder.Path()).GetInt("coins"), 1);
}

TEST_F(PreferencesTest, WhatAFullDiskRefusedIsStoredOnceThereIsRoom) {
  const std::string record(200'000, 'x');
  RunChild([&](Preferences& preferences) {
    signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit full = {100'000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    preferences.SetString("record", record);
    preferences.Flush();
    const bool refused = !preferences.CommitFlushed() && !preferences.CommitFlushed() && preferences.IsFailing();
    preferences.SetInt("refused, and logged once", refused && log.errors.size() == 1);
    setrlimit(RLIMIT_FSIZE, &usual);
    preferences.CommitFlushed();
  });
  const Preferences preferences(folder.Path());
  EXPECT_EQ(preferences.GetInt("refused, and logged once"), 1);
  EXPECT_TRUE(preferences.GetString("record") == record);
}

}  // namespace
