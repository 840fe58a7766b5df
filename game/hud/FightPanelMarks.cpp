// What the HUD tells the player: his goals, what a prop does, his wounds, and the markers in the world.
#include <array>

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/PropEntity.h"
#include "game/hud/EnemyHurtItem.h"
#include "game/hud/FightPanel.h"
#include "game/hud/HitScreenEffect.h"
#include "game/hud/HurtTipItem.h"
#include "game/hud/TargetItem.h"
#include "game/hud/TargetUiShowItem.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/mission/ExtraTaskMgr.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"

namespace {

constexpr int kPropWithoutTip = -1;
constexpr float kPropTipSeconds = 0.1f;
constexpr float kLowHealth = 0.3f;
constexpr Vec3 kMarkOffset{0, 0.3f, 0};
constexpr float kBarHeight = 0.5f;  // metres over the head of a person of the usual size
constexpr std::array<std::string_view, 2> kTaskLabels = {"lable_second", "lable_third"};

// Only these have extra tasks.
const MainController* MainMission() {
  return GameController::Instance().missionType == MissionType::Main ? MainController::Instance.Get() : nullptr;
}

}  // namespace

// ---- Goals

void FightPanel::UpdateText() {
  const LevelEntity* const level = CurrentMode().CampaignRow() ? GameController::Instance().CurLevelEntity : nullptr;
  ui::Panel& goals = label->Child("lable_task");
  goals.SetVisible(level != nullptr);
  goals.Child<ui::Text>("lable_main/text_maingoal").SetText(level ? TranslateText(level->id + "_title") : "");

  const MainController* const mission = MainMission();
  const size_t count = mission ? std::min(mission->ExtraInfos.size(), kTaskLabels.size()) : 0;
  goals.GetController("taskNumber").SetPage(static_cast<int>(count));
  for (size_t task = 0; task < count; ++task) {
    goals.Child<ui::Label>(kTaskLabels[task]).SetTitle(ExtraTaskMgr::GetDataTrans(mission->ExtraInfos[task]));
  }
  RefreshExtraData();
}

void FightPanel::RefreshExtraData() {
  const MainController* const mission = MainMission();
  const ExtraTaskJudgeCtrl* const judge = mission ? mission->Object().Find<ExtraTaskJudgeCtrl>() : nullptr;
  const size_t count = judge ? std::min(judge->TaskPassList.size(), kTaskLabels.size()) : 0;
  for (size_t task = 0; task < count; ++task) {
    const ExtraTaskState state = judge->TaskPassList[task];
    ui::Panel& line = label->Child("lable_task").Child(kTaskLabels[task]);
    ui::Controller& shown = line.GetController("state");
    if (shown.Page() == static_cast<int>(state)) continue;
    shown.SetPage(static_cast<int>(state));
    line.GetTransition(state == ExtraTaskState::任务胜利 ? "completeShow" : "failShow").Play();
  }
}

// ---- Props and wounds

void FightPanel::AimProp(const PropEntity& prop) {
  if (prop.propType == kPropWithoutTip) return;
  ui::Panel& tip = label->Child("com_proptip");
  tip.GetController("PropType").SetPage(prop.propType);
  tip.Child<ui::Text>("text_propeffect").SetTextId(prop.desc);
  tip.Child<ui::Loader>("gloader_propicon").SetUrl(prop.icon);
  ui::Image& underline = tip.Child<ui::Image>("icon_cone");
  underline.SetFillAmount(0);
  ui::TweenFill(underline, 1, kPropTipSeconds);
  label->GetController("coneState").SetPage(1);
}

void FightPanel::ExitProp() { label->GetController("coneState").SetPage(0); }

void FightPanel::PlayerInjured() {
  if (!PlayerController::Instance) return;
  const float health = PlayerController::Instance->HpPercent();
  effect->HurtShow(health);
  ui::Transition& warning = label->GetTransition("trans_injured");
  if (health >= kLowHealth) {
    warning.Stop();
  } else if (!warning.IsPlaying()) {
    warning.PlayEndless();
  }
}

// ---- Markers

ui::Panel& FightPanel::AddMarker(std::string_view component) {
  ui::Panel& marker = Ui().Packages().Create("Fight", component);
  label->Child("markers").AddChild(marker);
  return marker;
}

Ref<TargetItem> FightPanel::FightTargetItem(SceneObject& enemy) {
  ui::Panel& marker = AddMarker("Com_TargetTip");
  TargetItem& item = marker.Host().Add<TargetItem>();
  item.InitTarget(enemy, kMarkOffset, marker, TargetItem::Kind::Mark);
  return &item;
}

Ref<TargetItem> FightPanel::FightTargetGuidShow(SceneObject& enemy) {
  ui::Panel& arrow = AddMarker("Com_YellowArrowAni");
  TargetItem& item = arrow.Host().Add<TargetItem>();
  item.InitTarget(enemy, {}, arrow, TargetItem::Kind::Guide);
  return &item;
}

Ref<TargetUiShowItem> FightPanel::SetTargetUiShow(SceneObject& enemy) {
  ui::Panel& tip = AddMarker("Com_TargetPositionTip");
  TargetUiShowItem& item = tip.Host().Add<TargetUiShowItem>();
  item.Init(enemy, tip, *eyepiece);
  return &item;
}

Ref<HurtTipItem> FightPanel::CreateHurtTipItem(SceneObject& attacker) {
  ui::Panel& arc = AddMarker("Com_HurtPositionTip");
  HurtTipItem& item = arc.Host().Add<HurtTipItem>();
  item.Init(arc, attacker);
  return &item;
}

Ref<EnemyHurtItem> FightPanel::AgentShowEnemyHurtItem(float max, SceneObject& head, bool isBoss) {
  const NpcController* const npc = head.FindAbove<NpcController>();
  const float height = kBarHeight * (npc ? npc->Object().LocalScale().x : 1);
  ui::ProgressBar& bar = AddMarker(isBoss ? "bar_hp_boss" : "bar_hp_npc").As<ui::ProgressBar>();
  EnemyHurtItem& item = bar.Host().Add<EnemyHurtItem>();
  item.InitHurtItem(head, {0, height, 0}, isBoss ? BloodTipType::Boss : BloodTipType::Normal, bar, max);
  return &item;
}
