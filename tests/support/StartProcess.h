#pragma once

#include <sys/types.h>

#include <functional>

// Runs `work` in a copy of this process, for tests in which the game is killed. The copy never returns to the test.
// The caller waits for it by the id that it gets.
pid_t StartProcess(const std::function<void()>& work);
