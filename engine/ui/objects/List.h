#pragma once

#include <functional>

#include "engine/ui/objects/Panel.h"
#include "engine/ui/objects/Scroller.h"

namespace ui {

struct Blueprint;

// Rows made from one pattern. Rows that it no longer needs wait in a pool and come back as they were, with their
// pages and handlers: a renderer sets all that differs from row to row, and binds with `SetClick`.
//
//   list.SetRenderer([this](int index, ui::Panel& row) { row.Child<ui::Text>("name").SetText(mails[index].title); });
//   list.SetCount(std::ssize(mails));
class List : public Panel {
 public:
  using Renderer = std::function<void(int index, Panel& row)>;

  bool selectsRows = false;  // a click selects its row alone, and raises `Changed`

  void SetRenderer(Renderer newRenderer);
  template <class T>
  void SetRenderer(T* window, void (T::*method)(int, Panel&)) {
    SetRenderer([window, method](int index, Panel& row) { (window->*method)(index, row); });
  }
  int Count() const { return isVirtual ? virtualCount : ChildCount(); }
  // Renders every row (of a virtual list: every row in sight) before it returns, also when the count stays.
  void SetCount(int count);

  // Absent for a row that a virtual list has not made.
  Panel& Row(int index) const { return ChildAt(index - firstRow); }
  int IndexOf(const Object& row) const;  // -1 for what is no row of it

  // By hand, without the renderer; not for virtual lists. `url` names another pattern than the list's own.
  Panel& AddRow(std::string_view url = {});
  Panel& TakeFromPool(std::string_view url = {});  // not added to the list
  void ReturnToPool(Panel& row);
  void ReturnAllToPool();

  void SetRowPattern(std::shared_ptr<const Blueprint> blueprint);
  bool HasRowPattern() const { return pattern != nullptr; }
  // From now on it makes only the rows in sight. All are as large as the first.
  void MakeVirtual();

  int SelectedIndex() const { return selectedIndex; }
  void SetSelectedIndex(int index);  // -1: none

  void ScrollToStart(Animate animate = Animate::No);
  // Brings the row to the start of the view, as far as the list reaches.
  void ScrollToRow(int index, Animate animate = Animate::No);
  // Scrolls no further than needed to show the row.
  void RevealRow(int index, Animate animate = Animate::No);

  bool Advance() override;

 protected:
  Vec2 MeasureContent(float width) override;
  void Arrange() override;
  bool WantsClicksOfChildren() const override { return selectsRows || Listens(Trigger::RowClick); }
  void OnChildClicked(Object& row, const EventContext& context) override;
  void OnScrolled() override;
  float NearestStop(float position) const override;
  void OnDispose() override;

 private:
  struct MadeRow {
    Ref<Panel> row;
    std::shared_ptr<const Blueprint> pattern;
  };
  struct Stretch {
    float start = 0;
    float length = 0;
  };

  Panel& Take(const std::shared_ptr<const Blueprint>& wanted);
  void Render(int index, Panel& row);
  void ShowSelection(int index, Panel& row) const;
  Stretch StretchOf(int index);

  // Of virtual lists.
  Axis MainAxis() const;
  int RowsAbreast() const;
  Vec2 CellSize(float breadth);
  float VirtualLength(float cellLength) const;
  void ShowRowsInSight(bool renderAll);

  std::shared_ptr<const Blueprint> pattern;
  std::shared_ptr<const Renderer> renderer;  // shared, because it may replace itself
  std::vector<MadeRow> made;                 // in use or not
  std::vector<MadeRow> pool;
  int selectedIndex = -1;
  unsigned fillings = 0;  // tells a rendering that a renderer has begun another

  bool isVirtual = false;
  int virtualCount = 0;
  int firstRow = 0;  // the index of its first child
  float pitch = 0;   // from line to line
};

}  // namespace ui
