#pragma once

#include <cstdint>

// Counts this thread's uses of `new` from its own construction on.
class AllocationCounter {
 public:
  AllocationCounter();

  std::int64_t Count() const;

 private:
  std::int64_t before;
};
