/*
 * Checks that the preferences survive kills, damaged files, full disks and folders that are
 * read-only or moved. The rule behind most tests has two steps: Flush marks the values set so far
 * as belonging together, and CommitFlushed then stores them, while CommitAll stores everything at
 * once. Runs that must die or live under limits happen in child processes, which end by SIGKILL so
 * that no destructor can save anything. The parent then opens the same folder and sees only what
 * had reached the files.
 */
#include "engine/storage/Preferences.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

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

  // Waits for the child's death, so the folder is free when the test opens it next.
  void RunChild(auto play) { waitpid(StartChild(play), nullptr, 0); }

  TemporaryFolder folder;
  LogCapture log;
};

TEST_F(PreferencesTest, ValuesKeepTheirTypesAcrossRuns) {
  {
    Preferences preferences(folder.Path());
    preferences.SetInt("coins", -5);
    // A whole number stored as a float has to come back as a float; the comparison of all values
    // below tells 1 from 1.0f.
    preferences.SetFloat("volume", 1);
    // The key would break a statement that was put together from text, and the value holds a zero
    // and a byte that is not UTF-8.
    preferences.SetString("'; DROP TABLE preferences; --", "12\0\xFF"s);
    preferences.SetString("empty", "");
    preferences.SetInt("gone", 1);
    ASSERT_TRUE(preferences.CommitAll());
    // Deleted after the commit, so only the closing of the preferences at the end of this block
    // can store the deletion.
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
    // Nothing has been flushed since "never flushed" was set, so this commit leaves it out.
    preferences.CommitFlushed();
    preferences.SetInt("in the last frame", 1);
    // Flushed but not committed before the kill, so this value is lost as well, and "never
    // flushed" with it.
    preferences.Flush();
  });
  EXPECT_EQ(Preferences(folder.Path()).All(), (PreferenceValues{{"shown", 1}}));
}

TEST_F(PreferencesTest, TheEngineCommitsFlushesWithTheirFrameAndEverythingOnAPause) {
  // Sets one value in an engine of its own, lets goOn act, kills the process and tells whether the
  // value is in the folder.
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
  // A frame commits only what was flushed, so a value that was merely set is lost.
  EXPECT_FALSE(survives("set", [](Engine& engine) { engine.Frame(0); }));
  EXPECT_TRUE(survives("paused", [](Engine& engine) { engine.SetPaused(true); }));
  EXPECT_TRUE(survives("flushed", [](Engine& engine) {
    Prefs().Flush();
    engine.Frame(0);
  }));
}

// Each frame of the child moves a coin into a long record and then reports that its picture is on show.
TEST_F(PreferencesTest, KilledInTheMiddleOfSavingItLosesNothingThatWasShown) {
  constexpr int kKills = 100;
  // The letter depends on the frame, so a record from another frame or one of mixed parts does not
  // compare equal.
  const auto recordOf = [](int frame) { return std::string(20'000, static_cast<char>('a' + frame % 26)); };
  RandomGenerator random;
  for (int round = 0; round < kKills; ++round) {
    int pipeEnds[2];
    ASSERT_EQ(pipe(pipeEnds), 0);
    const pid_t child = StartChild([&](Preferences& preferences) {
      for (int frame = preferences.GetInt("bought") + 1;; ++frame) {
        preferences.SetInt("coins", -frame);
        // The coins are already flushed while the record is not; a commit that took this state
        // alone would show coins that do not match "bought".
        preferences.Flush();
        preferences.SetString("record", recordOf(frame));
        preferences.SetInt("bought", frame);
        preferences.Flush();
        // Every 64th frame commits everything, so that kills can also hit the path taken on a
        // pause.
        const bool pausing = frame % 64 == 0;
        if (!(pausing ? preferences.CommitAll() : preferences.CommitFlushed())) return;
        // Reported only after the commit has succeeded, so whatever the parent reads from the pipe
        // must be on the disk.
        if (write(pipeEnds[1], &frame, sizeof frame) < 0) return;
      }
    });
    // While the parent held this end open, the reading loop below would never see the end of the
    // pipe after the child's death.
    close(pipeEnds[1]);
    int shown = 0;
    // Blocks until the first frame is committed; the random wait of up to a millisecond then moves
    // the kill to varying points of later frames.
    const bool started = read(pipeEnds[0], &shown, sizeof shown) > 0;
    usleep(random.Range(0, 1000));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Takes the reports still in the pipe, so that shown is the last frame the child announced.
    for (int frame = 0; read(pipeEnds[0], &frame, sizeof frame) > 0;) shown = frame;
    close(pipeEnds[0]);
    ASSERT_TRUE(started);

    const Preferences preferences(folder.Path());
    const int bought = preferences.GetInt("bought");
    ASSERT_THAT(log.errors, testing::IsEmpty());
    // The kill may fall between a commit and its report, so the file may be one frame ahead, but
    // never behind.
    ASSERT_THAT(bought, testing::AnyOf(shown, shown + 1));
    ASSERT_EQ(preferences.GetInt("coins"), -bought);
    ASSERT_TRUE(preferences.GetString("record") == recordOf(bought));
  }
}

// Of a file as a killed run leaves it, with its last commits in the log.
TEST_F(PreferencesTest, WhatLiesAroundADamagedPageIsReadAndTheCopyHasTheRest) {
  PreferenceValues all;
  // Enough entries to spread over several pages; the first and the last key serve as markers for
  // both ends.
  for (int i = 0; i < 600; ++i) all[Format("key {0:D3}", i)] = i;
  const auto play = [&](Preferences& preferences) {
    for (const auto& [key, value] : all) preferences.Set(key, value);
    preferences.CommitAll();
    preferences.SetInt("key 000", 7);
    preferences.SetInt("key 599", 7);
    preferences.CommitAll();
  };
  RunChild(play);
  const std::string copy = folder.Read("preferences.db.copy");
  const std::string sound = folder.Read("preferences.db").substr(0, copy.size());
  const std::string noPage(4096, '\0');
  // The child changed these two in its own process, so the parent's expectation has to follow.
  all["key 000"] = all["key 599"] = 7;

  int halves = 0;
  // Blanks one page of the file at a time, first with the copy present and then without it.
  for (size_t page = 0; page < sound.size(); page += noPage.size()) {
    SCOPED_TRACE(page);
    const std::string damaged = std::string(sound).replace(page, noPage.size(), noPage);
    for (const bool hasCopy : {true, false}) {
      folder.Write("preferences.db", damaged);
      // Empties the log, so that its contents cannot make up for the blanked page.
      folder.Write("preferences.db-wal", "");
      folder.Write("preferences.db.copy", hasCopy ? copy : "");
      const Preferences preferences(folder.Path());
      EXPECT_TRUE(preferences.WasDamaged());
      // With the copy nothing may be missing; without it, only the report of the damage is
      // required for each single page.
      EXPECT_TRUE(!hasCopy || preferences.All() == all);
      if (preferences.GetInt("key 000") == 7 && preferences.GetInt("key 599") == 7) ++halves;
    }
    // The opening above has already put the file right, so the next one finds no damage.
    EXPECT_FALSE(Preferences(folder.Path()).WasDamaged());
  }
  // The openings with a copy give exactly one hit per page, so a larger count means that both
  // markers were also read at least once without a copy.
  EXPECT_GT(halves, std::ssize(sound) / std::ssize(noPage));
  // The first damaged file is kept under another name, unchanged, with its first page still blank.
  EXPECT_TRUE(folder.Read("preferences.db.damaged-1") == noPage + sound.substr(noPage.size()));
  EXPECT_EQ(log.Count("set aside"), std::ssize(log.errors));
}

TEST_F(PreferencesTest, ASecondRunWaitsForTheFirstAndLeavesItsFileAlone) {
  int pipeEnds[2];
  ASSERT_EQ(pipe(pipeEnds), 0);
  const pid_t quitting = StartChild([&](Preferences& preferences) {
    preferences.SetInt("coins", 1);
    // One byte tells the parent that the child has the preferences open, so the parent's own
    // opening really meets a run in progress.
    if (write(pipeEnds[1], "", 1) != 1) return;
    usleep(700'000);
    preferences.CommitAll();
  });
  char ready = 0;
  ASSERT_EQ(read(pipeEnds[0], &ready, 1), 1);
  {
    Preferences first(folder.Path());
    // The child commits this value only after 0.7 seconds, so reading 1 shows that the opening
    // waited for it.
    EXPECT_EQ(first.GetInt("coins"), 1);
    // The wait is limited: a folder that stays in use is refused with an exception.
    EXPECT_THROW(Preferences(folder.Path()), std::runtime_error);
    first.SetInt("coins", 2);
    EXPECT_TRUE(first.CommitAll());
  }
  waitpid(quitting, nullptr, 0);
  EXPECT_EQ(Preferences(folder.Path()).GetInt("coins"), 2);
  EXPECT_THAT(log.errors, testing::IsEmpty());
}

// No file can grow beyond that size: what the process writes there is refused, as on a full disk.
void LimitFiles(rlim_t bytes) {
  // By default this signal ends the process; when it is ignored, the write returns an error, as
  // the test needs.
  signal(SIGXFSZ, SIG_IGN);
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  // Only the soft limit is changed and the hard one is left alone, so the same process can lift
  // the limit again later.
  limit.rlim_cur = std::min(bytes, limit.rlim_max);
  setrlimit(RLIMIT_FSIZE, &limit);
}

TEST_F(PreferencesTest, AFullDiskIsReadAndWhatItRefusesIsStoredOnceThereIsRoom) {
  Preferences(folder.Path()).SetInt("coins", 5);
  const std::string record(200'000, 'x');
  RunChild([&](Preferences& earlier) {
    earlier.SetInt("coins", 6);
    earlier.Flush();
    earlier.CommitFlushed();
  });
  // Started without StartChild, because the limit has to be in force before the preferences are
  // opened.
  const pid_t child = StartProcess([&] {
    LimitFiles(0);
    Preferences preferences(folder.Path());
    // The 6 comes from a killed run, so its last commit must be readable even when nothing can be
    // written.
    const bool isRead = preferences.GetInt("coins") == 6;
    preferences.SetString("record", record);
    preferences.Flush();
    const bool isRefused = !preferences.CommitFlushed() && !preferences.CommitFlushed() && preferences.IsFailing();
    // The child passes on its findings as a stored value. It is set after the Flush, and the first
    // commit that succeeds is still expected to store it.
    preferences.SetInt("read, refused, and logged once", isRead && isRefused && log.errors.size() == 1);
    LimitFiles(RLIM_INFINITY);
    preferences.CommitFlushed();
    raise(SIGKILL);
  });
  waitpid(child, nullptr, 0);
  const Preferences preferences(folder.Path());
  EXPECT_EQ(preferences.GetInt("read, refused, and logged once"), 1);
  EXPECT_TRUE(preferences.GetString("record") == record);
}

TEST_F(PreferencesTest, SavingGoesOnWhenOthersHaveFilledTheDisk) {
  constexpr int kCommits = 100;
  RunChild([&](Preferences& preferences) {
    preferences.CommitAll();
    // The files may not grow beyond the database's present size, so 100 records of 20,000
    // characters, 2,000,000 in all, fit only if space is used again.
    LimitFiles(folder.Read("preferences.db").size());
    for (int commit = 1; commit <= kCommits; ++commit) {
      preferences.SetString("record", std::string(20'000, static_cast<char>('a' + commit % 26)));
      preferences.SetInt("commits", commit);
      preferences.Flush();
      if (!preferences.CommitFlushed()) return;
    }
  });
  EXPECT_EQ(Preferences(folder.Path()).GetInt("commits"), kCommits);
}

// Also with the last commits, which are only in the log.
TEST_F(PreferencesTest, AFolderThatMayOnlyBeReadIsRead) {
  for (const char* where : {"in the file", "in the log"}) {
    RunChild([&](Preferences& preferences) {
      preferences.SetInt(where, 1);
      preferences.Flush();
      preferences.CommitFlushed();
    });
  }
  for (const char* file : {"preferences.db", "preferences.db-wal"}) chmod(folder.PathOf(file).c_str(), 0444);
  // Without write permission on the folder no helper file can be created next to the database
  // either.
  chmod(folder.Path().c_str(), 0555);
  const pid_t child = StartProcess([&] {
    // Permissions do not hold root back, so the child first gives up its rights; if it can't, the
    // test fails instead of passing for nothing.
    if (geteuid() == 0 && setuid(65534) != 0) throw std::runtime_error("root may write everywhere");
    const Preferences preferences(folder.Path());
    const bool isRead = preferences.GetInt("in the file") == 1 && preferences.GetInt("in the log") == 1;
    // An exception is the child's way to report failure: the status checked below is then not 0.
    if (!isRead || !preferences.IsFailing()) throw std::runtime_error("it isn't");
  });
  int status = 0;
  waitpid(child, &status, 0);
  EXPECT_EQ(status, 0);
  // The files inside can be removed again only once the folder is writable.
  chmod(folder.Path().c_str(), 0755);
}

TEST_F(PreferencesTest, AFolderThatIsMovedAwayInPlayIsBegunAnewWithAllValues) {
  const std::string home = folder.PathOf("home");
  {
    Preferences preferences(home);
    preferences.SetInt("old", 1);
    preferences.CommitAll();
    // The open files move along with the folder, so writing on through them would store the values
    // in a place where the next start does not look.
    std::filesystem::rename(home, folder.PathOf("elsewhere"));
    preferences.SetInt("new", 1);
    preferences.Flush();
    EXPECT_TRUE(preferences.CommitFlushed());
  }
  // The new file also holds "old", which was committed before the move; the moved folder keeps its
  // state and gets nothing new.
  EXPECT_EQ(Preferences(home).All(), (PreferenceValues{{"new", 1}, {"old", 1}}));
  EXPECT_EQ(Preferences(folder.PathOf("elsewhere")).All(), (PreferenceValues{{"old", 1}}));
}

}  // namespace
