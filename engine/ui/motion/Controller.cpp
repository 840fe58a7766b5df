/*
 * Keeps the selected page of a panel and makes its elements follow. SetPage stores the page,
 * applies the rules in the order they were added and only then raises the event, so listeners find
 * the elements already changed.
 */
#include "engine/ui/motion/Controller.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/ui/motion/PageRule.h"
#include "engine/ui/objects/Panel.h"

namespace ui {

// An absent controller counts as ended from the start and, having no owner, ignores SetPage.
Controller::Controller() { EndLife(); }

Controller::Controller(const Panel& owner, std::string name, std::vector<std::string> pages)
    : owner(&owner), name(std::move(name)), pages(std::move(pages)) {}

Controller::~Controller() = default;

void Controller::SetPage(int newPage) {
  if (!owner || newPage == page) return;
  if (newPage < 0 || newPage >= PageCount()) {
    return Log::ErrorOnce("The controller \"{0}\" of {1} has no page {2}", name, owner->Path(), newPage);
  }
  // Stored before the rules run, so whatever they set off already sees the new page.
  page = newPage;
  // By index: an element that follows may build others, which add rules.
  for (size_t index = 0; index < rules.size(); ++index) std::shared_ptr(rules[index])->Apply();
  changed.RaiseGuarded("a change of page");
}

int Controller::FindPage(std::string_view nameOrNumber) const {
  for (int index = 0; index < PageCount(); ++index) {
    // The first match by either name or number wins, so a page named "1" at index 0 hides the
    // number of the one after it.
    if (pages[index] == nameOrNumber || std::to_string(index) == nameOrNumber) return index;
  }
  return -1;
}

void Controller::AddRule(std::shared_ptr<PageRule> rule) {
  // Cleans up only when the list is about to grow, which spares a search on each call.
  if (rules.size() == rules.capacity()) std::erase_if(rules, [](const auto& old) { return old->IsOrphaned(); });
  // Compares with the last rule only, which catches the same rule added several times in a row.
  if (rules.empty() || rules.back() != rule) rules.push_back(std::move(rule));
}

void Controller::EndWithOwner() {
  owner = nullptr;
  EndLife();
}

}  // namespace ui
