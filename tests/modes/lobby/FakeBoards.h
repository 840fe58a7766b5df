/*
 * Replaces the platform service in tests and holds back its answers. Board requests and score
 * submissions go into one queue, asked, and stay there until the test calls Answer, which serves
 * the oldest. A test calls Install first, lets the game ask, then answers with raw JSON or with a
 * board made by Board. The other requests are dropped without an answer.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/storage/JsonRecord.h"
#include "game/core/TimeMgr.h"
#include "game/sdk/CommonRank.h"
#include "game/sdk/SDKLinkUI.h"

// A platform whose boards answer only when the test says so, and with what it says.
class FakeBoards final : public IPlatformService {
 public:
  static constexpr const char* kOwnId = "own-id";

  struct Asked {
    PlatformRequest request;
    std::string rankType;
    float score = 0;  // of a submission
  };
  std::vector<Asked> asked;  // and not answered yet, oldest first

  // Ownership goes to SDKLinkUI, so the reference is fetched from Platform() afterwards and must
  // not be used once another platform is set.
  static FakeBoards& Install() {
    SDKLinkUI::Instance().SetPlatform(std::make_unique<FakeBoards>());
    return static_cast<FakeBoards&>(Platform());
  }

  // A week that ends long after any test.
  static CommonRankData Board(float ownScore = 0, int period = 1) {
    // The list of ranks stays empty; a test that wants other players on the board adds them
    // itself.
    return {.myRank = CommonRankItem{.uid = kOwnId, .nickname = "Me*0", .score = ownScore},
            .period = period,
            .nextSettleTime = TimeMgr::Instance().NowTime().AddDays(3).ToUnixSeconds()};
  }

  // Answers the oldest request.
  void Answer(const std::string& json) {
    // at throws if nothing has been asked, so a test that answers too early fails here.
    asked.at(0).request.Answer(json);
    asked.erase(asked.begin());
  }
  void Answer(const CommonRankData& board) { Answer(ToJson(board)); }

  void RequestBoard(PlatformRequest request, std::string_view rankType) override {
    asked.push_back({request, std::string(rankType)});
  }
  // Submissions share the queue with board requests, so a test must answer both in the order they
  // came.
  void SubmitScore(PlatformRequest request, std::string_view rankType, float score, float, std::string_view) override {
    asked.push_back({request, std::string(rankType), score});
  }

  bool IsOnline() const override { return true; }
  std::string UserId() const override { return kOwnId; }
  std::string UserName() const override { return "Me"; }
  void SetUserName(std::string_view) override {}
  void RequestParameters(PlatformRequest) override {}
  void PlayVideo(PlatformRequest, int) override {}
  void ShowInterstitial(int) override {}
  void OpenStorePage() override {}
  void RequestMails(PlatformRequest) override {}
  void DeleteMails(PlatformRequest, std::string_view) override {}
  void SendGameLog(std::string_view, std::string_view) override {}
  void SendStreamEvent(std::string_view, std::string_view, bool) override {}
  void SendAppEvent(std::string_view) override {}
};
