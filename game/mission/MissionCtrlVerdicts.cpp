// The part of MissionCtrl that knows the level's rules, and takes the verdict.

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/MissionJudgeController.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"

namespace {

template <class Element>
bool AnyLists(const std::vector<Element>& elements, decltype(Element::type) type, const NpcController* npc) {
  const auto listsIt = [&](const Element& one) { return one.type == type && Lists(one.Targets, npc->Object()); };
  return npc && std::ranges::any_of(elements, listsIt);
}

}  // namespace

bool MissionCtrl::CheckKillTarget(const NpcController* npc) const {
  return AnyLists(passElements, MissionPassType::击杀目标, npc);
}

bool MissionCtrl::CheckProtectTarget(const NpcController* npc) const {
  return AnyLists(failElements, MissionFailType::目标死亡, npc);
}

bool MissionCtrl::CheckTarget(const NpcController* npc) const { return JudgeCtrl && JudgeCtrl->CheckTarget(npc); }

void MissionCtrl::AddJudge() {
  if (JudgeCtrl) return;
  JudgeCtrl = &Object().Add<MissionJudgeController>();
  JudgeCtrl->Init(*this);
}

// A lesson stops time without leaving the state.
bool MissionCtrl::IsPlayRunning() const { return curMissionState == MissionState::Sniping && Time().Scale() != 0; }

// It waits because only play can close the window that stands over it, and the way to the result takes game time.
void MissionCtrl::Accept(const Verdict& verdict) {
  using enum MissionState;
  if (settlemented || heldVerdict) return;
  if (IsPlayRunning()) return Conclude(verdict);
  constexpr MissionState kBeforeMorePlay[] = {CG, Briefing, Sniping, Paused, Revive};
  if (std::ranges::count(kBeforeMorePlay, curMissionState) > 0) heldVerdict = verdict;
}

void MissionCtrl::OnFrame() {
  if (heldVerdict && IsPlayRunning()) Accept(*std::exchange(heldVerdict, std::nullopt));
}

void MissionCtrl::Conclude(const Verdict& verdict) {
  using enum MissionState;
  if (JudgeCtrl) JudgeCtrl->CurFailType = verdict.failType;
  if (!verdict.won) return SetCurMissionState(Fail);
  if (showKillCam && cameraKill) return SetCurMissionState(KillCam);
  SetCurMissionState(showDeathCam && cameraDeath ? DeathCam : Pass);
}
