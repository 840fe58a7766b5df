#pragma once

// What a window is opened with. Each window that takes arguments has a record of its own, derived from this.
struct ActionItemBase {
  virtual ~ActionItemBase() = default;
};
