/*
 * Keeps started coroutines in a list and advances those whose wait is over, in one pass for
 * ordinary waits and another for end-of-frame waits. Stopping a routine only marks it as ended, so
 * handles read it as over at once while its frame stays in the list. The end-of-frame pass sweeps
 * such frames out afterwards, which lets a routine stop itself without destroying the frame it is
 * running in.
 */
#include "engine/base/Scheduler.h"

#include "engine/base/Log.h"

class ScheduledRoutine : public Tracked {
 public:
  ScheduledRoutine(LifeId owner, Routine routine) : owner(owner), routine(std::move(routine)) {}

  bool IsRunning() const { return !IsDestroyed() && owner.IsAlive(); }
  void Stop() { EndLife(); }

  void Resume() {
    if (!Guarded("A routine", [this] { routine.Resume(); }) || routine.IsDone()) Stop();
  }

  bool IsDue(bool endOfFrame) {
    const Wait& wait = routine.CurrentWait();
    // Turned away before the condition is asked, since that may use an owner that is gone.
    if (!IsRunning() || wait.IsForEndOfFrame() != endOfFrame) return false;
    bool over = false;
    if (!Guarded("The condition of a routine", [&] { over = wait.IsOver(); })) Stop();
    // The condition may itself have stopped the routine or destroyed its owner.
    return over && IsRunning();
  }

 private:
  LifeId owner;
  Routine routine;
};

namespace {

// Takes both by value, so that the coroutine's frame owns them across the wait.
Routine CallAfter(Wait wait, std::function<void()> call) {
  co_await std::move(wait);
  if (call) call();
}

}  // namespace

bool RoutineHandle::IsRunning() const { return scheduled && scheduled->IsRunning(); }

void RoutineHandle::Stop() const {
  if (scheduled) scheduled->Stop();
}

Scheduler::Scheduler() = default;

Scheduler::~Scheduler() = default;

RoutineHandle Scheduler::Start(const Tracked& owner, Routine routine) {
  RoutineHandle handle;
  if (owner.IsDestroyed()) return handle;
  // Listed before its first run, which may start others: the list may then move its pointers, but
  // the routine stays where it is.
  handle.scheduled = routines.emplace_back(std::make_unique<ScheduledRoutine>(owner.Id(), std::move(routine))).get();
  handle.scheduled->Resume();
  return handle;
}

RoutineHandle Scheduler::After(const Tracked& owner, Wait wait, std::function<void()> call) {
  return Start(owner, CallAfter(std::move(wait), std::move(call)));
}

void Scheduler::ResumeDue() { ResumeWhere(false); }

void Scheduler::ResumeAtEndOfFrame() {
  ResumeWhere(true);
  // The locals of a dropped routine may start others as they go, so the list must be whole at that moment.
  for (std::size_t i = 0; i < routines.size(); ++i) {
    if (!routines[i]->IsRunning()) std::exchange(routines[i], nullptr).reset();
  }
  std::erase(routines, nullptr);
}

void Scheduler::Clear() { std::exchange(routines, {}).clear(); }

// By index, and only those that were there before: routines start routines.
void Scheduler::ResumeWhere(bool endOfFrame) {
  for (std::size_t i = 0, count = routines.size(); i < count; ++i) {
    if (routines[i]->IsDue(endOfFrame)) routines[i]->Resume();
  }
}
