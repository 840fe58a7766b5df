/*
 * Plays short scripts in the built app and judges it from outside, by its exit code and its log.
 * The code is 0 for a script that got through, 1 for one that failed and 2 for options that are
 * refused. Script, log and any named data folder lie in a temporary folder that belongs to one
 * test, so several plays within a test can build on what was saved.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/base/Text.h"
#include "engine/storage/FileStore.h"
#include "tests/support/TemporaryFolder.h"

using testing::HasSubstr;
using testing::Not;

namespace {

// Runs the real program. CI trusts its scripts to fail when the game is wrong, so that is what is tested here.
class Program : public testing::Test {
 protected:
  // The shell changes into the folder first, so that scripts and options can use relative names.
  // The log holds only the latest play, as each one overwrites it. A result of -1 means that the
  // command did not end by exiting.
  int Play(std::string_view script, std::string_view options = "--fresh") {
    folder.Write("play.script", script);
    const std::string app = std::filesystem::path(PackedFolderOfProgram()).replace_filename("app");
    // The graphics driver never frees all that it takes.
    const std::string command = Format(
        "cd '{0}' && ASAN_OPTIONS=detect_leaks=0 '{1}' --offscreen 320x180 --seed 1 --scene gallery "
        "--script play.script {2} 2>log",
        folder.Path(), app, options);
    const int status = std::system(command.c_str());
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }
  std::string Output() const { return folder.Read("log"); }

  TemporaryFolder folder;
};

TEST_F(Program, EndsAtTheFirstCommandThatFailsAndNamesItsLine) {
  for (const char* command :
       {"dance", "wait soon", "until GalleryBoard/nothing 0.1", "gone GalleryBoard 0.1", "expect GalleryBoard/points 7",
        "aim Nobody", "picture /dev/null/no.png", "expect GalleryBoard/points 1*", "same GalleryBoard/points",
        "release second", "grant Item_Nothing_1", "platform online maybe", "restart 5"}) {
    EXPECT_EQ(Play(Format("# a comment\nwait 0.1\n{0}\nlog went on", command)), 1) << command;
    EXPECT_THAT(Output(), HasSubstr(Format("play.script:3: {0} failed: ", command)));
    EXPECT_THAT(Output(), Not(HasSubstr("went on")));
  }
}

// The log must not even contain the first line's "began": the whole script is checked before any
// step runs.
TEST_F(Program, RefusesAScriptWhoseLoopsOrIncludesDontAddUp) {
  const std::pair<const char*, const char*> cases[] = {
      {"repeat 2", "play.script:2: this loop has no `end`"},
      {"end", "play.script:2: this `end` closes no loop"},
      {"include nowhere.steps", "play.script:2: nowhere.steps can't be read"},
      {"include play.script", "includes itself"},
  };
  for (const auto& [line, reason] : cases) {
    EXPECT_EQ(Play(Format("log began\n{0}", line)), 1) << line;
    EXPECT_THAT(Output(), HasSubstr(reason));
    EXPECT_THAT(Output(), Not(HasSubstr("began")));
  }
}

TEST_F(Program, RefusesToGoOnBeforeAScriptsFirstStep) {
  EXPECT_EQ(Play("log began", R"(--fresh --resume '{"nextStep":-1}')"), 2);
}

TEST_F(Program, TakesItsLoopsAndRememberedTextsAcrossARestart) {
  folder.Write("round.steps", "repeat 2\nlog inner\nend\nrestart");
  EXPECT_EQ(Play("remember GalleryBoard/points\nrepeat 2\ninclude round.steps\nend\nrepeat 0\nlog inner\nend\n"
                 "same GalleryBoard/points\nchanged GalleryBoard/points"),
            1);
  EXPECT_EQ(std::ranges::count(Split(Output(), '\n'), "inner"), 4) << Output();
  EXPECT_THAT(Output(), HasSubstr("play.script:9: changed GalleryBoard/points failed: it says \"0\""));
}

// Progress given as an option is refused before the start, with 2; a grant inside a script fails
// at its own step, with 1.
TEST_F(Program, GivesNothingToARealPlayersFolder) {
  EXPECT_EQ(Play("", "--data mine --progress Main_01_04"), 2);
  EXPECT_EQ(Play("grant Item_Coin_1", "--data mine"), 1);
  EXPECT_THAT(Output(), HasSubstr("only with --fresh"));
}

// The script expects 0 points and then scores one. The fresh run scores too, yet the named folder
// must still say 1 afterwards, not 2.
TEST_F(Program, KeepsPreferencesInTheFolderNamedAndAFreshRunLeavesThemAlone) {
  constexpr std::string_view kScoreOnce = "wait 0.5\nexpect GalleryBoard/points 0\nkey Space";
  EXPECT_EQ(Play(kScoreOnce, "--data mine"), 0) << Output();
  EXPECT_EQ(Play(kScoreOnce, "--fresh"), 0) << Output();
  EXPECT_EQ(Play("wait 0.1\nexpect GalleryBoard/points 1", "--data mine"), 0) << Output();
  EXPECT_EQ(Play("", "--fresh --data mine"), 2);
}

}  // namespace
