// What frightens a person.
#include <algorithm>

#include "engine/base/Clock.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/ExtraNpcTigger.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcController.h"
#include "game/npc/PasserBy.h"
#include "game/npc/actions/ActionBase.h"

// The weakest panic that still reaches him is `affectedPanicLevel` itself: if that is Level_3, a
// Level_3 counts and all below it is ignored. None means that nothing frightens him, and in a
// vehicle he minds only with `panicInVehicle`.
bool NpcController::Minds(PanicLevel level) const {
  if (!IsAlive() || affectedPanicLevel == PanicLevel::None || level < affectedPanicLevel) return false;
  return !curVehicle || panicInVehicle;
}

// The first fright needs no more than `Minds`. A later one must be stronger than the strongest so
// far: after a Level_3, another Level_3 fails here and can pass only by `TakesFrightAgain`.
bool NpcController::IsOpenTo(PanicLevel level) const {
  return Minds(level) && (!EffectedPanic() || (ablePanicOverride && level > strongestPanic));
}

// Passers-by run or duck at each further shot. For all others the level's script goes on from their one panic.
bool NpcController::TakesFrightAgain() const {
  constexpr double kSecondsOfShock = 3;
  const MissionCtrl* const mission = MissionCtrl::Current();
  return Object().Find<PasserBy>() && Time().GameTime() - frightenedAt > kSecondsOfShock && mission &&
         !mission->CheckTarget(this) && !mission->CheckProtectTarget(this);
}

void NpcController::TryEffectedByPanic(PanicLevel level, Vec3 source) {
  // Startled before the checks below, so a living person also flinches at a Level_3 that causes no
  // new panic.
  Flinch* const flinch = level == PanicLevel::Level_3 && IsAlive() ? Object().Find<Flinch>() : nullptr;
  if (flinch) flinch->Startle(source);
  // `Minds` stands beside `TakesFrightAgain` because the latter doesn't look at life, level or
  // vehicle.
  const bool takesFright = IsOpenTo(level) || (Minds(level) && TakesFrightAgain());
  if (takesFright && !(curAction && curAction->BlocksPanic())) PanicLogic(level, source);
}

void NpcController::PanicLogic(PanicLevel level, Vec3 source) {
  curEffectPanicSource = source;
  // A repeated fright may be weaker than the last. Without the maximum it would lower the bar, and
  // `IsOpenTo` would let the old level in once more.
  strongestPanic = std::max(strongestPanic, level);
  // From here `TakesFrightAgain` counts its three seconds.
  frightenedAt = Time().GameTime();
  // A shot frightens before it strikes. Whom it kills keeps his hat until the bullet is seen to arrive.
  After(Wait::NextFrame(), [this] {
    if (IsAlive()) UnloadEquips(Shed::Loose);
  });
  EngineNotifications::RaiseExtraNpcAction(this);
  EventsManager::Instance().ThrowEvent(MissionEventType::受恐慌, nullptr, &Object(), {ToText(level)});
  DebugUtil::Log("PanicLevel:{0}=>{1}", level, Name());
}

// An event with a sender is for that person alone, one without is for everybody, and one whose
// target is himself is ignored. The first parameter must name a `PanicLevel`, or nothing happens.
// Without a target, the fright comes from where he stands.
void NpcController::CreatePanicCallback(const MissionEvent& event) {
  const bool isMeant = event.sender.IsEmpty() || event.sender == &Object();
  if (!isMeant || event.target == &Object() || event.parameters.empty()) return;
  if (const std::optional<PanicLevel> level = EnumFromName<PanicLevel>(event.parameters.front())) {
    TryEffectedByPanic(*level, (event.target ? *event.target : Object()).Position());
  }
}

void NpcController::LogicSearchCorpse() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !IsOpenTo(PanicLevel::Level_3)) return;

  for (const Ref<NpcController>& corpse : mission->DieNpcList) {
    if (!corpse || corpse == preCorpse) continue;
    const SceneObject& body = corpse->Object();
    if (body.IsActiveInHierarchy() && (CheckTargetInView(body) || TargetInWarnRadius(body))) {
      // Noted before the panic is tried, so the same body isn't reported again at the next search,
      // even if his action blocks the panic.
      preCorpse = corpse;
      TryEffectedByPanic(PanicLevel::Level_3, body.Position());
      return;
    }
  }
}

// `viewAngle` is the whole cone, half of it to each side: with 90 degrees he sees what is less
// than 45 to his left or right. Heights don't count, as both directions are flattened.
bool NpcController::CheckTargetInView(const SceneObject& target) const {
  if (&target == &Object()) return false;
  const Vec3 way = Flat(target.Position() - Object().Position());
  if (Length(way) >= viewDistance || Angle(Flat(Object().Forward()), way) >= viewAngle / 2) return false;
  DebugUtil::Log("target:{0}在{1}视野中", target.name, Name());
  return true;
}

// Works all round him, behind his back too, and unlike the view it counts height. The radius
// itself is still inside.
bool NpcController::TargetInWarnRadius(const SceneObject& target) const {
  return ableWarn && Distance(Object().Position(), target.Position()) <= warnRadius;
}
