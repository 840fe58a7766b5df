/*
 * Forks; the child runs the work and leaves through _Exit, so the test's exit handlers don't run
 * in it.
 */
#include "tests/support/StartProcess.h"

#include <unistd.h>

#include <cstdlib>
#include <stdexcept>

#include "engine/base/Log.h"

pid_t StartProcess(const std::function<void()>& work) {
  const pid_t child = fork();
  if (child < 0) throw std::runtime_error("can't start a process");
  if (child == 0) std::_Exit(Guarded("The test's process", work) ? EXIT_SUCCESS : EXIT_FAILURE);
  return child;
}
