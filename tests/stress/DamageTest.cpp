/*
 * Damages what the game reads, which is its stored records, the platform's replies and its packed
 * files, and checks that it goes on or at least says what is wrong. DamagedBytes breaks raw bytes,
 * DamagedValue one value within JSON, and Riddled many values while keeping their types. Each
 * round restarts from sound preferences, so that no damage adds to that of the round before. After
 * a restart the tests tap through the game's places and sort the logged errors into expected and
 * unexpected ones.
 */
#include <gmock/gmock.h>

#include <climits>

#include "engine/platform/Display.h"
#include "engine/render/RenderWorld.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/JsonRecord.h"
#include "game/data/SaveManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/SDKLinkUI.h"
#include "game/sdk/UPelduro.h"
#include "game/sdk/local/LocalPlatform.h"
#include "tests/saved/SavedChanges.h"
#include "tests/support/Visitor.h"

namespace {

// Answers with what it is given, whatever it is asked.
class GarbledPlatform : public IPlatformService {
 public:
  // These have to be filled before the platform is handed over, as SetPlatform takes ownership of
  // it. A deletion of mails is answered with the same text as a request for them.
  std::string parameters, mails, board, ownRow;

  bool IsOnline() const override { return true; }
  std::string UserId() const override { return "me"; }
  std::string UserName() const override { return "Me"; }
  void SetUserName(std::string_view) override {}
  void RequestParameters(PlatformRequest request) override { request.Answer(parameters); }
  void PlayVideo(PlatformRequest request, int) override { request.Answer("complete"); }
  void ShowInterstitial(int) override {}
  void OpenStorePage() override {}
  void RequestMails(PlatformRequest request) override { request.Answer(mails); }
  void DeleteMails(PlatformRequest request, std::string_view) override { request.Answer(mails); }
  void RequestBoard(PlatformRequest request, std::string_view) override { request.Answer(board); }
  void SubmitScore(PlatformRequest request, std::string_view, float, float, std::string_view) override {
    request.Answer(ownRow);
  }
  void SendGameLog(std::string_view, std::string_view) override {}
  void SendStreamEvent(std::string_view, std::string_view, bool) override {}
  void SendAppEvent(std::string_view) override {}
};

// Before the game, and so gone after it. Only a long run takes the time to draw.
struct DamageScreen {
  // Null in a short run, so whoever uses it has to check first.
  std::unique_ptr<Display> display =
      Visitor::IsLongRun() ? Display::Open({.title = "", .width = 160, .height = 90, .offscreen = true}) : nullptr;
};

// Bases are built from left to right and destroyed in reverse, so DamageScreen has to stay before
// Visitor for the display to outlive the game.
class Damage : public testing::Test, public DamageScreen, public Visitor {
 protected:
  // Sums of the largest overflow, which the sanitizers would report: only a long run has those.
  std::string AbsurdNumber() {
    // Order matters: a short run draws from the first five only, up to "-0.5". Each has to be
    // valid JSON, since DamagedValue parses it and uses the result unchecked.
    constexpr const char* kNumbers[] = {
        "-1", "0", "99", "99999", "-0.5", "2147483647", "-2147483648", "1e30", "9000000000000000000"};
    return AnyOf(std::span(kNumbers).first(IsLongRun() ? std::size(kNumbers) : 5));
  }

  // Cut short, with flipped bytes, or with other numbers where it has digits.
  std::string DamagedBytes(std::string bytes) {
    if (OneIn(4)) return bytes.substr(0, whims.Index(bytes.size()));
    const bool flips = OneIn(2);
    // A binary file keeps its counts and offsets at its start.
    const size_t reach = OneIn(2) ? bytes.size() : 2000;
    for (int left = whims.Range(1, 4); left > 0 && !bytes.empty(); --left) {
      const size_t place = whims.Index(std::min(reach, bytes.size()));
      // The search begins at a random place, which may be inside a number: in "1200" from the
      // second digit, "-1" gives "1-1". With no digit from there on, a byte is flipped instead, so
      // that the text is damaged all the same.
      const size_t number = bytes.find_first_of("0123456789", place);
      if (flips || number == bytes.npos) {
        // A flip keeps the length, while a replaced number may shift all that follows it.
        bytes[place] ^= static_cast<char>(whims.Range(1, 256));
      } else {
        // If the digits run to the end, the search gives npos and the count becomes huge; replace
        // then stops at the end of the text.
        bytes.replace(number, bytes.find_first_not_of("0123456789", number) - number, AbsurdNumber());
      }
    }
    return bytes;
  }

  // With one value, at any depth, absurd or of the wrong type.
  Json DamagedValue(const Json& value) {
    // Only one member is followed at each level, so a single value changes in the whole tree. Now
    // and then the descent stops early and the whole map is replaced.
    if (Json::Map members = value.AsMap(); !members.empty() && !OneIn(20)) {
      auto& [name, member] = members[whims.Index(members.size())];
      Announce("  in " + name);
      member = DamagedValue(member);
      return members;
    }
    if (Json::List items = value.AsList(); !items.empty() && !OneIn(8)) {
      // The first item is taken at least half of the time, however long the list is.
      Json& item = items[OneIn(2) ? 0 : whims.Index(items.size())];
      item = DamagedValue(item);
      return items;
    }
    const Json strangers[] = {Json(), true, 7, "", "?", Json::List{}, Json::List{Json()}, Json::Map{}};
    const std::string number = AbsurdNumber();
    const Json texts[] = {"", number, "9999-12-31 23:59:59", "0001-01-01 00:00:00", DamagedBytes(value.AsText())};
    // One time in four the type may change. Otherwise a number, a text or a bool keeps its type,
    // and what is left, such as a map where the descent stopped, becomes an empty list.
    const Json damaged = OneIn(4)           ? AnyOf(strangers)
                         : value.IsNumber() ? *Json::Parse(number)
                         : value.IsText()   ? AnyOf(texts)
                         : value.IsBool()   ? Json(!value.AsBool())
                                            : Json(Json::List{});
    Announce(Format("  {0} for {1}", damaged.Write(), value.Write().substr(0, 40)));
    return damaged;
  }

  // Still of its types, so that it is read, but with every few of its values absurd.
  Json Riddled(const Json& value) {
    if (value.IsMap()) {
      Json::Map members = value.AsMap();
      for (auto& [name, member] : members) member = Riddled(member);
      return members;
    }
    if (value.IsList()) {
      Json::List items;
      // One list in eight also loses its tail; the items that stay are riddled like any others.
      const size_t kept = OneIn(8) ? whims.Index(value.AsList().size()) : value.AsList().size();
      for (size_t i = 0; i < kept; ++i) items.push_back(Riddled(value[i]));
      return items;
    }
    // Decided for each single value, so about a quarter of them change, whatever the size of the
    // record.
    if (!OneIn(4)) return value;
    constexpr int kCounts[] = {-1, 0, 99, 99999, INT_MAX, INT_MIN};
    constexpr const char* kDates[] = {"9999-12-31T23:59:59", "0001-01-01T00:00:00"};
    if (value.IsNumber()) return AnyOf(std::span(kCounts).first(IsLongRun() ? std::size(kCounts) : 4));
    if (value.IsBool()) return !value.AsBool();
    // A text that reads as a date gets another valid date, so that it still parses; other texts
    // become empty or "99".
    return TryParse<DateTime>(value.AsText()) ? AnyOf(kDates) : OneIn(2) ? "" : "99";
  }

  std::string DamagedJson(const std::string& text) {
    // The text has to be valid JSON to begin with, as it is mostly parsed before it is damaged.
    return OneIn(5) ? DamagedBytes(text) : DamagedValue(Json::Parse(text).value()).Write();
  }

  void Rummage(const Haunt& haunt, int taps) {
    Visit(haunt);
    for (int tap = 0; tap < taps; ++tap) {
      TapAnything();
      Wait(0.6);
    }
  }

  // A long run looks everywhere, a short one in any one place.
  void LookAround() {
    for (const auto& [name, amount] : Holdings()) EXPECT_GE(amount, 0) << name;
    if (!IsLongRun()) return Rummage(AnyOf(Haunts()), 4);
    for (const Haunt& haunt : Haunts()) Rummage(haunt, 1);
    // After all that tapping, a mission must still open.
    EXPECT_TRUE(Enter(MissionType::Main, "Main_01_04"));
  }

  // Tasks are stored with the names of their text and picture: a wrong one is logged until the next are drawn.
  void ExpectOnlyComplaintsOfNames() {
    // No errors at all is fine too. The last pattern is the log's message for a translation id
    // that wasn't found.
    for (const std::string& error : TakeErrors()) {
      EXPECT_THAT(error, testing::ContainsRegex("can't be read|There is no picture|翻译 id 未找到"));
    }
  }

  void Draw() {
    if (display) game->Frame(kFrameSeconds, Picture::Draw);
  }
};

TEST_F(Damage, ToOneRecordSparesTheOthersAndTheGameGoesOn) {
  const PreferenceValues sound = Prefs().All();
  for (int round = 0; round < 3; ++round) {
    // A row of the table fills its record with more than a first run does.
    const SavedChange& row = AnyOf(SavedChanges());
    SCOPED_TRACE(Announce(Format("record {0} after {1}", row.record, row.name)));
    RestartOn(sound);
    Frames(5);
    row.given();
    Frames(5);
    row.change();
    Frames(5);
    const std::string name(row.record);
    const std::string key = SaveManager::Encrypt(name);
    PreferenceValues stored = Prefs().All();
    // Both starts draw the same random numbers. Otherwise a record that is filled by chance at the
    // start could differ between them, and would look as if the damage had spread.
    const auto sameLuck = [] { Random().Seed(1); };
    RestartOn(stored, sameLuck);
    // Read after a start on the undamaged values, so that what a start itself changes is already
    // in the records compared below.
    std::map<std::string, std::string> others = Records();
    const PreferenceValue damaged[] = {7, DamagedBytes(SaveManager::Encrypt(others[name]))};
    // Mostly the damage is done before encrypting, so that it gets through decryption to the JSON.
    // One time in eight the stored value itself is wrong: a number instead of a text, or broken
    // cipher text.
    stored[key] = OneIn(8) ? AnyOf(damaged) : SaveManager::Encrypt(DamagedJson(others[name]));

    RestartOn(stored, sameLuck);
    for (const auto& [other, json] : Records()) EXPECT_TRUE(other == name || json == others[other]) << other;
    // A record given up as lost must be kept, unchanged, under its key with "_bad", and be logged
    // exactly once. If none was given up, the game has to be playable with what it read.
    if (SaveManager::HasUntoldLoss()) {
      EXPECT_EQ(Prefs().All().at(key + "_bad"), stored[key]);
      EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr(name + " can't be read")));
    } else {
      LookAround();
    }
    ExpectOnlyComplaintsOfNames();
  }
}

TEST_F(Damage, ThatStillReadsAsRecordsIsBorne) {
  const PreferenceValues sound = Prefs().All();
  const std::map<std::string, std::string> records = Records();
  for (int round = 0; round < 3; ++round) {
    PreferenceValues stored = sound;
    std::string names;
    for (const auto& [name, json] : records) {
      if (OneIn(2)) continue;
      // Encrypted again after riddling, so the record decrypts and parses, and only its values are
      // strange.
      stored[SaveManager::Encrypt(name)] = SaveManager::Encrypt(Riddled(Json::Parse(json).value()).Write());
      names += " " + name;
    }
    SCOPED_TRACE(Announce("records" + names));
    RestartOn(stored);
    LookAround();
    ExpectOnlyComplaintsOfNames();
  }
}

TEST_F(Damage, ToThePlatformsRepliesIsBorne) {
  const PreferenceValues sound = Prefs().All();
  const CommonRankItem row{"me", "Me", 0, 1200, 3, RankMgr::GetUserInfo()};
  const CommonRankItem rival{"rival", "Rival", 1, 900, 2, row.info};
  const std::string board = ToJson(CommonRankData{row, {row, rival}, 3, 1'747'600'000});
  const std::string parameters = R"({"param": {"mapAdsTime": 3, "mapAdsSkipTime": 1, "mapAdsDiaCount": 5,
      "rewardCoefficient": 1, "rewardReduce": 10, "adWaitTime": 0, "videoCoin": 1000, "videoDiamond": 2, "powerCap": 10,
      "targetFreeTime": 1, "roleRecomTime": 3, "agentTrialOdds": 100, "datetimes": "2025-05-14 12:00:00"}})";

  for (int round = 0; round < 2; ++round) {
    SCOPED_TRACE(Announce(Format("replies {0}", round)));
    auto platform = std::make_unique<GarbledPlatform>();
    platform->parameters = DamagedJson(parameters);
    platform->mails = DamagedJson(Files().Read(LocalMailbox::kFile).value());
    platform->board = DamagedJson(board);
    platform->ownRow = DamagedJson(ToJson(row));
    RestartOn(sound);
    // The restart comes first, so these replies meet a game that has already started.
    SDKLinkUI::Instance().SetPlatform(std::move(platform));
    for (const Haunt& haunt : Haunts()) {
      // The places that show mails and boards get more taps than LookAround gives them later. The
      // string_view makes this compare the characters, not pointers.
      if (haunt.name == std::string_view("mail") || haunt.name == std::string_view("boards")) Rummage(haunt, 6);
    }
    LookAround();
    // Each also holds for an empty list, so a reply that is borne without a word passes.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("A mail's reward is malformed")));
  }
}

// Of each kind, files that are read on the way through the home screen into the fourth mission.
const std::vector<std::string> kPackedKinds[] = {
    {"resources.tsv", "art/props/effects/effects.tsv", "art/ui/urls.tsv", "windows/addresses.tsv"},
    {"scenes/Boot.xml", "scenes/CJ_01_Dusk.xml", "managers/WeaponManager.xml", "managers/HomeManager.xml"},
    {"templates/Bundles/MissionPrefabs/Main_01_04.xml", "templates/Npc/Person.xml", "templates/Districts/CJ_01.xml"},
    {"animators/Person.xml", "animators/Gun.xml"},
    {"windows/Fight/FightPanel.xml", "windows/Common/LoadingPanel.xml", "windows/skins/buttons.xml"},
    {"art/people/chef.glb", "art/people/clips.glb", "art/weapons/arms.glb", "art/city/cj_01_col.glb"},
    {"art/city/cj_01.json", "art/city/sky_Dusk.json", "art/people/rig.json", "art/ui/style.json"},
    {"art/ui/goods/gps.png", "art/props/effects/glow.png", "art/sounds/music/menu.ogg", "art/sounds/ui/click.ogg"},
    {"shaders/Lit.glsl", "shaders/Silhouette.glsl", "shaders/ui/Window.glsl", "fonts/RobotoCondensed-Bold.ttf"},
    {LocalPlatform::kParameterFile, LocalMailbox::kFile},
};

// Here the game may give up, and log what it likes. It may not crash, hang, give up in silence or spoil the progress.
TEST_F(Damage, ToAPackedFileNeverCostsProgress) {
  const PreferenceValues sound = Prefs().All();
  const std::map<std::string, int> owned = Holdings();
  // Both draws may give the same file, which is then damaged twice, each time from its sound
  // bytes. A long run adds one file of each kind and so tries twelve.
  std::vector<std::string> paths{AnyOf(Files().List("ConfigDatas/")), AnyOf(Files().List("ConfigDatas/"))};
  for (const std::vector<std::string>& kind : kPackedKinds) {
    if (IsLongRun() || OneIn(3)) paths.push_back(AnyOf(kind));
  }

  for (const std::string& path : paths) {
    SCOPED_TRACE(Announce("file " + path));
    const std::string damaged = DamagedBytes(Files().Read(path).value());
    // Stays false if the start gives up before the mission is reached.
    bool plays = false;
    Guarded("Starting", [&] {
      RestartOn(sound, [&] {
        Files().Put(path, damaged);
        if (display) Rendering().Attach(*display);
      });
      plays = GoHome() && Enter(MissionType::Main, "Main_01_04");
      Wait(1);
      Draw();
    });
    // Either the mission opened or something was logged; failing without a word is the one result
    // that isn't accepted.
    EXPECT_TRUE(!TakeErrors().empty() || plays);
    Restart();
    // Names are compared together with their amounts, so each holding must be exactly as before,
    // neither less nor more. Only new names may be added.
    EXPECT_THAT(Holdings(), testing::IsSupersetOf(owned));
    EXPECT_FALSE(SaveManager::HasUntoldLoss());
  }
}

}  // namespace
