#pragma once

// What a component hears of the animation states that carry an AnimListener.
class IAnimListener {
 public:
  virtual ~IAnimListener() = default;

  virtual void OnAnimStart(int stateId) = 0;
  // Progress runs from 0 to 0.95 and then jumps to 1.
  virtual void OnAnimUpdate(int stateId, float progress) = 0;
  // Comes when the state is left, whether its clip has played to the end or not.
  virtual void OnAnimEnd(int stateId) = 0;
};
