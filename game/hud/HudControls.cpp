/*
 * Holds stateless helpers that HUDs call with their own panels and sliders. Pausing and zooming
 * first ask whether the mission is still in its sniping phase, so neither works once the verdict
 * is in.
 */
#include "game/hud/HudControls.h"

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/player/cameras/CameraBase.h"

void HudControls::Pause() {
  AudioManager::Instance().PlaySound(UISound::Click);
  // Once the verdict is in, the HUD stays up for a moment: a pause would lead back into play.
  if (MissionCtrl::IsSniping()) MissionCtrl::Current()->SetCurMissionState(MissionState::Paused);
}

bool HudControls::HidesHud(MissionState state) { return state == MissionState::None || CameraBase::FilmsEnd(state); }

void HudControls::FitHand(ui::Panel& panel) {
  panel.GetController("controlType").SetPage(GameManager::Instance().GameLayout() != 0);
}

bool HudControls::ZoomByWheel(ui::Slider& slider, float stepsPerNotch) {
  const float notches = Input().MouseState().wheel;
  // At a time scale of zero the game stands still, and the wheel must not zoom behind a pause.
  if (notches == 0 || !MissionCtrl::IsSniping() || Time().Scale() == 0) return false;
  const float before = slider.Value();
  slider.SetValue(Clamp(before + notches * stepsPerNotch, slider.Min(), slider.Max()));
  // At the end of the range this is false, so the caller does not react to a wheel that changes
  // nothing.
  return slider.Value() != before;
}

void HudControls::Say(ui::Panel& tip, std::string_view textId) {
  tip.SetVisible(!textId.empty());
  ui::Text& text = tip.Child<ui::Text>("text_tip");
  // A repeated id does not replay the transition. An empty one leaves the old id in place, so the
  // same text comes back without it too.
  if (textId.empty() || textId == text.TextId()) return;
  text.SetTextId(textId);
  tip.GetTransition("show").Play();
}
