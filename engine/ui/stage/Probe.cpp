/*
 * Finds shown objects by path and works out where a finger could really touch them. FindShown
 * searches the tree level by level, while TouchPointOf tries sample points and keeps one only if
 * Stage::ObjectAt leads back to the object. TouchSpots walks the whole shown tree and gathers such
 * points for what takes clicks.
 */
#include "engine/ui/stage/Probe.h"

#include "engine/base/Text.h"
#include "engine/ui/objects/Label.h"
#include "engine/ui/objects/List.h"
#include "engine/ui/objects/Text.h"
#include "engine/ui/stage/DoubleTap.h"
#include "engine/ui/stage/Stage.h"

namespace ui {
namespace {

bool IsCalled(const Object& object, std::string_view name) {
  const auto* list = dynamic_cast<const List*>(object.Parent());
  return object.name == name || (list && TryParse<int>(name) == list->IndexOf(object));
}

// Nearer ones first, so that a window's "title" is not that of one of its buttons.
Object* FindBelow(const Object& top, std::span<const std::string_view> names) {
  std::vector<const Object*> queue{&top};
  for (size_t next = 0; next < queue.size(); ++next) {
    const auto* panel = dynamic_cast<const Panel*>(queue[next]);
    if (!panel) continue;
    // Backwards, so that of several matches side by side the last child, the topmost, wins.
    for (auto child = panel->Children().rbegin(); child != panel->Children().rend(); ++child) {
      if (!(*child)->IsShown()) continue;
      queue.push_back(*child);
      if (!IsCalled(**child, names.front())) continue;
      // A match whose remaining names lead nowhere doesn't end the search: the loop goes on to
      // other objects of the same name.
      if (Object* found = names.size() == 1 ? *child : FindBelow(**child, names.subspan(1))) return found;
    }
  }
  return nullptr;
}

// A control or handler inside the object would take the click for itself.
bool Reaches(const Object* touched, const Object& object) {
  if (touched && !touched->IsReachable()) return false;
  while (touched && touched != &object && !touched->WantsClick()) touched = touched->Parent();
  return touched == &object;
}

void GatherSpots(Object& object, std::vector<TouchSpot>& spots) {
  if (!object.IsShown()) return;
  const std::optional<Vec2> point = object.IsControl() || object.WantsClick() ? TouchPointOf(object) : std::nullopt;
  if (point) spots.push_back({object.Path(), Ui().RootToTouch(*point)});
  if (const auto* const panel = dynamic_cast<Panel*>(&object)) {
    for (Object* const child : panel->Children()) GatherSpots(*child, spots);
  }
}

}  // namespace

Object* FindShown(std::string_view path) { return FindBelow(Ui().Root(), SplitViews(path, '/')); }

std::optional<Vec2> TouchPointOf(Object& object) {
  if (!object.IsReachable()) return std::nullopt;
  // The middle comes first, then points towards the edges, 25 in all, so that a partly covered
  // object can still yield a spot. For an object of 200 x 100 the first try is (100, 50), the
  // second (50, 50).
  constexpr float kShares[] = {0.5f, 0.25f, 0.75f, 0.05f, 0.95f};
  const Rect screen = Rect::Between({0, 0}, Ui().ScreenPixels());
  for (const float down : kShares) {
    for (const float across : kShares) {
      const Vec2 point = object.ToRoot(object.Size() * Vec2{across, down});
      const bool isReached = screen.Contains(Ui().RootToScreen(point)) && Reaches(Ui().ObjectAt(point), object);
      // A tap on a guarded point would not click, so such a point doesn't count.
      if (isReached && !DoubleTap::IsGuarded(point)) return point;
    }
  }
  return std::nullopt;
}

std::vector<TouchSpot> TouchSpots() {
  std::vector<TouchSpot> spots;
  GatherSpots(Ui().Root(), spots);
  return spots;
}

std::optional<std::string> TextOf(const Object& object) {
  if (const auto* text = dynamic_cast<const Text*>(&object)) {
    return text->Look().markup ? StripMarkup(text->GetText()) : text->GetText();
  }
  const auto* label = dynamic_cast<const Label*>(&object);
  const Object* title = label ? label->Find("title") : nullptr;
  return title ? TextOf(*title) : std::nullopt;
}

}  // namespace ui
