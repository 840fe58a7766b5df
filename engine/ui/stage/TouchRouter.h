#pragma once

#include <array>
#include <vector>

#include "engine/base/Service.h"
#include "engine/ui/stage/Finger.h"
#include "engine/ui/stage/Stage.h"

struct Touch;

namespace ui {

// Brings the input's touches to the objects that they came down on, and makes clicks and gestures of them.
class TouchRouter : public Service<TouchRouter> {
 public:
  void Update();
  void GuardLastClick();

  int IdIn(int slot) const;
  int SlotOf(int touchId) const;  // -1 if none has it
  bool IsOnScene(int slot) const;
  bool IsGuarded(Vec2 point);

 private:
  enum class Ending { Lifted, Unreachable };
  struct Slot {
    Finger finger;
    bool inUse = false;
    bool lifted = false;  // it is freed with the next frame
    bool onScene = false;
    std::vector<Ref<Object>> chain;  // the target and all around it; empty where one has let go
    float seconds = 0;
    Ref<Object> held;
  };
  struct LastClick {
    Vec2 point{0, 0};
    Ref<Object> pressed;     // its control
    Ref<Object> control;     // which a finger would press there now
    float secondsLeft = 0;   // until it no longer matters
    bool isGuarded = false;  // something new is there
  };
  struct Pinch {
    Ref<Object> object;
    const Slot* first = nullptr;
    const Slot* second = nullptr;
    float startDistance = 1;
    float distance = 1;
  };

  void WatchLastClick();
  bool IsGuarded(const Object* control) const;
  Slot* SlotFor(const Touch& touch);
  void Begin(Slot& slot, int id, Vec2 point);
  void Move(Slot& slot, Vec2 point);
  void Lift(Slot& slot);
  void LetGo(Slot& slot, Ref<Object>& link, Ending ending);
  void Hold(Slot& slot);
  void BeginPinch(Slot& slot, Object& object);
  void UpdatePinch();
  void TurnWheel(float notches, Vec2 point);
  Slot* OtherFingerOn(const Object& object, const Slot& slot);

  std::array<Slot, Stage::kTouchSlots> slots;
  Pinch pinch;
  LastClick lastClick;
};

}  // namespace ui
