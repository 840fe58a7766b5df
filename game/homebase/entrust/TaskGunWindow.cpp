/*
 * Shows one errand with its requirements, rewards and time, and lets the player choose a weapon,
 * start it or go on to cancel it. DoShowAnimation takes the task from the argument, and Refresh
 * then copies its current entry into taskData, which the drawing helpers and button handlers read.
 * Changes go through HomeManager, and EntrustTaskDataAction brings them back to the screen through
 * Refresh. The same window serves errands that wait and errands that run, with taskData.onTask
 * telling them apart.
 */
#include "game/homebase/entrust/TaskGunWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/EntrustTaskDataAction.h"
#include "game/homebase/HomeRecords.h"
#include "game/homebase/entrust/ErrandPieces.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/CancelTaskWindow.h"
#include "game/ui/panels/ChooseGunWindow.h"
#include "game/ui/pieces/Countdown.h"

namespace {

// The pages of "waringType".
enum RequirementPage { kMet = 0, kUnmet = 2 };

// Icon and text of one requirement. Both are views of string literals in the tables below, so a
// look can be copied and kept freely.
struct RequirementLook {
  std::string_view icon;
  std::string_view textId;

  // An empty textId, as the default cases give, yields an empty name and is not looked up as a
  // translation.
  std::string Name() const { return textId.empty() ? "" : FairyUIBase::TranslateText(textId); }
};

RequirementLook LookOf(WeaponClassify kind) {
  switch (kind) {
    using enum WeaponClassify;
    case Sniper: return {"ui://vk2f2eo8rhfq586", "popup_warn_sniper"};
    case Rpg: return {"ui://vk2f2eo8rhfq589", "popup_warn_rpg"};
    case Camera: return {"ui://ixnu9pqk8u2g1si4pfa", "select_camera"};
    case Shotgun: return {"ui://vk2f2eo8rhfq587", "popup_warn_sniper"};
    case Rifle: return {"ui://vk2f2eo8rhfq588", "popup_warn_sniper"};
    case Pistol: return {"ui://vk2f2eo8rhfq585", "popup_warn_sniper"};
    default: return {};
  }
}

RequirementLook LookOf(ComponentCategory part) {
  switch (part) {
    using enum ComponentCategory;
    case muffler: return {"ui://vk2f2eo8sw1h9", "popup_confirm_muffler"};
    case muzzle: return {"ui://vk2f2eo8sw1h5", "popup_confirm_muzzle"};
    case ammo: return {"ui://vk2f2eo8sw1h6", "popup_confirm_bullet"};
    case body: return {"ui://vk2f2eo8sw1h4", "popup_confirm_body"};
    case grip: return {"ui://vk2f2eo8sw1h7", "popup_confirm_ammo"};
    case scope: return {"ui://vk2f2eo8sw1h8", "popup_confirm_scope"};
    case clip: return {"ui://vk2f2eo8sw1ha", "popup_confirm_clip"};
    default: return {};
  }
}

}  // namespace

void TaskGunWindow::OnInit() {
  box = &GetChild("label_taskgun");
  OnTap(box->Child("btn_quit"), UISound::Cancel, [this] { Quit(); });
  OnTap(box->Child("btn_recom"), UISound::Click, [this] { Recommend(); });
  OnTap(box->Child("btn_canceltask"), UISound::Cancel,
        [this] { ShowPanel(PanelName::CancelTaskWindow, std::make_shared<CancelTaskWindowItem>(taskData)); });
  // These two use SetClick without a sound; ChooseWeapon plays its own once it knows that the tap
  // has an effect.
  box->Child("btn_gun").SetClick(this, &TaskGunWindow::ChooseWeapon);
  box->Child("btn_start").SetClick(this, &TaskGunWindow::Start);
}

void TaskGunWindow::OnAddEvent() {
  EngineNotifications::EntrustTaskDataAction.Add(this, [this] { RefreshIfShown(); });
}

void TaskGunWindow::DoShowAnimation() {
  const auto item = Argument<TaskGunWindowItem>();
  // Without an argument there is no task to draw, and Refresh dereferences it, so the window
  // closes before the base class shows it.
  if (!item) return HideCurPanel();
  task = item->task;
  HomeWindow::DoShowAnimation();
}

void TaskGunWindow::Refresh() {
  const HomeManager& home = HomeManager::Instance();
  // A new day may drop the errand while it is shown.
  if (!home.InTaskInventory(*task)) return HideCurPanel();
  // This comes first among the drawing steps, since the helpers below read weaponId, onTask and
  // EndTime from the copy.
  taskData = *home.GetDataByTaskId(task->id);

  box->GetController("start").SetPage(taskData.onTask ? 1 : 0);
  box->Child<ui::Text>("text_name").SetTextId(task->taskTitle);
  RefreshLevelType();
  RefreshBtn_Gun();
  ErrandPieces::ShowRewards(box->Child<ui::List>("list_reward"), *task);
  ShowTime();
}

// Rebuilds the list in three groups: the weapon's level, the accepted kinds, of which one is
// enough, and the parts with their levels. A needed level of 3 is met by a weapon of level 3 or 4
// and not by one of level 2.
void TaskGunWindow::RefreshLevelType() {
  const std::string& weapon = taskData.weaponId;
  box->Child<ui::List>("list_require").ReturnAllToPool();
  AddRequirement(MissionsManager::GetMissionLevelIcon(task->gunNeedLevel),
                 Format(TranslateText("errand_tier"), task->gunNeedLevel),
                 WeaponManager::GetWeaponLevel(weapon) >= task->gunNeedLevel);
  for (const WeaponClassify& kind : task->gunNeedClassifys) {
    const RequirementLook look = LookOf(kind);
    // The check takes the whole task and not the single kind, so the rows of all accepted kinds
    // turn met or unmet together.
    AddRequirement(look.icon, look.Name(), HomeManager::WeaponClassifyCheck(weapon, *task),
                   &kind != &task->gunNeedClassifys.back());
  }
  for (const auto& [part, level] : task->gunChecks) {
    const RequirementLook look = LookOf(part);
    AddRequirement(look.icon, look.Name() + " " + LevelText(level), HomeManager::WeaponDataCheck(weapon, part, level));
  }
}

void TaskGunWindow::AddRequirement(std::string_view icon, std::string_view text, bool isMet, bool hasAlternative) {
  ui::Panel& row = box->Child<ui::List>("list_require").AddRow();
  row.Child<ui::Loader>("gloader_require").SetUrl(icon);
  row.Child<ui::Text>("text_require").SetText(text);
  row.Child<ui::Text>("text_or").SetVisible(hasAlternative);
  // A running errand shows its requirements as met without regard to isMet. Before the start, an
  // errand without a weapon shows them all as unmet, whatever the check returned.
  row.GetController("waringType").SetPage(taskData.onTask || (HasWeapon() && isMet) ? kMet : kUnmet);
}

void TaskGunWindow::RefreshBtn_Gun() {
  box->Child("btn_gun").GetController("had").SetPage(HasWeapon() ? 1 : 0);
  // Without a weapon the card is left as it was; only the "had" page changes.
  if (!HasWeapon()) return;
  ui::Panel& card = box->Child("btn_gun/btn_singlegun");
  ErrandPieces::ShowWeapon(card, taskData.weaponId);
  card.GetController("task").SetPage(taskData.onTask ? 1 : 0);
}

// A running errand counts down to its end, while one that waits shows its full duration as fixed
// text.
void TaskGunWindow::ShowTime() {
  ui::Text& time = box->Child<ui::Text>("text_time");
  if (taskData.onTask) return Countdown::Show(time, {.end = taskData.EndTime});
  // The text may still have a countdown from a running errand, which would overwrite the duration
  // set next.
  Countdown::Stop(time);
  time.SetText(ErrandPieces::DurationOf(*task));
}

// Takes the first weapon that HomeManager lists for the task, and never replaces one already
// chosen. It doesn't redraw; that is left to the handler set in OnAddEvent.
void TaskGunWindow::Recommend() {
  if (HasWeapon()) return ShowTip(TranslateText("已经选择了枪支"));
  HomeManager& home = HomeManager::Instance();
  const std::vector<std::string> weapons = home.GetWeaponListByTask(*task);
  if (weapons.empty()) return ShowTip(TranslateText("没有符合的枪支可以进行委托"));
  home.SetTaskDataWeapon(taskData, weapons.front());
}

void TaskGunWindow::ChooseWeapon() {
  // The weapon of a running errand can't be changed, so the tap is ignored without sound or tip.
  if (taskData.onTask) return;
  PlaySound(UISound::Click);
  ShowPanel(PanelName::ChooseGunWindow,
            std::make_shared<ChooseGunItem>(taskData, HomeManager::Instance().GetWeaponListByTask(*task)));
}

// Checks for a free desk before the weapon, so with both missing the player is told about the
// desk. Either refusal leaves the window open.
void TaskGunWindow::Start() {
  HomeManager& home = HomeManager::Instance();
  if (!home.TaskNumCanStartGame()) return ShowTip(TranslateText("委托的位置已经用完"));
  if (!HasWeapon()) return ShowTip(TranslateText("委托任务没有枪支无法进行"));
  home.SetTaskStart(*task);
  HideCurPanel();
}

// Leaving by the quit button also calls CloseTaskDataWeapon with the last drawn entry; Start hides
// the window without that call, as its weapon is going on the errand.
void TaskGunWindow::Quit() {
  HomeManager::Instance().CloseTaskDataWeapon(taskData);
  HideCurPanel();
}
