#pragma once

#include <span>

#include "engine/ui/motion/Controller.h"
#include "engine/ui/motion/Transition.h"
#include "engine/ui/objects/Object.h"
#include "engine/ui/style/Looks.h"

namespace ui {

class Scroller;
struct ControlLook;
struct StateLook;

// How a panel's box is painted: as a control of the style, with whatever is set here on top of it.
struct Decor {
  const ControlLook* control = nullptr;
  std::optional<Color> fill;
  std::optional<Color> fillEnd;
  Gradient gradient = Gradient::Down;
  Vec2 stops{0, 1};
  std::optional<float> radius;
  std::optional<float> border;
  std::optional<Color> borderColor;
  std::optional<Shadow> shadow;
  std::optional<Color> ink;  // of the texts and icons inside

  bool operator==(const Decor&) const = default;
};

// An object that holds others, with the pages and movements that belong to them: a window, or any part of one.
//
// Look-ups by name never fail. What is missing, or of another class, is logged once and replaced by an absent one,
// which tests false and does nothing:
//
//   window.Child<ui::Button>("btn_ok").SetClick(this, &Shop::Buy);
//   window.Child("com_price").GetController("currency").SetPage(1);
class Panel : public Object {
 public:
  Panel();
  ~Panel() override;

  // Looks among its children, through rows, columns, groups and unnamed panels. May be a path: "btn_gps/text_count".
  template <class T = Panel>
  T& Child(std::string_view path) const {
    T* child = Find<T>(path);
    return child ? *child : StandIn<T>(*this, path);
  }
  template <class T = Panel>
  T& ChildAt(int index) const {
    T* child = index >= 0 && index < ChildCount() ? dynamic_cast<T*>(children[index]) : nullptr;
    return child ? *child : StandIn<T>(*this, std::to_string(index));
  }
  Controller& GetController(std::string_view controllerName) const;
  Transition& GetTransition(std::string_view transitionName) const;

  // The same for what need not be there: null, and no log.
  template <class T = Object>
  T* Find(std::string_view path) const {
    return dynamic_cast<T*>(FindObject(path));
  }
  Controller* FindController(std::string_view controllerName) const;
  Transition* FindTransition(std::string_view transitionName) const;

  std::span<Object* const> Children() const { return children; }  // the last one is on top
  int ChildCount() const { return static_cast<int>(children.size()); }
  int IndexOfChild(const Object& child) const;  // -1 for another's
  // Takes the child from wherever it was; one of its own is moved.
  void AddChild(Object& child) { AddChildAt(child, ChildCount()); }
  void AddChildAt(Object& child, int index);
  void DisposeChildren();

  const Arrangement& GetArrangement() const { return arrangement; }
  void SetArrangement(const Arrangement& newArrangement);
  const Decor& GetDecor() const { return decor; }
  void SetDecor(const Decor& newDecor);
  void SetFill(Color color);
  void SetClipped(bool newClipped) { Restyle(clipped, newClipped); }

  bool snaps = false;  // scrolling comes to rest at the start of a child
  void SetScrollAxis(std::optional<Axis> axis);
  std::optional<Axis> ScrollAxis() const;
  Scroller* GetScroller() const { return scroller.get(); }  // null unless it scrolls
  Vec2 ScrollOffset() const;

  // For the builder.
  bool arrangesOnly = false;  // look-ups go through it although it has a name
  Controller& AddController(std::string controllerName, std::vector<std::string> pages);
  Transition& AddTransition(std::string transitionName);
  // The controller of that name which this panel itself offers to the elements in it.
  virtual Controller* OwnController(std::string_view controllerName);
  Transition* OwnTransition(std::string_view transitionName) const;
  // For classes that are bound to a component: all children exist, all attributes are set.
  virtual void OnBuilt() {}

  bool Yields(Axis axis) const override;
  void OnFingerDown(Finger& finger) override;
  void OnFingerMoved(Finger& finger) override;
  void OnFingerUp(Finger& finger) override;
  bool OnWheel(float notches) override;
  bool Advance() override;

 protected:
  virtual StateLook CurrentLook() const;
  // Between the box and the children.
  virtual void PaintFace(Painter& painter, const BoxLook& box, Color ink) const;
  virtual bool WantsClicksOfChildren() const { return false; }
  virtual void OnChildClicked(Object&, const EventContext&) {}
  virtual void OnScrolled() {}
  // Where scrolling comes to rest near that position, if it snaps.
  virtual float NearestStop(float position) const;

  Vec2 MeasureContent(float width) override;
  void Arrange() override;
  void PaintContent(Painter& painter, Color ink) const override;
  Object* HitChildren(Vec2 point, float slop) override;
  bool IsOpaqueByNature() const override;
  bool IsClosing() const override;
  void OnShownChanged(std::vector<Ref<Object>>& hosts) override;
  void OnDispose() override;

 private:
  friend class Object;
  friend class Scroller;
  friend class Transition;

  template <class T, class Own>
  T* Search(Own own) const;
  Object* FindObject(std::string_view path) const;
  void Unlink(Object& child);
  void PaintChildren(Painter& painter, Color ink) const;

  std::vector<Object*> children;
  std::vector<std::unique_ptr<Controller>> controllers;
  std::vector<std::unique_ptr<Transition>> transitions;
  std::unique_ptr<Scroller> scroller;
  Arrangement arrangement;
  Decor decor;
  bool clipped = false;
};

}  // namespace ui
