// Commands that turn the view of a mission.
#include <algorithm>

#include "app/script/Aiming.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Targets.h"
#include "app/script/View.h"
#include "app/script/marksman/Spot.h"
#include "engine/render/Camera.h"
#include "game/core/Layers.h"
#include "game/player/PlayerController.h"

namespace {

// Takes the object as it is now, without waiting and without asking whether it is in sight.
Spot NamedObject(std::string_view name, std::string_view part) {
  SceneObject* object = FindNamed(name);
  if (object && !part.empty()) object = object->Descendant(part);
  if (!object) Fail("there is no such object");
  return {object, object, {}};
}

// The nearest living match that a shot would reach, or that part of it.
std::optional<Spot> NearestInSight(std::string_view pattern, std::string_view part) {
  const Ref<Camera> camera = CameraThatSees(Layer_Npc);
  // Finding nothing is no failure here: the caller tries again with the next frame, by when there
  // may be a camera and a player.
  if (!camera || !PlayerController::Instance) return std::nullopt;
  const Vec3 eye = camera->Object().Position();

  std::vector<SceneObject*> matches = LivingMatches(pattern);
  // Sorts by the distance to the object itself, even when a part is wanted. Those equally far away
  // keep their order.
  std::ranges::stable_sort(matches, {}, [eye](const SceneObject* match) { return Distance(eye, match->Position()); });
  for (SceneObject* const match : matches) {
    const std::optional<Spot> spot = Spot::MiddleOf(*match, part);
    // The first that passes is the nearest, so a close one behind cover gives way to a farther one
    // in plain sight.
    if (spot && spot->IsInSight(eye)) return spot;
  }
  return std::nullopt;
}

Spot AwaitMatchInSight(ScriptedPlayer& player, std::string_view pattern, std::string_view part) {
  std::optional<Spot> found;
  // The condition stores what it finds, so the spot comes from the very frame that ended the wait.
  player.AdvanceUntil([&] { return (found = NearestInSight(pattern, part)).has_value(); },
                      ScriptedPlayer::kUsualPatience);
  // Looks once more, to tell a pattern that matches nothing alive from targets that stayed hidden.
  if (!found) Fail(LivingMatches(pattern).empty() ? "nothing of that name lives" : "none of them comes in sight");
  return *found;
}

void Aim(ScriptedPlayer& player, Arguments arguments) {
  const std::string_view name = arguments[0];
  const std::string_view part = TextOf(arguments.subspan(1));
  // A star makes the name a pattern: `aim Wolf*` waits for the nearest one in sight, while `aim
  // Wolf_2` takes that object at once or fails.
  const Spot spot = Contains(name, "*") ? AwaitMatchInSight(player, name, part) : NamedObject(name, part);
  AimByDragging(spot, Hand::NumberOf(Hand::Finger::Free), [&player] { player.Frames(1); });
}

}  // namespace

std::span<const Command> AimCommands() {
  // Static, because the span that is returned only points at the table.
  static constexpr Command kCommands[] = {{"aim", 1, 2, Aim}};
  return kCommands;
}
