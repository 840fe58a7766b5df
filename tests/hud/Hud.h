/*
 * Puts a player into a fight so that a test can look at the FightPanel and work it by touch. The
 * mission and the player are built with the fixture, and Play then sets the mission entity, steps
 * the mission into Sniping, hands over the gun and shows the panel. Part, Text, Page and Zoom look
 * inside that panel, so they come after Play.
 */
#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/hud/FightPanel.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/FightPanel.h"
#include "tests/ui/GameWindows.h"

// A campaign mission whose states open no windows and judge nothing.
class SilentMission : public MainController {
 protected:
  void MissionStateChangedCallback(MissionState, MissionState) override {}
};

// The player at the origin with a self-loading rifle, looking along z into an empty world.
class Hud : public GameWindows {
 protected:
  static constexpr char kSelfLoader[] = "103";
  static constexpr char kMissionWithoutLesson[] = "Main_01_07";

  // Begins to play and shows the HUD.
  void Play(const std::string& missionId = kMissionWithoutLesson, MissionType type = MissionType::Main) {
    // The entity and the type are in place before the first frames run and before the mission
    // changes its state.
    GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(missionId));
    GameController::Instance().missionType = type;
    Frames(2);
    mission.SetCurMissionState(MissionState::Briefing);
    mission.SetCurMissionState(MissionState::Sniping);
    player.ChangeWeapon(WeaponManager::Instance().InitWeaponData(kSelfLoader, 0));
    Advance(1);
    windows.ShowPanelNew(PanelName::FightPanel);
    Advance(0.5);
  }
  static void Pass(std::initializer_list<const char*> missionIds) {
    for (const char* id : missionIds) MissionsManager::Instance().RegisterMainPass(id);
  }
  NpcController& AddTarget(Vec3 place) {
    SceneObject& person = *CloneTemplate("Npc/Person", &mission.Object());
    person.SetPosition(place);
    // Each call adds an element with one target of its own, so two calls give two elements and not
    // one with two targets.
    mission.passElements.push_back({.Targets = {&person}});
    return *person.Find<NpcController>();
  }

  template <class T = ui::Panel>
  T& Part(const std::string& path) const {
    // Paths start below FightLable: "markers" is looked up as "FightLable/markers".
    return Child<T>(PanelName::FightPanel, "FightLable/" + path);
  }
  const std::string& Text(const std::string& path) const { return Part<ui::Text>(path).GetText(); }
  int Page(std::string_view controller) const {
    return Child(PanelName::FightPanel, "FightLable").GetController(controller).Page();
  }
  WeaponController& Gun() const { return *player.weaponCtrl; }

  void Press(ui::Object& button) {
    // CenterIn gives root coordinates, but a finger needs touch coordinates. Frames run after the
    // press and after the release, so the two are not handled in one frame.
    const Vec2 point = Ui().RootToTouch(button.CenterIn(Ui().Root()));
    Input().FingerDown(0, point);
    Frames();
    Input().FingerUp(0, point);
    Frames();
  }
  // Drags the zoom slider there, and lets the scope follow.
  void Zoom(float value) {
    ui::Slider& slider = Part<ui::Slider>("slider_mirror");
    const Vec2 goal = Ui().RootToTouch(slider.GripPoint(value));
    // The finger goes down on the grip where it now stands and is then moved to the goal, as a
    // drag must begin on the grip.
    Input().FingerDown(0, Ui().RootToTouch(slider.GripPoint(slider.Value())));
    Frames();
    Input().FingerMove(0, goal);
    Frames();
    Input().FingerUp(0, goal);
    Advance(0.8);
  }

  SilentMission& mission = Objects().Create("Mission").Add<SilentMission>();
  // Stays below mission, because members are built in the order of their declaration and this one
  // uses mission.Object().
  PlayerController& player = *CloneTemplate("Prefabs/Player/Player", &mission.Object())->FindBelow<PlayerController>();
};
