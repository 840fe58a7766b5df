#pragma once

#include <string_view>

#include "game/hud/GunHud.h"
#include "game/hud/PropProbe.h"
#include "game/player/cameras/SightCtrl.h"

class FightGuide;
class HitScreenEffect;
class TargetItem;
class TargetUiShowItem;
struct PropEntity;

namespace ui {
class List;
class Text;
}  // namespace ui

// The HUD that missions with a gun open: besides what every `GunHud` has, the scope's read-outs, the goals, the GPS and
// its markers.
//
// Controls and scope are in FightPanel.cpp, tips and markers in FightPanelMarks.cpp; `FightGuide` is the tutor.
class FightPanel : public GunHud {
 public:
  inline static Ref<FightPanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnLateFrame() override;

  // Tells what the prop under the cross does, until `ExitProp`.
  void AimProp(const PropEntity& prop);
  void ExitProp();

  // ---- Markers. Each lives until it is disposed, or as long as the HUD.

  // Over a target that the GPS has revealed.
  Ref<TargetItem> FightTargetItem(SceneObject& enemy);
  // The tutorial's arrow.
  Ref<TargetItem> FightTargetGuidShow(SceneObject& enemy);
  // Points toward a target that is out of the picture.
  Ref<TargetUiShowItem> SetTargetUiShow(SceneObject& enemy);

 private:
  void ShowWeapon(const WeaponController& weapon) override;
  void ShowClip() override;
  void ReloadStart();
  // From 0 to 1.
  void ShowReload(float progress);

  void Zoomed() override;
  void SightChanged(float value) override;
  void ShowZoom();
  void ShowReadouts(const SightCtrl& sight);

  void UseGps();
  void GpsPaid();
  void OfferGps();
  void RefreshProp();

  ui::Panel& AddMarker(std::string_view component);

  Ref<ui::Panel> label;  // "FightLable", which holds all else
  Ref<ui::Panel> gpsButton;
  Ref<ui::List> ammoList;
  Ref<ui::Text> distanceText;
  Ref<ui::Text> windText;
  Ref<ui::Controller> deviate;
  Ref<HitScreenEffect> effect;
  Ref<FightGuide> guide;
  PropProbe propProbe;
  std::optional<SightCtrl::Readouts> told;  // what it shows
  float nowZoomLevel = 0;                   // the gun's greatest magnification
};
