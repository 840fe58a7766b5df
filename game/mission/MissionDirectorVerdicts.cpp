// The part of MissionDirector that knows the level's rules, takes the verdict, and settles the accounts.

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/mission/MissionDirector.h"
#include "game/mission/MissionJudgeController.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/GameEvents.h"
#include "game/sdk/QZSDKManager.h"

namespace {

template <class Element>
bool AnyLists(const std::vector<Element>& elements, decltype(Element::type) type, const NpcController* npc) {
  const auto listsIt = [&](const Element& one) { return one.type == type && Lists(one.Targets, npc->Object()); };
  return npc && std::ranges::any_of(elements, listsIt);
}

}  // namespace

bool MissionDirector::CheckKillTarget(const NpcController* npc) const {
  return AnyLists(passElements, MissionPassType::击杀目标, npc);
}

bool MissionDirector::CheckProtectTarget(const NpcController* npc) const {
  return AnyLists(failElements, MissionFailType::目标死亡, npc);
}

bool MissionDirector::CheckTarget(const NpcController* npc) const { return JudgeCtrl && JudgeCtrl->CheckTarget(npc); }

std::vector<Ref<SceneObject>> MissionDirector::LastTargets() const {
  return JudgeCtrl ? JudgeCtrl->LastTargets() : std::vector<Ref<SceneObject>>();
}

void MissionDirector::AddJudge() {
  if (JudgeCtrl) return;
  JudgeCtrl = &Object().Add<MissionJudgeController>();
  JudgeCtrl->Init(*this);
}

// A lesson stops time without leaving the state.
bool MissionDirector::IsPlayRunning() const {
  return CurMissionState() == MissionState::Sniping && Time().Scale() != 0;
}

// It waits because only play can close the window that stands over it, and the way to the result takes game time.
void MissionDirector::Accept(const Verdict& verdict) {
  using enum MissionState;
  if (settlemented || heldVerdict) return;
  if (IsPlayRunning()) return Conclude(verdict);
  constexpr MissionState kBeforeMorePlay[] = {CG, Briefing, Sniping, Paused, Revive};
  if (std::ranges::count(kBeforeMorePlay, CurMissionState()) > 0) heldVerdict = verdict;
}

void MissionDirector::OnFrame() {
  if (heldVerdict && IsPlayRunning()) Accept(*std::exchange(heldVerdict, std::nullopt));
}

void MissionDirector::Conclude(const Verdict& verdict) {
  using enum MissionState;
  if (JudgeCtrl) JudgeCtrl->CurFailType = verdict.failType;
  if (!verdict.won) return SetCurMissionState(Fail);
  if (showKillCam && cameraKill) return SetCurMissionState(KillCam);
  SetCurMissionState(showDeathCam && cameraDeath ? DeathCam : Pass);
}

// Before anybody shows it: who leaves during the last shot's film, or is called away, has won all the same.
void MissionDirector::Settle(bool won) {
  if (won) {
    payout = Pay();
    RecordPass();
  } else {
    RecordLoss();
  }
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), won);
  QZSDKManager::Instance().LevelLog(game.GetMissionLevel(), won, WeaponManager::Instance().curWeaponID);
}

Payout MissionDirector::Pay() {
  const MissionEarnings earned = Earnings();
  Payout pay = Payout::Of(earned, earned.growsWithLead ? PlayerRoleMgr::Instance().IncomePerCent() : 0);
  ItemManager::Instance().AddItem(pay.currency, pay.Total());
  if (earned.experience > 0) GameManager::Instance().AddExp(earned.experience);
  return pay;
}
