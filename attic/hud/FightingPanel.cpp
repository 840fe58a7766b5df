/*
 * Binds the layout's nodes to the shared gun HUD once, then resets itself at each showing and fits
 * its buttons to the mission. Notifications from the game play its warnings and its injury, hit
 * and kick animations. Until Main_01_01 has been won, a showing also starts a lesson, a routine
 * that moves `step` on by time. Only its zoom step waits for the player: Zoomed, which sees the
 * slider's value, ends it.
 */
#include "attic/hud/FightingPanel.h"

#include <array>

#include "engine/base/Random.h"
#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/BehaviorAbleNotKill.h"
#include "game/core/notifications/BehaviorAblePanic.h"
#include "game/core/notifications/GunBtnEnable.h"
#include "game/core/notifications/HitTargetShowAni.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/core/notifications/WeaponShootAnimation.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/hud/HudControls.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/hud/displays/PlayerBars.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr std::string_view kWeaponWithoutZoom = "205";
constexpr int kScopeWithDial = 1;
constexpr float kDialDegrees = -180;  // at full zoom
constexpr float kNeedleDegrees = 90;
constexpr int kLeastKickDegrees = 3;
constexpr int kMostKickDegrees = 10;
constexpr int kLevelThatGivesPause = 3;

// Seconds of game time.
constexpr float kLookSeconds = 5;
constexpr float kTargetSeconds = 3;
constexpr float kAimSeconds = 2;
constexpr float kZoomedFrom = 25;  // of the slider's 100

// By Step.
constexpr std::array<std::string_view, 6> kStepTexts = {"",           "Program_01", "Program_02",
                                                        "Program_03", "Program_04", "Program_05"};

// The level choice opens on the tab of what was played; after the very first money mission, on the campaign's.
void RememberTab(MissionType type) {
  constexpr int kMainTab = 0;
  constexpr int kSpecialTab = 1;
  constexpr int kTowerTab = 5;

  // A reference into the manager, so a mission of any other type leaves the last tab as it was.
  int& tab = FairyUIManager::Instance().PassIndex;
  if (type == MissionType::Main) tab = kMainTab;
  if (type == MissionType::Tower) tab = kTowerTab;
  if (type == MissionType::Special) {
    // Read before the save below; the other way round, the first such mission would already look
    // like a later one.
    tab = UPlayerUtils::GetInt(ConstsHelper::VTM_MEIRIPASS_KEY) == 1 ? kSpecialTab : kMainTab;
    UPlayerUtils::Save(ConstsHelper::VTM_MEIRIPASS_KEY, 1);
  }
}

}  // namespace

void FightingPanel::OnInit() {
  Bind({.layout = *mainUI,
        .hurtNode = GetChild("Com_HurtNode"),
        .eyepiece = GetChild("eyepiece"),
        .slider = GetChild<ui::Slider>("slider_gun"),
        .view = GetController("miaozhun"),
        .fire = GetChild("btn_shoot"),
        .reload = GetChild("btn_reload")});
  bars->showsFullHealth = true;
  GetChild("btn_pause").SetClick(HudControls::Pause);
}

void FightingPanel::OnAddEvent() {
  GunHud::OnAddEvent();
  EngineNotifications::BehaviorAblePanic.Add(this, [this] { Warn("warning_01"); });
  EngineNotifications::BehaviorAbleNotKill.Add(this, [this] {
    if (GameController::Instance().missionType != MissionType::Agent) Warn("warning_02");
  });
  // A hit that leaves some shield plays nothing here; the injury shows once the shield is at zero.
  EngineNotifications::PlayerInjured.Add(this, [this] {
    if (PlayerController::Instance && PlayerController::Instance->curShield <= 0) GetTransition("trans_injured").Play();
  });
  EngineNotifications::WeaponShootAnimation.Add(this, &FightingPanel::Kick);
  EngineNotifications::HitTargetShowAni.Add(this, [this] { eyepiece->GetTransition("hitShow").Play(); });
  EngineNotifications::GunBtnEnable.Add(this, &FightingPanel::EnableGun);
}

void FightingPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  marks->Clear();
  TakeOver();
  // Undoes a GunBtnEnable that switched the controls off during an earlier showing.
  EnableGun(true);
  // Layout 0 takes page 0, any other layout page 1.
  GetController("control").SetPage(GameManager::Instance().GameLayout() != 0);
  FitMission();

  // A lesson left from an earlier showing would otherwise go on changing `step` after the reset.
  // For the same reason the stop comes before both the reset and the new lesson.
  StopAllRoutines();
  SetStep(Step::None);
  if (VariousTimesManager::Instance().GetMissionSuccessTimes("Main_01_01") == 0) StartRoutine(Teach());
}

void FightingPanel::FitMission() {
  const MissionType type = GameController::Instance().missionType;
  // Holds pause back in main missions until IsPassed(1, 3) is true. For other types the mode's
  // rule alone decides.
  const bool isNew = type == MissionType::Main && !CampaignRoute::IsPassed(1, kLevelThatGivesPause);
  GetChild("btn_pause").SetVisible(CurrentMode().rules.mayPause && !isNew);
  GetChild("gloader_textNameBg").SetVisible(CurrentMode().CampaignRow() != nullptr);
  RememberTab(type);
}

void FightingPanel::OnLanguageChange() {
  // A level with the id "X" is titled by the text "X_title"; without a current level the old text
  // stays.
  if (const LevelEntity* const level = GameController::Instance().CurLevelEntity) {
    GetChild<ui::Text>("gloader_textNameBg/text_name").SetText(TranslateText(level->id + "_title"));
  }
}

void FightingPanel::OnStep() {
  const WeaponController* const weapon = Weapon();
  // Keeps the zoom from changing during a shot or a reload. The greyed test is there so that this
  // step doesn't make a greyed slider touchable again.
  if (weapon) slider->SetTouchable(!slider->Greyed() && !weapon->IsReloading() && !weapon->IsFire());
}

// ---- The gun

void FightingPanel::ShowWeapon(const WeaponController& weapon) {
  const WeaponEntity& row = *weapon.weaponEntity;
  eyepiece->Child<ui::Loader>("Gloader_Mirror").SetUrl(row.scopeIcon);
  eyepiece->Child("dial").SetVisible(row.scopeid == kScopeWithDial);
  GetChild("mute").SetVisible(weapon.IsMuffled());
  GetChild("gGraph_point").SetVisible(weapon.weaponData->WeaponTypeGet() == WeaponType::Special);
  slider->SetVisible(row.id != kWeaponWithoutZoom);
}

void FightingPanel::ShowClip() { GetChild<ui::List>("list_bullet").SetCount(curBullet); }

void FightingPanel::EnableGun(bool enabled) {
  GetChild("btn_shoot").SetEnabled(enabled);
  GetChild("btn_reload").SetEnabled(enabled);
  slider->SetEnabled(enabled);
}

void FightingPanel::SightChanged(float value) {
  eyepiece->Child<ui::Object>("dial/com_kedu").SetRotation(kDialDegrees * value);
  eyepiece->Child("dial/img_jiantou").SetRotation(kNeedleDegrees * value);
}

void FightingPanel::Kick() {
  const int side = Random().Range(0, 2) == 0 ? -1 : 1;
  // The upper end of Range is left out, hence the + 1: the kick is 3 to 10 degrees to either side.
  const auto degrees = static_cast<float>(side * Random().Range(kLeastKickDegrees, kMostKickDegrees + 1));
  ui::Transition& kick = eyepiece->GetTransition("kick");
  kick.SetValues("out", ui::Property::Rotation, {0, degrees});
  // Half as far to the other side: a kick of 8 degrees swings out from 0 to 8 and gets -4 for the
  // way back.
  kick.SetValues("back", ui::Property::Rotation, {-degrees / 2});
  kick.Play();
}

void FightingPanel::Warn(std::string_view textId) {
  ui::Transition& warning = GetTransition("trans_warning");
  // A warning that comes during another is dropped, not queued. Testing before the text is set
  // keeps the words on view from changing halfway.
  if (warning.IsPlaying()) return;
  GetChild<ui::Text>("text_warning/text_warning").SetTextId(textId);
  warning.Play();
}

// ---- The lesson

Routine FightingPanel::Teach() {
  // Look lasts 5 seconds and Target 3. Zoom has no limit: the loop below checks once a frame until
  // `step` has changed.
  SetStep(Step::Look);
  co_await Wait::Seconds(kLookSeconds);
  SetStep(Step::Target);
  co_await Wait::Seconds(kTargetSeconds);
  SetStep(Step::Zoom);
  while (step == Step::Zoom) co_await Wait::NextFrame();
  // Zoomed has already set Aim by now, so this is how long Aim stays before Fire.
  co_await Wait::Seconds(kAimSeconds);
  // The last step; its page and text stay until the next showing sets None.
  SetStep(Step::Fire);
}

void FightingPanel::Zoomed() {
  // The test of `step` makes the slider count during Zoom alone, so zooming in during Look or
  // Target doesn't skip ahead.
  if (step == Step::Zoom && slider->Value() >= kZoomedFrom) SetStep(Step::Aim);
}

// The one place that changes `step`, so that the guide's page and the text follow it. The step's
// number serves both as page and as index into kStepTexts: Aim is 4 and picks "Program_04". A new
// step needs its page and its text at the same position.
void FightingPanel::SetStep(Step newStep) {
  step = newStep;
  GetController("guide").SetPage(static_cast<int>(step));
  HudControls::Say(GetChild("com_texttip"), kStepTexts[static_cast<size_t>(step)]);
}
