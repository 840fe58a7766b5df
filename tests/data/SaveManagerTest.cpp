/*
 * Checks that owners of data get their records from the preferences and write them back through
 * the one SaveManager, and pins the exact results of the ciphers and digests. Boot registers a
 * purse and a diary with Init; Load then hands each its record or nothing, and an owner that gets
 * nothing saves its defaults from within Load. A save before that is refused with an error, so the
 * order is Init, Load, Save.
 */
#include "game/data/SaveManager.h"

#include <gmock/gmock.h>

#include "attic/data/SecurityMgr.h"
#include "engine/storage/Preferences.h"
#include "game/data/EncryptUtil.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestEngine.h"

namespace {

struct Purse {
  int coins = 0;
  std::string note;

  DESCRIBE(Purse, (), coins, note)
};

struct Diary {
  int day = 0;

  DESCRIBE(Diary, (), day)
};

// Saves its defaults on a first run, as most owners do.
template <class Data>
struct Owner final : SaveAble<Data> {
  Data Save() const override { return state; }

  // The throw comes before any member changes, so a failed load leaves the owner as it was. Saving
  // from in here needs a manager that already accepts the owner while its Load is still running.
  void Load(std::optional<Data> record) override {
    if (failing) throw std::runtime_error("a row is missing");
    foundRecord = record.has_value();
    state = record.value_or(Data());
    if (!record) SaveManager::Instance().Save(*this);
  }

  Data state;
  bool foundRecord = false;
  bool failing = false;
};

class SaveManagerTest : public testing::Test {
 protected:
  // The expected texts were made with the openssl command: DES-CBC, key "01234567", vector "89abcdef".
  static constexpr const char* kPurseKey = "AgaN0ycMovw=";
  static constexpr const char* kPurseValue = "Ya+l8pXuJZVK7Ki8CmeNW6pZr62iMgXEAGnhtRFPI9E=";

  // The UID supplies the key text. It has 32 characters and begins with "0", byte 48, which points
  // past its end, so the run starts at the front: "01234567", then "89abcdef". Another UID would
  // not fit the expected texts.
  SaveManagerTest() { Prefs().SetString("UID", "0123456789abcdef0123456789abcdef"); }

  void Boot() {
    saves.Init({&purse, &diary});
    saves.Load();
  }

  TestEngine engine;
  SaveManager& saves = SaveManager::Instance();
  Owner<Purse> purse;
  Owner<Diary> diary;
};

TEST_F(SaveManagerTest, TheStoredFormIsReadAndWrittenByteForByte) {
  Prefs().SetString(kPurseKey, kPurseValue);
  Boot();
  EXPECT_EQ(purse.state.coins, 310);
  EXPECT_EQ(purse.state.note, "狙击");
  EXPECT_FALSE(diary.foundRecord);

  // Without the old entry, the comparison can succeed only through a new write.
  Prefs().DeleteKey(kPurseKey);
  saves.Save(purse);
  EXPECT_EQ(Prefs().GetString(kPurseKey), kPurseValue);
}

TEST_F(SaveManagerTest, RecordsComeBackInTheNextRunAndStrangersStayUntouched) {
  const TemporaryFolder folder;
  {
    const Preferences firstRun(folder.Path());
    Boot();
    purse.state.coins = 5;
    diary.state.day = 9;
    saves.Save(purse);
    saves.Save(diary);
  }
  const Preferences secondRun(folder.Path());
  const PreferenceValues before = secondRun.All();
  Owner<Purse> newPurse;
  // The diary is not registered in this run, so its record has no owner; comparing All() shows
  // that Load leaves it alone.
  saves.Init({&newPurse});
  saves.Load();
  EXPECT_EQ(newPurse.state.coins, 5);
  EXPECT_EQ(secondRun.All(), before);
  EXPECT_EQ(before.size(), 3u);
}

TEST_F(SaveManagerTest, ADamagedRecordIsKeptAndTheOthersLoad) {
  Prefs().SetString(SaveManager::Encrypt("Diary"), SaveManager::Encrypt(R"({"day":4})"));
  // The texts fail at different points: no Base64, 3 bytes instead of whole 8-byte blocks, one
  // block that yields no record, JSON without its closing brace, and a list where a number
  // belongs.
  const std::string cases[] = {"not Base64!", "AAAA", "AAAAAAAAAAA=", SaveManager::Encrypt(R"({"coins":3)"),
                               SaveManager::Encrypt(R"({"note":"half","coins":[]})")};
  for (const std::string& damaged : cases) {
    SCOPED_TRACE(damaged);
    Prefs().SetString(kPurseKey, damaged);
    Boot();
    EXPECT_FALSE(purse.foundRecord);
    EXPECT_EQ(Prefs().GetString(std::string(kPurseKey) + "_bad"), damaged);
    EXPECT_THAT(engine.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Purse")));
    EXPECT_EQ(diary.state.day, 4);
  }
}

TEST_F(SaveManagerTest, AnOwnerThatHasNotLoadedCannotSaveOverItsRecord) {
  Prefs().SetString(kPurseKey, kPurseValue);
  saves.Save(purse);
  EXPECT_EQ(engine.TakeErrors().size(), 1u);

  purse.failing = true;
  Boot();
  saves.Save(purse);
  EXPECT_EQ(Prefs().GetString(kPurseKey), kPurseValue);
  // The diary follows the purse in Init, so its saved defaults show that one owner's exception
  // does not stop the next.
  EXPECT_TRUE(Prefs().HasKey(SaveManager::Encrypt("Diary")));
  EXPECT_THAT(engine.TakeErrors(),
              testing::ElementsAre(testing::HasSubstr("a row is missing"), testing::HasSubstr("is not saved")));
}

TEST(EncryptUtilTest, TheKeyIsARunOfTheKeyTextThatBeginsWhereItsFirstBytePoints) {
  // "!" is 33, three short of the end: "XYZ!abcd" and "efghijkl".
  EXPECT_EQ(EncryptUtil::Encrypt("Purse", "!abcdefghijklmnopqrstuvwxyz012345XYZ"), "uey/TPt4ysw=");
  // "z" points past the end, and a character beyond ASCII is one "?": "z?bcdefg" and "hijklmno".
  EXPECT_EQ(EncryptUtil::Encrypt("Purse", "z狙bcdefghijklmnop"), "RclIbWSP3ak=");
}

TEST(EncryptUtilTest, DigestsAreEmptyWhereThereIsNothingToDigest) {
  const TemporaryFolder folder;
  folder.Write("file", "abc");
  EXPECT_EQ(EncryptUtil::Md5("abc"), "900150983CD24FB0D6963F7D28E17F72");
  EXPECT_EQ(EncryptUtil::GetFileMD5(folder.PathOf("file")), EncryptUtil::Md5("abc"));
  EXPECT_EQ(EncryptUtil::Md5(""), "");
  EXPECT_EQ(EncryptUtil::GetFileMD5(folder.PathOf("missing")), "");
  EXPECT_EQ(EncryptUtil::GetFileMD5(folder.Path()), "");
}

TEST(SecurityMgrTest, ConcealsOnlyWithAKeyOfItsUser) {
  SecurityMgr tool;
  EXPECT_FALSE(tool.ConductEncryption("Marchbank"));
  tool.keyValue = "0123456789abcdef0123456789abcdef";
  EXPECT_EQ(tool.ConductEncryption("Marchbank"), "8ThF2sXqHeLfOcABMb508A==");
  EXPECT_EQ(tool.ConductDecrypt("8ThF2sXqHeLfOcABMb508A=="), "Marchbank");
}

TEST_F(SaveManagerTest, SavingAllSkipsWhoeverHasNotLoaded) {
  purse.failing = true;
  Boot();
  EXPECT_EQ(engine.TakeErrors().size(), 1u);
  diary.state.day = 4;
  saves.SaveAll();
  EXPECT_FALSE(Prefs().HasKey(kPurseKey));

  purse.failing = false;
  // With the day reset, the 4 can come only from the record that SaveAll wrote.
  diary.state.day = 0;
  Boot();
  EXPECT_EQ(diary.state.day, 4);
}

}  // namespace
