/*
 * Drives a chain of awaiting routines from its root. Awaiting makes the inner routine the
 * innermost, and Resume's loop then runs it.
 */
#include "engine/base/Routine.h"

void Routine::Resume() {
  promise_type& root = handle.promise();
  Handle resumed;
  // Ends once the routine just resumed is still the innermost: it has reached a wait, or the root
  // is done. A finished inner routine hands back to its outer one, which continues in the same
  // call.
  while (resumed != root.innermost) {
    resumed = root.innermost;
    resumed.resume();
    if (resumed.done() && resumed != handle) root.innermost = resumed.promise().outer;
  }
  if (root.error) std::rethrow_exception(std::exchange(root.error, nullptr));
}

void Routine::promise_type::Inner::await_suspend(Handle outer) const {
  promise_type& promise = inner.promise();
  promise.outer = outer;
  promise.root = outer.promise().root;
  promise.root->innermost = inner;
}

void Routine::promise_type::Inner::await_resume() const {
  // Rethrows inside the awaiting routine, which may catch the error there.
  if (inner.promise().error) std::rethrow_exception(inner.promise().error);
}
