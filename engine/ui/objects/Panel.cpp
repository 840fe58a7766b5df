/*
 * Keeps a panel's ordered list of children, its controllers, its transitions and an optional
 * scroller, and carries layout, painting, touches and frame steps from the panel to them. List
 * order matters throughout: painting runs from first to last and hit testing from last to first.
 * Layout measures and arranges the children, then tells the scroller how far they reach, which
 * sets how far it may move. The children are held by bare pointer, while controllers, transitions
 * and the scroller are owned and end with the panel.
 */
#include "engine/ui/objects/Panel.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/objects/Scroller.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/stage/Stage.h"
#include "engine/ui/style/Style.h"

namespace ui {
namespace {

// Shadows and badges stick out of a row by no more than this.
constexpr float kOverhang = 48;

template <class T>
T* Named(const std::vector<std::unique_ptr<T>>& all, std::string_view name) {
  const auto found = std::ranges::find_if(all, [&](const auto& one) { return one->Name() == name; });
  return found == all.end() ? nullptr : found->get();
}

// Gradient and stops come from the decor in every case; the other values replace the look's only
// where they are set. A fill without an end colour is used for both ends, so that the look's own
// end colour does not show through.
BoxLook Overlaid(BoxLook box, const Decor& decor) {
  if (decor.fill) {
    box.fill = *decor.fill;
    box.fillEnd = decor.fillEnd.value_or(*decor.fill);
  }
  box.gradient = decor.gradient;
  box.stops = decor.stops;
  box.radius = decor.radius.value_or(box.radius);
  box.border = decor.border.value_or(box.border);
  box.borderColor = decor.borderColor.value_or(box.borderColor);
  box.shadow = decor.shadow.value_or(box.shadow);
  return box;
}

}  // namespace

Panel::Panel() = default;
Panel::~Panel() = default;

// Depth first: `own` is asked about this panel before any inner one, so a direct match wins over a
// deeper one. Null from `own` means "go on".
template <class T, class Own>
T* Panel::Search(Own own) const {
  if (T* found = own(*this)) return found;
  for (const Object* child : children) {
    const auto* inner = dynamic_cast<const Panel*>(child);
    // A named panel closes its contents to look-ups from outside, unless it only arranges; a path
    // has to name it.
    if (!inner || !(inner->arrangesOnly || inner->name.empty())) continue;
    if (T* found = inner->Search<T>(own)) return found;
  }
  return nullptr;
}

// Resolves one step of the path and leaves the rest to the panel found: "btn_gps/text_count" looks
// up "btn_gps" here and "text_count" in it. Only the first match is followed; another child of the
// same name is not tried if the rest is missing there.
Object* Panel::FindObject(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  // An empty step, as in "a//b", would otherwise match the first unnamed child.
  if (first.empty()) return nullptr;
  Object* found = Search<Object>([first](const Panel& panel) -> Object* {
    const auto child = std::ranges::find(panel.children, first, &Object::name);
    return child == panel.children.end() ? nullptr : *child;
  });
  if (slash == std::string_view::npos) return found;
  const auto* inner = dynamic_cast<const Panel*>(found);
  return inner ? inner->FindObject(path.substr(slash + 1)) : nullptr;
}

Controller* Panel::FindController(std::string_view controllerName) const {
  return Search<Controller>([&](const Panel& panel) { return Named(panel.controllers, controllerName); });
}

Transition* Panel::FindTransition(std::string_view transitionName) const {
  return Search<Transition>([&](const Panel& panel) { return panel.OwnTransition(transitionName); });
}

Controller& Panel::GetController(std::string_view controllerName) const {
  Controller* controller = FindController(controllerName);
  return controller ? *controller : Ui().MissingController(*this, controllerName);
}

Transition& Panel::GetTransition(std::string_view transitionName) const {
  Transition* transition = FindTransition(transitionName);
  return transition ? *transition : Ui().MissingTransition(*this, transitionName);
}

// FindController reads the lists directly, so an override of this changes nothing for look-ups by
// name.
Controller* Panel::OwnController(std::string_view controllerName) { return Named(controllers, controllerName); }

Transition* Panel::OwnTransition(std::string_view transitionName) const { return Named(transitions, transitionName); }

// Each controller has its own allocation, so references handed out stay valid when the list grows.
// Names are not checked for duplicates: look-ups find the one added first.
Controller& Panel::AddController(std::string controllerName, std::vector<std::string> pages) {
  return *controllers.emplace_back(std::make_unique<Controller>(*this, std::move(controllerName), std::move(pages)));
}

Transition& Panel::AddTransition(std::string transitionName) {
  return *transitions.emplace_back(std::make_unique<Transition>(*this, std::move(transitionName)));
}

int Panel::IndexOfChild(const Object& child) const {
  const auto found = std::ranges::find(children, &child);
  return found == children.end() ? -1 : static_cast<int>(found - children.begin());
}

void Panel::AddChildAt(Object& child, int index) {
  if (disposed || child.disposed) return;
  // Starts at this panel itself, so it refuses both a panel put into itself and one put into its
  // own descendant; either would close a loop of parents.
  for (const Object* around = this; around; around = around->parent) {
    if (around == &child) return Log::Error("{0} can't be put inside itself", child.Path());
  }
  // Comes before the index is used, so the index counts without the child. With A, B, C, moving A
  // to 2 gives B, C, A.
  if (child.parent) child.parent->Unlink(child);
  // The list stays sorted by `order`, which equal_range relies on, and the index only chooses a
  // place among equals. With orders 0, 0, 5, a child of order 0 asked for at 3 lands at 2.
  const auto [first, last] = std::ranges::equal_range(children, child.order, {}, &Object::order);
  children.insert(std::clamp(children.begin() + std::clamp(index, 0, ChildCount()), first, last), &child);
  child.parent = this;
  InvalidateLayout();
  child.UpdateShown();
}

// Only takes the child out of the list; it is not disposed and can be added elsewhere.
void Panel::Unlink(Object& child) {
  std::erase(children, &child);
  child.parent = nullptr;
  InvalidateLayout();
}

void Panel::DisposeChildren() {
  // Walks a copy, so that changes to the list during a Dispose can't upset the loop.
  for (Object* child : std::vector(children)) child->Dispose();
}

// The children stay in its list, so that a window which has destroyed itself may still look them up.
void Panel::OnDispose() {
  for (const auto& controller : controllers) controller->EndWithOwner();
  for (const auto& transition : transitions) transition->EndWithOwner();
  DisposeChildren();
}

void Panel::OnShownChanged(std::vector<Ref<Object>>& hosts) {
  for (Object* child : children) child->SpreadShown(hosts);
  for (const auto& transition : transitions) transition->OnOwnerShown(shown);
}

void Panel::SetArrangement(const Arrangement& newArrangement) {
  if (arrangement == newArrangement) return;
  arrangement = newArrangement;
  InvalidateLayout();
}

void Panel::SetDecor(const Decor& newDecor) {
  // MeasureContent takes a least size from the control alone, so other changes of decor need no
  // new layout.
  if (decor.control != newDecor.control) InvalidateLayout();
  Restyle(decor, newDecor);
}

void Panel::SetFill(Color color) {
  Decor filled = decor;
  filled.fill = color;
  // An end colour left from before would turn the plain fill into a gradient.
  filled.fillEnd.reset();
  SetDecor(filled);
}

void Panel::SetScrollAxis(std::optional<Axis> axis) {
  // Setting the same axis again keeps the scroller and its position. Any other change destroys it,
  // along with what GetScroller returned, and a new one starts at 0.
  if (ScrollAxis() == axis) return;
  scroller = axis ? std::make_unique<Scroller>(*this, *axis) : nullptr;
  InvalidateLayout();
}

std::optional<Axis> Panel::ScrollAxis() const { return scroller ? std::optional(scroller->axis) : std::nullopt; }

Vec2 Panel::ScrollOffset() const { return scroller ? OnAxis(scroller->axis, scroller->Position(), 0) : Vec2{0, 0}; }

// Needs a scroller. A stop is where a child's start meets the inner edge of the padding: with
// padding 10 and children at 10, 110 and 210 the stops are 0, 100 and 200, so 130 gives 100. The
// start of the content always counts as a stop, and the result may exceed the range, since the
// scroller limits it afterwards.
float Panel::NearestStop(float position) const {
  const Axis axis = scroller->axis;
  float nearest = 0;
  for (const Object* child : children) {
    const float stop = Along({child->frame.x, child->frame.y}, axis) - arrangement.padding[axis].start;
    if (child->TakesRoom() && std::abs(stop - position) < std::abs(nearest - position)) nearest = stop;
  }
  return nearest;
}

bool Panel::Yields(Axis axis) const { return axis == Axis::X || ScrollAxis() == axis; }

Vec2 Panel::MeasureContent(float width) {
  const Vec2 wish = MeasureChildren(*this, width);
  if (!decor.control) return wish;
  // The control's size is a minimum on each axis: a wish of 80 by 30 with a control of 120 by 24
  // gives 120 by 30.
  return {std::max(wish.x, decor.control->size.x), std::max(wish.y, decor.control->size.y)};
}

void Panel::Arrange() {
  const Vec2 size{frame.width, frame.height};
  const Vec2 reach = ArrangeChildren(*this, size);
  if (scroller) scroller->SetExtent(Along(size, scroller->axis), Along(reach, scroller->axis));
}

// Only what can be pressed is thick.
StateLook Panel::CurrentLook() const {
  if (!decor.control) return {};
  StateLook look = decor.control->In(greyed ? ControlState::Disabled : ControlState::Normal);
  look.box.rim = {};
  look.drop = 0;
  return look;
}

void Panel::PaintContent(Painter& painter, Color ink) const {
  const StateLook look = CurrentLook();
  if (look.scale != 1 || look.drop != 0) {
    painter.Apply(Transform::Placed({0, look.drop}, {frame.width / 2, frame.height / 2}, {look.scale, look.scale}, 0));
  }
  // A control's disabled look already covers its box, but a fill of the decor's own hides that
  // look. So with such a fill, or without a control, greying starts before the box; otherwise it
  // starts after it, for the children only.
  const bool styleGreysIt = decor.control && !decor.fill;
  if (greyed && !styleGreysIt) painter.Grey();
  // The decor's ink comes first, then the control's, then the one inherited from outside.
  const Color innerInk = decor.ink.value_or(decor.control ? look.ink : ink);
  PaintFace(painter, Overlaid(look.box, decor), innerInk);
  if (greyed && styleGreysIt) painter.Grey();
  PaintChildren(painter, innerInk);
}

void Panel::PaintFace(Painter& painter, const BoxLook& box, Color) const {
  // A radius, border colour or end colour alone draws nothing.
  if (decor.control || decor.fill || decor.border || decor.shadow) painter.DrawBox(Box(), box);
}

void Panel::PaintChildren(Painter& painter, Color ink) const {
  if (clipped || scroller) painter.Clip(Box());
  for (const Object* child : children) {
    if (scroller) {
      const Rect& row = child->frame;
      // In the child's own units, widened on every side: a row of 200 by 50 is tested as 296 by
      // 146, so a badge still in view does not vanish with its row.
      const Rect reach{-kOverhang, -kOverhang, row.width + 2 * kOverhang, row.height + 2 * kOverhang};
      if (!painter.Shows(child->ToParent().Apply(reach))) continue;
    }
    child->Paint(painter, ink);
  }
  // After the children, so that it lies on top of them.
  if (scroller) scroller->PaintThumb(painter, Box(), ink);
}

Object* Panel::HitChildren(Vec2 point, float slop) {
  // The slop does not reach past a clipped edge: children scrolled out of view can't be hit from
  // outside the box.
  if ((clipped || scroller) && !Box().Contains(point)) return nullptr;
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (Object* hit = (*child)->HitTest(point, slop)) return hit;
  }
  return nullptr;
}

bool Panel::IsOpaqueByNature() const { return decor.control || decor.fill || scroller; }

bool Panel::IsClosing() const {
  return std::ranges::any_of(transitions, [](const auto& transition) { return transition->IsClosing(); });
}

void Panel::OnFingerDown(Finger& finger) {
  if (scroller) scroller->OnFingerDown(finger);
}

void Panel::OnFingerMoved(Finger& finger) {
  if (scroller) scroller->OnFingerMoved(finger);
}

void Panel::OnFingerUp(Finger& finger) {
  if (scroller) scroller->OnFingerUp(finger);
}

bool Panel::OnWheel(float notches) { return scroller && scroller->OnWheel(notches); }

bool Panel::Advance() {
  for (const auto& transition : transitions) transition->Advance();
  // Worked out before the return, so that a playing transition can't keep the scroller from
  // advancing. The transitions go first and may leave the panel disposed, in which case the
  // scroller is left alone.
  const bool scrolling = scroller && !disposed && scroller->Advance();
  return scrolling || std::ranges::any_of(transitions, [](const auto& transition) { return transition->IsPlaying(); });
}

}  // namespace ui
