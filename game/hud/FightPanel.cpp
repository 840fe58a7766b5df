/*
 * Connects the HUD's controls to the gun, the scope and the GPS. `OnInit` finds the widgets and
 * adds the helper components, `OnAddEvent` subscribes to the reload and settings notifications,
 * and `DoShowAnimation` brings everything up to date for the mission at hand. From then on
 * `OnLateFrame` refreshes the read-outs and the prop probe, while the base class calls the
 * overrides for weapon, clip and zoom. The GPS button goes through `UseGps` to either `GpsPaid` or
 * `OfferGps`, and the guide decides whether the use is free.
 */
#include "game/hud/FightPanel.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/ui/Ui.h"
#include "engine/ui/paint/Picture.h"
#include "game/core/GameManager.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/ChangeControlType.h"
#include "game/core/notifications/MissionExtraTask.h"
#include "game/core/notifications/ReloadCompleted.h"
#include "game/core/notifications/ReloadStart.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/hud/FightGuide.h"
#include "game/hud/GoalList.h"
#include "game/hud/HitScreenEffect.h"
#include "game/hud/HudControls.h"
#include "game/hud/displays/TimeLeft.h"
#include "game/mission/MainController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/Gps.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/GameItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/LackGpsWindow.h"
#include "game/ui/records/LackGpsBase.h"

namespace {

constexpr int kGpsLevel = 1;

void PreloadPictures(const ui::Panel& panel) {
  // Looks at the direct children alone, not at what they contain.
  for (const ui::Object* const child : panel.Children()) {
    const auto* const image = dynamic_cast<const ui::Image*>(child);
    if (image && image->GetPicture()) image->GetPicture()->Preload();
  }
}

void Skip() {
  if (MainController::Instance && MissionCtrl::IsSniping()) {
    MainController::Instance->SetCurMissionState(MissionState::Pass);
  }
}

}  // namespace

void FightPanel::OnInit() {
  Instance = this;
  label = &GetChild("FightLable");
  // Gives the base class the widgets that it works with. `slider` and `eyepiece` are inherited,
  // and the lines below already use the slider, so this has to come before them.
  Bind({.layout = *label,
        .hurtNode = label->Child("markers"),
        .eyepiece = label->Child("eyepiece"),
        .slider = label->Child<ui::Slider>("slider_mirror"),
        .view = label->GetController("mode"),
        .fire = label->Child("btn_fire"),
        .reload = label->Child("btn_reload")});
  gpsButton = &label->Child("btn_gps");
  ammoList = &label->Child<ui::List>("list_ammo");
  distanceText = &label->Child<ui::Text>("distancelabel/text_distancenumber");
  windText = &label->Child<ui::Text>("ventlabel/text_ventnumber");
  deviate = &label->GetController("deviate");

  effect = &Object().Add<HitScreenEffect>();
  effect->Init(label->Child("ggragh_effect_blood"), label->GetTransition("trans_injured"));
  guide = &Object().Add<FightGuide>();
  guide->Init(*this, *label);

  Object().Add<TimeLeft>().Init(label->Child<ui::Label>("com_timescore"));

  label->Child("btn_back").SetClick(HudControls::Pause);
  label->Child("btn_jump").SetClick(Skip);
  gpsButton->SetClick(this, &FightPanel::UseGps);
  slider->On(ui::Trigger::Changed).Add([this] { slider->GetController("showZoom").SetPage(1); });
  slider->On(ui::Trigger::Released).Set([this] { slider->GetController("showZoom").SetPage(0); });
  ammoList->SetRenderer(
      [this](int index, ui::Panel& round) { round.GetController("spent").SetPage(index >= curBullet); });
  HudControls::FitHand(*label);
}

void FightPanel::OnAddEvent() {
  GunHud::OnAddEvent();
  EngineNotifications::ReloadStart.Add(this, &FightPanel::ReloadStart);
  WeaponController::Reloading.Add(this, &FightPanel::ShowReload);
  EngineNotifications::ReloadCompleted.Add(this, [this] { label->GetController("reloadType").SetPage(0); });
  EngineNotifications::ChangeControlType.Add(this, [this] { HudControls::FitHand(*label); });
  EngineNotifications::MissionExtraTask.Add(this, [this] { GoalList::ShowStates(label->Child("lable_task")); });
}

// Without the base's step, whose blocker would swallow the first drag.
void FightPanel::DoShowAnimation() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  GetTransition(GameManager::Instance().GameLayout() == 0 ? "leftShow" : "rightShow").Play();
  label->GetController("night").SetPage(mission && mission->CheckNightScene());
  label->Child("btn_jump").SetVisible(TestNeed::Instance().testLevel);
  TakeOver();
  effect->Show();
  GoalList::Show(label->Child("lable_task"));
  Object().Find<TimeLeft>()->Show();
  // Comes before `RefreshProp`, because it settles whether the GPS is free in this mission, and
  // the button's label shows that.
  guide->CheckGuid();
  RefreshProp();
}

void FightPanel::OnLanguageChange() {
  GoalList::Show(label->Child("lable_task"));
  RefreshProp();
}

// ---- The gun

void FightPanel::ShowWeapon(const WeaponController& weapon) {
  const std::string& reticle = weapon.weaponEntity->scopeIcon;
  eyepiece->Child<ui::Loader>("gloader_mirror").SetUrl(reticle);
  // Without a reticle the address must stay empty; the suffix alone would name a picture that
  // doesn't exist.
  eyepiece->Child<ui::Loader>("gloader_lit").SetUrl(reticle.empty() ? "" : reticle + "_lit");
  eyepiece->Child<ui::Loader>("gloader_rim").SetUrl(reticle.empty() ? "" : reticle + "_rim");
  PreloadPictures(*eyepiece);
  label->Child<ui::Text>("text_clip").SetText(Format("/ {0}", totalBullet));
  // A reload begun with the former gun would otherwise leave its display open over the new one.
  label->GetController("reloadType").SetPage(0);
  // Set before `ShowZoom`, which multiplies by it.
  nowZoomLevel = weapon.weaponProperty.zoomLevels;
  ShowZoom();
}

void FightPanel::ShowClip() {
  ammoList->SetCount(totalBullet);
  label->Child<ui::Text>("text_bullets").SetText(ToText(curBullet));
  // Warns at one round or none, but not while the clip is full: a gun that holds a single round
  // would otherwise warn right after each reload.
  label->GetController("lastBullet").SetPage(curBullet <= 1 && curBullet < totalBullet);
}

void FightPanel::ReloadStart() {
  // Resets the bar and the time before the page turns, so that the end of the last reload doesn't
  // flash up.
  ShowReload(0);
  label->GetController("reloadType").SetPage(1);
}

void FightPanel::ShowReload(float progress) {
  const WeaponController* const weapon = Weapon();
  if (!weapon) return;
  // At a progress of 0.25 and a reload time of 4 seconds the text reads "3.00s". The clamp keeps
  // it from going below zero.
  const float secondsLeft = (1 - Clamp01(progress)) * weapon->GetWeaponReloadTime();
  label->Child<ui::Image>("btn_reload/icon_bullet").SetFillAmount(progress);
  label->Child<ui::Text>("text_reloadtime").SetText(Format("{0:f2}s", secondsLeft));
}

// ---- The scope

void FightPanel::OnLateFrame() {
  GunHud::OnLateFrame();
  const Ref<PlayerController> player = PlayerController::Instance;
  if (!player) return;
  if (player->sightCtrl) ShowReadouts(*player->sightCtrl);
  const CameraPlayer* const view = player->PlayerCameraCtrl();
  // The probe rests while the player's camera isn't live.
  if (view && view->IsLive()) propProbe.Update(*view->camera, player->sightCtrl.Get());
}

// With any, the reticle's own marks replace the picture's.
void FightPanel::ShowReadouts(const SightCtrl& sight) {
  const SightCtrl::Readouts now = sight.CurReadouts();
  // Stores the new values and compares the old ones in one step, so the texts are written just
  // when something has changed. `told` starts empty, which makes the first call write in any case.
  if (std::exchange(told, now) == now) return;
  deviate->SetPage(now.indicators);
  distanceText->SetText(now.distance ? SightNumber(*now.distance) + "ft" : "-");
  windText->SetText((now.wind > 0 ? "+" : "-") + SightNumber(std::abs(now.wind)));
}

void FightPanel::Zoomed() {
  ShowZoom();
  guide->CheckSlider();
}

void FightPanel::SightChanged(float /*value*/) {
  if (!CheckTipCtrl()) guide->CheckGuid3Replay();
}

void FightPanel::ShowZoom() {
  const Ref<PlayerController> player = PlayerController::Instance;
  const CameraPlayer* const view = player ? player->PlayerCameraCtrl() : nullptr;
  // A gun of 8 with the slider at half gives 4.0, times whatever the view lends.
  const float zoom = nowZoomLevel * slider->Share() * (view ? view->LentMagnification() : 1);
  slider->Child<ui::Text>("com_mirrornumber/text_number").SetText(Format("{0:f1}", std::max(zoom, 1.0f)));
  // The text never reads below 1.0, but the sight gets the raw value. Zero is held back, so the
  // sight then keeps its former factor.
  if (zoom > 0 && player && player->sightCtrl) player->sightCtrl->SetZoomFactor(zoom);
}

// ---- The GPS

void FightPanel::UseGps() {
  PlaySound(UISound::Click);
  // One use per mission: a further press just makes the click sound. The state is asked first, as
  // the mission is dereferenced right after.
  if (!MissionCtrl::IsSniping() || MissionCtrl::Current()->GpsEquiped) return;
  const int price = guide->GpsFree() ? 0 : 1;
  GameItemManager::Instance().Cost(
      GameItemType::Gps, kGpsLevel, price, [this] { GpsPaid(); }, [this] { OfferGps(); });
}

void FightPanel::GpsPaid() {
  // The order matters. `RefreshProp` greys the button by this flag, and `EndGpsStep` has to clear
  // the free use before it, or the label would go on offering a free one. `EndGpsStep` also closes
  // the guide's overlay and resumes the game if the lesson had paused it.
  MissionCtrl::Current()->GpsEquiped = true;
  guide->EndGpsStep();
  RefreshProp();
  const Ref<PlayerController> player = PlayerController::Instance;
  if (player && player->m_Gps) player->m_Gps->UseGps();
}

void FightPanel::OfferGps() {
  const auto offer = std::make_shared<LackGpsBase>();
  // The window is another panel and may close after the HUD or the mission has gone, hence the two
  // Refs. The count is refreshed because he may have got some in the meantime.
  offer->closeAction = [hud = Ref<FightPanel>(this), mission = Ref<MissionCtrl>(MissionCtrl::Current())] {
    if (mission) mission->UnPauseGame();
    if (hud) hud->RefreshProp();
  };
  // Undone by the record's `closeAction`; an offer shown without it would leave the game paused.
  MissionCtrl::Current()->PauseGame();
  FairyUIManager::Instance().ShowPanelNew(PanelName::LackGpsWindow, offer);
}

void FightPanel::RefreshProp() {
  const int count = GameItemManager::Instance().GetCountByLevel(GameItemType::Gps, kGpsLevel);
  const MissionCtrl* const mission = MissionCtrl::Current();
  // During the free lesson a word stands in place of the count, which may well be zero then.
  gpsButton->Child<ui::Label>("text_number")
      .SetTitle(guide->GpsFree() ? TranslateText("shop_freediamond_title") : ToText(count));
  gpsButton->SetGreyed(mission && mission->GpsEquiped);
}
