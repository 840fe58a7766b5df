/*
 * Exercises lists through their renderer, their pool of rows and the finger. The fixture's
 * renderer notes each index it is asked for and gives the row a click that notes the same index,
 * so the two vectors show which rows were filled and which one a tap reached. Ordinary lists come
 * first, then virtual ones that build rows for the visible part, and last the snapping and the
 * pool.
 */
#include "tests/ui/Windows.h"

using testing::ElementsAre;
using ui::Trigger;

class Lists : public Windows {
 protected:
  // 400 high at the top left, with rows every 100 units.
  ui::List& OpenList(std::string_view attributes = {}) {
    ui::List& list = Open(Format(R"(<list name="list" left="0" top="0" size="300 400" gap="10" {0}>
                                      <button height="90"><text name="title"/></button></list>)",
                                 attributes))
                         .Child<ui::List>("list");
    // Runs again whenever a row is reused, so it must replace what the row had before. SetClick
    // does that, whereas adding a handler each time would make one tap pay several times.
    list.SetRenderer([this](int index, ui::Panel& row) {
      rendered.push_back(index);
      row.As<ui::Button>().SetTitle(ToText(index));
      row.SetClick([this, index] { paid.push_back(index); });
    });
    return list;
  }

  std::vector<int> rendered;
  std::vector<int> paid;
};

// The counts 3, 1, 3, 3 fill 3 + 1 + 3 + 3 rows, which gives the ten entries below. Row 2 is
// filled three times in all, yet a tap on it pays once.
TEST_F(Lists, AReusedRowPaysOnce) {
  ui::List& list = OpenList();
  list.SetCount(3);
  // A Ref watches the row without keeping it: it stays set while the row waits in the pool and
  // turns empty once the row is disposed of.
  const Ref<ui::Panel> third = &list.Row(2);
  list.SetCount(1);
  list.SetCount(3);
  list.SetCount(3);
  EXPECT_THAT(rendered, ElementsAre(0, 1, 2, 0, 0, 1, 2, 0, 1, 2));
  EXPECT_EQ(third, &list.Row(2));
  Tap(*third);
  EXPECT_THAT(paid, ElementsAre(2));

  list.ReturnAllToPool();
  list.Dispose();
  EXPECT_FALSE(third) << "pooled rows end with their list";
}

TEST_F(Lists, AClickSelectsItsRowAlone) {
  ui::List& list = OpenList(R"(select="true")");
  std::vector<int> clicked;
  list.On(Trigger::RowClick).Set([&](const ui::EventContext& click) { clicked.push_back(click.index); });
  list.SetCount(3);
  Tap(list.Row(0));
  Tap(list.Row(2));
  EXPECT_THAT(clicked, ElementsAre(0, 2));
  EXPECT_FALSE(list.Row(0).As<ui::Button>().Selected());
  EXPECT_TRUE(list.Row(2).As<ui::Button>().Selected());
}

// The finger travels 300 units and the content follows by about 270, the rest being used up before
// the drag takes hold. Row 3 lies under the starting point at y 350 and must lose its pressed look
// once the list takes over the finger.
TEST_F(Lists, ADragScrollsGlidesOnAndClicksNothing) {
  ui::List& list = OpenList();
  int ends = 0;
  list.On(Trigger::ScrollEnded).Set([&] { ++ends; });
  list.SetCount(30);
  Drag({100, 350}, {100, 50});
  const float dragged = list.ScrollOffset().y;
  EXPECT_NEAR(dragged, 270, 1);
  EXPECT_FALSE(list.Row(3).As<ui::Button>().Pressed());
  Release({100, 50});
  Advance(0.2);
  EXPECT_GT(list.ScrollOffset().y, dragged + 100);
  Tap({100, 200});  // only stops it
  Advance(1);
  EXPECT_TRUE(paid.empty());
  EXPECT_EQ(ends, 1);

  list.ScrollToStart();
  Drag({100, 50}, {100, 350});
  // Pulling on beyond the first row gives a negative offset for as long as the finger holds it.
  EXPECT_LT(list.ScrollOffset().y, -20);
  Release({100, 350});
  Advance(1.5);
  EXPECT_EQ(list.ScrollOffset().y, 0) << "it springs back from beyond its start";
}

// Both drags begin on an inner list: the first goes mostly sideways over row 0, the second mostly
// upwards over row 2. The main direction of the movement decides which of the two lists scrolls,
// and the other stays at 0.
TEST_F(Lists, AListInARowTakesTheDragsAlongItsOwnAxis) {
  ui::List& outer = Open(R"(<list name="outer" left="0" top="0" size="300" count="9">
        <panel><list name="inner" layout="row" width="fill" count="9"><graph size="100"/></list></panel></list>)")
                        .Child<ui::List>("outer");
  Drag({250, 50}, {50, 20});
  EXPECT_GT(outer.Row(0).Child("inner").ScrollOffset().x, 150);
  EXPECT_EQ(outer.ScrollOffset().y, 0);
  Release({50, 20});
  Drag({250, 250}, {220, 50});
  EXPECT_GT(outer.ScrollOffset().y, 150);
  EXPECT_EQ(outer.Row(2).Child("inner").ScrollOffset().x, 0);
}

// Rows of 90 with a gap of 10 put four of them into the 400 units of height, whatever the count.
TEST_F(Lists, AVirtualListMakesAndRendersOnlyWhatIsInSight) {
  ui::List& list = OpenList(R"(virtual="true")");
  list.SetCount(1000);
  EXPECT_EQ(list.ChildCount(), 4);

  rendered.clear();
  list.ScrollToRow(700);
  // Scrolls just far enough to show the whole row: 704 ends at 70490, so the offset becomes 70490
  // - 400 = 70090. The tap at y 50 then meets 70140, which lies in row 701.
  list.RevealRow(704);
  EXPECT_THAT(rendered, ElementsAre(700, 701, 702, 703, 704));
  Tap({100, 50});
  EXPECT_THAT(paid, ElementsAre(701));

  list.ScrollToRow(999, ui::Animate::Yes);
  Advance(2);
  // The last row stops at the lower edge, 400 - 90 = 310, as there is nothing below it to scroll
  // to.
  EXPECT_EQ(FrameOf(list.Row(999)), (Rect{0, 310, 300, 90}));

  // The old offset lies far beyond two rows, so the list has to return to its start and fill its
  // rows anew.
  list.SetCount(2);
  EXPECT_EQ(list.Row(0).As<ui::Button>().Title(), "0");
  EXPECT_EQ(FrameOf(list.Row(1)), (Rect{0, 100, 300, 90}));
}

// The first renderer empties the list while SetCount is still filling it, so the fill must notice
// after a row that the count has changed. The second list is scrolled after its window is disposed
// of and must not render again.
TEST_F(Lists, AVirtualListMayBeEmptiedOrDisposedUnderItsOwnFeet) {
  ui::List& emptied = OpenList(R"(virtual="true")");
  emptied.SetRenderer([&](int, ui::Panel&) { emptied.SetCount(0); });
  emptied.SetCount(50);
  EXPECT_EQ(emptied.ChildCount(), 0);

  // As in a click that closes the window and then tidies up.
  ui::List& disposed = OpenList(R"(virtual="true")");
  disposed.SetCount(50);
  disposed.ScrollToRow(30);
  disposed.Parent()->Dispose();
  rendered.clear();
  disposed.ScrollToStart();
  EXPECT_THAT(rendered, testing::IsEmpty());
}

// Two columns share 300 - 10 units, 145 each. Row 51 is the second of its line, so it starts at
// 145 + 10 = 155, and four visible lines of two make eight children.
TEST_F(Lists, AVirtualGridFillsItsLines) {
  ui::List& list = OpenList(R"(virtual="true" layout="grid" columns="2")");
  list.SetCount(99);
  list.ScrollToRow(51);
  EXPECT_EQ(list.ChildCount(), 8);
  EXPECT_EQ(FrameOf(list.Row(51)), (Rect{155, 0, 145, 90}));
}

// A drag of 150 units leaves the offset somewhat past 100, and the nearest row start is 100. The
// half second of holding still lets the finger's speed die down, so that no glide carries the list
// on.
TEST_F(Lists, ASnappingListComesToRestAtARow) {
  ui::List& list = OpenList(R"(snap="true")");
  list.SetCount(30);
  Drag({100, 350}, {100, 200});
  Advance(0.5);
  Release({100, 200});
  Advance(1);
  EXPECT_EQ(list.ScrollOffset().y, 100);
}

// The pool goes by the template that an address leads to, not by its spelling: both addresses name
// Test/Heading and get the same row back.
TEST_F(Lists, RowsByHandComeFromThePoolOfTheirAddress) {
  Write("Heading", R"(<label><text name="title"/></label>)");
  Files().Put("windows/addresses.tsv", "ui://abcdefgh1\tTest/Heading\n");
  ui::List& list = OpenList();
  const ui::Panel* heading = &list.AddRow("ui://abcdefgh1");
  const ui::Panel* row = &list.AddRow();
  list.ReturnAllToPool();
  EXPECT_EQ(&list.AddRow("ui://Test/Heading"), heading);
  // The plain row comes from the pool of the list's own template. Taking it doesn't add it to the
  // list, so the count stays at 1.
  EXPECT_EQ(&list.TakeFromPool(), row);
  EXPECT_EQ(list.Count(), 1);
}
