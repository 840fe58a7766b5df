/*
 * Picks one of several values for an attribute by the pages that controllers are on. Install
 * shares one rule among the controllers that its cases test, and Apply searches the cases from the
 * last to the first and calls a setter when the winner has changed.
 */
#include "engine/ui/motion/PageRule.h"

#include <algorithm>

#include "engine/ui/motion/Controller.h"
#include "engine/ui/objects/Object.h"

namespace ui {
namespace {

bool Holds(const PageRule::Case& one) {
  return std::ranges::all_of(one.condition, [](const PageTest& test) {
    // Pages 0 and 2 are the mask 0b101: on page 2 the shift leaves 1 and the test holds, on page 1
    // it leaves 0b10 and the test fails.
    return test.controller && (test.pages >> test.controller->Page()) & 1;
  });
}

}  // namespace

void PageRule::Install(Object& target, std::vector<Case> cases) {
  const auto rule = std::make_shared<PageRule>(target, std::move(cases));
  for (const Case& one : rule->cases) {
    for (const PageTest& test : one.condition) test.controller->AddRule(rule);
  }
  rule->Apply();
}

PageRule::PageRule(Object& target, std::vector<Case> cases) : target(&target), cases(std::move(cases)) {}

void PageRule::Apply() {
  const auto winner = std::find_if(cases.rbegin(), cases.rend(), Holds);
  if (!target || winner == cases.rend() || &*winner == applied) return;
  // Points into `cases`, which must therefore stay unchanged after construction.
  applied = &*winner;
  applied->set(*target);
}

}  // namespace ui
