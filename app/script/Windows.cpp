/*
 * Finds window objects by name and works them as a finger would. What decides is whether
 * ui::TouchPointOf gives a point, which IsReady and TouchSpotOf ask at this moment and Touchable
 * asks until its time is up. Points are found in the root's space and must pass through
 * RootToTouch before the hand can use them.
 */
#include "app/script/Windows.h"

#include "app/script/ScriptedPlayer.h"
#include "app/script/Words.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/stage/Probe.h"
#include "engine/ui/stage/Stage.h"
#include "game/ui/PanelTable.h"

// Texts and whole windows have nothing to touch: they need only be on show.
bool IsReady(std::string_view name) {
  ui::Object* const object = ui::FindShown(name);
  if (!object) return false;
  return !(object->IsControl() || object->WantsClick()) || ui::TouchPointOf(*object);
}

std::string WhyNotReady(std::string_view name) {
  ui::Object* const object = ui::FindShown(name);
  if (!object) return "it is not on show";
  if (!object->IsReachable()) return "it takes no touches";
  // Asks what lies at the object's centre, so the path in the message names whatever takes the
  // touch there.
  const ui::Object* const cover = Ui().ObjectAt(object->CenterIn(Ui().Root()));
  return cover ? Format("a finger on it touches \"{0}\"", cover->Path()) : "a finger on it touches nothing";
}

ui::Object& Touchable(ScriptedPlayer& player, std::string_view name) {
  // The name is looked up anew at each try, since the window may come or go between frames; no
  // pointer is kept across them.
  const auto isTouchable = [name] { return ui::FindShown(name) && ui::TouchPointOf(*ui::FindShown(name)); };
  if (!player.AdvanceUntil(isTouchable, kMoment)) Fail(WhyNotReady(name));
  return *ui::FindShown(name);
}

std::optional<Vec2> TouchSpotOf(std::string_view name) {
  ui::Object* const object = ui::FindShown(name);
  const std::optional<Vec2> point = object ? ui::TouchPointOf(*object) : std::nullopt;
  return point ? std::optional(Ui().RootToTouch(*point)) : std::nullopt;
}

bool TapIfReady(ScriptedPlayer& player, std::string_view name) {
  const std::optional<Vec2> spot = TouchSpotOf(name);
  if (spot) player.hand.Tap(*spot);
  return spot.has_value();
}

ui::Slider* SliderNamed(std::string_view name) {
  // Also null when the object can be touched but is no slider.
  return TouchSpotOf(name) ? dynamic_cast<ui::Slider*>(ui::FindShown(name)) : nullptr;
}

void SlideTo(ScriptedPlayer& player, ui::Slider& slider, float share) {
  constexpr float kSlideSeconds = 0.3f;
  const Vec2 from = slider.GripPoint(slider.Value());
  // A share of 0.25 on a slider from 0 to 8 leads to the grip's place at 2. The drag starts where
  // the grip is now.
  const Vec2 to = slider.GripPoint(Lerp(slider.Min(), slider.Max(), share));
  player.hand.Drag(Ui().RootToTouch(from), Ui().RootToTouch(to), kSlideSeconds);
}

std::string ShownWindows() {
  std::string names;
  for (const PanelRow& row : PanelTable()) {
    if (ui::FindShown(NameOf(row.panel))) names += Format(" {0}", row.panel);
  }
  return names;
}
