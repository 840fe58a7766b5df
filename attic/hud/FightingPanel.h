#pragma once

#include <string_view>

#include "game/hud/GunHud.h"

// The classic HUD: the player's health is always in view, warnings come in words, and the scope kicks with each shot.
// No mission's controller opens it; the arena's window does.
class FightingPanel : public GunHud {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnStep() override;

 private:
  // Of the lesson in the first mission; also the pages of the controller "guide".
  enum class Step { None, Look, Target, Zoom, Aim, Fire };

  void ShowWeapon(const WeaponController& weapon) override;
  void ShowClip() override;
  void Zoomed() override;
  void SightChanged(float value) override;

  void FitMission();
  void EnableGun(bool enabled);
  void Warn(std::string_view textId);
  void Kick();

  Routine Teach();
  void SetStep(Step newStep);

  Step step = Step::None;
};
