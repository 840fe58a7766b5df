#pragma once

#include <stdexcept>
#include <string>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/CardUsed.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/weapons/BulletPath.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityWeaponWindow.h"
#include "game/ui/panels/PreparePanel.h"
#include "game/ui/panels/RandomAttWindow.h"
#include "tests/support/GameTest.h"

// A range or a tower in its district, played from the player's eye.
class EventStage : public GameTest {
 public:
  // Loads that row of the mode's table, and goes past all windows into play, with the lent weapon if there is one.
  void Play(MissionType mode, const std::string& rowId, std::shared_ptr<WeaponTrial> loan = nullptr) {
    TowerDefenseMgr::Instance().UpdatePrevPlayDate();  // spares the cut-scene
    GameMode::Of(mode).Choose(rowId);
    LoadingSceneManager::Instance().LoadScene();
    if (!AdvanceUntil([] { return MissionCtrl::CurrentState() == MissionState::Briefing; })) {
      throw std::runtime_error("it doesn't load: " + rowId);
    }
    Advance(0.5);
    for (const PanelName::Id window :
         {PanelName::RandomAttWindow, PanelName::ActivityWeaponWindow, PanelName::PreparePanel}) {
      FairyUIManager::Instance().DestroyPanel(window);
    }
    MissionCtrl::Current()->CardEquiped = std::move(loan);
    EngineNotifications::RaiseCardUsed();
    Frames(2);
    MissionCtrl::Current()->SetCurMissionState(MissionState::Sniping);
  }

  static WeaponController& Gun() { return *PlayerController::Instance->weaponCtrl; }
  static Vec3 Eye() { return PlayerController::Instance->playerCamera->Object().Position(); }
  static bool IsGunReady() {
    return (Gun().CurState() == WeaponState::Idle || Gun().CurState() == WeaponState::Open) && Gun().CurBulletNum > 0;
  }
  // Says whether the shot has left.
  static bool FireAt(Vec3 point) {
    const int shots = MissionCtrl::Current()->ShootBulletNum;
    PlayerController::Instance->playerCamera->Object().LookAt(point);
    Gun().PullTrigger();
    return MissionCtrl::Current()->ShootBulletNum > shots;
  }

  // Whether the view's limits let the cross reach the point.
  static bool CanTurnTo(Vec3 point) {
    const CameraPlayer& view = *PlayerController::Instance->PlayerCameraCtrl();
    const Vec3 angles = Quat::LookRotation(point - Eye()).EulerAngles();
    const auto allows = [](Range range, float angle) {
      return std::abs(DeltaAngle((range.min + range.max) / 2, angle)) <= (range.max - range.min) / 2;
    };
    return allows(view.verticalRange, angles.x) && allows(view.horizontalRange, angles.y);
  }
  // Whether a wall, the ground or a van would stop a bullet on its way there.
  static bool IsCovered(Vec3 point) {
    std::vector<RayHit> hits;
    Physics().RayAll({Eye(), Normalize(point - Eye())}, Distance(Eye(), point), PlayerController::Instance->shootMask,
                     hits);
    return std::ranges::any_of(FollowBullet(hits, Penetration::Yes),
                               [](const BulletImpact& one) { return !one.target; });
  }

  static std::string Shown(std::string_view path) {
    const ui::Object* const text = ui::FindShown(path);
    return text ? ui::TextOf(*text).value_or("") : "not shown";
  }
};
