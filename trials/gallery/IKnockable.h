#pragma once

// Whatever the gallery's player can knock over.
class IKnockable {
 public:
  virtual ~IKnockable() = default;

  virtual void Knock() = 0;
};
