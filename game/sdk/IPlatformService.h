#pragma once

#include <string>
#include <string_view>

#include "engine/base/Enum.h"

// How a rewarded video ended. The names are the texts of the answer.
NAMED_ENUM(VideoResult, complete, closed, failed);

// Names an open request to whoever answers it.
struct PlatformRequest {
  int id = 0;

  // Queues the answer for the main thread, and may be called from any. Only the first answer counts.
  void Answer(std::string_view text) const;
};

// All that the game needs of a platform: a port to a store implements this and nothing else. Nothing here blocks, and
// no request is answered before the next frame. Answers are JSON unless said otherwise.
class IPlatformService {
 public:
  virtual ~IPlatformService() = default;

  virtual bool IsOnline() const = 0;

  virtual std::string UserId() const = 0;
  virtual std::string UserName() const = 0;
  virtual void SetUserName(std::string_view name) = 0;

  // {"param":{name:value}}; no answer while offline.
  virtual void RequestParameters(PlatformRequest request) = 0;

  // The name of a `VideoResult`.
  virtual void PlayVideo(PlatformRequest request, int position) = 0;
  virtual void ShowInterstitial(int position) = 0;

  // Where players rate the game.
  virtual void OpenStorePage() = 0;

  // {"status":1,"data":[mails]} and {"status":1}; any other status is a failure. The ids are joined by "|".
  virtual void RequestMails(PlatformRequest request) = 0;
  virtual void DeleteMails(PlatformRequest request, std::string_view ids) = 0;

  // A `CommonRankData`, and the player's `CommonRankItem` as it is now stored; {} on failure.
  virtual void RequestBoard(PlatformRequest request, std::string_view rankType) = 0;
  virtual void SubmitScore(PlatformRequest request, std::string_view rankType, float score, float scoreExt,
                           std::string_view info) = 0;

  virtual void SendGameLog(std::string_view name, std::string_view json) = 0;
  virtual void SendStreamEvent(std::string_view name, std::string_view parameter, bool newUserEvent) = 0;
  virtual void SendAppEvent(std::string_view name) = 0;
};
