#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/ui/layout/Placement.h"
#include "engine/ui/objects/Signal.h"
#include "engine/ui/paint/Transform.h"

class SceneObject;

namespace ui {

class Painter;
class Panel;
struct Finger;

// The switches that each hide an object: that of code, of its controllers' pages, of a marker out of view.
enum class Switch { Visible, OnPage, InView };

// Anything in a window. The stage owns all objects: make one with `Make<T>()` or from a package, keep it as a `Ref`,
// end it with `Dispose`. Positions and sizes are canvas units in the parent, y down; reading one lays out what has
// changed, so they are always up to date.
class Object : public Tracked {
 public:
  Object();
  ~Object() override;

  std::string name;

  // False once disposed, and for what a look-up gives when it finds nothing.
  explicit operator bool() const { return !disposed; }
  // Ends it at once, with its children and its host. Its memory stays until the frame ends.
  void Dispose();
  // Itself, or an absent object (logged once) if it is of another class.
  template <class T>
  T& As();
  // The names from its window down to it, for logs.
  std::string Path() const;

  Panel* Parent() const { return parent; }
  void RemoveFromParent();  // it lives on, to be added again
  int Order() const { return order; }
  void SetOrder(int newOrder);  // children of a higher order stay on top of those added later

  // A persistent scene object of its name for the components that drive it. It is made at the first call, is active
  // while this object is shown, and is destroyed with it.
  SceneObject& Host();

  // The top left corner; the pivot, if that is the anchor. Setting it overrules the layout on that axis.
  Vec2 Position();
  void SetPosition(Vec2 position);
  void SetX(float x);
  void SetY(float y);
  const PerAxis<std::optional<float>>& Pinned() const { return pinned; }
  void SetPinned(const PerAxis<std::optional<float>>& position) { Restyle(pinned, position); }  // none: by the layout
  void Center();  // in its parent, from now on
  // Added to the position: where transitions move it.
  Vec2 Offset() const { return offset; }
  void SetOffset(Vec2 newOffset);

  Vec2 Size();
  Vec2 ScaledSize();
  void SetSize(Vec2 size);
  void SetWidth(float width);
  void SetHeight(float height);
  void FillParent();  // from now on; without a parent, the screen
  const Placement& GetPlacement() const { return placement; }
  void SetPlacement(const Placement& newPlacement);

  Vec2 Scale() const { return scale; }
  void SetScale(Vec2 newScale);
  void SetScale(float both) { SetScale({both, both}); }
  float Rotation() const { return rotation; }
  void SetRotation(float degrees);  // clockwise
  float RotationY() const { return rotationY; }
  void SetRotationY(float degrees);  // about the vertical axis, in perspective
  Vec2 Pivot() const { return pivot; }
  void SetPivot(Vec2 share);  // of its size; the middle at first
  void SetPivotIsAnchor(bool isAnchor);
  float Alpha() const { return alpha; }
  void SetAlpha(float newAlpha);  // at 0 it still catches touches

  // Points of its own space, whose origin is its top left corner.
  Vec2 ToRoot(Vec2 point);
  Vec2 FromRoot(Vec2 point);
  Vec2 PointIn(Object& other, Vec2 point) { return other.FromRoot(ToRoot(point)); }
  Vec2 CenterIn(Object& other) { return PointIn(other, Size() * 0.5f); }

  bool Visible() const { return IsOn(Switch::Visible); }
  void SetVisible(bool visible) { SetSwitch(Switch::Visible, visible); }
  void SetSwitch(Switch which, bool on);
  bool IsShown() const { return shown; }  // on the stage, and neither it nor anything around it is hidden

  bool Touchable() const { return touchable; }
  void SetTouchable(bool newTouchable) { touchable = newTouchable; }  // false lets touches through, children included
  // Whether it catches touches itself. None: if it is solid by nature, or has a handler.
  void SetOpaque(std::optional<bool> catchesTouches) { opaque = catchesTouches; }
  bool Greyed() const { return greyed; }
  void SetGreyed(bool newGreyed);
  void SetEnabled(bool enabled);
  bool IsReachable() const;  // shown, and neither it nor anything around it is untouchable or closing

  // `SetClick(this, &Shop::Buy)` or `SetClick([this] { Buy(); })` replaces all click handlers.
  template <class... Handler>
  void SetClick(Handler&&... handler) {
    On(Trigger::Click).Set(std::forward<Handler>(handler)...);
  }
  template <class... Handler>
  void AddClick(Handler&&... handler) {
    On(Trigger::Click).Add(std::forward<Handler>(handler)...);
  }
  Signal& On(Trigger trigger);
  bool Listens(Trigger trigger) const;
  void Raise(Trigger trigger, EventContext context = {});
  // Does all that a finger's click does.
  virtual void Click(const EventContext& context = {});
  float holdSeconds = 0.5f;  // of real time, until a touch becomes a hold

  // For the layout and the stage.
  Vec2 Measure(float width);  // what its content asks for when it may be that wide
  void Place(const Rect& newFrame);
  bool TakesRoom() const;
  virtual bool Yields(Axis) const { return false; }  // may get less than it asks for
  void UpdateLayout();
  void Paint(Painter& painter, Color ink) const;
  // The topmost object that catches a point of the parent's space. Buttons reach `slop` further.
  Object* HitTest(Vec2 point, float slop);
  bool Covers(Vec2 rootPoint, float slop);
  virtual bool WantsClick() const;
  virtual bool IsControl() const { return false; }  // is aimed at with a thumb
  virtual void OnFingerDown(Finger&) {}
  virtual void OnFingerMoved(Finger&) {}
  virtual void OnFingerUp(Finger&) {}
  virtual bool OnWheel(float) { return false; }  // says whether it used the notches
  virtual bool Advance() { return false; }       // each frame after `KeepAdvancing`, until it says that it is at rest
  virtual void Retranslate() {}

 protected:
  virtual Vec2 MeasureContent(float) { return {0, 0}; }
  virtual void Arrange() {}
  virtual void PaintContent(Painter&, Color) const {}
  virtual Object* HitChildren(Vec2, float) { return nullptr; }
  virtual bool IsOpaqueByNature() const { return false; }
  virtual bool IsEmpty() const { return false; }
  virtual bool IsClosing() const { return false; }
  virtual void OnGreyedChanged() {}
  virtual void OnShownChanged(std::vector<Ref<Object>>&) {}
  virtual void OnDispose() {}

  Rect Box() const { return {0, 0, frame.width, frame.height}; }  // as last laid out
  void InvalidateLayout();
  void Repaint() const;
  void KeepAdvancing();
  // Gives a field a new value, and repaints if that differs.
  template <class T>
  void Restyle(T& field, const T& value) {
    if (field == value) return;
    field = value;
    Repaint();
  }

 private:
  friend class Panel;
  friend class Stage;

  struct Measurement {
    float width = -1;
    Vec2 size{0, 0};
  };

  bool IsOn(Switch which) const { return (switchedOff & (1u << static_cast<unsigned>(which))) == 0; }
  bool CatchesTouches() const;
  Vec2 PivotPoint() const { return {pivot.x * frame.width, pivot.y * frame.height}; }
  Vec2 Corner() const;
  Transform ToParent() const;
  Transform TransformToRoot();
  void SetLength(Axis axis, Dimension length);
  void UpdateShown();
  void SpreadShown(std::vector<Ref<Object>>& hosts);

  Panel* parent = nullptr;
  Ref<SceneObject> host;
  std::vector<std::pair<Trigger, std::unique_ptr<Signal>>> signals;

  Placement placement;
  PerAxis<std::optional<float>> pinned;
  Rect frame{0, 0, 0, 0};
  std::array<Measurement, 3> measurements;  // the latest first: a layout asks for up to three widths
  Vec2 offset{0, 0};
  Vec2 scale{1, 1};
  Vec2 pivot{0.5f, 0.5f};
  float rotation = 0;
  float rotationY = 0;
  float alpha = 1;
  int order = 0;

  unsigned switchedOff = 0;
  std::optional<bool> opaque;
  bool touchable = true;
  bool greyed = false;
  bool pivotIsAnchor = false;
  bool shown = false;
  bool layoutStale = true;
  bool animated = false;
  bool disposed = false;
};

template <class T>
bool IsA(const Object& object) {
  if constexpr (std::is_same_v<T, Object>) {
    return true;
  } else {
    return dynamic_cast<const T*>(&object) != nullptr;
  }
}

// Hands an object to the stage.
Object& Adopt(std::unique_ptr<Object> object);

template <class T>
T& Make(std::string name = {}) {
  T& object = static_cast<T&>(Adopt(std::make_unique<T>()));
  object.name = std::move(name);
  return object;
}

// The object that takes the place of a missing one: it tests false and never shows. Logs once for each place.
Object& StandIn(const Object& owner, std::string_view name, const std::type_info& type,
                std::unique_ptr<Object> (*make)());

template <class T>
T& StandIn(const Object& owner, std::string_view name) {
  const auto make = []() -> std::unique_ptr<Object> { return std::make_unique<T>(); };
  return static_cast<T&>(StandIn(owner, name, typeid(T), make));
}

template <class T>
T& Object::As() {
  T* same = dynamic_cast<T*>(this);
  return same ? *same : StandIn<T>(*this, {});
}

}  // namespace ui
