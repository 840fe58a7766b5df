/*
 * Checks the platform services that the game calls: encoded preferences, replies, remote
 * parameters, the player's identity, logs, rank boards and mail. A service answers through a
 * callback in a later frame, so the tests either step a fixed number of frames or advance until
 * the answer is there. Files put into the store before boot play the part of the server's data.
 * Restarts show what each service has really saved, and the captured log shows what was sent or
 * refused.
 */
#include <gmock/gmock.h>

#include "engine/base/WallClock.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/Json.h"
#include "engine/storage/Preferences.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PowerManager.h"
#include "game/progression/daily/MailMgr.h"
#include "game/sdk/CommonRank.h"
#include "game/sdk/GameEvents.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/SDKLinkUI.h"
#include "game/sdk/UPelduro.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"
#include "tests/sdk/StandIn.h"

namespace {

using namespace USDKUtils;

TEST(EncodedPreferences, SurviveARestartAndNeverMeetPlainOnes) {
  GameTest game;
  UPlayerUtils::Save("Score", -42);
  UPlayerUtils::Save("Motto", "一发 one shot");
  UPlayerUtils::Save("Digits", "7");
  UPlayerUtils::Save("Gone", 1);
  UPlayerUtils::DeleteKey("Gone");
  // A plain value under the same name must live beside the encoded one: -42 and 5 are both read
  // back after the restart.
  Prefs().SetInt("Score", 5);
  game.Restart();

  EXPECT_EQ(UPlayerUtils::GetInt("Score"), -42);
  EXPECT_EQ(Prefs().GetInt("Score"), 5);
  EXPECT_EQ(UPlayerUtils::GetString("Motto"), "一发 one shot");
  // The plain store does not know the name, because the key is encoded as well as the value.
  EXPECT_FALSE(Prefs().HasKey("Motto"));
  EXPECT_EQ(UPlayerUtils::GetInt("Gone", 9), 9);
  // A stored text is not converted, even when it consists of digits; asking for the wrong type
  // gives the fallback, as it does the other way round for Score.
  EXPECT_EQ(UPlayerUtils::GetInt("Digits", 9), 9);
  EXPECT_EQ(UPlayerUtils::GetString("Score", "none"), "none");
}

TEST(EncodedPreferences, KeepTheirStoredFormAndLeaveDamageAlone) {
  Preferences preferences;
  // The encoded key and value are written out as fixed text, so a change to the encoding that
  // would make existing saves unreadable fails here, where a round trip would still pass.
  Prefs().SetString("~Fx3j16OhaE8tIxLv2aCC", "MkyngA==");
  EXPECT_EQ(UPlayerUtils::GetInt("LevelMainCounts"), 422);

  Prefs().SetString("~Fx3j16OhaE8tIxLv2aCC", "not Base64!");
  EXPECT_EQ(UPlayerUtils::GetInt("LevelMainCounts", 3), 3);
  // Reading a damaged value must not delete or overwrite it; only the caller gets the fallback.
  EXPECT_EQ(Prefs().GetString("~Fx3j16OhaE8tIxLv2aCC"), "not Base64!");
}

TEST(PlatformReplies, ComeLaterAndOnceEachEvenAfterAFailedCallback) {
  GameTest game;
  std::vector<std::string> heard;
  SDKLinkUI& link = SDKLinkUI::Instance();
  // This request is answered first and its callback throws, so the two others are heard only if
  // the error is caught for each reply separately.
  const PlatformRequest failing = link.Open([](const std::string&) { throw std::runtime_error("broken window"); });
  const PlatformRequest first = link.Open([&](const std::string& reply) { heard.push_back("first " + reply); });
  const PlatformRequest second = link.Open([&](const std::string& reply) { heard.push_back("second " + reply); });
  failing.Answer("");
  second.Answer("a:b");
  // A request takes one answer; this second one is dropped without an error.
  second.Answer("again");
  first.Answer("late");
  // Answer only queues the reply. Callbacks run in the next frame, in the order of the answers and
  // not of the requests, so "second" comes before "first".
  EXPECT_TRUE(heard.empty());

  game.Frames();
  EXPECT_EQ(heard, (std::vector<std::string>{"second a:b", "first late"}));
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("broken window")));
}

TEST(RemoteParameters, SettleTheClockWhateverTheFileHolds) {
  // No file at all, a file that is not JSON, and a valid file whose time cannot be read.
  const std::optional<std::string> files[] = {std::nullopt, "{broken", R"({"param":{"datetimes":"soon"}})"};
  for (const std::optional<std::string>& file : files) {
    // The function given to the constructor prepares the files, so that the request made at boot
    // already meets them.
    GameTest game([&] {
      Files().Remove(LocalPlatform::kParameterFile);
      if (file) Files().Put(LocalPlatform::kParameterFile, *file);
    });
    // The first frame asks and the second brings the reply; the clock counts as settled only after
    // the reply, even if that holds nothing usable.
    game.Frames();
    EXPECT_FALSE(TimeMgr::Instance().IsServerTime()) << "asked in this frame";
    game.Frames();
    EXPECT_TRUE(TimeMgr::Instance().IsServerTime());
    // Without a usable server time the game goes by the device's clock, give or take the second
    // that the test may need.
    EXPECT_LT((TimeMgr::Instance().NowTime() - DateTime::Now()).Duration().TotalSeconds(), 1);
    EXPECT_EQ(game.log.Count(LocalPlatform::kParameterFile), 1);
  }
}

TEST(RemoteParameters, TakeGoodValuesAndKeepDefaultsForBadOnes) {
  GameTest game;
  game.logDebug.reset();
  const QZSDKManager& sdk = QZSDKManager::Instance();
  // A number may also come as text, as "250" does. The five refused values are 101, -1, "many",
  // 1e30 and "NaN": out of range or not a number.
  SetParameterFile(game, R"({"param":{"videoCoin":"250","rewardCoefficient":1.5,"bloodEffect":0,"logDebug":1,
      "powerCap":20,"rewardReduce":101,"mapAdsTime":-1,"videoDiamond":"many","targetFreeTime":1e30,
      "adWaitTime":"NaN","datetimes":"2031-05-06 07:08:09"}})");
  EXPECT_EQ(sdk.videoCoin, 250);
  EXPECT_EQ(sdk.rewardCoefficient, 1.5f);
  EXPECT_FALSE(sdk.bloodEffect);
  EXPECT_TRUE(DebugUtil::IsDebugOn());
  EXPECT_EQ(PowerManager::Instance().maxNum, 20);
  EXPECT_EQ(TimeMgr::Instance().NowTime().ToString(), "2031-05-06 07:08:09");
  // Any parameter can also be read as text, whatever its kind in the file.
  EXPECT_EQ(UServerData::GetServerParamS("rewardCoefficient", "none"), "1.5");
  EXPECT_EQ(sdk.rewardReduce, 10);
  EXPECT_EQ(sdk.mapAdsTime, 3);
  EXPECT_EQ(sdk.videoDiamond, 2);
  EXPECT_EQ(sdk.targetFreeTime, 1);
  EXPECT_EQ(sdk.adWaitTime, 0);
  // One line for each of the five refused values and none for the accepted ones.
  EXPECT_EQ(game.log.Count("keeps its default"), 5);

  // A new list replaces the old one completely: what it does not name returns to its default, so
  // 250 becomes 1000 again.
  SetParameterFile(game, "{}");
  EXPECT_EQ(sdk.videoCoin, 1000);
  EXPECT_FALSE(DebugUtil::IsDebugOn());
}

TEST(Player, KeepsHisIdAndAnyAcceptableName) {
  GameTest game;
  const std::string id = UUser::UID();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_TRUE(UUser::NickName().starts_with("Player_"));

  // In turn: empty, only spaces, an asterisk, markup, a line break, a byte that is not UTF-8, and
  // 17 characters, one more than the name accepted below.
  for (const char* bad : {"", "   ", "a*b", "[b]old", "line\nbreak", "\xFF", "seventeen letters"}) {
    EXPECT_FALSE(UUser::SaveNickName(bad)) << bad;
  }
  // The limit counts characters and not bytes: these 16 take 48 bytes in UTF-8. The spaces around
  // them are cut off before counting.
  EXPECT_TRUE(UUser::SaveNickName("  一二三四五六七八九十一二三四五六 "));
  GameManager::Instance().SetCountryId(12);
  game.Restart();
  EXPECT_EQ(UUser::UID(), id);
  // The country id follows the name after an asterisk, which is one of the characters refused in a
  // name above.
  EXPECT_EQ(UUser::NickName(), "一二三四五六七八九十一二三四五六*12");
  // The player's id must not appear in any log line.
  EXPECT_EQ(game.log.Count(id), 0);
}

TEST(Logs, HaveTheirFixedFormAndAreSentOnceWhereTheyShould) {
  GameTest game;
  SetParameterFile(game, R"({"param":{"logDebug":1}})");
  GameController::Instance().useFirebaseLog = true;
  QZSDKManager& sdk = QZSDKManager::Instance();
  ItemManager::Instance().SetItem(ItemType::Diamond, 200);
  // Drops the lines of the preparation, so that the total at the end counts only what the calls
  // below send.
  game.log.Clear();

  ItemManager::Instance().AddItem(ItemType::Coin, 500);
  ItemManager::Instance().Cost(ItemType::Diamond, 60, CostType::商店购买);
  // The role is a single quotation mark, which has to arrive escaped in the logged JSON.
  sdk.StageLogNew("101", "1", "\"", "108", "0");
  // The guide step and the first login are each sent once, however often they are reported.
  for (int i = 0; i < 2; ++i) {
    sdk.GuideLogNew("8");
    GameEvents::sendEnterRolePage();
  }
  GameEvents::sendGameResult(105, false);
  GameController::Instance().useFirebaseLog = false;
  // With the switch off this event leaves no line; the total of 7 below would show it.
  sdk.SendStreamEvent(StreamEventType::rare_box_ad);

  for (const char* line : {R"(gain{"items":"2","count":"500"})", R"({"value":500,"virtual_currency_name":"Coin"})",
                           R"(use{"items":"1","count":"60","object":"10","total":"140"})",
                           R"(stage{"id":"101","result":"1","role":"\"","arms":"108","scanner":"0"})",
                           R"(guide{"id":"8"})", "stream event FirstLoginRole", "app event FirstLoginRole"}) {
    EXPECT_EQ(game.log.Count(line), 1) << line;
  }
  // The seven expected lines are all there is, so the result sent for 105 has logged nothing
  // either.
  EXPECT_EQ(game.log.lines.size(), 7u);
}

// Turns the boards' callbacks into plain return values by advancing the game until the answer has
// come.
class Boards : public testing::Test {
 protected:
  CommonRankData Read(const std::string& type) {
    std::optional<CommonRankData> answer;
    CommonRank::Instance().GetRankR100(type, "", [&](const CommonRankData& board) { answer = board; });
    game.AdvanceUntil([&] { return answer.has_value(); });
    // Throws if the game stopped advancing without an answer, so a lost reply fails the test
    // instead of passing as an empty board.
    return answer.value();
  }

  // Returns the score that the board holds afterwards, which may differ from the one submitted, or
  // -1 if the board refused it.
  float Submit(const std::string& type, float score, const std::string& info = "") {
    std::optional<float> answer;
    CommonRank::Instance().SetRanks(type, score, 0, info, "", [&](float stored, auto...) { answer = stored; });
    game.AdvanceUntil([&] { return answer.has_value(); });
    return answer.value();
  }

  GameTest game;
};

TEST_F(Boards, HoldTheOwnRowFromTheFirstSubmissionOn) {
  const CommonRankData before = Read("PVP_Solo");
  EXPECT_EQ(before.myRank.value().uid, UUser::UID());
  // Before the first submission the own row exists only in myRank, with rank -1 and score 0; the
  // count below checks that it is not in the list.
  EXPECT_EQ(before.myRank->rankNum, -1);
  EXPECT_EQ(before.myRank->score, 0);
  ASSERT_GE(before.ranks.size(), 7u) << "a team match takes its people from here";
  for (const char* const type : {"PVP_Multi", "AGENT_Normal", "Racing_Loop"}) {
    EXPECT_EQ(Read(type).ranks.size(), before.ranks.size()) << type;
  }
  EXPECT_EQ(std::ranges::count(before.ranks, before.myRank->uid, &CommonRankItem::uid), 0);

  // No frame passes: the game may be killed right after the penalty for leaving.
  CommonRank::Instance().SetRanks("PVP_Solo", 1234.5f, 2, "a_\"b\"_c", "", {});
  game.Restart();
  const CommonRankData after = Read("PVP_Solo");
  ASSERT_EQ(after.ranks.size(), before.ranks.size() + 1);
  // The rank number starts at 0 and is the row's index in the list, so it can be used directly to
  // find the own row.
  const CommonRankItem& own = after.ranks.at(after.myRank.value().rankNum);
  EXPECT_EQ(std::tuple(own.uid, own.rankNum), std::tuple(UUser::UID(), after.myRank->rankNum));
  EXPECT_TRUE(std::ranges::is_sorted(after.ranks, std::greater(), &CommonRankItem::score));
  EXPECT_EQ(after.myRank->score, 1234.5f);
  EXPECT_EQ(after.myRank->info, "a_\"b\"_c");
  // Each type has its own board: a score on one leaves the own row of another unranked.
  EXPECT_EQ(Read("PVP_Multi").myRank->rankNum, -1);
}

TEST_F(Boards, FollowTheirOwnRulesForLowerScoresAndNewPeriods) {
  // The score after submitting 90 and then 40, and the score once the next week has begun. Two
  // boards take the latest score and two keep the best; only AGENT_Normal starts the new week at
  // 0.
  const struct {
    const char* type;
    float afterLower;
    float inNextPeriod;
  } cases[] = {{"PVP_Solo", 40, 40}, {"PVP_Multi", 40, 40}, {"AGENT_Normal", 90, 0}, {"Racing_Loop", 90, 90}};

  // One minute before the period changes, which happens at midnight local time between Sunday and
  // Monday.
  DeviceClock().Set(DateTime(2030, 3, 10, 23, 59));  // a Sunday
  for (const auto& board : cases) {
    Submit(board.type, 90, "old");
    EXPECT_EQ(Submit(board.type, 40, "new"), board.afterLower) << board.type;
    // The info is replaced even where the higher score is kept.
    EXPECT_EQ(Read(board.type).myRank.value().info, "new");
  }
  const CommonRankData sunday = Read("PVP_Solo");
  EXPECT_EQ(DateTime::FromUnixSeconds(sunday.nextSettleTime).ToLocalTime(), DateTime(2030, 3, 11));

  DeviceClock().Set(DateTime(2030, 3, 11));
  for (const auto& board : cases) EXPECT_EQ(Read(board.type).myRank.value().score, board.inNextPeriod) << board.type;
  const CommonRankData monday = Read("PVP_Solo");
  EXPECT_EQ(monday.period, sunday.period + 1);
  EXPECT_EQ(DateTime::FromUnixSeconds(monday.nextSettleTime).ToLocalTime(), DateTime(2030, 3, 18));

  // Two days back would fall into the previous period, but the board stays in the one it has
  // reached, so turning the clock back a little does not reopen a settled week.
  DeviceClock().Set(DateTime(2030, 3, 9));
  EXPECT_EQ(Read("PVP_Solo").period, monday.period);
  DeviceClock().Set(DateTime(2029, 3, 9));
  EXPECT_LT(Read("PVP_Solo").period, monday.period) << "a clock that was a year ahead counts for nothing";
}

TEST_F(Boards, AnswerEmptyWhenTheyCannotServe) {
  EXPECT_FALSE(Read("Chess").myRank);
  EXPECT_EQ(Submit("Chess", 5), -1);
  // NaN is refused like an unknown board; it compares false with everything and would break the
  // sorting of the rows.
  EXPECT_EQ(Submit("PVP_Solo", std::nanf("")), -1);

  SetParameterFile(game, R"({"standIn":{"online":false}})");
  EXPECT_FALSE(UCommon::IsHaveInternet());
  EXPECT_FALSE(Read("PVP_Solo").myRank);
  EXPECT_EQ(Submit("PVP_Solo", 5), -1);
}

// Waits for the mail list and returns its entries; a reply with a status other than 1 fails the
// calling test.
Json::List ReadMails(Stepping& game) {
  std::string reply;
  UMail::getMailList([&](const std::string& text) { reply = text; });
  game.AdvanceUntil([&] { return !reply.empty(); });
  EXPECT_EQ(Json::Parse(reply).value()["status"].AsInt(), 1);
  return Json::Parse(reply).value()["data"].AsList();
}

TEST(Mail, StaysDeletedAfterARestart) {
  const auto install = [] {
    // Only three of the five entries can be used: the one with a bar in its id and the one without
    // an id are left out.
    Files().Put(LocalMailbox::kFile, R"({"data":[{"id":"m1"},{"id":"m2"},{"id":"m3"},{"id":"cannot|go"},{}]})");
  };
  GameTest game(install);
  EXPECT_EQ(ReadMails(game).size(), 3u);

  std::string reply;
  // An unknown id among the known ones does no harm, and the callback may be empty.
  UMail::delMailList({"m1", "unknown"}, {});
  UMail::delMailList({"m3"}, [&](const std::string& text) { reply = text; });
  game.Frames(2);
  EXPECT_EQ(reply, R"({"status":1})");

  // Puts the full file back, so the letters stay away only because their deletion was remembered,
  // not because they are missing from the file.
  game.Restart(install);
  const Json::List mails = ReadMails(game);
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["id"].AsText(), "m2");
}

TEST(Mail, AKillDuringAClaimLeavesTheLetterOrItsReward) {
  const auto install = [] { Files().Put(LocalMailbox::kFile, R"({"data":[{"id":"m"}]})"); };
  // Kills the game after 0, 1, 2 and 3 frames, so that each step of the claim is cut off once.
  for (int frames = 0; frames <= 3; ++frames) {
    GameTest game(install);
    MailMgr::Instance().SetMailConfirm("m", [] { ItemManager::Instance().AddItem(ItemType::Candy, 1); });
    game.Frames(frames);
    game.Restart(install);
    const bool isPaid = ItemManager::Instance().GetItem(ItemType::Candy) == 1;
    // The rule for each moment is that the letter is gone exactly when the reward is there;
    // otherwise a reward would be lost or could be claimed twice.
    EXPECT_EQ(ReadMails(game).empty(), isPaid) << "killed after " << frames << " frames";
    // Three frames must be enough to finish, or the rule above would also hold for a claim that
    // never pays.
    EXPECT_TRUE(isPaid || frames < 3);
  }
}

TEST(Mail, IsCutToItsLimits) {
  Json file;
  // Both numbers exceed their limits: of 120 letters 100 remain, and of the 30 rewards in a letter
  // 20.
  for (int i = 0; i < 120; ++i) {
    file.Add(Json::Map{{"id", ToText(i)}, {"value", Json::Map{{"data", Json::List(30, "x_101_1")}}}});
  }
  GameTest game([&] { Files().Put(LocalMailbox::kFile, Json(Json::Map{{"data", file}}).Write()); });
  const Json::List mails = ReadMails(game);
  ASSERT_EQ(mails.size(), 100u);
  EXPECT_EQ(mails[0]["value"]["data"].AsList().size(), 20u);
}

}  // namespace
