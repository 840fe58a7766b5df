/*
 * Drives the trigger, clip and scope of a gun HUD through notifications. `Bind` wires the controls
 * and adds the displays, and `TakeOver` makes this HUD the `Open` one at each show. Slider and
 * wheel both end in `SliderGunChangedCallback`, which raises WeaponSightChanged; the HUD hears
 * that itself and only then moves gun, view and camera. Shots and reloads arrive as notifications
 * too and pass through `SetCurBullet`. Since several HUDs may be listening, just the one that is
 * `Open` writes to the gun.
 */
#include "game/hud/GunHud.h"

#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/AgentPlayerDie.h"
#include "game/core/notifications/FightingPanelState.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/core/notifications/PvpPlayerDie.h"
#include "game/core/notifications/ReloadCompleted.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/core/notifications/ShowAction.h"
#include "game/core/notifications/WeaponChanged.h"
#include "game/core/notifications/WeaponSightChanged.h"
#include "game/core/notifications/bagshow.h"
#include "game/hud/HudControls.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/hud/displays/LootBag.h"
#include "game/hud/displays/PlayerBars.h"
#include "game/hud/displays/RunDisplay.h"
#include "game/mission/MissionDirector.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/weapons/GunEffect.h"
#include "game/player/weapons/WeaponController.h"
#include "game/ui/panels/KillNodePanel.h"

namespace {

constexpr int kHipPage = 0;
constexpr int kScopePage = 1;
// Slightly more than the full height, so on a wide screen the rim lies beyond the top and bottom
// edges.
constexpr float kScopeShare = 760.0f / 720;  // the scope's diameter, of the screen's height
constexpr float kBesideScope = 200;          // what the controls need on either side of it

const Camera* PlayerCamera() {
  return PlayerController::Instance ? PlayerController::Instance->playerCamera.Get() : nullptr;
}

// Asks the parents as well, up to the root: a fading ancestor makes the object translucent though
// its own alpha is 1.
bool IsOpaque(const ui::Object& object) {
  return object.Alpha() == 1 && (!object.Parent() || IsOpaque(*object.Parent()));
}

}  // namespace

WeaponController* GunHud::Weapon() {
  return PlayerController::Instance ? PlayerController::Instance->weaponCtrl.Get() : nullptr;
}

void GunHud::Bind(const Parts& parts) {
  layout = &parts.layout;
  eyepiece = &parts.eyepiece;
  slider = &parts.slider;
  view = &parts.view;
  other = &parts.layout.GetController("other");

  marks = &Object().Add<CombatMarks>();
  marks->Init(parts.hurtNode, parts.layout.Child("Com_KillNode"));
  bars = &Object().Add<PlayerBars>();
  bars->Init(parts.layout.Child("com_bars"));
  run = &Object().Add<RunDisplay>();
  run->Init(parts.layout.Child("com_run"));
  Object().Add<LootBag>().Init(parts.layout.Child("btn_bag"), *mainUI);

  parts.fire.SetClick([] {
    // The gun is looked up at each click rather than captured, so the button follows whatever
    // weapon the player holds by then.
    if (WeaponController* const weapon = Weapon()) weapon->PullTrigger();
  });
  parts.reload.SetClick(this, &GunHud::Reload);
  slider->On(ui::Trigger::Changed).Set([this] { SliderGunChangedCallback(); });
}

void GunHud::OnAddEvent() {
  EngineNotifications::ShootEnter.Add(this, &GunHud::ShootEnter);
  EngineNotifications::ReloadCompleted.Add(this, [this] { SetCurBullet(totalBullet); });
  EngineNotifications::WeaponChanged.Add(this, &GunHud::UpdateWeaponMsg);
  EngineNotifications::WeaponSightChanged.Add(this, &GunHud::WeaponSightChangedCallback);
  EngineNotifications::FightingPanelState.Add(this, [this](int page) { view->SetPage(page); });
  EngineNotifications::MissionStateChanged.Add(this, [this](MissionState, MissionState state) {
    if (HudControls::HidesHud(state)) HideCurPanel();
    // A HUD that has outlasted its level still marks that level's people.
    if (state == MissionState::Briefing) marks->Clear();
  });
  // Takes the controls away but leaves the layout itself up while the result is due.
  MissionDirector::ResultDue.Add(this, [this] { HideOther(false); });
  EngineNotifications::PlayInterrupted.Add(this, [this](bool on) { layout->SetVisible(!on); });
  EngineNotifications::AgentPlayerDie.Add(this, [this] { HideCurPanel(); });
  EngineNotifications::PvpPlayerDie.Add(this, [this] { HideCurPanel(); });
}

void GunHud::TakeOver() {
  Open = this;
  // Open must be set before UpdateWeaponMsg below: SetCurBullet writes the full clip into the gun
  // only for the open HUD.
  CombatMarks::SetOpen(marks);
  // A function is passed instead of a camera, so the markers can ask again after the player has
  // been replaced.
  Ui().WorldMarkers().SetCamera(PlayerCamera);
  Ui().WorldMarkers().SetLens(*eyepiece);
  layout->SetVisible(true);
  HideOther(true);
  view->SetPage(kHipPage);
  slider->SetValue(0);
  FitScope();
  UpdateWeaponMsg();
  bars->Show();
  run->Show();
  if (CurrentMode().rules.showsDamageNumbers) ShowPanel(PanelName::KillNodePanel);
  EngineNotifications::RaiseShowAction();
  EngineNotifications::RaiseBagShow();
}

void GunHud::OnFrame() {
  // Repeated every frame, so that the eyepiece follows a change of the screen's size.
  FitScope();
  if (HudControls::ZoomByWheel(*slider)) SliderGunChangedCallback();
}

// The blur of the focus reaches a little beyond the eyepiece.
void GunHud::OnLateFrame() {
  constexpr float kBlurRoom = 1.06f;
  if (eyepiece->IsShown() && IsOpaque(*eyepiece)) {
    // The sides are covered only behind a fully opaque eyepiece; during a fade the world there
    // stays visible. The width is passed as a share of the screen's height: 760 of 720 units gives
    // 1.056, and with the blur's room about 1.12.
    Rendering().CoverSides(eyepiece->Size().x / Ui().Size().y * kBlurRoom);
  }
}

// Page 0 shows the controls and page 1 hides them, hence the negation.
void GunHud::HideOther(bool show) { other->SetPage(!show); }

// ---- The clip

void GunHud::UpdateWeaponMsg() {
  const WeaponController* const weapon = Weapon();
  if (!weapon) return;
  totalBullet = weapon->CurClipSize();
  ShowWeapon(*weapon);
  SetCurBullet(totalBullet);
}

void GunHud::SetCurBullet(int count) {
  // The count is kept and drawn before the check below, so a HUD that is not open stays in step
  // without touching the gun.
  curBullet = std::max(count, 0);
  ShowClip();

  WeaponController* const weapon = Weapon();
  if (!weapon || Open != this) return;
  weapon->CurBulletNum = curBullet;
  if (weapon->gunEffect) weapon->gunEffect->UpdateBulletCount(totalBullet, curBullet);
}

void GunHud::ShootEnter() {
  const WeaponController* const weapon = Weapon();
  // A gun with endless bullets never lowers the count, so its clip stays as it was.
  if (weapon && !weapon->CheckBulletInfinity()) SetCurBullet(curBullet - 1);
}

void GunHud::Reload() {
  WeaponController* const weapon = Weapon();
  // With a full clip the button does nothing. The count itself is refilled later, when
  // ReloadCompleted arrives.
  if (weapon && curBullet < totalBullet) weapon->DoReload();
}

// ---- The scope

bool GunHud::CheckTipCtrl() const { return view->Page() == kScopePage; }

// The field of view is a vertical one: so the scope shows as much of the world on every screen that has room for it.
void GunHud::FitScope() {
  // On 1280 by 720 the height decides: min(760, 880) is 760. On 960 by 720 the controls' room
  // does: min(760, 560) is 560.
  const float diameter = std::round(std::min(Ui().Size().y * kScopeShare, Ui().Size().x - 2 * kBesideScope));
  eyepiece->SetSize({diameter, diameter});
}

void GunHud::SliderGunChangedCallback() {
  // A fallen player cannot zoom, but with no player at all the notification still goes out.
  if (PlayerController::Instance && !PlayerController::Instance->IsAlive()) return;
  EngineNotifications::RaiseWeaponSightChanged(slider->Share());
  AudioManager& audio = AudioManager::Instance();
  // Dragging calls this many times in a row; the sound is started only once the last one has
  // ended, so that it does not stutter.
  if (!audio.CheckClipPlaying(UISound::Slider)) audio.PlaySound(UISound::Slider);
  Zoomed();
}

void GunHud::WeaponSightChangedCallback(float value) {
  WeaponController* const weapon = Weapon();
  if (!weapon || Open != this) return;
  // The gun takes the value first, because the mode read on the next line decides between hip and
  // scope.
  weapon->SetCross(value);
  const bool scoped = weapon->Mode() == AimMode::Scope;
  view->SetPage(scoped ? kScopePage : kHipPage);
  // A weapon was found above, so the player's instance exists here. From the hip the camera is
  // left alone.
  if (CameraPlayer* const camera = scoped ? PlayerController::Instance->PlayerCameraCtrl() : nullptr) {
    camera->SetFoVWithBar(value);
    camera->SetMirrorSensitivity(value);
  }
  SightChanged(value);
}
