/*
 * Carries a match from its opponents to its result window. `OnStart` prepares players and
 * containers, `Begin` enters the briefing, and the state callback shows what belongs to each
 * phase. `PvpEnd` books the outcome once and shows it after a delay. Two marks decide what a pause
 * of the application means: `isAbandoned` says that the player has left, and a set `result` that
 * the match was already over.
 */
#include "game/modes/pvp/match/PvpMatchCtrl.h"

#include <algorithm>

#include "engine/render/RenderWorld.h"
#include "engine/scene/Template.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/PvpVirtualPlayerCtrl.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/sdk/GameEvents.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/PvpAccomplishWindow.h"
#include "game/ui/panels/PvpDisconnectedWindow.h"
#include "game/ui/panels/PvpMissionBiefingPanel.h"
#include "game/ui/panels/PvpScoreInfoPanel.h"
#include "game/ui/panels/PvpTabWindow.h"

namespace {

constexpr Vec3 kAboveBornPoint{0, 1, 0};
constexpr float kSecondsUntilResult = 3;
constexpr PanelName::Id kWindowsOfPlay[] = {PanelName::FightPanel, PanelName::PvpScoreInfoPanel,
                                            PanelName::PvpTabWindow};

void HideWindowsOfPlay() {
  for (const PanelName::Id panel : kWindowsOfPlay) FairyUIManager::Instance().HidePanelNew(panel);
}

// By night men and their covers would be black on black, and shots come out of the dark.
void LightenShade() {
  Atmosphere& air = Rendering().atmosphere;
  // These are lower bounds: light that is already brighter stays as it is, and a second call
  // changes nothing.
  air.sunColor = Max(air.sunColor, {0.3f, 0.38f, 0.56f});
  air.ambientAbove = Max(air.ambientAbove, {0.12f, 0.155f, 0.25f});
  air.ambientBelow = Max(air.ambientBelow, {0.08f, 0.08f, 0.105f});
}

}  // namespace

// ---- The beginning

void PvpMatchCtrl::OnStart() {
  PvpMgr& pvp = PvpMgr::Instance();
  // Opponents already drawn for this mode are kept; new ones are drawn only for another mode or an
  // empty list.
  if (pvp.curPvpMode != mode || pvp.pvpPlayerList.empty()) pvp.GenerateOpponents(mode);
  // `SpawnSelf` and `SpawnOther` put their clones into these two, so they come before
  // `InitPlayers`.
  selfContainer = &Object().AddChild("Self Container");
  othersContainer = &Object().AddChild("Others Container");
  InitPlayers();
  MissionDirector::OnStart();
}

void PvpMatchCtrl::Begin() {
  // A pause may have ended the match before it began. Going on would replace the state `Paused`
  // with `Briefing`.
  if (isAbandoned) return;
  EventsManager::Instance().ThrowEvent(MissionEventType::关卡开始);
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameStart(game.GetMissionLevel());
  AudioManager::Instance().PlaySound2D(CheckNightScene() ? nightAmbience : dayAmbience, /*loop=*/true);
  SetCurMissionState(MissionState::Briefing);
}

bool PvpMatchCtrl::CheckNightScene() const {
  // Without a row for the map it counts as day.
  const PvpEntity* const map = GameController::Instance().CurPvpEntity();
  return map && Contains(map->scene, "Night");
}

void PvpMatchCtrl::SpawnSelf(SceneObject& bornPoint) {
  // A former body goes first, so that the method also serves for a later life.
  if (selfCtrl) Destroy(selfCtrl->Object());
  selfContainer->SetPose(bornPoint.Position(), bornPoint.Rotation());
  const BornPoint* const look = bornPoint.Find<BornPoint>();
  // The container already stands on the point, so the offset and the pitch are relative to it. A
  // point without a `BornPoint` gives a level look.
  SceneObject& self = GameObjectUtil::Clone(*LoadTemplate("Prefabs/PvpPlayer"), selfContainer.Get(), kAboveBornPoint,
                                            Vec3::One, {look ? look->viewPitch : 0, 0, 0});
  selfCtrl = self.Find<PvpPlayerCtrl>();
  selfCtrl->Init(mode, *selfContainer, bornPoint);
}

SceneObject& PvpMatchCtrl::SpawnOther(std::string_view templatePath, std::string name) {
  SceneObject& other = GameObjectUtil::Clone(*LoadTemplate(templatePath), othersContainer.Get());
  other.name = std::move(name);
  return other;
}

// Null if the table has no such row, which is logged; the caller has to test for it.
const PvpAIEntity* PvpMatchCtrl::RowOf(const Player& other, PvpCamp camp) const {
  const PvpAIEntity* const row = ConfigManager::Instance().GetPvpAIEntity(mode, camp, other.level);
  if (!row) Log::Error("The table PvpAI has no row for {0}, {1} and the level {2}", mode, camp, other.level);
  return row;
}

int PvpMatchCtrl::FeetTo(const PvpVirtualPlayerCtrl& other) const {
  // Needs the player's body, so `SpawnSelf` must have run before.
  return ToInt(Distance(other.Object().Position(), selfCtrl->Object().Position()) * DistanceScale);
}

std::string PvpMatchCtrl::ShotBy(const PvpVirtualPlayerCtrl& killer) const {
  return Format(FairyUIBase::TranslateText("pvp_shot_by"), killer.player.nickname, FeetTo(killer));
}

void PvpMatchCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  // Each entry into the briefing lightens the scene, but only the first one, from `None`, shows
  // the panel.
  if (curState == Briefing) LightenShade();
  if (oldState == None && curState == Briefing) {
    ShowBriefing();
  } else if (oldState == Briefing && curState == Sniping) {
    TakeUpWeapon();
    FairyUIManager::Instance().ShowPanelNew(PanelName::PvpScoreInfoPanel);
    pvpScoreInfoPanel = PvpScoreInfoPanel::Instance;
    ShowScore();
  } else if (curState == KillCam) {
    // Relies on the panel fetched on the step from `Briefing` to `Sniping`.
    pvpScoreInfoPanel->mainUI->SetVisible(false);
  }
}

void PvpMatchCtrl::ShowBriefing() {
  HideWindowsOfPlay();
  const auto briefing = std::make_shared<PvpBriefingItem>();
  briefing->standings = Standings();
  // The panel may outlive the match, hence the `Ref` instead of a bare `this`. The test of the
  // state keeps a late closing from sending a paused match into `Sniping`.
  briefing->hideAction = [match = Ref(this)] {
    if (match && match->CurMissionState() == MissionState::Briefing) match->SetCurMissionState(MissionState::Sniping);
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::PvpMissionBiefingPanel, briefing);
}

// ---- The player's death

void PvpMatchCtrl::WatchOwnFall(PvpVirtualPlayerCtrl& killer, float pace) {
  selfCtrl->killer = &killer.Object();
  killer.KeepAim();
  // The slower pace is held in the name of this match and is not released here.
  Time().Slow(*this, pace);
}

// ---- The end

int PvpMatchCtrl::EntryOf(std::string_view list, int index) {
  const std::vector<std::string_view> entries = SplitViews(list, '|');
  return index >= 0 && index < std::ssize(entries) ? GameUtil::ToInt(entries[index]) : 0;
}

// The view points into the row's own text, and is empty without a tier.
std::string_view PvpMatchCtrl::ScoreTable() const {
  const PvpRankEntity* const tier = PvpMgr::GetPvpRankEntity(mode);
  if (!tier) return {};
  return mode == PvpMode::Solo ? tier->resultSolo : tier->resultMulti;
}

void PvpMatchCtrl::PvpEnd(bool isWin) {
  // A win lengthens one streak and ends the other: after three wins a defeat leaves 0 wins and 1
  // failure in a row.
  PvpMgr::SetPvpRepeatWinCount(isWin ? PvpMgr::PvpRepeatWinCount() + 1 : 0);
  PvpMgr::SetPvpRepeatFailCount(isWin ? 0 : PvpMgr::PvpRepeatFailCount() + 1);
  if (isWin) PvpMgr::SetPvpWinCountPeriod(mode, PvpMgr::GetPvpWinCountPeriod(mode) + 1);

  // From here on `result` is set, and a pause of the application no longer costs the penalty for
  // leaving.
  result = std::make_shared<PvpResultItem>();
  result->mode = mode;
  result->won = isWin;
  result->standings = Standings();
  result->headShotKills = headShootNum;
  result->rewardIndex = RewardIndex();
  result->rounds = rounds;
  // Comes after the fields above, so that it finds the record filled in.
  result->Pay();
  // `Standings` must have put the player among the allied, since the record found is read at once.
  const PvpPlayerRecord& self = *std::ranges::find(result->standings.allied, true, &PvpPlayerRecord::isSelf);
  DebugUtil::Log("k/d:{0}/{1}  score:{2}", self.killNum, self.dieNum, self.scoreChange);
  PvpMgr::UploadScore(self.scoreChange, mode);

  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), isWin);
  QZSDKManager::Instance().LevelLog(game.GetMissionLevel(), isWin, PvpMgr::GetScore(mode), self.player.weapon,
                                    self.killNum, self.dieNum);
  SetCurMissionState(isWin ? MissionState::Pass : MissionState::Fail);
  ResultDue();
  After(Wait::Seconds(kSecondsUntilResult), [this] { ShowPvpEndPanel(); });
}

void PvpMatchCtrl::ShowPvpEndPanel() {
  // Only the first call gets past this line, so the result is shown once.
  if (std::exchange(settlemented, true)) return;
  HideWindowsOfPlay();
  FairyUIManager::Instance().ShowPanelNew(PanelName::PvpAccomplishWindow, result);
}

void PvpMatchCtrl::OnApplicationPause(bool paused) {
  if (!paused || ApplicationPause) return;
  if (result) return;  // the match is over, and counts as it ended
  // Marks the match before anything else happens, so that a `Begin` still to come does nothing.
  isAbandoned = true;
  SetCurMissionState(MissionState::Paused);
  // The answer may arrive when the match is gone, so it holds a `Ref`. It sets the flag that turns
  // later pauses away at the top.
  PvpMgr::UploadScore(LeavePenalty(), mode, [match = Ref(this)] {
    if (match) match->ApplicationPause = true;
  });
  // Clears the windows of play and the briefing, whichever is open, before the notice of the lost
  // match appears.
  HideWindowsOfPlay();
  FairyUIManager::Instance().HidePanelNew(PanelName::PvpMissionBiefingPanel);
  FairyUIManager::Instance().ShowPanelNew(PanelName::PvpDisconnectedWindow);
}
