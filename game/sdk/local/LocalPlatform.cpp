/*
 * Plays the platform's part on the device, with data from installed JSON files and stored
 * preferences. Parameters, mails, boards and scores are worked out inside the call, while the
 * answer waits for the end of the frame. The parameter file steers the rest: its settings decide
 * whether the service counts as online and how a video ends, and its date shifts the server's
 * time. Offline, mail requests are answered as not done, boards as empty and videos as failed, but
 * a request for parameters gets no answer.
 */
#include "game/sdk/local/LocalPlatform.h"

#include "engine/base/Random.h"
#include "engine/base/Scheduler.h"
#include "engine/storage/JsonRecord.h"
#include "game/core/DebugUtil.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"
#include "game/sdk/local/InstalledJson.h"
#include "game/sdk/local/LocalBoards.h"
#include "game/sdk/local/VideoCover.h"

namespace {

constexpr const char* kUserIdKey = "SDK_UserId";
constexpr const char* kUserNameKey = "SDK_UserName";
constexpr const char* kTimeParameter = "datetimes";

constexpr std::string_view kHexDigits = "0123456789abcdef";
constexpr std::string_view kLettersAndDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
constexpr int kUserIdLength = 32;
constexpr int kShortestNameSuffix = 4;
constexpr int kLongestNameSuffix = 7;

constexpr const char* kDone = R"({"status":1})";
constexpr const char* kNotDone = R"({"status":0})";
constexpr const char* kNoBoard = "{}";

std::string RandomText(std::string_view alphabet, int length) {
  std::string text;
  for (int i = 0; i < length; ++i) text += alphabet[Random().Index(alphabet.size())];
  return text;
}

}  // namespace

LocalPlatform::LocalPlatform() {
  // Read first, so that the settings are in place before any request arrives.
  ReadParameterFile();
  // Created when none is stored; later runs find this one and keep it.
  if (UserId().empty()) UPlayerUtils::Save(kUserIdKey, RandomText(kHexDigits, kUserIdLength));
  if (UserName().empty()) {
    // The prefix has 7 characters and the longest suffix 7 more, which makes 14 and stays within
    // the 16 that `SaveNickName` allows. `SetUserName` checks nothing itself.
    SetUserName("Player_" + RandomText(kLettersAndDigits, Random().Range(kShortestNameSuffix, kLongestNameSuffix + 1)));
  }
}

std::string LocalPlatform::UserId() const { return UPlayerUtils::GetString(kUserIdKey); }

std::string LocalPlatform::UserName() const { return UPlayerUtils::GetString(kUserNameKey); }

void LocalPlatform::SetUserName(std::string_view name) { UPlayerUtils::Save(kUserNameKey, name); }

void LocalPlatform::RequestParameters(PlatformRequest request) {
  // The file is read again for each request, and before the online test, so an edit to either the
  // parameters or the online setting counts at once.
  const Json list = Json::Map{{"param", ReadParameterFile()}};
  if (IsOnline()) AnswerNextFrame(request, list.Write());
}

void LocalPlatform::PlayVideo(PlatformRequest request, int /*position*/) {
  // Being offline overrides the result that the settings ask for.
  const VideoResult result = IsOnline() ? settings.videoResult : VideoResult::failed;
  if (result == VideoResult::complete) {
    // A completed video hands its request to the cover; the other results are answered as plain
    // text without one.
    Schedule().Start(*this, ShowVideoCover(request, settings.videoSeconds));
  } else {
    AnswerNextFrame(request, ToText(result));
  }
}

void LocalPlatform::ShowInterstitial(int position) { DebugUtil::Log("interstitial {0}", position); }

void LocalPlatform::OpenStorePage() { DebugUtil::Log("store page"); }

void LocalPlatform::RequestMails(PlatformRequest request) {
  AnswerNextFrame(request, IsOnline() ? Json(Json::Map{{"status", 1}, {"data", mailbox.Mails()}}).Write() : kNotDone);
}

void LocalPlatform::DeleteMails(PlatformRequest request, std::string_view ids) {
  if (IsOnline()) {
    // The ids become strings of their own, because the routine runs on after the view's text may
    // be gone.
    Schedule().Start(*this, AnswerAndDelete(request, Split(ids, '|')));
  } else {
    AnswerNextFrame(request, kNotDone);
  }
}

// The letters go in the frame that hears the answer, so one commit holds their end and the rewards that it releases.
Routine LocalPlatform::AnswerAndDelete(PlatformRequest request, std::vector<std::string> ids) {
  co_await Wait::EndOfFrame();
  request.Answer(kDone);
  co_await Wait::NextFrame();
  mailbox.Delete(ids);
}

void LocalPlatform::RequestBoard(PlatformRequest request, std::string_view rankType) {
  // An unknown board type and being offline both end as the empty object.
  std::optional<CommonRankData> board = IsOnline() ? LocalBoards::Read(rankType, ServerTime()) : std::nullopt;
  if (board) {
    Sign(*board->myRank);
    for (CommonRankItem& row : board->ranks) {
      // `LocalBoards` leaves the id of the player's own row empty, which is how it is told from a
      // rival's.
      if (row.uid.empty()) Sign(row);
    }
  }
  AnswerNextFrame(request, board ? ToJson(*board) : kNoBoard);
}

// Stored inside the call: the penalty for leaving a match is submitted when no further frame may come.
void LocalPlatform::SubmitScore(PlatformRequest request, std::string_view rankType, float score, float scoreExt,
                                std::string_view info) {
  std::optional<CommonRankItem> row =
      IsOnline() ? LocalBoards::Submit(rankType, score, scoreExt, info, ServerTime()) : std::nullopt;
  if (row) Sign(*row);
  // The score is already stored here; just the answer waits.
  AnswerNextFrame(request, row ? ToJson(*row) : kNoBoard);
}

void LocalPlatform::SendGameLog(std::string_view name, std::string_view json) { DebugUtil::Log("{0}{1}", name, json); }

void LocalPlatform::SendStreamEvent(std::string_view name, std::string_view parameter, bool /*newUserEvent*/) {
  DebugUtil::Log("stream event {0} {1}", name, parameter);
}

void LocalPlatform::SendAppEvent(std::string_view name) { DebugUtil::Log("app event {0}", name); }

Json::Map LocalPlatform::ReadParameterFile() {
  const Json file = ReadInstalledJson(kParameterFile);
  // Assigned in place, because `packs` holds a reference to this member and so sees the new
  // settings.
  settings = LocalSettings::From(file["standIn"]);

  Json::Map parameters = file["param"].AsMap();
  const std::optional<DateTime> time = TryParse<DateTime>(file["param"][kTimeParameter].AsText());
  // Kept as a distance so that the server's clock runs on. If the file says 12:00 when the device
  // says 10:00, it is 2 hours ahead, and five minutes later the server's time is 12:05. Each new
  // reading starts again from the file's time.
  serverAhead = time ? *time - DateTime::Now() : TimeSpan();
  // An unreadable date is taken out of the list as well, so the game doesn't receive it. If there
  // was none, nothing is removed or logged.
  if (!time && std::erase_if(parameters, [](const auto& member) { return member.first == kTimeParameter; }) > 0) {
    Log::WriteOnce(LogLevel::Warning, Format("{0}: {1} is no date, and is left out", kParameterFile, kTimeParameter));
  }
  return parameters;
}

// Not before this frame's end: its messages may be still to come.
void LocalPlatform::AnswerNextFrame(PlatformRequest request, std::string text) {
  // The text moves into the callback, because this call has returned by the time it is sent.
  Schedule().After(*this, Wait::EndOfFrame(), [request, text = std::move(text)] { request.Answer(text); });
}

void LocalPlatform::Sign(CommonRankItem& row) const {
  // Filled in at each answer and not stored with the row, so a changed name shows on old scores
  // too.
  row.uid = UserId();
  row.nickname = USDKUtils::UUser::NickName();
}
