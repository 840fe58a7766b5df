#pragma once

#include "game/ui/FairyUIBase.h"

class CombatMarks;
class PlayerBars;
class RunDisplay;
class WeaponController;

namespace ui {
class Slider;
}

// What the two HUDs over a gun share, `FightPanel` and the attic's `FightingPanel`: trigger, clip, zoom and scope, and
// the displays of hud/displays/. Missions and modes talk to the one that is `Open`.
//
// It keeps the clip's count, and writes it into the gun after each shot and reload, hidden or not; every show fills the
// clip. It hides itself when the mission ends or goes to the kill or death camera, and when the player falls in a
// match.
class GunHud : public FairyUIBase {
 public:
  // The one that was shown last, though it may be hidden by now.
  inline static Ref<GunHud> Open;

  void OnAddEvent() override;
  void OnFrame() override;
  void OnLateFrame() override;

  // Takes the controls and the player's bars off the screen, or brings them back, as every show does.
  void HideOther(bool show);

  int CurBullet() const { return curBullet; }
  // Whether the scope's view is up.
  bool CheckTipCtrl() const;

 protected:
  struct Parts {
    ui::Panel&
        layout;  // has the controller "other", and the children "com_bars", "com_run", "btn_bag" and "Com_KillNode"
    ui::Panel& hurtNode;
    ui::Panel& eyepiece;
    ui::Slider& slider;
    ui::Controller& view;  // 0 from the hip, 1 through the scope
    ui::Object& fire;
    ui::Object& reload;
  };

  // Null outside a mission.
  static WeaponController* Weapon();

  // In `OnInit`.
  void Bind(const Parts& parts);
  // At each show: becomes the open one, with a full clip and the scope down.
  void TakeOver();

  virtual void ShowWeapon(const WeaponController& weapon) = 0;
  virtual void ShowClip() = 0;
  // The player has moved the slider.
  virtual void Zoomed() = 0;
  virtual void SightChanged(float /*value*/) {}

  Ref<ui::Panel> eyepiece;
  Ref<ui::Slider> slider;
  Ref<PlayerBars> bars;
  Ref<CombatMarks> marks;
  int totalBullet = 0;
  int curBullet = 0;

 private:
  void UpdateWeaponMsg();
  void SetCurBullet(int count);
  void ShootEnter();
  void Reload();

  void FitScope();
  void SliderGunChangedCallback();
  void WeaponSightChangedCallback(float value);

  Ref<ui::Panel> layout;
  Ref<ui::Controller> view;
  Ref<ui::Controller> other;
  Ref<RunDisplay> run;
};
