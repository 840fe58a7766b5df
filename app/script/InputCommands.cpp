// Commands for fingers, keys and the mouse's wheel.
#include <algorithm>

#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "engine/input/InputState.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/stage/Probe.h"
#include "engine/ui/stage/Stage.h"

namespace {

// These come on top of the frame that releasing the first tap lets pass.
constexpr int kFramesBetweenTaps = 3;

// Scripts count from the top left corner, as pictures do.
Vec2 Position(std::string_view x, std::string_view y) {
  // The input counts y from the bottom: on a screen 1080 pixels high, a script's 100 becomes 980.
  return {Number(x), static_cast<float>(Rendering().ScreenHeight()) - Number(y)};
}

// "NAME" or "X Y".
Vec2 SpotNamed(ScriptedPlayer& player, Arguments words) {
  if (words.size() == 1) return Ui().RootToTouch(*ui::TouchPointOf(Touchable(player, words[0])));
  if (words.size() != 2) Fail("a name or a position is wanted");
  return Position(words[0], words[1]);
}

// Takes a leading "second" away.
Hand::Finger TakeFinger(Arguments& arguments) {
  // The caller's own arguments shrink by the word, so this has to come before they are counted or
  // read as a position.
  if (arguments.empty() || arguments[0] != "second") return Hand::Finger::First;
  arguments = arguments.subspan(1);
  return Hand::Finger::Second;
}

void Tap(ScriptedPlayer& player, Arguments arguments) { player.hand.Tap(SpotNamed(player, arguments)); }

// The second tap meets whatever is there by then.
void DoubleTap(ScriptedPlayer& player, Arguments arguments) {
  // Worked out once, so a name isn't looked up again after the first tap, which may have closed
  // its window.
  const Vec2 spot = SpotNamed(player, arguments);
  player.hand.Tap(spot);
  player.Frames(kFramesBetweenTaps);
  player.hand.Tap(spot);
}

void Drag(ScriptedPlayer& player, Arguments arguments) {
  player.hand.Drag(Position(arguments[0], arguments[1]), Position(arguments[2], arguments[3]), Number(arguments[4]));
}

void Slide(ScriptedPlayer& player, Arguments arguments) {
  auto* const slider = dynamic_cast<ui::Slider*>(&Touchable(player, arguments[0]));
  if (!slider) Fail("it is no slider");
  // Scripts give a percentage: 75 becomes 0.75.
  SlideTo(player, *slider, Number(arguments[1]) / 100);
}

void Press(ScriptedPlayer& player, Arguments arguments) {
  const Hand::Finger finger = TakeFinger(arguments);
  // `SpotNamed` counts what is left, so "press second" without a target fails there, and so do
  // three words that don't begin with "second".
  player.hand.Press(finger, SpotNamed(player, arguments));
}

void Move(ScriptedPlayer& player, Arguments arguments) {
  const Hand::Finger finger = TakeFinger(arguments);
  // The table lets three or four words through, as "second" may lead them. Only here is it known
  // whether three remain: "move second 10 20" passes the table and fails at this line.
  if (arguments.size() != 3) Fail("a position and seconds are wanted");
  player.hand.Move(finger, Position(arguments[0], arguments[1]), Number(arguments[2]));
}

void Release(ScriptedPlayer& player, Arguments arguments) {
  const Hand::Finger finger = TakeFinger(arguments);
  // Whatever is left after "second" was taken names no finger that a script can hold, so even
  // "release first" fails.
  if (!arguments.empty()) Fail("there is no such finger");
  player.hand.Release(finger);
}

void PressKey(ScriptedPlayer& player, Arguments arguments) {
  const std::vector<Key> keys = EnumValues<Key>();
  const std::string wanted = ToLower(arguments[0]);
  const auto key = std::ranges::find_if(keys, [&](Key one) {
    const std::string name = ToLower(NameOf(one));
    // Case doesn't matter, and a bare "1" finds a key that is named Digit1.
    return name == wanted || name == "digit" + wanted;
  });
  if (key == keys.end()) Fail("there is no such key");
  Input().KeyDown(*key);
  player.Frames(1);
}

void TypeText(ScriptedPlayer& player, Arguments arguments) {
  Input().TypeText(TextOf(arguments));
  player.Frames(1);
}

void TurnWheel(ScriptedPlayer& player, Arguments arguments) {
  Input().MouseWheel(Number(arguments[0]));
  player.Frames(1);
}

}  // namespace

// These limits count the word "second" too, which is why "press" takes up to three words though a
// position has two. Commands that accept it check again once it is gone.
std::span<const Command> InputCommands() {
  static constexpr Command kCommands[] = {
      {"tap", 1, 2, Tap},         {"doubletap", 1, 2, DoubleTap}, {"drag", 5, 5, Drag},
      {"slide", 2, 2, Slide},     {"press", 1, 3, Press},         {"move", 3, 4, Move},
      {"release", 0, 1, Release}, {"key", 1, 1, PressKey},        {"type", 1, Command::kAny, TypeText},
      {"wheel", 1, 1, TurnWheel},
  };
  return kCommands;
}
