#pragma once

#include <string_view>

#include "game/core/MissionState.h"
#include "game/ui/FairyUIBase.h"

class EnemyHurtItem;
class FightGuide;
class HitScreenEffect;
class HurtTipItem;
class TargetItem;
class TargetUiShowItem;
struct PropEntity;

namespace ui {
class List;
class Slider;
class Text;
}  // namespace ui

// The HUD of a mission with the rifle: its controls, the scope's picture and read-outs, the goals, and the home of all
// markers. It also keeps the clip's count, and writes it into the gun after each shot and reload, hidden or not; every
// show fills the clip. It hides itself when the mission ends or goes to the kill or death camera.
//
// Controls and scope are in FightPanel.cpp, tips and markers in FightPanelMarks.cpp; `FightGuide` is the tutor.
class FightPanel : public FairyUIBase {
 public:
  inline static Ref<FightPanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

  // ---- The gun

  int CurBullet() const { return curBullet; }
  // `schedule` runs from 0 to 1 over the reload's `reloadTime` seconds.
  void CtrlReloadTimeShow(float schedule, float reloadTime);

  // ---- The scope

  // Whether the scope's view is up.
  bool CheckTipCtrl() const;
  void SetDistance(std::string_view value);
  void SetWindSpend(std::string_view value);
  // Which read-outs show: 0 none, 1 wind, 2 distance, 3 both. With any, the reticle's own marks replace the picture's.
  void SetWindDistanceCtrl(int value);
  // Tells what the prop under the cross does, until `ExitProp`.
  void AimProp(const PropEntity& prop);
  void ExitProp();

  // ---- Markers. Each lives until it is disposed, or as long as the HUD.

  // Over a target that the GPS has revealed.
  Ref<TargetItem> FightTargetItem(SceneObject& enemy);
  // The tutorial's arrow.
  Ref<TargetItem> FightTargetGuidShow(SceneObject& enemy);
  // Points from the scope's rim toward a target outside it.
  Ref<TargetUiShowItem> SetTargetUiShow(SceneObject& enemy);
  // Points toward one who hits the player, for a while after each `Hurt`.
  Ref<HurtTipItem> CreateHurtTipItem(SceneObject& attacker);
  // A full health bar over a person's head. A boss's stays; any other hides itself soon.
  Ref<EnemyHurtItem> AgentShowEnemyHurtItem(float max, SceneObject& head, bool isBoss);

 private:
  void UpdateWeaponMsg();
  void SetCurBullet(int count);
  void ShootEnter();
  void ReloadStart();
  void ReloadCompleted();
  void Reload();
  void MissionStateChanged(MissionState oldState, MissionState curState);

  void SliderGunChangedCallback();
  void ShowZoom();
  void FitScope();
  void WeaponSightChangedCallback(float value);
  void FightingPanelStateChange(int index);

  void UseGps();
  void GpsPaid();
  void OfferGps();
  void RefreshProp();

  void PlayerInjured();
  ui::Panel& AddMarker(std::string_view component);

  Ref<ui::Panel> label;  // "FightLable", which holds all else
  Ref<ui::Panel> eyepiece;
  Ref<ui::Panel> gpsButton;
  Ref<ui::Slider> slider;
  Ref<ui::List> ammoList;
  Ref<ui::Text> distanceText;
  Ref<ui::Text> windText;
  Ref<ui::Controller> mode;
  Ref<ui::Controller> deviate;
  Ref<HitScreenEffect> effect;
  Ref<FightGuide> guide;
  int totalBullet = 0;
  int curBullet = 0;
  float nowZoomLevel = 0;  // the gun's greatest magnification
};
