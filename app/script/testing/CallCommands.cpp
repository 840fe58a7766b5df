// The command that does what an inspector's fields and buttons would.
#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/World.h"
#include "trials/workshop/TestNeedButtons.h"

namespace {

// Says whether the component has such a function or plain field.
bool CallOrSet(Component& component, const RecordType& type, std::string_view member, std::string_view value) {
  // The cast to void* finds the start of the whole object, which is what the record type of its
  // dynamic class describes; the Component part may begin elsewhere in it.
  void* const record = dynamic_cast<void*>(&component);
  if (const RecordType::Function* const function = type.FindFunction(member)) {
    // A function goes before a field of the same name, and a value that it refuses ends the
    // command instead of passing on to the next component.
    if (!function->call(record, value)) Fail("{0} doesn't take '{1}'", member, value);
    return true;
  }
  const RecordType::Field* const field = type.FindField(member);
  if (!field || field->type().kind != Type::Kind::Plain) return false;
  if (member == "enabled") {
    component.SetEnabled(value == "true");  // with its hooks
  } else if (!field->type().As<PlainType>().Parse(value, field->In(record))) {
    Fail("{0} can't be '{1}'", member, value);
  }
  return true;
}

void CallMember(ScriptedPlayer& player, Arguments arguments) {
  if (!player.session.IsFresh()) Fail("it works only with --fresh");
  const SceneObject* const object =
      arguments[0] == "TestNeed" ? &TestNeedButtons::Instance().Object() : Objects().FindObject(arguments[0]);
  if (!object) Fail("there is no object '{0}'", arguments[0]);

  // "Door.open" asks only components whose type is called Door, while a bare "open" goes to the
  // first component that has such a member. That one ends the search, and a frame is played for
  // the game to act on the change.
  const std::vector<std::string_view> name = SplitViews(arguments[1], '.');
  const std::string value = arguments.size() > 2 ? std::string(arguments[2]) : "";
  for (Component& component : object->Components()) {
    const ClassRegistry::Entry* const entry = Classes().Find(typeid(component));
    if (!entry || (name.size() > 1 && entry->type->name != name.front())) continue;
    if (CallOrSet(component, *entry->type, name.back(), value)) return player.Frames(1);
  }
  Fail("'{0}' has no {1}", arguments[0], arguments[1]);
}

}  // namespace

std::span<const Command> CallCommands() {
  // The value may be left out, and then reaches the member as an empty string.
  static constexpr Command kCommands[] = {{"call", 2, 3, CallMember}};
  return kCommands;
}
