/*
 * Links the game to the platform service. Remote values are asked for at the start and, once they
 * arrive, replace the inherited fields and refresh what depends on them. Advertisements are routed
 * by the sign of their position, and a rewarded video holds videoRunning, the mute and a touch
 * blocker from its request until its answer. The log methods turn their arguments into text and
 * send them without waiting for a reply.
 */
#include "game/sdk/QZSDKManager.h"

#include "engine/audio/AudioMixer.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PowerManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/TicketManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/sdk/SDKLinkUI.h"
#include "game/sdk/UPelduro.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BuyBgWindow.h"

namespace {

constexpr int kLastEarlyLevel = 120;  // as a level code: chapter 1, level 20

void SendGameLog(std::string_view name, Json::Map members) {
  Platform().SendGameLog(name, Json(std::move(members)).Write());
}

template <class Enum>
std::string NumberText(Enum value) {
  return ToText(static_cast<int>(value));
}

}  // namespace

void QZSDKManager::OnCreate() {
  SDKLinkUI::Instance();
  // Registered here, before OnStart asks for the parameters, so that the answer finds its
  // listener.
  USDKUtils::UListeners::OnGotPackageListData.Add(this, &QZSDKManager::OnGotParameters);
}

void QZSDKManager::OnStart() { UPelduro::getPackageListData(); }

std::string QZSDKManager::UID() const { return USDKUtils::UUser::UID(); }

void QZSDKManager::OpenStorePage() const { Platform().OpenStorePage(); }

void QZSDKManager::OnGotParameters() {
  // Assigns only the RemoteValues part of this object, so videoRunning keeps its value. The two
  // calls below read the new values and must follow.
  static_cast<RemoteValues&>(*this) = FromParameterList();
  InitLogStatus();
  InitPowerMsg();
}

void QZSDKManager::InitLogStatus() const {
  DebugUtil::SetDebugMode(logDebug);
  Log::Info("log Debug:{0}", logDebug);
}

void QZSDKManager::InitPowerMsg() const {
  // The parameters may arrive when these managers don't exist; then there is no cap to refresh.
  if (PowerManager::HasInstance()) PowerManager::Instance().RefreshCap();
  if (TicketManager::HasInstance()) TicketManager::Instance().RefreshCap();
}

void QZSDKManager::ShowAdAndVideo(int position, Callback success) {
  if (position < 0) PlayVideo(position, std::move(success));
  // Unlocking the ads stops interstitials only, not rewarded videos. A position of 0 does nothing.
  if (position > 0 && !ShopManager::Instance().AdsUnlock()) Platform().ShowInterstitial(position);
}

void QZSDKManager::ShowAdLevel(const MissionEntity* mission) {
  if (!mission || MissionsManager::GetMissType(mission) != MissionType::Main) return;
  const int level = MissionsManager::GetLevel(mission);
  // Level 120 still counts as early. After it the parity decides: 121 takes the odd position and
  // 202 the even one.
  if (level <= kLastEarlyLevel) {
    ShowAdAndVideo(AdPosition::kEarlyLevelEnd);
  } else {
    ShowAdAndVideo(level % 2 == 1 ? AdPosition::kOddLevelEnd : AdPosition::kEvenLevelEnd);
  }
}

void QZSDKManager::PlayVideo(int position, Callback success) {
  // The dropped request's `success` never runs; the video already playing keeps its own.
  if (videoRunning) return;
  FairyUIManager::Instance().ShowPanelNew(PanelName::BuyBgWindow);
  videoRunning = true;
  // The earlier setting is remembered, so a game that was muted before the video is still muted
  // after it.
  const bool wasMuted = std::exchange(Audio().muted, true);

  const auto onEnd = [self = Ref(this), wasMuted, success = std::move(success)](const std::string& result) {
    // Reset before `success` runs, because that callback may itself ask for another video.
    self->videoRunning = false;
    Audio().muted = wasMuted;
    // A window that fails to close must not cost the player his reward.
    Guarded("Hiding the touch blocker", [] { FairyUIManager::Instance().HidePanelNew(PanelName::BuyBgWindow); });
    // Only a failure is explained to the player. A closed video, or an answer that names no
    // VideoResult, passes both tests silently and pays nothing.
    if (EnumFromName<VideoResult>(result) == VideoResult::failed) {
      const char* const reason = USDKUtils::UCommon::IsHaveInternet() ? "noVideo_key" : "noInternet_key";
      return FairyUIManager::Instance().ShowTipWindow(reason);
    }
    if (EnumFromName<VideoResult>(result) != VideoResult::complete) return;
    // Counted first: the game pass reads its tasks inside `success`.
    TaskMgr::Instance().RegisterTask(TaskType::看广告, 1);
    EquipmentManager::Instance().boxes.SaveAdsTime();
    if (success) success();
  };
  // The handler is opened before the video is requested, since the request carries the id by which
  // the answer finds it.
  Platform().PlayVideo(SDKLinkUI::Instance().Open(onEnd), position);
}

void QZSDKManager::GainLogNew(ItemType type, int count) {
  SendGameLog("gain", {{"items", NumberText(type)}, {"count", ToText(count)}});
}

// The total is the stock at the moment of the call, so the caller's order decides whether this use
// is already taken off it.
void QZSDKManager::UseLogNew(ItemType type, int count, CostType reason) {
  SendGameLog("use", {{"items", NumberText(type)},
                      {"count", ToText(count)},
                      {"object", NumberText(reason)},
                      {"total", ToText(ItemManager::Instance().GetItem(type))}});
}

void QZSDKManager::StageLogNew(std::string_view id, std::string_view result, std::string_view role,
                               std::string_view arms, std::string_view scanner) {
  SendGameLog("stage", {{"id", id}, {"result", result}, {"role", role}, {"arms", arms}, {"scanner", scanner}});
}

void QZSDKManager::GuideLogNew(std::string_view id) {
  const std::string sentKey = std::string(ConstsHelper::GUIDE_STEP_KEY).append(id);
  // Each id has its own key, so one finished step doesn't silence the others. The mark is saved
  // before the log is sent.
  if (UPlayerUtils::GetInt(sentKey) == 1) return;
  UPlayerUtils::Save(sentKey, 1);
  SendGameLog("guide", {{"id", id}});
}

void QZSDKManager::SendStreamEvent(StreamEventType type, std::string_view parameter, bool newUserEvent) {
  if (GameController::Instance().useFirebaseLog) Platform().SendStreamEvent(NameOf(type), parameter, newUserEvent);
}
