/*
 * Gives a test windows made from XML that it writes on the spot, and drives them with touches.
 * Open stores the content, creates the window and hangs it in the root; the finger methods turn
 * root points into touch points and run Frames after each event, so the test's next line sees its
 * effect.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "tests/support/TestEngine.h"

// The engine with windows that a test writes itself, and fingers to touch them. Points are the root's.
class Windows : public testing::Test, public TestEngine {
 protected:
  static void Write(std::string_view component, std::string xml) {
    Files().Put(Format("windows/Test/{0}.xml", component), std::move(xml));
    // Drops what the package holds from an earlier Write, so that the next Create reads the new
    // XML.
    Ui().Packages().UnloadAssets("Test");
  }

  static ui::Panel& Open(std::string_view content) {
    Write("Window", Format("<window>{0}</window>", content));
    ui::Panel& window = Ui().Packages().Create("Test", "Window");
    Ui().Root().AddChild(window);
    return window;
  }

  static Vec2 Middle(ui::Object& object) { return object.CenterIn(Ui().Root()); }
  static Rect FrameOf(ui::Object& object) { return Rect::Between(object.ToRoot({0, 0}), object.ToRoot(object.Size())); }

  void Press(Vec2 point, int finger = 0) {
    Input().FingerDown(finger, Ui().RootToTouch(point));
    Frames();
  }
  void Move(Vec2 point, int finger = 0) {
    Input().FingerMove(finger, Ui().RootToTouch(point));
    Frames();
  }
  void Release(Vec2 point, int finger = 0) {
    Input().FingerUp(finger, Ui().RootToTouch(point));
    Frames();
  }
  void Tap(Vec2 point) {
    Press(point);
    Release(point);
  }
  void Tap(ui::Object& object) { Tap(Middle(object)); }
  // Leaves the finger down.
  void Drag(Vec2 from, Vec2 to, int frames = 10) {
    Press(from);
    // With ten frames, a drag from x = 0 to 100 moves to 10, 20 and so on, and ends on 100. The
    // cast keeps the fraction from being cut to 0.
    for (int frame = 1; frame <= frames; ++frame) Move(Lerp(from, to, static_cast<float>(frame) / frames));
  }

  // The errors so far, which are then forgiven.
};

inline void PrintTo(const Rect& rect, std::ostream* out) {
  *out << Format("({0}, {1}) {2} x {3}", rect.x, rect.y, rect.width, rect.height);
}
