/*
 * Keeps the state of the running mission and the lists of its actors, and answers which card is
 * equipped. OnCreate enters the mission into GameController, through which Current and
 * CurrentState find it from anywhere. Actors then register themselves, and each change of state is
 * announced to the listeners.
 */
#include "game/combat/MissionCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "game/core/GameController.h"
#include "game/core/notifications/MissionStateChanged.h"

namespace {

template <class Card>
Card* CardOfType(CardEntity* card, typename Card::Type type) {
  // The cast of a null card gives null, so having no card and having one of another kind end
  // alike.
  Card* const ofKind = dynamic_cast<Card*>(card);
  return ofKind && ofKind->type == type ? ofKind : nullptr;
}

template <class T>
void AddOnce(std::vector<Ref<T>>& list, const Ref<T>& member) {
  // An empty reference or one already listed is passed over, so registering twice changes nothing.
  if (member && std::ranges::find(list, member) == list.end()) list.push_back(member);
}

}  // namespace

MissionCtrl* MissionCtrl::Current() { return GameController::Instance().missionCtrl.Get(); }

MissionState MissionCtrl::CurrentState() { return Current() ? Current()->curMissionState : MissionState::None; }

void MissionCtrl::OnCreate() {
  GameController::Instance().missionCtrl = this;
  // A container set in the level wins over the child of the usual name.
  if (!PlayerContainer) PlayerContainer = Object().Child("Player-Container");
  if (!NpcContainer) NpcContainer = Object().Child("Npc-Container");
}

void MissionCtrl::SetCurMissionState(MissionState state) {
  if (state == curMissionState) return;
  // The new state is stored before the listeners are called. They read it through CurMissionState,
  // and one that moves the mission on starts from it, not from the old state.
  EngineNotifications::RaiseMissionStateChanged(std::exchange(curMissionState, state), state);
}

// The hold is made under this mission's own `interruption`, and UnPauseGame has to release the
// same one.
void MissionCtrl::PauseGame() { Time().Hold(interruption); }

void MissionCtrl::UnPauseGame() { Time().Release(interruption); }

// ---- Who is on stage

void MissionCtrl::RegisterNpc(const Ref<NpcController>& npc) { AddOnce(AllNpcList, npc); }

void MissionCtrl::RemoveNpc(const Ref<NpcController>& npc) {
  std::erase(AllNpcList, npc);
  std::erase(DieNpcList, npc);
}

void MissionCtrl::RegisterVehicle(const Ref<IVehicle>& vehicle) { AddOnce(AllVehicleList, vehicle); }

void MissionCtrl::RegisterProp(const Ref<PropBase>& prop) { AddOnce(AllPropList, prop); }

void MissionCtrl::RegisterBehaviorAbleArrived(const Ref<IBehaviorAble>& actor) {
  AddOnce(ArrivedBehaviorAbleList, actor);
}

// ---- Cards

WeaponTrial* MissionCtrl::GetWeaponTrial() const { return dynamic_cast<WeaponTrial*>(CardEquiped.get()); }

FightAddition* MissionCtrl::GetFightAdd(FightAdditionType type) const {
  return CardOfType<FightAddition>(CardEquiped.get(), type);
}

SettlementAddition* MissionCtrl::GetSettlementAdd(SettlementAdditionType type) const {
  return CardOfType<SettlementAddition>(CardEquiped.get(), type);
}
