#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Routine.h"
#include "engine/base/Tracked.h"
#include "game/sdk/IPlatformService.h"
#include "game/sdk/local/LocalMailbox.h"
#include "game/sdk/local/LocalPacks.h"
#include "game/sdk/local/LocalSettings.h"

struct CommonRankItem;

// Takes the place of a platform's service, and needs no network. It reads the files of content/platform and keeps its
// state in encoded preferences whose keys start with "SDK_". Interstitials and the store's page are not shown, and logs
// go no further than the debug logger.
class LocalPlatform final : public IPlatformService, public Tracked {
 public:
  static constexpr const char* kParameterFile = "platform/parameters.json";

  LocalPlatform();

  // Takes the settings and the server's time from the parameter file, and gives its parameters.
  Json::Map ReadParameterFile();

  bool IsOnline() const override { return settings.online; }

  std::string UserId() const override;
  std::string UserName() const override;
  void SetUserName(std::string_view name) override;

  void RequestParameters(PlatformRequest request) override;

  void PlayVideo(PlatformRequest request, int position) override;
  void ShowInterstitial(int position) override;

  void OpenStorePage() override;

  void RequestMails(PlatformRequest request) override;
  void DeleteMails(PlatformRequest request, std::string_view ids) override;

  void RequestBoard(PlatformRequest request, std::string_view rankType) override;
  void SubmitScore(PlatformRequest request, std::string_view rankType, float score, float scoreExt,
                   std::string_view info) override;

  void SendGameLog(std::string_view name, std::string_view json) override;
  void SendStreamEvent(std::string_view name, std::string_view parameter, bool newUserEvent) override;
  void SendAppEvent(std::string_view name) override;

 private:
  void AnswerNextFrame(PlatformRequest request, std::string text);
  Routine AnswerAndDelete(PlatformRequest request, std::vector<std::string> ids);
  void Sign(CommonRankItem& row) const;
  DateTime ServerTime() const { return DateTime::Now() + serverAhead; }

  LocalSettings settings;
  TimeSpan serverAhead;  // of the device: not 0 only while the parameter file sets the time
  LocalMailbox mailbox;
  LocalPacks packs{settings};
};
