#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Routine.h"
#include "engine/base/Service.h"

class ScheduledRoutine;

// Names a started routine or a delayed call. Harmless when that is over.
class RoutineHandle {
 public:
  RoutineHandle() = default;

  bool IsRunning() const;
  // A routine that stops itself still runs up to its next wait.
  void Stop() const;

 private:
  friend class Scheduler;

  Ref<ScheduledRoutine> scheduled;
};

// Resumes routines and makes delayed calls, in the order in which they were started. Each has an owner and is dropped
// once that is destroyed. One that fails is logged and ends.
class Scheduler : public Service<Scheduler> {
 public:
  Scheduler();
  ~Scheduler() override;

  // Runs it at once up to its first wait.
  RoutineHandle Start(const Tracked& owner, Routine routine);
  RoutineHandle After(const Tracked& owner, Wait wait, std::function<void()> call);

  void ResumeDue();
  void ResumeAtEndOfFrame();
  // Forgets everything, without running any of it.
  void Clear();

 private:
  void ResumeWhere(bool endOfFrame);

  std::vector<std::unique_ptr<ScheduledRoutine>> routines;
};

inline Scheduler& Schedule() { return Scheduler::Current(); }
