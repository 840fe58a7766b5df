/*
 * Looks parameters up by name in a plain list. An entry arises only when a value other than 0 is
 * first set, and writing the value that is already there changes nothing, not even the revision.
 */
#include "engine/animation/AnimatorParameters.h"

float AnimatorParameters::Get(std::string_view name) const {
  const Parameter* parameter = Find(name);
  return parameter ? parameter->value : 0;
}

void AnimatorParameters::Set(std::string_view name, float value) {
  if (Get(name) == value) return;
  Parameter& parameter = FindOrAdd(name);
  parameter.value = value;
  parameter.pulled = false;
  ++revision;
}

void AnimatorParameters::Pull(std::string_view trigger) {
  Set(trigger, 1);
  // Set has to come first, as it clears the mark.
  FindOrAdd(trigger).pulled = true;
}

bool AnimatorParameters::IsPulled(std::string_view trigger) const {
  const Parameter* parameter = Find(trigger);
  return parameter && parameter->pulled;
}

void AnimatorParameters::ReleaseTriggers() {
  // A pulled parameter is always 1, since any other value clears the mark; so Set finds it and
  // adds nothing to the list during the loop.
  for (const Parameter& parameter : parameters) {
    if (parameter.pulled) Set(parameter.name, 0);
  }
}

const AnimatorParameters::Parameter* AnimatorParameters::Find(std::string_view name) const {
  for (const Parameter& parameter : parameters) {
    if (parameter.name == name) return &parameter;
  }
  return nullptr;
}

AnimatorParameters::Parameter& AnimatorParameters::FindOrAdd(std::string_view name) {
  for (Parameter& parameter : parameters) {
    if (parameter.name == name) return parameter;
  }
  return parameters.emplace_back(Parameter{.name = std::string(name)});
}
