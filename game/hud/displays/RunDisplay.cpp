/*
 * Shows how a run stands: its stage, its boss, the buffs held and a warning near death. `Show`
 * fills everything when there is a current level and hides the panel otherwise. Buffs and the
 * warning are also refreshed by notifications, while stage and boss change only with `Show`. The
 * texts and the boss's name come from the row of the current level.
 */
#include "game/hud/displays/RunDisplay.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/BuffShowRefresh.h"
#include "game/core/notifications/PlayDeadAction.h"
#include "game/data/rows/AgentEntity.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/progression/CardMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/ui/WindowTexts.h"

namespace {

constexpr float kDyingShare = 0.1f;  // of his hit points

}  // namespace

void RunDisplay::Init(ui::Panel& display) {
  panel = &display;
  EngineNotifications::BuffShowRefresh.Add(this, &RunDisplay::ShowBuffs);
  EngineNotifications::PlayDeadAction.Add(this, &RunDisplay::ShowDying);
}

void RunDisplay::Show() const {
  const bool isRun = AgentMgr::Instance().CurLevel() != nullptr;
  panel->SetVisible(isRun);
  // `ShowStage` and `PresentBoss` use the current level unchecked, so they must not run without
  // one.
  if (!isRun) return;
  ShowStage();
  PresentBoss();
  ShowBuffs();
  ShowDying(PlayerController::Instance && PlayerController::Instance->CheckHpError());
}

// The steps are those of a region: two turns.
void RunDisplay::ShowStage() const {
  const AgentMgr& run = AgentMgr::Instance();
  const bool isEndless = run.curMode == AgentMgr::Mode::LOOP;
  ui::Label& label = panel->Child<ui::Label>("lab_position");
  ui::List& steps = label.Child<ui::List>("list_steps");
  // The id wraps around the rows of the list: with 10 rows, id 13 gives step 3, the fourth row.
  const int step = run.CurLevel()->id % steps.Count();
  for (int index = 0; index < steps.Count(); ++index) {
    // Page 0 is for steps behind the player, 1 for the one he is at, 2 for those ahead.
    steps.Row(index).GetController("state").SetPage(index < step ? 0 : index == step ? 1 : 2);
    // The last step of each turn is marked as a boss's. If a turn had 5 steps, those would be the
    // rows 4 and 9.
    steps.Row(index).GetController("boss").SetPage((index + 1) % AgentLevel::kPerTurn == 0);
  }
  // Both counts start at 0, hence the 1 added. An endless run shows its loop, any other its step.
  label.SetTitle(Format(WindowTexts::GetLanguageStr("event_levelnum"), (isEndless ? run.GetMode_Loop() : step) + 1));
  label.GetController("endless").SetPage(isEndless);

  label.Child<ui::Text>("text_room").SetText(WindowTexts::GetLanguageStr(run.CurLevel()->agentEntity->title));
}

void RunDisplay::PresentBoss() const {
  const MissionCtrl* const room = MissionCtrl::Current();
  if (!room) return;
  const auto boss = std::ranges::find_if(room->AllNpcList, [](const Ref<NpcController>& person) {
    // The list may hold empty references, and a `toolMan` is passed over even if his type is Boss.
    return person && !person->toolMan && person->npcType == NpcType::Boss;
  });
  // In a room without a boss there is neither banner nor sound.
  if (boss == room->AllNpcList.end()) return;
  const AgentEntity& row = *AgentMgr::Instance().CurLevel()->agentEntity;
  ui::Panel& banner = panel->Child("com_boss");
  // The face goes by the person's own id, while name and manner come from the level's row.
  banner.Child<ui::Loader>("img_face").SetUrl(Format("NpcHeadImage/{0}_1", (*boss)->npcEntityId));
  banner.Child<ui::Text>("text_name").SetText(WindowTexts::GetLanguageStr(row.title));
  banner.Child<ui::Text>("text_manner").SetText(WindowTexts::GetLanguageStr(row.desc));
  panel->GetTransition("trans_boss").Play();
  AudioManager::Instance().PlaySound(UISound::Boss);
}

void RunDisplay::ShowBuffs() const {
  const auto buffs = CardMgr::GetBuffEntity(AgentMgr::Instance().AgentCardList);
  ui::List& list = panel->Child<ui::List>("list_buff");
  // The rows must exist before they are filled. Their count equals that of the buffs, so one index
  // serves both.
  list.SetCount(static_cast<int>(buffs.size()));
  for (int index = 0; index < list.Count(); ++index) {
    list.Row(index).Child<ui::Loader>("n93").SetUrl(buffs[index]->url);
    list.Row(index).GetController("quality").SetPage(static_cast<int>(buffs[index]->quality));
  }
}

void RunDisplay::ShowDying(bool mayBeDying) const {
  const Ref<PlayerController> player = PlayerController::Instance;
  // The caller's flag alone isn't enough: the share is checked too. With 100 hit points the
  // warning shows at 9 but not at 10, and it is hidden when there is no player.
  panel->Child("com_died").SetVisible(mayBeDying && player && player->HpPercent() < kDyingShare);
}
