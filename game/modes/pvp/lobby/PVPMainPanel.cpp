/*
 * Runs the panel from which the player reaches his armour, his weapon, the ranking and the match
 * lobby, with his role on a stand that a swipe turns. OnInit binds the buttons and the swipe; each
 * show renews the role and announces the ticket fare, and hiding offers the settings again. The
 * stand is kept in roleShow, which the swipe handler shares with ShowRole.
 */
#include "game/modes/pvp/lobby/PVPMainPanel.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/RoleShow.h"
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/SettingsOffered.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/RankPanel.h"
#include "game/ui/pieces/ExitButton.h"
#include "game/ui/records/WayIn.h"

namespace {

// Compared with the rounded sideways delta: 1.6 rounds to 2 and turns the role, 1.4 rounds to 1
// and is dropped.
constexpr float kLeastSwipe = 2;

}  // namespace

void PVPMainPanel::OnInit() {
  FairyUIManager& windows = FairyUIManager::Instance();
  GetChild("btn_back").SetClick(this, &PVPMainPanel::GoBack);
  ExitButton::Bind(*this, "com_equ", [&windows] { windows.ShowEquimentPanel(ToEquimentPanel::None); });
  ExitButton::Bind(*this, "btn_pvpweapon",
                   [&windows] { windows.ShowGunList(TiaoZhuanType::PVPToWeapon, WeaponType::Sniper); });
  // The name is captured by value because the returned closure outlives this call. Each click
  // makes a new WayIn, so the opened panel knows to lead back here.
  const auto leadTo = [&windows](PanelName::Id name) {
    return [&windows, name] { windows.ShowPanelNew(name, std::make_shared<WayIn>(PanelName::PVPMainPanel)); };
  };
  ExitButton::Bind(*this, "btn_rank", leadTo(PanelName::RankPanel));
  ExitButton::Bind(*this, "btn_mode", leadTo(PanelName::PVPPanel));
  GetChild("ggraph_touch").On(ui::Trigger::Swipe).Set(this, [this](const ui::EventContext& swipe) {
    const float step = std::nearbyint(swipe.delta.x);
    // Before the first show there is no role to turn. A delta of (3, 5) is more vertical than
    // sideways and is ignored, and so is an exact diagonal.
    if (!roleShow || std::abs(swipe.delta.x) <= std::abs(swipe.delta.y) || std::abs(step) < kLeastSwipe) return;
    SceneObject& stand = *roleShow->rolePoint;
    // A positive step lowers the yaw, by ROLE_SENSITIVITY for each unit.
    stand.SetLocalAngles(stand.LocalAngles() + Vec3{0, -step * ConstsHelper::ROLE_SENSITIVITY, 0});
  });
}

void PVPMainPanel::DoShowAnimation() {
  GetTransition("show").Play();
  FairyUIBase::DoShowAnimation();
  ShowRole();
  EngineNotifications::RaiseFareChanged(ItemType::Ticket);
  EngineNotifications::RaiseSettingsOffered(false);
}

// No other screen would bring the button of the settings back.
void PVPMainPanel::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  EngineNotifications::RaiseSettingsOffered(true);
}

void PVPMainPanel::OnLanguageChange() {
  const std::string& weapon = WeaponManager::Instance().curWeaponID;
  ui::Panel& card = GetChild("btn_pvpweapon");
  card.Child<ui::Text>("text_name").SetText(WeaponManager::GetWeaponName(weapon));
  card.Child<ui::Text>("text_level")
      .SetText(Format(TranslateText("shop_gunlevel"), WeaponManager::GetWeaponLevel(weapon)));
  card.Child<ui::Loader>("glaoder_gunicon").SetUrl(WeaponManager::GetWeaponIcon(weapon));
  GetChild<ui::Label>("com_equ/com_power").SetTitle(NumConversion(EquipmentManager::Instance().GetAllFightPower()));
}

// Made anew at each show: lead and weapon may have changed.
void PVPMainPanel::ShowRole() {
  if (!roleShow) roleShow = RoleShow::Open(Object());
  // Open may yield null: the panel then shows without a role, and the next show tries again.
  if (!roleShow) return;
  roleShow->InitRole();
  if (roleShow->curRole) roleShow->curRole->ChangeState(PlayerNv::State::POSE);
  roleShow->ShowIn(GetChild<ui::Image>("ggraph_mode"));
}

void PVPMainPanel::GoBack() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  ShowPanel(FairyUIManager::Instance().LastPvpPanel);
}
