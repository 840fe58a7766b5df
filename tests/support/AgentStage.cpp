/*
 * Plays an agent run through the game's own loading, states and managers. Loading a turn ends in
 * the briefing; BeginFight moves on to Sniping, WinFight shoots until the state is Pass, and
 * WalkOn waits for the next room's briefing, so they are called in that order. A wait that runs
 * out throws, which stops the test at the step that failed.
 */
#include "tests/support/AgentStage.h"

#include <algorithm>
#include <stdexcept>

#include "engine/animation/HumanBone.h"
#include "engine/render/Camera.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/CardUsed.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "game/ui/panels/ActivityWeaponWindow.h"

void AgentStage::LoadTurn() {
  LoadingSceneManager::Instance().LoadScene();
  if (!AdvanceUntil([] { return !LoadingSceneManager::IsLoading() && State() == MissionState::Briefing; })) {
    throw std::runtime_error("the turn doesn't load");
  }
}

void AgentStage::Enter(std::string_view rowId) {
  if (!GameMode::Of(MissionType::Agent).Choose(rowId)) throw std::runtime_error("the table Agent has no such row");
  LoadTurn();
}

void AgentStage::TakeRooms(size_t variant) {
  for (AgentTurn& turn : Mgr().CurAgentMission->turnList) {
    for (AgentLevel& level : turn.levelList) {
      const auto rooms = ConfigManager::Instance().GetAgentEntities(level.agentEntity->point);
      // With three rooms at a point, variant 1 takes rooms[1] and variant 5 is held to rooms[2].
      // The point needs at least one room.
      level.agentEntity = rooms[std::min(variant, rooms.size() - 1)];
    }
  }
}

void AgentStage::BeginFight() {
  FairyUIManager::Instance().DestroyPanel(PanelName::ActivityRandomWindow);
  FairyUIManager::Instance().DestroyPanel(PanelName::ActivityWeaponWindow);
  EngineNotifications::RaiseCardUsed();
  Frames();
  MissionCtrl::Current()->SetCurMissionState(MissionState::Sniping);
  Frames();
}

void AgentStage::Take(const std::shared_ptr<CardEntity>& card) {
  Mgr().CollectCard(card);
  Mgr().HandleCard2Bag();
}

void AgentStage::FireAt(Vec3 point) {
  SceneObject& eye = Agent().playerCamera->Object();
  eye.SetRotation(Quat::LookRotation(point - eye.Position()));
  Gun().PullTrigger();
}

void AgentStage::WinFight() {
  // This is written to the gun itself and not put back, so later shots with it are as hard.
  Gun().weaponProperty.damage = 1e6f;
  const auto shootOn = [] {
    // The foes are looked up anew at each check, so the aim passes to the next one when the first
    // dies.
    if (const std::vector<NpcController*> foes = Foes(); !foes.empty()) FireAt(ChestOf(*foes.front()));
    return State() == MissionState::Pass;
  };
  if (!AdvanceUntil(shootOn, 60)) throw std::runtime_error(MissionCtrl::Current()->GetMissionID() + " isn't won");
}

bool AgentStage::WalkOn() {
  // Both are read before the wait, so the condition keeps judging the room just won even if the
  // run moves on meanwhile.
  const AgentLevel* const level = Mgr().CurLevel();
  const bool isLast = Mgr().CurAgentMission->GetCurTurn()->CheckEndLevel();
  if (!AdvanceUntil([&] { return level->complete && (isLast || State() == MissionState::Briefing); }, 20)) {
    throw std::runtime_error("the run doesn't go on");
  }
  return !isLast;
}

AgentPlayerCtrl& AgentStage::Agent() { return dynamic_cast<AgentPlayerCtrl&>(*MissionCtrl::Current()->PlayerCtrl()); }

std::vector<NpcController*> AgentStage::Foes() {
  std::vector<NpcController*> foes = MissionCtrl::Current()->Object().FindAllBelow<NpcController>();
  std::erase_if(foes, [](const NpcController* foe) { return foe->toolMan || !foe->IsAlive(); });
  return foes;
}

Vec3 AgentStage::ChestOf(const NpcController& npc) {
  // Two fifths of the way up from the spine: with the spine at height 1 and the head at 1.5, it
  // aims at 1.2.
  return Lerp(npc.BoneNode(HumanBone::Spine)->Position(), npc.BoneNode(HumanBone::Head)->Position(), 0.4f);
}
