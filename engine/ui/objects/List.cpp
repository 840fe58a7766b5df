/*
 * Fills a list with rows built from a blueprint, lets a renderer set them up, and recycles them
 * through a pool. `Take` finds or builds a row and notes it in `made`; `ReturnToPool` takes it out
 * of the tree and keeps it for later. A plain list has a child for each index, a virtual one only
 * for the lines in view, with `firstRow` linking child positions to indices. There the layout
 * derives `pitch` from the first child, and `ShowRowsInSight` needs that pitch to choose the
 * range, so one row is made and rendered ahead of the others.
 */
#include "engine/ui/objects/List.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/ui/format/Builder.h"
#include "engine/ui/format/PackageRegistry.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/objects/Button.h"
#include "engine/ui/stage/Stage.h"

namespace ui {

void List::SetRenderer(Renderer newRenderer) { renderer = std::make_shared<const Renderer>(std::move(newRenderer)); }

void List::SetRowPattern(std::shared_ptr<const Blueprint> blueprint) { pattern = std::move(blueprint); }

Panel& List::Take(const std::shared_ptr<const Blueprint>& wanted) {
  if (!wanted || !*this) return StandIn<Panel>(*this, "(row)");
  for (auto waiting = pool.rbegin(); waiting != pool.rend(); ++waiting) {
    if (waiting->pattern != wanted || !waiting->row) continue;
    Panel& row = *waiting->row;
    // `base()` points one past the element that a reverse iterator stands for, so the step comes
    // first to erase the row just found.
    pool.erase(std::next(waiting).base());
    return row;
  }
  // Forgets rows that were disposed elsewhere, so that `made` doesn't grow with dead entries.
  // Pooled rows stay in it.
  std::erase_if(made, [](const MadeRow& old) { return !old.row; });
  Panel& row = Build(wanted, this);
  made.push_back({&row, wanted});
  return row;
}

Panel& List::TakeFromPool(std::string_view url) {
  return Take(url.empty() ? pattern : Ui().Packages().FindBlueprint(url));
}

Panel& List::AddRow(std::string_view url) {
  Panel& row = TakeFromPool(url);
  AddChild(row);
  return row;
}

void List::ReturnToPool(Panel& row) {
  const auto isRow = [&](const MadeRow& known) { return known.row.Get() == &row; };
  const auto known = std::ranges::find_if(made, isRow);
  // The pool matches rows by their pattern, which is known only for those that `Take` built.
  // Others are disposed.
  if (known == made.end()) return row.Dispose();
  // A row without a parent may be waiting already. Pushed twice, it would be handed out for two
  // places at once.
  if (row.Parent() || std::ranges::none_of(pool, isRow)) pool.push_back(*known);
  row.RemoveFromParent();
}

void List::ReturnAllToPool() {
  while (*this && ChildCount() > 0) {
    Object& last = *Children().back();
    auto* row = dynamic_cast<Panel*>(&last);
    row ? ReturnToPool(*row) : last.Dispose();
  }
  virtualCount = firstRow = 0;
}

void List::OnDispose() {
  Panel::OnDispose();
  for (const MadeRow& known : made) {
    // Rows that wait in the pool, or were taken and not added, are nobody's children, so they must
    // be ended here.
    if (known.row && !known.row->Parent()) known.row->Dispose();
  }
}

void List::SetCount(int count) {
  if (!*this) return;
  count = std::max(0, count);
  if (selectedIndex >= count) selectedIndex = -1;
  if (isVirtual) {
    if (virtualCount != count) InvalidateLayout();
    virtualCount = count;
    return ShowRowsInSight(true);
  }
  while (ChildCount() > count && ChildAt(ChildCount() - 1)) ReturnToPool(ChildAt(ChildCount() - 1));
  while (ChildCount() < count && AddRow()) {
  }
  // A renderer may call `SetCount` itself. The inner call raises `fillings`, so this loop no
  // longer finds its own number and stops instead of going on with an outdated count.
  const unsigned filling = ++fillings;
  for (int index = 0; index < ChildCount() && filling == fillings && *this; ++index) Render(index, ChildAt(index));
}

void List::Render(int index, Panel& row) {
  if (selectsRows) ShowSelection(index, row);
  // This copy keeps the function alive while it runs, even if it calls `SetRenderer`.
  const std::shared_ptr<const Renderer> current = renderer;
  if (current && *current) Guarded("a list's renderer", [&] { (*current)(index, row); });
}

int List::IndexOf(const Object& row) const {
  const int child = IndexOfChild(row);
  return child < 0 ? -1 : firstRow + child;
}

void List::SetSelectedIndex(int index) {
  selectedIndex = index >= 0 && index < Count() ? index : -1;
  for (int child = 0; child < ChildCount(); ++child) ShowSelection(firstRow + child, ChildAt(child));
}

void List::ShowSelection(int index, Panel& row) const {
  if (auto* button = dynamic_cast<Button*>(&row)) button->SetSelected(index == selectedIndex);
}

void List::OnChildClicked(Object& row, const EventContext& context) {
  EventContext ofRow = context;
  ofRow.target = &row;
  ofRow.index = IndexOf(row);
  // The selection moves before the events go out, so handlers already read the new index. A click
  // on the selected row raises `RowClick` alone.
  if (selectsRows && ofRow.index != selectedIndex) {
    SetSelectedIndex(ofRow.index);
    Raise(Trigger::Changed, ofRow);
  }
  Raise(Trigger::RowClick, ofRow);
}

List::Stretch List::StretchOf(int index) {
  UpdateLayout();
  const Axis axis = MainAxis();
  const Sides padding = GetArrangement().padding[axis];
  index = std::clamp(index, 0, Count() - 1);
  if (isVirtual) {
    return {pitch * static_cast<float>(index / RowsAbreast()), pitch - GetArrangement().gap[axis] + padding.Sum()};
  }
  Object& row = *Children()[index];
  return {Along(row.Position(), axis) - padding.start, Along(row.Size(), axis) + padding.Sum()};
}

void List::ScrollToStart(Animate animate) {
  if (GetScroller()) GetScroller()->ScrollTo(0, animate);
}

void List::ScrollToRow(int index, Animate animate) {
  if (GetScroller() && Count() > 0) GetScroller()->ScrollTo(StretchOf(index).start, animate);
}

void List::RevealRow(int index, Animate animate) {
  if (!GetScroller() || Count() == 0) return;
  const Stretch row = StretchOf(index);
  GetScroller()->Reveal(row.start, row.length, animate);
}

void List::MakeVirtual() {
  if (isVirtual) return;
  // This also sets the count to 0, so the list stays empty until the next `SetCount`.
  ReturnAllToPool();
  isVirtual = true;
}

Axis List::MainAxis() const { return GetArrangement().flow == Flow::Row ? Axis::X : Axis::Y; }

int List::RowsAbreast() const {
  return GetArrangement().flow == Flow::Grid ? std::max(1, GetArrangement().columns) : 1;
}

// `breadth` is the list's own, across its axis.
Vec2 List::CellSize(float breadth) {
  const Axis axis = MainAxis();
  const Arrangement& arrangement = GetArrangement();
  const auto abreast = static_cast<float>(RowsAbreast());
  // With breadth 330, three columns, padding 10 on both sides and gaps of 5, this is 20 + 10 = 30,
  // which leaves 100 for each cell.
  const float besides = arrangement.padding[Across(axis)].Sum() + arrangement.gap[Across(axis)] * (abreast - 1);
  const float room = std::max(0.f, breadth - besides) / abreast;
  const Vec2 box = OnAxis(axis, kUnbounded, room);
  const Rect natural = AnchoredFrame(*Children().front(), box);
  const Vec2 size{natural.width, natural.height};
  // Without a finite breadth there is nothing to share out, so the cell keeps its natural one.
  return OnAxis(axis, Along(size, axis), std::isfinite(room) ? room : Along(size, Across(axis)));
}

float List::VirtualLength(float cellLength) const {
  // Rounds up, so a last line that is only partly filled counts: 10 rows in 3 columns make 12 / 3
  // = 4 lines.
  const auto lines = static_cast<float>((virtualCount + RowsAbreast() - 1) / RowsAbreast());
  const Arrangement& arrangement = GetArrangement();
  return arrangement.padding[MainAxis()].Sum() + lines * cellLength + (lines - 1) * arrangement.gap[MainAxis()];
}

Vec2 List::MeasureContent(float width) {
  // The panel knows only the rows that are made. Its wish holds across the axis; along it, the
  // length of all rows replaces it.
  const Vec2 wish = Panel::MeasureContent(width);
  if (!isVirtual || Children().empty()) return wish;
  const Axis axis = MainAxis();
  const Vec2 cell = CellSize(axis == Axis::Y ? width : kUnbounded);
  return OnAxis(axis, VirtualLength(Along(cell, axis)), Along(wish, Across(axis)));
}

void List::Arrange() {
  if (!isVirtual || Children().empty()) return Panel::Arrange();
  const Axis axis = MainAxis();
  const Arrangement& arrangement = GetArrangement();
  const Vec2 size{Box().width, Box().height};
  const Vec2 cell = CellSize(Along(size, Across(axis)));
  // At least 1, because `ShowRowsInSight` divides by it.
  pitch = std::max(1.f, Along(cell, axis) + arrangement.gap[axis]);
  const float sidePitch = Along(cell, Across(axis)) + arrangement.gap[Across(axis)];
  // Places go by list index, not by child position, so a row stays put when others are added or
  // dropped before it.
  int index = firstRow;
  for (Object* row : Children()) {
    const Vec2 corner = Vec2{arrangement.padding.x.start, arrangement.padding.y.start} +
                        OnAxis(axis, pitch * static_cast<float>(index / RowsAbreast()),
                               sidePitch * static_cast<float>(index % RowsAbreast()));
    row->Place({corner.x, corner.y, cell.x, cell.y});
    ++index;
  }
  if (GetScroller()) GetScroller()->SetExtent(Along(size, axis), VirtualLength(Along(cell, axis)));
  KeepAdvancing();  // a new size may bring other rows into sight, and the layout must not call the renderer
}

void List::OnScrolled() {
  if (isVirtual) ShowRowsInSight(false);
}

bool List::Advance() {
  if (isVirtual) ShowRowsInSight(false);
  return Panel::Advance();
}

float List::NearestStop(float position) const {
  // Snaps to whole lines: with pitch 40, position 130 is 3.25 lines and gives 120.
  return isVirtual && pitch > 0 ? std::round(position / pitch) * pitch : Panel::NearestStop(position);
}

// Rows that stay in sight are left alone; those that leave at one end come back at the other.
void List::ShowRowsInSight(bool renderAll) {
  if (!*this) return;  // a disposed list can't let go of its rows
  if (virtualCount == 0) return ReturnAllToPool();
  const unsigned filling = ++fillings;
  if (Children().empty()) {
    // The layout takes the cell size from the first child, so row 0 is made and rendered before
    // the range is worked out.
    Panel& sample = AddRow();
    if (!sample) return;
    firstRow = 0;
    Render(0, sample);
    if (filling != fillings || !*this || virtualCount == 0) return;  // the renderer has changed the list
  }
  const float viewStart = Along(ScrollOffset(), MainAxis());
  const float viewLength = Along(Size(), MainAxis());
  // `Size()` has just laid out the list, which can move the scroll offset read before it. Then the
  // work starts over with the new one.
  if (viewStart != Along(ScrollOffset(), MainAxis())) return ShowRowsInSight(renderAll);  // the list has got shorter
  const float start = viewStart - GetArrangement().padding[MainAxis()].start;
  // From the first line that is partly in view to the last, `end` excluded. With pitch 50, one
  // column, no padding and a view of 200 from 120 on, that is floor(2.4) = 2 to ceil(6.4) = 7, so
  // rows 2 to 6.
  const int first = std::clamp(ToInt(std::floor(start / pitch)) * RowsAbreast(), 0, virtualCount - 1);
  const int end = std::clamp(ToInt(std::ceil((start + viewLength) / pitch)) * RowsAbreast(), first + 1, virtualCount);

  // `firstRow` goes up with each child dropped at the front, which keeps `Row` and `IndexOf`
  // right. After a long jump no child is left, and `firstRow` simply starts anew at `first`.
  for (; ChildCount() > 0 && firstRow < first; ++firstRow) ReturnToPool(ChildAt(0));
  while (ChildCount() > 0 && firstRow + ChildCount() > end) ReturnToPool(ChildAt(ChildCount() - 1));
  if (Children().empty()) firstRow = first;
  // What is left now was rendered before. The loop at the end skips this range unless all rows are
  // to be rendered.
  const int keptFirst = firstRow;
  const int keptEnd = firstRow + ChildCount();
  for (; firstRow > first; --firstRow) AddChildAt(Take(pattern), 0);
  while (firstRow + ChildCount() < end && AddRow()) {
  }
  for (int index = first; index < end && filling == fillings && *this; ++index) {
    if (renderAll || index < keptFirst || index >= keptEnd) Render(index, Row(index));
  }
}

}  // namespace ui
