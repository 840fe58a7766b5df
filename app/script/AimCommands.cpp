// Commands that turn the view of a mission.
#include "app/script/Aiming.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Targets.h"
#include "engine/scene/SceneObject.h"

namespace {

SceneObject& NamedObject(std::string_view name, std::string_view part) {
  SceneObject* object = FindNamed(name);
  if (object && !part.empty()) object = object->Descendant(part);
  if (!object) Fail("there is no such object");
  return *object;
}

SceneObject& AwaitMatchInSight(ScriptedPlayer& player, std::string_view pattern, std::string_view part) {
  SceneObject* found = nullptr;
  player.AdvanceUntil([&] { return (found = NearestInSight(pattern, part)) != nullptr; },
                      ScriptedPlayer::kUsualPatience);
  if (!found) Fail(LivingMatches(pattern).empty() ? "nothing of that name lives" : "none of them comes in sight");
  return *found;
}

void Aim(ScriptedPlayer& player, Arguments arguments) {
  const std::string_view name = arguments[0];
  const std::string_view part = TextOf(arguments.subspan(1));
  SceneObject& target = Contains(name, "*") ? AwaitMatchInSight(player, name, part) : NamedObject(name, part);
  AimByDragging(target, Hand::NumberOf(Hand::Finger::Free), [&player] { player.Frames(1); });
}

}  // namespace

std::span<const Command> AimCommands() {
  static constexpr Command kCommands[] = {{"aim", 1, 2, Aim}};
  return kCommands;
}
