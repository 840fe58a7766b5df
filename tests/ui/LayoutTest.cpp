/*
 * Checks where the layout puts things, by opening small pieces of markup and comparing the
 * resulting frames in root units. A table covers the static rules, while the later tests change a
 * text, the screen size or an offset and look again. Except where a test sets another screen size,
 * the root measures 1280 by 720 units, and the expected numbers follow from that.
 */
#include "engine/render/RenderWorld.h"
#include "engine/ui/objects/Lift.h"
#include "tests/ui/Windows.h"

using Layout = Windows;

TEST_F(Layout, PlacesByAnchorsRowsColumnsAndGrids) {
  // Panels without anchors are centred: 200 by 100 lands at (1280 - 200) / 2 = 540 and (720 - 100)
  // / 2 = 310. Pairs such as inset and margin name the vertical value first, but gap names the
  // horizontal one first. In the row with fill and fill:3, 1280 - 40 - 2 * 20 leaves 1200 units,
  // shared as 300 and 900, so x starts at 40 + 20 + 300 + 20 = 380.
  const struct {
    const char* content;
    Rect frame;  // of "x"
  } cases[] = {
      {R"(<panel name="x" size="200 100"/>)", {540, 310, 200, 100}},
      {R"(<panel name="x" size="100" right="edge" bottom="s"/>)", {1148, 612, 100, 100}},
      {R"(<panel name="x" look="icon"><icon url="icons/wind" size="50%"/></panel>)", {604, 324, 72, 72}},
      {R"(<column width="100"><image name="x" url="goods/gift" width="fill"/></column>)", {590, 310, 100, 100}},
      {R"(<panel name="x" inset="10 25%"/>)", {320, 10, 640, 700}},
      {R"(<panel name="x" size="50% 20" x="-100" top="0"/>)", {220, 0, 640, 20}},
      {R"(<panel size="400" padding="10 20" left="0" top="0"><panel name="x" size="fill"/></panel>)",
       {20, 10, 360, 380}},
      {R"(<row name="x" gap="10" padding="5"><panel size="30"/><panel size="20 60" margin="0 10"/></row>)",
       {595, 325, 90, 70}},
      {R"(<row inset="0" gap="20"><panel size="40"/><panel width="fill"/><panel name="x" size="fill:3 100"/></row>)",
       {380, 310, 900, 100}},
      {R"(<row inset="0" justify="spread" align="end"><panel size="80"/><panel name="x" size="80"/></row>)",
       {1200, 640, 80, 80}},
      {R"(<column inset="0" gap="8"><panel height="50" visible="false"/><panel name="x" height="10"/></column>)",
       {0, 0, 1280, 10}},
      {R"(<column inset="0"><panel height="50" visible="false" keepRoom="true"/><panel name="x" size="10" self="end"/>
          </column>)",
       {1270, 50, 10, 10}},
      {R"(<row left="0" top="0"><panel size="90"/><panel name="x" size="10" right="-5" top="0"/></row>)",
       {85, 0, 10, 10}},
      {R"(<grid left="0" top="0" width="210" columns="2" gap="10 4">
            <panel height="30"/><panel height="50"/><panel height="20"/><panel name="x"/></grid>)",
       {110, 54, 100, 20}},
  };
  for (const auto& [content, frame] : cases) {
    EXPECT_EQ(FrameOf(Open(content).Child("x")), frame) << content;
    // Empties the root before the next case, which again opens a panel called x.
    Ui().Root().DisposeChildren();
  }
}

// The box has a fixed width and no height, so a longer text has to wrap and push the height up
// while the anchors keep the middle.
TEST_F(Layout, ADialogGrowsWithItsTextAndStaysInTheMiddleOfEveryScreen) {
  ui::Panel& window = Open(R"(<column name="box" width="400" padding="20"><text name="info" text="Short"/></column>
                              <panel name="corner" size="10" right="0" bottom="0"/>)");
  ui::Panel& box = window.Child("box");
  const float oneLine = box.Size().y;
  window.Child<ui::Text>("info").SetText("A text that is much too long for a single line of this narrow dialog.");
  EXPECT_GT(box.Size().y, oneLine + 20);

  // Pixels, then the units they should give. The smaller of width / 1280 and height / 720 is the
  // scale: 1024 by 768 gives 0.8 and so 1280 by 960 units, 2520 by 1080 gives 1.5 and so 1680 by
  // 720. At least 1280 by 720 units therefore fit on either screen.
  const std::pair<Vec2, Vec2> screens[] = {{{1024, 768}, {1280, 960}}, {{2520, 1080}, {1680, 720}}};
  for (const auto& [pixels, units] : screens) {
    Rendering().SetScreenSize(ToInt(pixels.x), ToInt(pixels.y));
    Frames();
    EXPECT_LT(Distance(Middle(box), units / 2), 0.01f);
    // The corner panel's far edge must map back to the last pixel, which checks the conversion in
    // the other direction too.
    EXPECT_LT(Distance(Ui().RootToScreen(FrameOf(window.Child("corner")).Max()), pixels), 0.01f);
  }
}

// With no gap in the row, the name gets exactly what the number leaves of the 200 units, and the
// number keeps its natural width.
TEST_F(Layout, ALongNameYieldsBeforeTheNumberBesideIt) {
  ui::Panel& window =
      Open(R"(<row width="200"><text name="who" fit="ellipsis"/><text name="score" text="1200"/></row>)");
  const float scoreWidth = window.Child<ui::Text>("score").Size().x;
  window.Child<ui::Text>("who").SetText("Somebody with a name that never seems to end");
  EXPECT_EQ(window.Child<ui::Text>("score").Size().x, scoreWidth);
  EXPECT_NEAR(window.Child<ui::Text>("who").Size().x, 200 - scoreWidth, 0.01f);
}

// The veil comes after the row and covers the whole screen, so the button can be hit only while it
// hangs in the overlay above. Its place in the row must stay reserved meanwhile, or the neighbour
// would move up.
TEST_F(Layout, ALiftedButtonKeepsItsSpotAndReturnsToItsPlace) {
  ui::Panel& window = Open(R"(<row name="bar" gap="10"><graph name="a" size="50"/><graph name="b" size="50"/></row>
                              <graph name="veil" inset="0"/><panel name="overlay" left="30" top="70"/>)");
  ui::Panel& button = window.Child("a");
  const Rect before = FrameOf(button);
  const Rect neighbour = FrameOf(window.Child("b"));
  ui::Lift lift;
  lift.Raise(button, window.Child("overlay"));
  EXPECT_EQ(FrameOf(button), before);
  EXPECT_EQ(FrameOf(window.Child("b")), neighbour);
  EXPECT_EQ(Ui().ObjectAt(before.Center()), &button);

  // A window that was still on its way in when a guide took its button.
  ui::Panel& bar = window.Child("bar");
  bar.SetOffset({0, 16});
  // The raised button no longer hangs in the bar, so it takes over the bar's offset only when
  // Follow is called.
  lift.Follow();
  EXPECT_EQ(FrameOf(button).Center(), before.Center() + Vec2(0, 16));
  bar.SetOffset({});

  lift.PutBack();
  EXPECT_EQ(FrameOf(button), before);
  // Going back means the old position among the children as well, not merely the old parent.
  EXPECT_THAT(window.Child("bar").Children(), testing::ElementsAre(&button, &window.Child("b")));
}
