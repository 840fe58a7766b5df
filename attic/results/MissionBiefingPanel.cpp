/*
 * Prepares the short briefing, waits a moment, gives the guidance for early missions and hands
 * over to play once hidden. StartMission and GrantGps both end in HideCurPanel, and
 * DoHideAnimation then sets the Sniping state. AskForGps either spends gpsFree or asks for a
 * video, and both ways lead to GrantGps. The flag canUseFreeGPS lives in VariousTimesManager:
 * starting clears it, a granted GPS uses it up.
 */
#include "attic/results/MissionBiefingPanel.h"

#include "attic/results/WantedPhoto.h"
#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/mission/MainController.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/results/MissionExit.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/GuidManager.h"

namespace {

constexpr float kGuideDelay = 0.25f;
constexpr const char* kFirstMission = "Main_01_01";
constexpr int kLevelBeforeGps = 6;
constexpr int kLevelOfFreeGps = 7;

bool IsNeverWon(const std::string& missionId) {
  return VariousTimesManager::Instance().GetMissionSuccessTimes(missionId) == 0;
}

// False without a running mission, so the dossier then stays visible.
bool IsEndlessRoad() {
  const MissionDirector* const mission = MissionDirector::Current();
  return mission && mission->GetMissionID() == ConstsHelper::RACING_LEVEL_INFINITE;
}

}  // namespace

void MissionBiefingPanel::OnInit() {
  GetChild("btn_start").SetClick(this, &MissionBiefingPanel::StartMission);
  GetChild("btn_gps").SetClick(this, &MissionBiefingPanel::AskForGps);
}

void MissionBiefingPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  PlaySound(UISound::Alert);
  GetChild("Com_info").SetVisible(!IsEndlessRoad());

  const Ref<MainController> mission = MainController::Instance;
  // The button needs a main mission whose CheckPlayerPhoto() is false; without a controller it is
  // hidden and the rest of the setup is skipped.
  GetChild("btn_gps").SetVisible(mission && GameController::Instance().missionType == MissionType::Main &&
                                 !mission->CheckPlayerPhoto());
  if (!mission) return;
  GetChild<ui::Label>("btn_gps").SetTitleId("prop_gps");
  GetChild("btn_gps/com_zuan").SetVisible(CampaignRoute::IsPassed(1, kLevelOfFreeGps));
  GetController("course").SetPage(IsNeverWon(kFirstMission) ? 1 : 0);
  // The mission may be gone when the 0.25 seconds are over, so CheckGuid tests the controller
  // again.
  After(Wait::Seconds(kGuideDelay), [this] { CheckGuid(); });
  if (VariousTimesManager::Instance().CheckShowFailFreeGpsTip()) GuidManager::Instance().ShowGameTipWindow("tip015");
}

void MissionBiefingPanel::DoHideAnimation() {
  GetTransition("hide").Play([this] {
    FairyUIBase::DoHideAnimation();
    // Set in the transition's callback, so play begins after the panel has gone and not at the
    // press.
    MissionExit::SetState(MissionState::Sniping);
  });
}

void MissionBiefingPanel::OnLanguageChange() { PresentDossier(GetChild("Com_info")); }

void MissionBiefingPanel::CheckGuid() {
  if (!MainController::Instance) return;
  // Until the first mission is won the panel closes by itself, with no press on start.
  if (IsNeverWon(kFirstMission)) HideCurPanel();

  GuidManager& guide = GuidManager::Instance();
  QZSDKManager& platform = QZSDKManager::Instance();
  const std::string id = MainController::Instance->GetMissionID();
  // Step2 is logged only when the tip really appears; the two steps below are logged at each
  // briefing until their mission is won.
  if (id == "Main_01_02" && guide.ShowGameTipOnce("tip001")) platform.GuideLog(GuideStep::Step2);
  if (id == "Main_01_03" && IsNeverWon(id)) platform.GuideLog(GuideStep::Step3);
  if (id == "Main_01_04" && IsNeverWon(id)) platform.GuideLog(GuideStep::Step6);
  if (id == "Main_01_06") guide.ShowGameTipOnce("tip008");
  if (id == "Main_01_07") GiveFirstGps();
  GetController("con_Gps").SetPage(CampaignRoute::IsPassed(1, kLevelBeforeGps) ? 0 : 1);
}

void MissionBiefingPanel::GiveFirstGps() {
  const auto pointAtIt = [window = Ref(this)] {
    if (!window) return;
    // Set when the tip's callback runs. The Ref is tested first, as the panel may have closed by
    // then.
    window->gpsFree = true;
    GuidManager::Instance().ShowGuidPanel_New(window->GetChild("btn_gps"));
  };
  if (GuidManager::Instance().ShowGameTipOnce("tip009", pointAtIt)) {
    GetChild<ui::Label>("btn_gps").SetTitleId("free_title");
  }
}

void MissionBiefingPanel::StartMission() {
  PlaySound(UISound::Click);
  VariousTimesManager::Instance().canUseFreeGPS = false;
  HideCurPanel();
}

void MissionBiefingPanel::AskForGps() {
  QZSDKManager::Instance().ClickLog(PageType::MainPrepare, ButtonType::Gps);
  PlaySound(UISound::Click);
  // Reads and clears the flag in one step, so a second press goes to the video.
  if (std::exchange(gpsFree, false)) {
    GuidManager::Instance().HideGuidPanel_New();
    return GrantGps();
  }
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kGps, [window = Ref(this)] {
    if (window) window->GrantGps();
  });
}

void MissionBiefingPanel::GrantGps() {
  MissionDirector* const mission = MissionDirector::Current();
  if (!mission) return;
  mission->GpsEquiped = true;
  VariousTimesManager& counters = VariousTimesManager::Instance();
  // Both counters are touched only if the flag was set, whether the GPS came from the guide or
  // from a video.
  if (std::exchange(counters.canUseFreeGPS, false)) {
    counters.SetALLFreeGPSCpunt();
    counters.SetLevelFreeGPSCpuntByMissionId(mission->GetMissionID());
  }
  HideCurPanel();
}
