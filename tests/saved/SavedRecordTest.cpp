/*
 * Runs each row of the shared table as a test of its own: change a record, restart the game, and
 * compare the record's JSON. Further tests keep the table complete, check what a first run stores,
 * and show that a restart in these tests really loses unflushed values, without which the row
 * tests would prove nothing.
 */
#include <gmock/gmock.h>

#include <map>

#include "engine/base/WallClock.h"
#include "engine/storage/Preferences.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/SaveManager.h"
#include "game/flow/RecordList.h"
#include "tests/saved/SavedChanges.h"
#include "tests/support/GameTest.h"

// The static inside the function is built at the first call, so rows from other files can be added
// during static initialisation in whatever order the files come.
std::vector<SavedChange>& SavedChanges() {
  static std::vector<SavedChange> table;
  return table;
}

void BeginNewDay(int daysLater) {
  // The device's clock moves first, since the game's time is read from it, and the notice goes out
  // last, so that listeners find both already on the new day.
  DeviceClock().Skip(TimeSpan::FromDays(daysLater));
  TimeMgr::Instance().SetNowTime(DateTime::Now());
  EngineNotifications::RaiseGotServerTime();
}

namespace {

// As their owners hold them now, by name.
std::map<std::string_view, std::string> RecordsInMemory() {
  std::map<std::string_view, std::string> records;
  for (const ISaveAble* owner : RecordOwners()) records[owner->RecordName()] = owner->SaveJson();
  return records;
}

// Shifts the clock to noon in either direction: at 15:00 it skips -3 hours, at 9:00 it skips 3.
class SavedRecords : public testing::Test, public GameTest {
 protected:
  // Far from midnight, so that no day begins unasked.
  SavedRecords() : GameTest([] { DeviceClock().Skip(TimeSpan::FromHours(12) - DateTime::Now().TimeOfDay()); }) {}

  // Some owners act a frame after the clock has spoken.
  void Settle() { Frames(5); }
};

TEST_F(SavedRecords, EveryOwnerHasRowsInTheTable) {
  for (const auto& [name, json] : RecordsInMemory()) {
    if (name == "ActivityDatas") continue;  // nothing changes it
    EXPECT_GT(std::ranges::count(SavedChanges(), name, &SavedChange::record), 0)
        << name << " has no row: see tests/saved/SavedChanges.h";
  }
}

TEST_F(SavedRecords, AFirstRunStoresWhatItBeginsWith) {
  Settle();
  const PreferenceValues stored = Prefs().Committed();
  for (const auto& [name, json] : RecordsInMemory()) {
    if (name == "SideTaskDatas") continue;    // stored only once its table has rows
    if (name == "AdsRoleItemData") continue;  // stored with its first change
    if (name == "MailDatas") continue;        // stored with the first claim
    // Reads only committed preferences, so a record that was set but never flushed counts as
    // missing.
    const auto entry = stored.find(SaveManager::Encrypt(name));
    EXPECT_TRUE(entry != stored.end() && SaveManager::Decrypt(std::get<std::string>(entry->second)) == json)
        << name << ": without a record, its owner's Load must store a first one";
  }
}

// Changed, deleted and new keys must all fall back to the state of the last Flush.
TEST_F(SavedRecords, ARestartLosesWhatWasNotFlushed) {
  Prefs().SetInt("changed", 1);
  Prefs().SetInt("deleted", 1);
  Prefs().Flush();
  Restart();
  Settle();
  Prefs().SetInt("changed", 2);
  Prefs().SetInt("changed", 3);
  Prefs().DeleteKey("deleted");
  Prefs().SetInt("new", 1);
  Restart();
  EXPECT_EQ(Prefs().GetInt("changed"), 1);
  EXPECT_EQ(Prefs().GetInt("deleted"), 1);
  EXPECT_FALSE(Prefs().HasKey("new"));
}

// The parameter is a place in the table.
class SavedRecord : public SavedRecords, public testing::WithParamInterface<size_t> {};

TEST_P(SavedRecord, KeepsAChangeOverARestart) {
  const SavedChange& row = SavedChanges()[GetParam()];
  // Checked first because operator[] on the map would quietly make an empty record for an unknown
  // name.
  ASSERT_TRUE(RecordsInMemory().contains(row.record)) << "the boot doesn't load " << row.record;
  Settle();
  row.given();
  // Lets delayed effects of the preparation end before the record is read, so they aren't taken
  // for the change.
  Settle();
  const std::string before = RecordsInMemory()[row.record];
  row.change();
  Settle();
  const std::string changed = RecordsInMemory()[row.record];
  ASSERT_TRUE(changed != before) << "the row changes nothing in " << row.record;

  // Time passes over the restart, and the record must still come back character for character.
  Restart([] { DeviceClock().Skip(TimeSpan::FromSeconds(5)); });
  EXPECT_EQ(RecordsInMemory()[row.record], changed) << "the change was not saved";
}

// GoogleTest evaluates the range when it is initialised in main, after all files have added their
// rows. Record and row name form the test's name, so a pair may occur only once.
INSTANTIATE_TEST_SUITE_P(Table, SavedRecord, testing::Range<size_t>(0, SavedChanges().size()), [](const auto& place) {
  const SavedChange& row = SavedChanges()[place.param];
  return Format("{0}_{1}", row.record, row.name);
});

}  // namespace
