/*
 * Checks that progress outlives a killed process, damaged records, a missing table and a
 * preferences folder that cannot be written. A child process plays one frame and dies, then the
 * fixture makes a Game on the same folder but does not boot it, so that a test can first spoil
 * Prefs or Files. Calling emplace again stands for another start of the program, while the folder
 * and the log carry over.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>

#include <csignal>
#include <filesystem>

#include "engine/base/LogCapture.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Ui.h"
#include "engine/ui/objects/Object.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/GameManager.h"
#include "game/data/SaveManager.h"
#include "game/data/TableFile.h"
#include "game/flow/Game.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponDatas.h"
#include "tests/support/StartProcess.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Test;

// Each test starts from the folder of a player whose game was killed after one frame of progress.
class BootProgressTest : public Test {
 protected:
  static constexpr int kCandy = 77;
  static constexpr int kLevel = 6;

  // waitpid must return before the parent makes its Game, or that could read the folder while the
  // child is still writing.
  BootProgressTest() {
    waitpid(StartProcess([this] { PlayAndDie(); }), nullptr, 0);
    game.emplace(setup);
  }

  void PlayAndDie() {
    game.emplace(setup);
    if (!game->Boot()) return;
    ItemManager::Instance().AddItem(ItemType::Candy, kCandy);
    GameManager::Instance().SetPlayerLevel(kLevel);
    MissionsManager::Instance().RegisterMainPass("Main_01_01");
    Prefs().SetString(SaveManager::Encrypt("OfALaterVersion"), "whatever it holds");
    // This one frame has to store the progress, for SIGKILL lets no destructor or exit handler
    // run.
    game->Frame(0);
    raise(SIGKILL);
  }

  static void ExpectLevelAndMission() {
    EXPECT_EQ(GameManager::Instance().PlayerLevel(), kLevel);
    EXPECT_TRUE(MissionsManager::Instance().CheckMissionPass("Main_01_01"));
  }

  static int Candy() { return ItemManager::Instance().GetItem(ItemType::Candy); }

  // The order matters: setup takes its path from folder, and game, declared last, is destroyed
  // first, while log and folder still exist.
  TemporaryFolder folder;
  EngineSetup setup{.contentFolder = PackedFolderOfProgram(), .preferencesFolder = folder.Path()};
  LogCapture log;
  std::optional<Game> game;
};

TEST_F(BootProgressTest, EverythingComesBack) {
  ASSERT_TRUE(game->Boot());
  ExpectLevelAndMission();
  EXPECT_EQ(Candy(), kCandy);
  EXPECT_EQ(Prefs().GetString(SaveManager::Encrypt("OfALaterVersion")), "whatever it holds");
  EXPECT_THAT(log.errors, IsEmpty());
}

TEST_F(BootProgressTest, ADamagedRecordCostsOnlyItselfAndOutlivesItsReplacement) {
  const std::string key = SaveManager::Encrypt("ItemDatas");
  // Only 40 characters of the record remain. Candy falls to 0 while level and mission stay, and
  // the cut text must still be under the _bad key after a good record is saved. The log spans both
  // starts, so its single error shows that the second one found nothing wrong.
  const std::string damaged = Prefs().GetString(key).substr(0, 40);
  Prefs().SetString(key, damaged);
  ASSERT_TRUE(game->Boot());
  EXPECT_EQ(Candy(), 0);
  ItemManager::Instance().AddItem(ItemType::Candy, 1);

  game.emplace(setup);
  ASSERT_TRUE(game->Boot());
  ExpectLevelAndMission();
  EXPECT_EQ(Candy(), 1);
  EXPECT_EQ(Prefs().GetString(key + "_bad"), damaged);
  EXPECT_THAT(log.errors, ElementsAre(HasSubstr("ItemDatas")));
}

TEST_F(BootProgressTest, ARecordThatIsNoTextIsKeptAndThePlayerIsToldOnce) {
  const std::string key = SaveManager::Encrypt("ItemDatas");
  Prefs().SetInt(key, 7);
  const auto isTold = [this] {
    game.emplace(setup);
    EXPECT_TRUE(game->Boot());
    // 300 frames are five seconds. With a notice, StartPanel is still there until the button is
    // clicked; without one the start goes on by itself, so two seconds later the panel is gone
    // either way.
    for (int frame = 0; frame < 300; ++frame) game->Frame(1.0 / 60);
    ui::Object* const button = ui::FindShown("GameTipWindow/btn_continue");
    const bool told = button && ui::FindShown("StartPanel");
    if (told) button->Click({});
    for (int frame = 0; frame < 120; ++frame) game->Frame(1.0 / 60);
    EXPECT_FALSE(ui::FindShown("StartPanel"));
    return told;
  };
  EXPECT_TRUE(isTold());
  EXPECT_FALSE(isTold());
  EXPECT_EQ(Prefs().GetInt(key + "_bad"), 7);
  EXPECT_THAT(log.errors, ElementsAre(HasSubstr("ItemDatas")));
}

TEST_F(BootProgressTest, ADamagedIdIsMendedAndNoProgressIsLost) {
  // The id comes back although its own entry was overwritten, once by other text and once by a
  // number, and this does not count as a loss to tell the player.
  const std::string id = Prefs().GetString("UID");
  for (const PreferenceValue& damaged : {PreferenceValue("something else"), PreferenceValue(3)}) {
    Prefs().Set("UID", damaged);
    game.emplace(setup);
    ASSERT_TRUE(game->Boot());
    ExpectLevelAndMission();
    EXPECT_EQ(Prefs().GetString("UID"), id);
    EXPECT_FALSE(SaveManager::HasUntoldLoss());
  }
}

TEST_F(BootProgressTest, WithoutATableTheGameDoesNotStartAndTouchesNothing) {
  const PreferenceValues before = Prefs().All();
  Files().Remove(TableFile::PathOf("Item.data"));
  EXPECT_FALSE(game->Boot());
  EXPECT_THAT(log.errors, Contains(HasSubstr("Item.data")));

  game.emplace(setup);
  EXPECT_EQ(Prefs().All(), before);
  ASSERT_TRUE(game->Boot());
  EXPECT_EQ(Candy(), kCandy);
}

TEST_F(BootProgressTest, ThePlayerIsToldEachTimeSavingBeginsToFail) {
  const auto noticeAfterAFrame = [this] {
    game->Frame(0);
    return ui::FindShown("StorageNotice");
  };
  ASSERT_TRUE(game->Boot());
  EXPECT_FALSE(noticeAfterAFrame());

  game.reset();
  // An empty file stands where the parent folder should be, so the preferences folder cannot be
  // created and saving fails.
  folder.Write("no folder", "");
  setup.preferencesFolder = folder.PathOf("no folder/marchbank");
  game.emplace(setup);
  ASSERT_TRUE(game->Boot());
  for (int failure = 0; failure < 2; ++failure) {
    ui::Object* const notice = noticeAfterAFrame();
    ASSERT_TRUE(notice);
    notice->Dispose();
    EXPECT_FALSE(noticeAfterAFrame());

    // With the file gone a commit succeeds, which arms the notice again. The folder made by that
    // commit then gives way to a file for the next failure; within one failure, a dismissed notice
    // stays away.
    std::filesystem::remove(folder.PathOf("no folder"));
    Prefs().SetInt("now", 1);
    EXPECT_TRUE(Prefs().CommitAll());
    EXPECT_FALSE(noticeAfterAFrame());
    std::filesystem::remove_all(folder.PathOf("no folder"));
    folder.Write("no folder", "");
    Prefs().SetInt("now", 2);
    EXPECT_FALSE(Prefs().CommitAll());
  }
}

TEST(WeaponRecordTest, HasMufflerIsWrittenAndNeverRead) {
  UpgradeData weapon;
  // The input says false at muffler level 1, yet true is written, so the flag in the record is not
  // taken over.
  ASSERT_TRUE(FromJson(R"({"mufflerLevel":1,"hasMuffler":false})", weapon));
  EXPECT_THAT(ToJson(weapon), EndsWith(R"("upgradeDic":{},"hasMuffler":true})"));
}

}  // namespace
