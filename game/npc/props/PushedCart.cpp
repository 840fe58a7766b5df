#include "game/npc/props/PushedCart.h"

#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/ActionBase.h"

namespace {

// The share of the way to its place that it makes up in a second: it swings after him in a turn.
constexpr float kFollowSpeed = 4;
constexpr float kSqueakVolume = 0.6f;  // a warning to the player, however far away he is

}  // namespace

void PushedCart::OnStart() {
  PrepareEvents(triggerEvents, Object());
  EventsManager::Instance().NotifEvent.Add(this, &PushedCart::HandleNotifEvent);
}

void PushedCart::HandleNotifEvent(const MissionEvent& event) {
  if (pusher && AnyMatches(triggerEvents, event)) heldDuring = pusher->CurAction();
}

void PushedCart::OnLateFrame() {
  if (!heldDuring) return;
  if (pusher && pusher->IsAlive() && heldDuring.Get() == pusher->CurAction()) {
    RollAheadOf(pusher->Object());
  } else {
    heldDuring = nullptr;
  }
}

void PushedCart::RollAheadOf(const SceneObject& person) {
  const float share = Clamp01(kFollowSpeed * Time().Delta());
  const Vec3 step = Flat(person.Position() + person.Forward() * reach - Object().Position()) * share;
  Object().SetPosition(Object().Position() + step);
  Object().SetRotation(Slerp(Object().Rotation(), person.Rotation(), share));

  metresSinceSqueak += Length(step);
  if (metresSinceSqueak < metresPerSqueak) return;
  metresSinceSqueak = 0;
  if (squeak) AudioManager::Instance().PlaySound2D(squeak, /*loop=*/false, kSqueakVolume);
}
