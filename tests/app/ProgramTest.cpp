#include <gmock/gmock.h>
#include <sys/wait.h>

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
  for (const char* command : {"dance", "wait soon", "until GalleryBoard/nothing 0.1", "gone GalleryBoard 0.1",
                              "expect GalleryBoard/points 7", "aim Nobody", "picture /dev/null/no.png"}) {
    EXPECT_EQ(Play(Format("# a comment\nwait 0.1\n{0}\nlog went on", command)), 1) << command;
    EXPECT_THAT(Output(), HasSubstr(Format("play.script:3: {0} failed: ", command)));
    EXPECT_THAT(Output(), Not(HasSubstr("went on")));
  }
}

TEST_F(Program, KeepsPreferencesInTheFolderNamedAndAFreshRunLeavesThemAlone) {
  constexpr std::string_view kScoreOnce = "wait 0.5\nexpect GalleryBoard/points 0\nkey Space";
  EXPECT_EQ(Play(kScoreOnce, "--data mine"), 0) << Output();
  EXPECT_EQ(Play(kScoreOnce, "--fresh"), 0) << Output();
  EXPECT_EQ(Play("wait 0.1\nexpect GalleryBoard/points 1", "--data mine"), 0) << Output();
  EXPECT_EQ(Play("", "--fresh --data mine"), 2);
}

}  // namespace
