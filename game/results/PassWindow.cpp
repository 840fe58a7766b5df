/*
 * Leads from a won mission to whatever comes next, and holds the effects, the counting and the
 * video reward that go with it. Continue locks the window, ends the mission's state and either
 * plays the closing cut-scene or goes on directly. Steps that may run after the window is gone
 * hold a Ref to it or do without it.
 */
#include "game/results/PassWindow.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/GameUtil.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/BlackScreenEnd.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/CGMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionId.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr float kLingerSeconds = 1;  // until a curtain or the loading window covers the window

std::string LastOpeningId() { return MissionId::Main(1, CampaignRoute::kOpeningLevels).Text(); }

std::optional<PageType> VictoryPage() {
  switch (GameController::Instance().missionType) {
    case MissionType::Main: return PageType::MainVictory;
    case MissionType::Special: return PageType::MoneyLevelVictory;
    case MissionType::Photo: return PageType::PhotoVictory;
    case MissionType::Target: return PageType::TargetVictory;
    case MissionType::Tower: return PageType::ChristmasVictory;
    case MissionType::Racing: return PageType::RacingVictory;
    default: return std::nullopt;
  }
}

}  // namespace

void PassWindow::OnInit() { Object().Add<SceneVeil>(); }

void PassWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  // Continue locks the window and nothing there unlocks it. Without this a window shown a second
  // time would take no taps.
  mainUI->SetTouchable(true);
}

std::string PassWindow::CampaignId() {
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  return mission ? mission->id : std::string();
}

bool PassWindow::HasJustFinishedOpening() {
  // The win must be counted before this is asked: the first one gives 1, a replay at least 2 and
  // so false.
  return CampaignId() == LastOpeningId() && VariousTimesManager::Instance().GetMissionSuccessTimes(CampaignId()) == 1;
}

bool PassWindow::LoadNextOpeningMission() {
  const MissionId played = MissionId::Parse(CampaignId());
  // Comparing with a main-line id of the same level tests for chapter 1 without naming a level.
  const bool leadsOn = played == MissionId::Main(1, played.level) && played.level < CampaignRoute::kOpeningLevels;
  const int next = played.level + 1;
  // After 1-2, if the opening goes on, 1-3 is loaded only when 1-2 is passed and 1-3 is not. A
  // replay falls through to the menus.
  if (!leadsOn || !CampaignRoute::IsPassed(1, played.level) || CampaignRoute::IsPassed(1, next)) return false;
  // LoadScene is given no mission here, so the next one has to be set beforehand.
  GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(1, next));
  LoadingSceneManager::Instance().LoadScene();
  return true;
}

bool PassWindow::PlayCutScene(CGType type, const Step& next, const Step& covered) {
  const std::string id = GameController::Instance().GetCgID(type);
  // No id means no cut-scene: neither step has run, and the caller must go on by itself.
  if (id.empty()) return false;

  const auto clearMission = [] {
    EngineNotifications::RaiseBlackScreenEnd();
    GameController::Instance().ClearMission();
  };
  // Runs under the second curtain: the mask and the cut-scene are cleared away before the next
  // step starts its load.
  const auto goOn = [next] {
    FairyUIManager::Instance().HidePanelNew(PanelName::CGMaskPanel);
    CGMgr::Instance().Clear();
    next();
  };
  const auto closeCurtain = [goOn] { CGMgr::ShowCGPanel(Curtain::OpensByItself, {}, goOn); };
  // The first curtain stays closed while `covered` runs and the cut-scene starts; the second leads
  // to `next`. The steps are captured by copy, because the references given to this method end
  // long before the curtains do.
  CGMgr::ShowCGPanel(Curtain::Stays, [=] {
    if (covered) covered();
    CGMgr::Instance().PlayCG(GameUtil::ToInt(id), CGMoment::Closing, clearMission, closeCurtain);
  });
  return true;
}

void PassWindow::ShowEffect(std::string_view graphName, std::string_view templatePath) const {
  WindowEffect::Play(GetChild<ui::Graph>(graphName), templatePath);
}

void PassWindow::CountUp(ui::Text& counter, int from, int to, float seconds) {
  const auto show = [&counter, from, to](float share) {
    // The share runs from 0 to 1, so 0 to 250 stands at 125 halfway. The product is taken in
    // double, as a float would round differences above 16,777,216.
    counter.SetText("+" + NumConversion(from + ToInt(static_cast<double>(to - from) * share)));
  };
  // Ends a count that is still running; two of them would write to the same text in turn.
  Tweens().KillAll(counter);
  Tweens().Value(counter, 0.f, 1.f, seconds, show).SetClock(TimeBase::Real);
}

void PassWindow::DoubleByVideo(ItemType currency, int amount, const Step& paid) {
  QZSDKManager& platform = QZSDKManager::Instance();
  if (const auto page = VictoryPage()) platform.ClickLog(*page, ButtonType::LevelEndAd);
  PlaySound(UISound::Click);
  platform.ShowAdAndVideo(AdPosition::kDoubleLevelReward, [window = Ref(this), currency, amount, paid] {
    // The coins are added before the window is looked for, so the player gets them even if it
    // closed during the video.
    ItemManager::Instance().AddItem(currency, amount);
    PlaySound(UISound::Reward);
    if (window) paid();
  });
}

void PassWindow::Continue(const Step& onward) {
  // The lock is also the guard: a second tap finds the window untouchable and can't start another
  // load.
  if (!mainUI->Touchable()) return;
  mainUI->SetTouchable(false);
  PlaySound(UISound::Click);
  MissionExit::SetState(MissionState::None);
  const auto hide = [window = Ref(this)] {
    if (window) window->HideCurPanel();
  };
  // With a cut-scene, `hide` runs behind the first curtain and once more after the pause below;
  // without one, only after the pause. The Ref makes a late call harmless if the window is gone.
  if (!PlayCutScene(CGType::MissionEnd, onward, hide)) {
    // Goes first, so that the load is under way before the interstitial is asked for.
    onward();
    QZSDKManager::Instance().ShowAdLevel(CurrentMode().CampaignRow());
  }
  After(Wait::Seconds(kLingerSeconds), hide);
}
