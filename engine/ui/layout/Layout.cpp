/*
 * Works out how much room a panel's children ask for and where each one goes. MeasureChildren and
 * ArrangeChildren pick the way by the panel's flow: free children overlap, a Line handles rows and
 * columns, a Grid handles cells. Line and Grid are built anew for each call, do their sharing out
 * in the constructor and keep references into the panel, so they must not outlive the call. Widths
 * are found before heights, as a height may depend on the width. An infinite room means that
 * nothing limits the child, and shares and fills then fall back to what the content asks for.
 */
#include "engine/ui/layout/Layout.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/ui/objects/Panel.h"

namespace ui {
namespace {

using Kind = Dimension::Kind;

const Span& SpanOf(const Object& object, Axis axis) { return object.GetPlacement().spans[axis]; }

// A share of 0.25 in a room of 200 gives 50. In an infinite room it gives 0, as do lengths that
// aren't set, so infinity never gets into a position.
float Resolve(Dimension length, float room) {
  if (length.kind == Kind::Units) return length.value;
  return length.kind == Kind::Share && std::isfinite(room) ? length.value * room : 0;
}

// The minimum is applied last and wins if the two contradict each other: a minimum of 50 with a
// maximum of 40 gives 50.
float Bounded(const Span& span, float size) { return std::max(span.minSize, std::min(size, span.maxSize)); }

// `room` is what the parent offers on the axis, margins taken off. The height depends on the `width` found before.
float SizeOn(Axis axis, Object& object, float room, bool stretched, float width = 0) {
  const Span& span = SpanOf(object, axis);
  if (span.size.kind == Kind::Units) return Bounded(span, span.size.value);
  // Without a finite room there is nothing to take a share of or to fill, so such objects are
  // measured like automatic ones below.
  if (std::isfinite(room)) {
    if (span.size.kind == Kind::Share) return Bounded(span, span.size.value * room);
    if (span.size.kind == Kind::Fill || stretched) return Bounded(span, room);
  }
  const float wish = Along(object.Measure(axis == Axis::X ? std::min(room, span.maxSize) : width), axis);
  // Only an object that yields is squeezed into the room; others keep their wish and may stick
  // out.
  return Bounded(span, object.Yields(axis) ? std::min(wish, room) : wish);
}

// The width that an object needs, as opposed to the one that it would take.
float NeededWidth(Object& object, float room) {
  const Span& span = SpanOf(object, Axis::X);
  if (span.size.kind == Kind::Units) return Bounded(span, span.size.value);
  // Leaves out filling and stretching on purpose. Otherwise a panel sized by its content would
  // grow to whatever it was offered.
  return Bounded(span, object.Measure(std::min(room, span.maxSize)).x);
}

// Start, Auto and Stretch all give 0. An object larger than the room gets a negative offset when
// centered, so it sticks out equally on both sides.
float Aligned(Align align, float size, float room) {
  if (align == Align::Center) return (room - size) / 2;
  return align == Align::End ? room - size : 0;
}

// What an anchored object keeps free on either side. Anchors count from the parent's edge, not from its padding.
Sides Clearance(const Span& span, float box, Sides padding) {
  // One anchor on the axis is enough to drop the padding on both sides; the side without an anchor
  // then keeps only its margin free.
  const Sides kept = span.IsAnchored() ? Sides{Resolve(span.start, box), Resolve(span.end, box)} : padding;
  return {kept.start + span.margin.start, kept.end + span.margin.end};
}

float AnchoredSize(Axis axis, Object& object, float box, Sides padding, float width = 0) {
  const Span& span = SpanOf(object, axis);
  // A share counts from the whole box here, not from what the anchors leave: 50% of a box of 200
  // is 100, even with a start of 20.
  if (span.size.kind == Kind::Share && span.IsAnchored()) return SizeOn(axis, object, box, false, width);
  const float room = std::max(0.f, box - Clearance(span, box, padding).Sum());
  // Anchors on both sides stretch an automatic size between them: a box of 200 with a start of 20
  // and an end of 30 gives 150.
  return SizeOn(axis, object, room, span.start.IsSet() && span.end.IsSet(), width);
}

float AnchoredStart(const Span& span, float size, float box, Sides padding) {
  const Sides clear = Clearance(span, box, padding);
  Align align = Align::Center;
  // A single anchor pulls the object to its side; with both or neither it is centered in what is
  // left.
  if (span.start.IsSet() != span.end.IsSet()) align = span.start.IsSet() ? Align::Start : Align::End;
  // In a box of 200, a size of 50 with only an end of 10 starts at 0 + (190 - 50) = 140. With only
  // a center of 10% it starts at 75 + 20 = 95.
  return clear.start + Aligned(align, size, box - clear.Sum()) + Resolve(span.center, box);
}

// An anchor on either axis takes the child out of the row, column or grid altogether.
bool IsInFlow(const Object& child) { return !child.GetPlacement().IsAnchored(); }

Vec2 MeasureFree(const Panel& panel, float width) {
  const PerAxis<Sides>& padding = panel.GetArrangement().padding;
  // Children may overlap, so the wish is the largest of theirs and not the sum. Without children
  // it is just the padding.
  Vec2 wish{padding.x.Sum(), padding.y.Sum()};
  for (Object* child : panel.Children()) {
    if (!child->TakesRoom()) continue;
    // The box is passed as unbounded, so anchors given as shares count as 0 while those in units
    // add to the wish.
    const float besides = Clearance(SpanOf(*child, Axis::X), kUnbounded, padding.x).Sum();
    const float aboveAndBelow = Clearance(SpanOf(*child, Axis::Y), kUnbounded, padding.y).Sum();
    const float childWidth = AnchoredSize(Axis::X, *child, width, padding.x);
    // A share of the panel's size has no say in that size.
    if (SpanOf(*child, Axis::X).size.kind != Kind::Share) {
      wish.x = std::max(wish.x, NeededWidth(*child, std::max(0.f, width - besides)) + besides);
    }
    if (SpanOf(*child, Axis::Y).size.kind != Kind::Share) {
      wish.y = std::max(wish.y, SizeOn(Axis::Y, *child, kUnbounded, false, childWidth) + aboveAndBelow);
    }
  }
  return wish;
}

// The children of a row or column, in the room that its padding leaves.
class Line {
 public:
  Line(const Panel& panel, Vec2 size)
      : children(panel.Children()),
        arrangement(panel.GetArrangement()),
        axis(arrangement.flow == Flow::Row ? Axis::X : Axis::Y),
        room(std::max(0.f, Along(size, axis) - arrangement.padding[axis].Sum())),
        breadth(std::max(0.f, Along(size, Across(axis)) - arrangement.padding[Across(axis)].Sum())) {
    // Has to come last in the constructor: it needs the room and breadth, and both Measure and
    // Arrange rely on the gaps, weights and cut it finds.
    ShareOut(panel.ScrollAxis() == axis);
  }

  Vec2 Measure() const {
    Vec2 wish = OnAxis(axis, gaps, 0);
    for (Object* child : children) {
      if (!Counts(*child)) continue;
      const Vec2 size = SizeOf(*child);
      // Asks for the needed width and not size.x, so that a child stretched or filling for now
      // doesn't widen the panel's wish.
      const float width = NeededWidth(*child, size.x) + SpanOf(*child, Axis::X).margin.Sum();
      const float height = size.y + SpanOf(*child, Axis::Y).margin.Sum();
      wish.x = axis == Axis::X ? wish.x + width : std::max(wish.x, width);
      wish.y = axis == Axis::Y ? wish.y + height : std::max(wish.y, height);
    }
    return wish + Vec2{arrangement.padding.x.Sum(), arrangement.padding.y.Sum()};
  }

  Vec2 Arrange() const {
    float used = gaps;
    for (Object* child : children) {
      if (Counts(*child)) used += LengthOf(*child) + SpanOf(*child, axis).margin.Sum();
    }
    // Never negative, so children that overflow begin at the start whatever the justification.
    const float spare = std::max(0.f, room - used);
    float gap = arrangement.gap[axis];
    float position = arrangement.padding[axis].start;
    if (arrangement.justify == Justify::Center) position += spare / 2;
    if (arrangement.justify == Justify::End) position += spare;
    // The spare room goes between the children only: 80 to spare among 3 of them widens each gap
    // by 40. A single child has no gap and stays at the start.
    if (arrangement.justify == Justify::Spread && count > 1) gap += spare / static_cast<float>(count - 1);

    for (Object* child : children) {
      if (!IsInFlow(*child)) continue;
      const Vec2 size = SizeOf(*child);
      const Sides along = SpanOf(*child, axis).margin;
      const Sides across = SpanOf(*child, Across(axis)).margin;
      const float aside = Aligned(AlignOf(*child), Along(size, Across(axis)), breadth - across.Sum());
      const Vec2 corner =
          OnAxis(axis, position + along.start, arrangement.padding[Across(axis)].start + across.start + aside);
      child->Place({corner.x, corner.y, size.x, size.y});
      // A child in the flow that takes no room still gets a frame where it would stand, but
      // doesn't push the next ones on.
      if (child->TakesRoom()) position += Along(size, axis) + along.Sum() + gap;
    }
    // Only the reach along the axis is told; ArrangeChildren raises the 0 to the panel's size.
    return OnAxis(axis, used + arrangement.padding[axis].Sum(), 0);
  }

 private:
  static bool Counts(const Object& child) { return IsInFlow(child) && child.TakesRoom(); }
  // In an infinite room a filling child counts by its wish instead, as there is no rest to hand
  // out.
  bool Fills(const Object& child) const { return std::isfinite(room) && SpanOf(child, axis).size.kind == Kind::Fill; }
  // Only a child with an automatic size may be cut; a size that was set is kept even if the line
  // overflows.
  bool Yields(const Object& child) const { return !SpanOf(child, axis).size.IsSet() && child.Yields(axis); }

  // Finds what one weight of `fill` gets; or, when there is too little room, how long the longest may stay.
  void ShareOut(bool scrolls) {
    float weights = 0;
    float used = 0;
    for (Object* child : children) {
      if (!Counts(*child)) continue;
      ++count;
      used += SpanOf(*child, axis).margin.Sum() + (Fills(*child) ? 0 : WishOf(*child));
      if (Fills(*child)) weights += SpanOf(*child, axis).size.value;
    }
    gaps = arrangement.gap[axis] * static_cast<float>(std::max(0, count - 1));
    used += gaps;
    // In a room of 300 with 180 used, weights of 1 and 2 give 40 per weight, so 40 and 80. If
    // nothing is left, perWeight stays 0 and filling children shrink to their minimum.
    if (used <= room && weights > 0) perWeight = (room - used) / weights;
    // A line that scrolls along its axis may run past the room, so nothing in it is cut.
    if (used > room && !scrolls) longest = CutToSave(used - room);
  }

  // Cuts the longest first, so that a number beside a long name keeps its size.
  float CutToSave(float excess) const {
    // Raises the cut until the children above it save exactly the excess. Wishes of 100, 60 and 20
    // with 50 too much give 130 / 3 = 43.3 first; the 20 is below that and drops out, so the next
    // round gives (160 - 50) / 2 = 55. The third round changes nothing, and 55 + 55 + 20 = 130
    // fits.
    float cut = 0;
    for (int round = 0; round < count; ++round) {
      float sum = 0;
      int longer = 0;
      for (Object* child : children) {
        if (!Counts(*child) || !Yields(*child) || WishOf(*child) <= cut) continue;
        sum += WishOf(*child);
        ++longer;
      }
      const float next = longer > 0 ? (sum - excess) / static_cast<float>(longer) : cut;
      // Also ends the search when the excess is more than all the yielding children have: the cut
      // stays 0 and they go down to their minimum.
      if (next <= cut) break;
      cut = next;
    }
    return cut;
  }

  Align AlignOf(const Object& child) const {
    // The child's own wish comes first, then the panel's; failing both, rows center their children
    // and columns stretch them.
    if (child.GetPlacement().self != Align::Auto) return child.GetPlacement().self;
    if (arrangement.align != Align::Auto) return arrangement.align;
    return axis == Axis::X ? Align::Center : Align::Stretch;
  }

  float BreadthOf(Object& child, float width = 0) const {
    const float offered = std::max(0.f, breadth - SpanOf(child, Across(axis)).margin.Sum());
    return SizeOn(Across(axis), child, offered, AlignOf(child) == Align::Stretch, width);
  }

  float WishOf(Object& child) const {
    // Everything but a share is asked without a limit, so that ShareOut sees the full wishes
    // before it decides on a cut.
    const float offered = SpanOf(child, axis).size.kind == Kind::Share ? room : kUnbounded;
    // In a column the length is a height, so the width across must be found first.
    return SizeOn(axis, child, offered, false, axis == Axis::Y ? BreadthOf(child) : 0);
  }

  float LengthOf(Object& child) const {
    const Span& span = SpanOf(child, axis);
    if (Fills(child)) return Bounded(span, span.size.value * perWeight);
    // Unless ShareOut had to cut, longest is infinite and the wish stays as it is.
    return Yields(child) ? Bounded(span, std::min(WishOf(child), longest)) : WishOf(child);
  }

  Vec2 SizeOf(Object& child) const {
    const float length = LengthOf(child);
    // In a row the length is the width that the height depends on. In a column the breadth is
    // itself a width and ignores it.
    return OnAxis(axis, length, BreadthOf(child, length));
  }

  // Members are initialized in this order: axis reads arrangement, and room and breadth read both,
  // so they must stay below them.
  std::span<Object* const> children;
  const Arrangement& arrangement;
  Axis axis;
  float room;     // along the axis
  float breadth;  // across it
  int count = 0;
  float gaps = 0;
  float perWeight = 0;
  float longest = kUnbounded;
};

// The children of a grid: cells of one width, each line as high as its highest.
class Grid {
 public:
  Grid(const Panel& panel, float width)
      : children(panel.Children()), arrangement(panel.GetArrangement()), columns(std::max(1, arrangement.columns)) {
    // A width of 300 with 20 of padding, gaps of 20 and 3 columns leaves 240, so 80 for each cell.
    // The columns are at least 1, which keeps the division valid.
    const float room = std::max(0.f, width - Besides()) / static_cast<float>(columns);
    for (Object* child : children) {
      if (IsInFlow(*child) && child->TakesRoom()) neededWidth = std::max(neededWidth, NeededWidth(*child, room));
    }
    // With no limit on the width, the cells become as wide as the neediest child.
    cellWidth = std::isfinite(room) ? room : neededWidth;
  }

  Vec2 Measure() const {
    // Walks the lines just as Arrange does, with a visitor that does nothing, so both agree on the
    // height.
    return {neededWidth * static_cast<float>(columns) + Besides(), ForEachLine([](auto, float, float) {})};
  }

  Vec2 Arrange() const {
    return {0, ForEachLine([this](auto line, float top, float height) { ArrangeLine(line, top, height); })};
  }

 private:
  float Besides() const { return arrangement.padding.x.Sum() + arrangement.gap.x * static_cast<float>(columns - 1); }

  // Returns the height of all.
  template <class Visit>
  float ForEachLine(Visit visit) const {
    float top = arrangement.padding.y.start;
    float gap = 0;
    // A line runs from first up to end. Children that are anchored or take no room are in its span
    // but use up no cell.
    for (size_t first = 0, end = 0; first < children.size(); first = end) {
      float height = 0;
      int cells = 0;
      for (; end < children.size() && cells < columns; ++end) {
        Object& child = *children[end];
        if (!IsInFlow(child) || !child.TakesRoom()) continue;
        height = std::max(height, SizeOn(Axis::Y, child, kUnbounded, false, SizeOn(Axis::X, child, cellWidth, true)));
        ++cells;
      }
      visit(children.subspan(first, end - first), top + gap, height);
      // The gap is added along with the line after it, so a last line without cells adds neither
      // gap nor height.
      if (cells > 0) top += gap + height;
      gap = arrangement.gap.y;
    }
    return top + arrangement.padding.y.end;
  }

  void ArrangeLine(std::span<Object* const> line, float top, float lineHeight) const {
    float left = arrangement.padding.x.start;
    for (Object* child : line) {
      if (!IsInFlow(*child)) continue;
      const float width = SizeOn(Axis::X, *child, cellWidth, true);
      // Stretched to the line's height; a child held smaller by its size or maximum is centered in
      // its cell below.
      const float height = SizeOn(Axis::Y, *child, lineHeight, true, width);
      child->Place({left + (cellWidth - width) / 2, top + (lineHeight - height) / 2, width, height});
      if (child->TakesRoom()) left += cellWidth + arrangement.gap.x;
    }
  }

  std::span<Object* const> children;
  const Arrangement& arrangement;
  int columns;
  float neededWidth = 0;
  float cellWidth = 0;
};

}  // namespace

Vec2 MeasureChildren(const Panel& panel, float width) {
  const Flow flow = panel.GetArrangement().flow;
  if (flow == Flow::Free) return MeasureFree(panel, width);
  // The height is left unbounded, so while measuring, a column neither cuts its children nor lets
  // them fill.
  return flow == Flow::Grid ? Grid(panel, width).Measure() : Line(panel, {width, kUnbounded}).Measure();
}

Vec2 ArrangeChildren(const Panel& panel, Vec2 size) {
  const Arrangement& arrangement = panel.GetArrangement();
  Vec2 reach{0, 0};
  if (arrangement.flow == Flow::Grid) {
    reach = Grid(panel, size.x).Arrange();
  } else if (arrangement.flow != Flow::Free) {
    reach = Line(panel, size).Arrange();
  } else if (const std::optional<Axis> axis = panel.ScrollAxis()) {
    const float needed = Along(MeasureFree(panel, *axis == Axis::X ? kUnbounded : size.x), *axis);
    // Anchors in a scrolling free panel count from the whole content: if 500 is needed in a height
    // of 200, an end anchor refers to the edge at 500.
    size = OnAxis(*axis, std::max(needed, Along(size, *axis)), Along(size, Across(*axis)));
  }
  for (Object* child : panel.Children()) {
    // The flow has placed its own children by now; those with anchors are placed here, as are all
    // in a free panel.
    if (arrangement.flow == Flow::Free || !IsInFlow(*child)) {
      child->Place(AnchoredFrame(*child, size, arrangement.padding));
    }
  }
  return {std::max(reach.x, size.x), std::max(reach.y, size.y)};
}

Rect AnchoredFrame(Object& object, Vec2 box, const PerAxis<Sides>& padding) {
  const float width = AnchoredSize(Axis::X, object, box.x, padding.x);
  const float height = AnchoredSize(Axis::Y, object, box.y, padding.y, width);
  return {AnchoredStart(SpanOf(object, Axis::X), width, box.x, padding.x),
          AnchoredStart(SpanOf(object, Axis::Y), height, box.y, padding.y), width, height};
}

}  // namespace ui
