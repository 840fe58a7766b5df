#pragma once

// Work that ends in a later frame. A routine waits for it with `co_await Wait::For(request)`.
struct Request {
  enum class State { Running, Succeeded, Failed };

  State state = State::Running;

  bool IsDone() const { return state != State::Running; }
  bool Succeeded() const { return state == State::Succeeded; }
  void Finish(bool success) { state = success ? State::Succeeded : State::Failed; }
};
