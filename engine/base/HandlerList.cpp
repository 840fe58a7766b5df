/*
 * Keeps the handlers in a shared list that is swapped atomically. Add and both removals go through
 * Replace, which edits a copy; Clear simply stores null. Readers take their own hold on the list
 * through Current.
 */
#include "engine/base/HandlerList.h"

#include <algorithm>
#include <iterator>

namespace {

bool IsLiving(const HandlerList::Handler& handler) { return handler.owner.IsAlive(); }

}  // namespace

// A failed exchange loads the newer list into `before` and starts over, so `change` may run
// several times and must touch only the list it is given. Handlers of destroyed owners are dropped
// along the way.
template <class Change>
void HandlerList::Replace(Change change) {
  std::shared_ptr<const Handlers> before = std::atomic_load(&handlers);
  std::shared_ptr<Handlers> after;
  do {
    after = std::make_shared<Handlers>();
    if (before) std::ranges::copy_if(*before, std::back_inserter(*after), IsLiving);
    change(*after);
  } while (!std::atomic_compare_exchange_weak(&handlers, &before, std::shared_ptr<const Handlers>(after)));
}

HandlerList& HandlerList::operator=(const HandlerList& other) {
  std::atomic_store(&handlers, other.Current());
  return *this;
}

std::shared_ptr<const HandlerList::Handlers> HandlerList::Current() const { return std::atomic_load(&handlers); }

void HandlerList::Add(const Handler& handler) {
  Replace([&](Handlers& list) { list.push_back(handler); });
}

void HandlerList::RemoveLast(const Handler& like) {
  Replace([&](Handlers& list) {
    const auto found = std::find_if(list.rbegin(), list.rend(), [&](const Handler& handler) {
      return handler.target == like.target && handler.method == like.method;
    });
    // The base of a reverse iterator lies one past its element, hence the step before converting.
    if (found != list.rend()) list.erase(std::next(found).base());
  });
}

void HandlerList::RemoveAllOf(LifeId owner) {
  Replace([&](Handlers& list) { std::erase_if(list, [&](const Handler& handler) { return handler.owner == owner; }); });
}

void HandlerList::Clear() { std::atomic_store(&handlers, std::shared_ptr<const Handlers>()); }

bool HandlerList::HasLiving() const {
  const std::shared_ptr<const Handlers> list = Current();
  return list && std::ranges::any_of(*list, IsLiving);
}
