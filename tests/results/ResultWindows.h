/*
 * Gives the tests of briefings, results and pauses a small level that can be won or lost with one
 * shot. The constructor writes the level, Enter builds it under the chosen mission's configuration
 * and stops at the briefing, and Play goes on into the shooting. Win, Lose and Pause build on Play
 * and return once their window is open. The level is the same for all missions, so differences
 * between them come from the configuration.
 */
#pragma once

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/EnterLoading.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/StopPanel.h"
#include "tests/menus/Menus.h"
#include "tests/support/LevelStage.h"

// A mission in an empty scene: "Mark" must die and "Other" must not. Its extra tasks are one head shot, and two.
class ResultWindows : public Menus {
 protected:
  ResultWindows() {
    LevelStage::Write(R"(<PassElement Targets="**/Mark"/><FailElement type="bystanderDeath"/>
        <ExtraTaskInfo><npcHitPosTasks thisTask="true" trans="extra_head" hitpos="Head" num="1"/></ExtraTaskInfo>
        <ExtraTaskInfo><npcHitPosTasks thisTask="true" trans="extra_head" hitpos="Head" num="2"/></ExtraTaskInfo>)",
                      LevelStage::Person("Mark", "0 0 0") + LevelStage::Person("Other", "9 0 0"),
                      R"(showKillCam="false" showDeathCam="false")");
    // Counts loads as they are announced, whoever asks for them. GoogleTest makes a new fixture
    // for each test, so the count starts at 0.
    EngineNotifications::EnterLoading.Add(&windows, [this](SceneLoadType) { ++loads; });
  }

  // Up to its briefing.
  void Enter(const std::string& missionId) {
    GameController& controller = GameController::Instance();
    controller.ClearMission();
    windows.HideAllGameIn();
    controller.SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(missionId));
    SceneObject* const level = CloneTemplate(Format("Bundles/MissionPrefabs/{0}", LevelStage::kLevelName));
    level->Find<MainController>()->Init(Playing());
    Frames(2);
    EngineNotifications::RaiseMissionEntitiesLoaded();
    SitThroughOpening();
  }

  // Skips the briefing by setting the state directly, so no start button is pressed and no stamina
  // is paid that way.
  void Play(const std::string& missionId) {
    Enter(missionId);
    MainController::Instance->SetCurMissionState(MissionState::Sniping);
    Frames();
  }

  // The damage equals the full health, so one hit is enough. On Mark it also meets the task of one
  // head shot, but not that of two. Needs an entered mission.
  static void ShootInTheHead(std::string_view name) {
    NpcController& npc = *MainController::Instance->NpcContainer->Child(name)->Find<NpcController>();
    npc.OnHit({.damage = npc.maxHp, .hitPos = HitPos::Head, .hitType = HitType::Bullet});
  }

  // Returns when the window has come to rest.
  void Await(PanelName::Id panel) {
    ASSERT_TRUE(AdvanceUntil([&] { return windows.GetPanelVisible(panel); }));
    Advance(2);
  }

  void Win(const std::string& missionId) {
    Play(missionId);
    ShootInTheHead("Mark");
    Await(PanelName::NewVictoryPanel);
  }

  void Lose(const std::string& missionId) {
    Play(missionId);
    ShootInTheHead("Other");
    Await(PanelName::NewFailPanel);
  }

  void Pause(const std::string& missionId) {
    Play(missionId);
    MainController::Instance->SetCurMissionState(MissionState::Paused);
    Await(PanelName::StopPanel);
  }

  // Ends a load before it has begun, for a test that only asks where it leads.
  static void DropLoad() { Destroy(LoadingSceneManager::Controller->Object()); }

  // Reads the current mission's controller, so a mission must have been entered before.
  static MissionState State() { return MainController::Instance->CurMissionState(); }
  static int Coins() { return ItemManager::Instance().GetItem(ItemType::Coin); }
  static void SetStamina(int points) { ItemManager::Instance().SetItem(ItemType::Power, points); }
  int PageOf(PanelName::Id panel, std::string_view path, std::string_view controller) const {
    return Child(panel, path).GetController(controller).Page();
  }

  int loads = 0;
};
