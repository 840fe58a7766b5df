/*
 * Parses a condition into alternatives, each a list of tests, and checks these against the
 * parameters. Flags, triggers and values all become the same comparison with a number, so checking
 * needs no cases for them.
 */
#include "engine/animation/StateCondition.h"

#include <algorithm>
#include <cctype>

#include "engine/animation/AnimatorParameters.h"
#include "engine/base/Text.h"

namespace {

bool IsName(std::string_view word) {
  const auto isLetter = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
  return !word.empty() && std::all_of(word.begin(), word.end(), isLetter);
}

}  // namespace

bool StateCondition::Holds(const Alternative& tests, const AnimatorParameters& parameters) {
  return std::all_of(tests.begin(), tests.end(), [&](const Test& test) {
    // A bare name is kept as "not equal to 0" and `!name` as "equal to 0", so a parameter that was
    // never set passes `!name`.
    return (parameters.Get(test.parameter) == test.value) == test.wantsEqual;
  });
}

bool StateCondition::Holds(const AnimatorParameters& parameters) const {
  return std::any_of(alternatives.begin(), alternatives.end(),
                     [&](const Alternative& tests) { return Holds(tests, parameters); });
}

bool StateCondition::IsTriggered(const AnimatorParameters& parameters) const {
  const auto isPulled = [&](const Test& test) { return parameters.IsPulled(test.parameter); };
  // The pulled trigger has to be in the alternative that holds: with `OnDie | StateID=5`, a
  // StateID of 5 set as a plain value doesn't count.
  return std::any_of(alternatives.begin(), alternatives.end(), [&](const Alternative& tests) {
    return Holds(tests, parameters) && std::any_of(tests.begin(), tests.end(), isPulled);
  });
}

bool FromText(std::string_view text, StateCondition& condition) {
  // Parsed apart, so that a faulty text leaves `condition` as it was.
  StateCondition parsed;
  parsed.text = text;
  for (std::string_view alternative : SplitViews(text, '|')) {
    StateCondition::Alternative& tests = parsed.alternatives.emplace_back();
    for (std::string_view word : Words(alternative)) {
      StateCondition::Test& test = tests.emplace_back();
      if (const size_t sign = word.find('='); sign != std::string_view::npos) {
        test.parameter = word.substr(0, sign);
        if (!FromText(word.substr(sign + 1), test.value)) return false;
      } else {
        test.wantsEqual = word.starts_with('!');
        test.parameter = word.substr(test.wantsEqual ? 1 : 0);
      }
      // This also refuses `!a=5`, whose name would be `!a`.
      if (!IsName(test.parameter)) return false;
    }
    if (tests.empty()) return false;
  }
  condition = std::move(parsed);
  return true;
}
