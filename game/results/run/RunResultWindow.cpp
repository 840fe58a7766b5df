/*
 * Fills a result window from the state that AgentMgr holds. ShowRun is the full path: it poses the
 * lead, marks the run as won or lost, writes the story and the statistics, and ends in
 * ShowScoreAndRewards, which also starts the window's transition. ShowLead and ShowScoreAndRewards
 * take what they show from their arguments, not from the run, so a derived window can call them
 * for another kind of result.
 */
#include "game/results/run/RunResultWindow.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/RoleShow.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/bagshow.h"
#include "game/data/rows/AgentEntity.h"
#include "game/hud/displays/LootBag.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/SceneVeil.h"
#include "game/results/run/TileList.h"
#include "game/ui/FairyUIManager.h"

namespace {

// Each pair joins a child of the skin to the statistic written in it. The type decides what is
// shown, not the child's name: lab_hitrate gets SpecialWeaponKill.
constexpr std::pair<std::string_view, AgentStatisticsType> kStatisticLabels[] = {
    {"lab_damage", AgentStatisticsType::Damage},     {"lab_kill", AgentStatisticsType::Kill},
    {"lab_headshot", AgentStatisticsType::HeadKill}, {"lab_hitrate", AgentStatisticsType::SpecialWeaponKill},
    {"lab_re", AgentStatisticsType::Revive},         {"lab_prop", AgentStatisticsType::PropKill}};

// Who brought him down. A boss's room bears his name; without a culprit, it is the room's that is told.
std::string CauseOfFall(const AgentMgr& run, const AgentLevel& level) {
  const auto& [by, feet] = run.downfall;
  const std::string room = FairyUIManager::GetLanguageStr(level.agentEntity->title);
  if (by == NpcType::None) return room;
  // The language key is built from the NpcType, so every type that can bring him down, except None
  // and Boss, needs a text of its own.
  const std::string culprit = by == NpcType::Boss ? room : FairyUIManager::GetLanguageStr(Format("run_foe_{0}", by));
  return Format(FairyUIManager::GetLanguageStr("run_culprit"), culprit, feet);
}

// The bosses whom he has settled, and the room in which he fell. An endless run tells of the last boss only.
std::string StoryOf(const AgentMgr& run, bool isWin) {
  // Without a mission there are no turns to tell of, and the story is empty.
  if (!run.CurAgentMission) return {};
  const bool isEndless = run.curMode == AgentMgr::Mode::LOOP;
  std::vector<std::string> parts;
  for (const AgentTurn& turn : run.CurAgentMission->turnList) {
    // The first turn that isn't complete ends the story of bosses, so turns are expected in the
    // order in which they are played.
    if (!turn.CheckComplete()) break;
    // Clearing before each push leaves one part: after three settled turns only the third boss
    // remains.
    if (isEndless) parts.clear();
    // A turn bears the name of its last level, so levelList must not be empty.
    const std::string boss = FairyUIManager::GetLanguageStr(turn.levelList.back().agentEntity->title);
    parts.push_back(Format(FairyUIManager::GetLanguageStr("run_settled"), boss));
  }
  // Added after the bosses, and only for a loss. The id is told one higher: a level with id 4
  // becomes 5.
  if (const AgentLevel* const level = run.CurLevel(); level && !isWin) {
    parts.push_back(Format(FairyUIManager::GetLanguageStr("run_fell"), level->id + 1, CauseOfFall(run, *level)));
  }
  return Join(parts, "  ·  ");
}

}  // namespace

void RunResultWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_bag").SetClick(LootBag::Open);
}

void RunResultWindow::ShowLead(bool isWin) {
  // The stage is kept in roleShow, so a second call poses the lead again without opening another
  // one.
  if (!roleShow) roleShow = RoleShow::Open(Object(), CurrentMode().rules.winnersStudio);
  // Without a stage or a role the window merely lacks its lead; ShowRun goes on to the texts and
  // rewards.
  if (!roleShow) return;
  roleShow->InitRole();
  if (!roleShow->curRole) return;
  isWin ? roleShow->curRole->Win(PlayerNv::Cheer::Win) : roleShow->curRole->ChangeState(PlayerNv::State::FAIL);
  roleShow->ShowIn(GetChild<ui::Image>("ggragh_lead"));
}

void RunResultWindow::ShowRun(bool isWin) {
  ++FairyUIManager::Instance().IoslockActivityTime;
  ShowLead(isWin);
  AgentMgr& run = AgentMgr::Instance();
  run.PlayerState = isWin ? AgentState::Victory : AgentState::Fail;
  EngineNotifications::RaiseBagShow();
  GetChild<ui::Text>("text_story").SetText(StoryOf(run, isWin));
  for (const auto& [label, type] : kStatisticLabels) {
    GetChild(label).Child<ui::Text>("text_num").SetText(NumConversion(run.GetStatistics(type)));
  }
  ShowScoreAndRewards(run.GetScore(isWin), run.ReturnAllRewardList());
}

void RunResultWindow::ShowScoreAndRewards(int score, std::span<const AgentRewardEntity> rewards) const {
  GetChild<ui::Text>("text_score").SetText(NumConversion(score));
  // Called for an empty span too, so that tiles of an earlier filling don't stay beside the
  // "lab_empty" note.
  TileList::ShowRewards(GetChild<ui::List>("list_reward"), rewards);
  GetChild<ui::Object>("lab_empty").SetVisible(rewards.empty());
  GetTransition("show").Play();
}
