/*
 * Keeps one node of the window tree: its place, its visibility, its events and its touches.
 * Setters that change only the look just ask for a repaint, while those that affect the layout
 * mark the node and everything above it as stale. Reading a position or size then lays out the
 * tree from its top. `shown` is kept on each node and spread downwards when a switch or the parent
 * changes, so painting and hit tests need not look upwards. Both go down the tree through
 * `ToParent`, which uses the frame of the last layout.
 */
#include "engine/ui/objects/Object.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/objects/Panel.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/stage/Stage.h"

namespace ui {
namespace {

// The far edges are outside, so neighbours that share an edge don't both match. With width 100 and
// slop 10, x may run from -10 to just under 110.
bool Within(Vec2 point, const Rect& box, float slop) {
  return point.x >= -slop && point.y >= -slop && point.x < box.width + slop && point.y < box.height + slop;
}

}  // namespace

Object::Object() = default;
Object::~Object() = default;

void Object::Dispose() {
  if (disposed) return;
  // Must come before `shown` is cleared, as `Repaint` does nothing for a hidden object.
  Repaint();
  // Set early, so that a second `Dispose` from anything called below returns at once.
  disposed = true;
  shown = false;
  EndLife();
  // A parent that is being disposed itself is not asked to unlink, so its children don't change
  // under it.
  if (parent && !parent->disposed) parent->Unlink(*this);
  if (host) Objects().Destroy(*host);
  OnDispose();
  Ui().NoteDisposal();
}

std::string Object::Path() const {
  // A path starts at an object right below the root, or at one with a host. Unnamed objects are
  // left out: "buy" in an unnamed panel of "Shop" gives "Shop/buy".
  const bool isWindow = !parent || !parent->parent || host;
  const std::string above = isWindow ? std::string() : parent->Path();
  return above.empty() || name.empty() ? above + name : above + "/" + name;
}

void Object::RemoveFromParent() {
  if (!parent || disposed) return;
  parent->Unlink(*this);
  UpdateShown();
}

void Object::SetOrder(int newOrder) {
  if (order == newOrder) return;
  order = newOrder;
  if (parent) parent->AddChild(*this);
}

SceneObject& Object::Host() {
  if (!host.Reach()) {
    host = &Objects().Create(name);
    // `UpdateShown` switches hosts only when `shown` changes, so a new one needs the present
    // state.
    host->SetActive(shown);
    Objects().MakePersistent(*host);
  }
  return *host;
}

// Pins hold the pivot if that is the anchor, so its distance from the corner is taken off. With
// width 100, pivot 0.5 and x pinned at 200, the left edge is at 150, and `Position` adds the 50
// again.
Vec2 Object::Corner() const {
  const Vec2 anchor = pivotIsAnchor ? PivotPoint() : Vec2{0, 0};
  return {pinned.x ? *pinned.x - anchor.x : frame.x, pinned.y ? *pinned.y - anchor.y : frame.y};
}

Vec2 Object::Position() {
  UpdateLayout();
  return pivotIsAnchor ? Corner() + PivotPoint() : Corner();
}

// Pins overrule the frame only in `Corner`, so they need a repaint but no new layout.
void Object::SetPosition(Vec2 position) { Restyle(pinned, {position.x, position.y}); }
void Object::SetX(float x) { Restyle(pinned, {x, pinned.y}); }
void Object::SetY(float y) { Restyle(pinned, {pinned.x, y}); }

void Object::Center() {
  Restyle(pinned, {});
  Placement centered = placement;
  for (const Axis axis : {Axis::X, Axis::Y}) {
    Span& span = centered.spans[axis];
    // An axis held at both ends is stretched between them and stays so.
    if (span.start.IsSet() && span.end.IsSet()) continue;
    span.start = span.end = {};
    span.center = Dimension::Units(0);
  }
  SetPlacement(centered);
}

void Object::SetOffset(Vec2 newOffset) { Restyle(offset, newOffset); }

Vec2 Object::Size() {
  UpdateLayout();
  return {frame.width, frame.height};
}

Vec2 Object::ScaledSize() {
  const Vec2 size = Size();
  return {size.x * scale.x, size.y * scale.y};
}

void Object::SetSize(Vec2 size) {
  SetWidth(size.x);
  SetHeight(size.y);
}

void Object::SetWidth(float width) { SetLength(Axis::X, Dimension::Units(width)); }
void Object::SetHeight(float height) { SetLength(Axis::Y, Dimension::Units(height)); }

void Object::FillParent() {
  SetLength(Axis::X, Dimension::Fill());
  SetLength(Axis::Y, Dimension::Fill());
}

void Object::SetLength(Axis axis, Dimension length) {
  Placement sized = placement;
  sized.spans[axis].size = length;
  SetPlacement(sized);
}

void Object::SetPlacement(const Placement& newPlacement) {
  if (placement == newPlacement) return;
  placement = newPlacement;
  InvalidateLayout();
}

void Object::SetScale(Vec2 newScale) { Restyle(scale, newScale); }
void Object::SetRotation(float degrees) { Restyle(rotation, degrees); }
void Object::SetRotationY(float degrees) { Restyle(rotationY, degrees); }
void Object::SetPivot(Vec2 share) { Restyle(pivot, share); }
void Object::SetPivotIsAnchor(bool isAnchor) { Restyle(pivotIsAnchor, isAnchor); }
void Object::SetAlpha(float newAlpha) { Restyle(alpha, newAlpha); }

Transform Object::ToParent() const {
  const Vec2 scrolled = parent ? parent->ScrollOffset() : Vec2{0, 0};
  // `rotationY` is not part of this; `Paint` applies it separately, so hit tests work with the
  // flat frame.
  return Transform::Placed(Corner() + offset - scrolled, PivotPoint(), scale, rotation);
}

Transform Object::TransformToRoot() {
  UpdateLayout();
  Transform transform;
  for (const Object* object = this; object && object != &Ui().Root(); object = object->parent) {
    // Each parent's transform goes in front, so a point passes through the innermost first.
    transform = object->ToParent() * transform;
  }
  return transform;
}

Vec2 Object::ToRoot(Vec2 point) { return TransformToRoot().Apply(point); }
Vec2 Object::FromRoot(Vec2 point) { return TransformToRoot().Inverse().Apply(point); }

void Object::SetSwitch(Switch which, bool on) {
  if (IsOn(which) == on) return;
  // The bit is known to differ, so flipping it sets it. Each switch has its own: with Visible and
  // OnPage both off, turning Visible on still leaves the object hidden.
  switchedOff ^= 1u << static_cast<unsigned>(which);
  if (parent && !placement.keepRoom) parent->InvalidateLayout();
  UpdateShown();
}

// Hosts run the game's hooks, which may change the tree: they are switched when the walk is over.
void Object::UpdateShown() {
  std::vector<Ref<Object>> hosts;
  SpreadShown(hosts);
  // They are held as `Ref`s and read afresh, since the hooks of one host may dispose or hide the
  // next object.
  for (const Ref<Object>& object : hosts) {
    if (object && object->host) object->host->SetActive(object->shown);
  }
}

void Object::SpreadShown(std::vector<Ref<Object>>& hosts) {
  const bool showing = !disposed && switchedOff == 0 && (parent ? parent->shown : this == &Ui().Root());
  // Those below depend on this object only through `shown`, so if it stays the same the walk can
  // end here.
  if (shown == showing) return;
  shown = showing;
  // Asks the stage directly, because the object's own `Repaint` would skip one that has just been
  // hidden.
  Ui().Repaint();
  if (host) hosts.emplace_back(this);
  OnShownChanged(hosts);
}

void Object::SetGreyed(bool newGreyed) {
  if (greyed == newGreyed) return;
  Restyle(greyed, newGreyed);
  OnGreyedChanged();
}

void Object::SetEnabled(bool enabled) {
  SetTouchable(enabled);
  SetGreyed(!enabled);
}

bool Object::IsReachable() const {
  for (const Object* object = this; object; object = object->parent) {
    if (!object->touchable || object->IsClosing()) return false;
  }
  return shown;
}

Signal& Object::On(Trigger trigger) {
  for (auto& [kind, signal] : signals) {
    if (kind == trigger) return *signal;
  }
  // Signals are held by pointer, so references given out stay valid when the vector grows.
  return *signals.emplace_back(trigger, std::make_unique<Signal>(*this)).second;
}

bool Object::Listens(Trigger trigger) const {
  return std::ranges::any_of(signals,
                             [&](const auto& entry) { return entry.first == trigger && entry.second->HasHandlers(); });
}

void Object::Raise(Trigger trigger, EventContext context) {
  // Testing `Listens` first also keeps `On` from creating a signal that nobody handles.
  if (disposed || !Listens(trigger)) return;
  context.sender = this;
  // A target that is already set stays, so a list can raise an event as the sender and name the
  // row as the target.
  if (!context.target) context.target = this;
  On(trigger).RaiseGuarded("a handler of a window", context);
}

void Object::Click(const EventContext& context) {
  Raise(Trigger::Click, context);
  // The handlers have run by now and may have disposed or removed this object, so both are checked
  // again.
  if (parent && !disposed) parent->OnChildClicked(*this, context);
}

bool Object::WantsClick() const { return Listens(Trigger::Click) || (parent && parent->WantsClicksOfChildren()); }

bool Object::CatchesTouches() const {
  // An explicit choice overrules all else. Otherwise the parent's interest counts too, so a row
  // without handlers catches touches for its list.
  if (opaque) return *opaque;
  const auto isHandled = [](const auto& entry) { return entry.second->HasHandlers(); };
  return IsOpaqueByNature() || WantsClick() || std::ranges::any_of(signals, isHandled);
}

Object* Object::HitTest(Vec2 point, float slop) {
  if (!shown || !touchable) return nullptr;
  const Vec2 own = ToParent().Inverse().Apply(point);
  // Children are asked first, as they lie on top of their parent.
  if (Object* child = HitChildren(own, slop)) return child;
  return Within(own, frame, IsControl() ? slop : 0) && CatchesTouches() ? this : nullptr;
}

bool Object::Covers(Vec2 rootPoint, float slop) {
  const Vec2 own = FromRoot(rootPoint);
  return Within(own, frame, slop);
}

bool Object::TakesRoom() const {
  // An optional object without content takes no room, even if it is set to keep it.
  return (switchedOff == 0 || placement.keepRoom) && !(placement.optional && IsEmpty());
}

Vec2 Object::Measure(float width) {
  for (const Measurement& known : measurements) {
    if (known.width == width) return known.size;
  }
  const Vec2 size = MeasureContent(width);
  // Makes room at the front and drops the oldest of the three sizes.
  std::shift_right(measurements.begin(), measurements.end(), 1);
  measurements.front() = {width, size};
  return size;
}

void Object::Place(const Rect& newFrame) {
  // Compared before `Restyle` overwrites the frame. A mere move needs no `Arrange`, as children
  // are placed relative to this object.
  const bool resized = newFrame.width != frame.width || newFrame.height != frame.height;
  Restyle(frame, newFrame);
  if (!resized && !layoutStale) return;
  // Cleared before `Arrange`, so that an invalidation during it isn't lost.
  layoutStale = false;
  Arrange();
}

void Object::InvalidateLayout() {
  Repaint();
  // Goes all the way up because a parent's size may depend on this one, and because `UpdateLayout`
  // looks only at the topmost flag. Siblings keep their measurements.
  for (Object* object = this; object; object = object->parent) {
    object->layoutStale = true;
    object->measurements = {};
  }
}

void Object::UpdateLayout() {
  Object* top = this;
  while (top->parent) top = top->parent;
  if (top->layoutStale) top->Place(AnchoredFrame(*top, Ui().Size()));
}

void Object::Repaint() const {
  if (shown) Ui().Repaint();
}

void Object::KeepAdvancing() {
  // The flag keeps an object from being registered twice.
  if (animated || disposed) return;
  animated = true;
  Ui().KeepAdvancing(*this);
}

void Object::Paint(Painter& painter, Color ink) const {
  if (!shown || alpha <= 0) return;
  const Painter::Scope scope(painter);
  // Comes before the turn and the content, which both use the object's own space.
  painter.Apply(ToParent());
  if (rotationY != 0) painter.Turn(rotationY, PivotPoint());
  painter.Fade(alpha);
  PaintContent(painter, ink);
}

Object& Adopt(std::unique_ptr<Object> object) { return Ui().Adopt(std::move(object)); }

Object& StandIn(const Object& owner, std::string_view name, const std::type_info& type,
                std::unique_ptr<Object> (*make)()) {
  return Ui().StandIn(owner, name, type, make);
}

}  // namespace ui
