/*
 * Writes small window files in XML, opens or checks them, and compares the built tree, its layout
 * and the reported errors with what the markup asks for. Text passed to Open becomes a window,
 * while Write stores a named component that skins and loaders can use. Errors gather until
 * TakeErrors hands them over, so a test that provokes one takes it. Later tests turn to lifetimes,
 * such as packages removed under a live loader, and to the cost of an unchanged window.
 */
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/format/Check.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/stage/Markers.h"
#include "tests/support/AllocationCounter.h"
#include "tests/ui/Windows.h"

using testing::ElementsAre;
using testing::HasSubstr;
using WindowFile = Windows;

TEST_F(WindowFile, EveryMistakeIsReportedWithFileAndLine) {
  const std::pair<const char*, const char*> cases[] = {
      {R"(<pannel/>)", "no element <pannel>"},
      {R"(<panel text="x"/>)", "no attribute text"},
      {R"(<panel width="wide"/>)", R"(width can't be "wide")"},
      {R"(<panel fill="mauve"/>)", "mauve"},
      {R"(<panel alpha="1" alpha="0"/>)", "set twice"},
      {R"(<panel>hello</panel>)", "stray text"},
      {R"(<image url="icons/no_such"/>)", "icons/no_such"},
      {R"(<loader url="ui://Test/Bad"/>)", "shows itself"},
      {R"(<text text="@no_such"/>)", R"(no text "no_such")"},
      {R"(<button skin="no_such"/>)", R"(no skin "no_such")"},
      {R"(<panel skin="Bad"/>)", "made of itself"},
      {R"(<button skin="primary"><part name="no_such"/></button>)", R"(no part "no_such")"},
      {R"(<panel class="NoSuch"/>)", "NoSuch"},
      {R"(<panel name="a"/><panel name="a"/>)", R"(two children "a")"},
      {R"(<panel show="mode:1"/>)", R"(no controller "mode")"},
      {R"(<controller name="c" pages="2"/><panel show="c:2"/>)", R"(no page "2")"},
      {R"(<controller name="c" pages="2"/><panel><when page="c:1" colour="x"/></panel>)", "no attribute colour"},
      {R"(<controller name="c" pages="3"/><button page="c:!0"/>)", "one page"},
      {R"(<transition name="t"><tween seconds="-1" alpha="0"/></transition>)", R"(seconds can't be "-1")"},
      {R"(<transition name="t"><mark><tween seconds="1" alpha="0"/></mark></transition>)", "has no children"},
      {R"(<list><panel><text colour="x"/></panel></list>)", "no attribute colour"},
      {R"(<transition name="t"><tween target="gone" seconds="1" alpha="0"/></transition>)", R"(no target "gone")"},
      {R"(<transition name="t"><tween seconds="1" amount="0 1"/></transition>)", "amount"},
      {R"(<transition name="t" use="no_such"/>)", R"(no transition "no_such")"},
      {R"(<panel></row>)", "mismatch"},
  };
  for (const auto& [mistake, words] : cases) {
    const Log freshLog;  // each mistake is told once in a game
    Write("Bad", Format("<window>\n{0}\n</window>", mistake));
    ui::CheckWindows([](const std::string& id) { return id != "no_such"; });
    const std::vector<std::string> errors = TakeErrors();
    ASSERT_FALSE(errors.empty()) << mistake;
    const int line = Contains(words, "itself") ? 1 : 2;  // that is the whole component's fault
    EXPECT_THAT(errors.front(), HasSubstr(Format("windows/Test/Bad.xml:{0}: ", line)));
    EXPECT_THAT(errors.front(), HasSubstr(words));
  }
}

TEST_F(WindowFile, SkinsTakeAttributesPartsAndChildren) {
  Write("Frame", R"(<column width="300" gap="5"><text name="head" text="skin"/><slot/><panel name="foot"/></column>)");
  ui::Panel& box = Open(R"(<panel name="box" skin="Frame" width="500">
                             <part name="head" text="own"/>
                             <button name="ok" title="@yes"/>
                           </panel>)")
                       .Child("box");
  // The panel's own width of 500 wins over the skin's 300, and its part replaces the text of head.
  // The button lands in the slot, between head at index 0 and foot, so its index is 1.
  EXPECT_EQ(box.Size().x, 500);
  EXPECT_EQ(box.Child<ui::Text>("head").GetText(), "own");
  EXPECT_EQ(box.IndexOfChild(box.Child("ok")), 1);

  // The box was built before this translator was set, so Retranslate has to look up @yes again.
  Ui().SetTranslator([](const std::string& id) { return id == "yes" ? "Oui" : "?"; });
  Ui().Retranslate();
  EXPECT_EQ(box.Child<ui::Button>("ok").Title(), "Oui");
}

TEST_F(WindowFile, LookUpsGoThroughArrangementsButNotIntoNamedPanels) {
  // A column is passed through even though it has a name, and so is a panel without one. The named
  // panel keeps its children to itself: inner is reached only by a path that starts with own.
  ui::Panel& window = Open(R"(<column name="c"><panel><text name="deep"/></panel></column>
                              <panel name="own"><text name="inner"/></panel>)");
  EXPECT_TRUE(window.Find("deep"));
  EXPECT_FALSE(window.Find("inner"));
  EXPECT_TRUE(window.Find("own/inner"));
}

TEST_F(WindowFile, WhatIsMissingTestsFalseLogsOnceAndDoesNothing) {
  ui::Panel& window = Open(R"(<text name="words"/>)");
  // The second round repeats each mistake to show that it isn't logged again: two rounds leave
  // three errors, not six.
  for (int round = 0; round < 2; ++round) {
    ui::List& list = window.Child<ui::List>("gone");
    list.SetRenderer([](int, ui::Panel&) { ADD_FAILURE(); });
    list.SetCount(3);
    list.Child<ui::Button>("deeper").SetClick([] {});
    list.GetController("c").SetPage(1);
    window.AddChild(list);
    // The child words does exist but is a text, so asking for a button fails just like a missing
    // name. The Ref is used after a frame has passed, so what it holds must live at least that
    // long.
    const Ref<ui::Button> kept = &window.Child<ui::Button>("words");
    Frames();
    kept->SetTitle("harmless");
    EXPECT_FALSE(list || kept || window.GetController("mode"));
  }
  EXPECT_EQ(window.ChildCount(), 1);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Window/gone"), HasSubstr("Window/words"), HasSubstr("mode")));
}

TEST_F(WindowFile, PagesShowMoveAndSelect) {
  ui::Panel& window = Open(R"(<controller name="mode" pages="hip scope photo"/>
      <panel name="mark" show="mode:!hip"/>
      <panel name="fire" size="100" right="0" top="0"><when page="mode:1" left="0" right="none" alpha="0.5"/></panel>
      <button name="tab" page="mode:photo"/>)");
  ui::Controller& mode = window.GetController("mode");
  ui::Panel& fire = window.Child("fire");
  EXPECT_FALSE(window.Child("mark").IsShown());

  mode.SetPage(1);
  EXPECT_TRUE(window.Child("mark").IsShown());
  EXPECT_EQ(fire.Position().x, 0);
  // Pages count from 0, so three names give 0 to 2. A page out of range is reported and leaves the
  // current one in place.
  mode.SetPage(3);
  EXPECT_EQ(mode.Page(), 1);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no page 3")));

  // The button chooses page 2, which ends the overrides of page 1: right="0" holds again, and 1280
  // - 100 gives 1180, with alpha back at 1.
  Tap(window.Child("tab"));
  EXPECT_EQ(mode.Page(), 2);
  EXPECT_TRUE(window.Child<ui::Button>("tab").Selected());
  EXPECT_EQ(fire.Position().x, 1180);
  EXPECT_EQ(fire.Alpha(), 1);
}

TEST_F(WindowFile, ATextKeepsItsOwnSizeOnPagesThatLeaveItsTypeAlone) {
  ui::Panel& window = Open(R"(<controller name="critical" pages="2"/>
      <text name="damage" fontSize="77"><when page="critical:1" type="heading"/></text>)");
  const ui::Text& damage = window.Child<ui::Text>("damage");
  EXPECT_EQ(damage.Look().size, 77);
  // The heading type of page 1 brings its own size. Going back to page 0 must restore the 77 from
  // the markup.
  window.GetController("critical").SetPage(1);
  EXPECT_NE(damage.Look().size, 77);
  window.GetController("critical").SetPage(0);
  EXPECT_EQ(damage.Look().size, 77);
}

TEST_F(WindowFile, ASkinThatIsNamedLikeAComponentIsReported) {
  // A slash is how a package and its component are written together, so a skin's name can't hold
  // one.
  Files().Put("windows/skins/bad.xml", R"(<skins><panel name="big/red"/></skins>)");
  ui::CheckWindows([](const std::string&) { return true; });
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("windows/skins/bad.xml:1: ")));
}

TEST_F(WindowFile, ALoadersPicturesAndComponentsOutliveTheirPackage) {
  Write("Guide", R"(<panel><controller name="step" pages="3"/><icon name="hand" url="goods/gift"/></panel>)");
  Ui().Packages().Add("Folder/Test");
  ui::Loader& loader = Open(R"(<loader name="guide"/>)").Child<ui::Loader>("guide");
  loader.SetUrl("ui://Test/Guide");
  const std::weak_ptr<const ui::Picture> hand = loader.Child<ui::Image>("hand").GetPicture();

  // The registry forgets the package at once, but the loader still shows its component. The frame
  // and the page change that follow need the component, its controller and its picture to be
  // alive.
  Ui().Packages().Remove("Folder/Test");
  EXPECT_FALSE(Ui().Packages().Has("Folder/Test"));
  Frames();
  loader.GetController("step").SetPage(2);
  EXPECT_FALSE(hand.expired());

  loader.SetUrl("");
  Frames();
  EXPECT_TRUE(hand.expired());
}

TEST_F(WindowFile, APackageThatIsLoadedWholeReadsNoFileUntilItsAssetsAreUnloaded) {
  const auto write = [](std::string_view line) {
    Files().Put("windows/Test/Note.xml", Format(R"(<panel><text name="line" text="{0}"/></panel>)", line));
  };
  const auto read = [] { return Ui().Packages().Create("Test", "Note").Child<ui::Text>("line").GetText(); };
  write("first");
  // Load::All reads the files now, so the second text stays unseen until UnloadAssets drops what
  // was read. The package itself stays registered, and the next Create reads the file again.
  Ui().Packages().Add("Test", ui::PackageRegistry::Load::All);
  write("second");
  EXPECT_EQ(read(), "first");
  Ui().Packages().UnloadAssets("Test");
  EXPECT_TRUE(Ui().Packages().Has("Test"));
  EXPECT_EQ(read(), "second");
}

struct Card : ui::Button {
  void OnBuilt() override { Child<ui::Text>("title").SetText("built"); }
};

TEST_F(WindowFile, RowsMayBeClassesOfTheGame) {
  // The name must be bound before Open builds the rows, since a class that isn't known is an
  // error.
  Ui().Packages().Bind<Card>("Card");
  ui::List& list = Open(R"(<list name="cards" count="2"><button class="Card"/></list>)").Child<ui::List>("cards");
  EXPECT_EQ(list.Row(1).As<Card>().Title(), "built");
}

struct Behaviour : Component {
  void OnCreate() override { hooks->push_back("create"); }
  void OnFrame() override { hooks->push_back("frame"); }
  void OnDestroy() override { hooks->push_back("destroy"); }

  // Must be set before the first hook runs, since the hooks don't test it for null. Setting it
  // right after Add is early enough because the host doesn't wake before its panel is on the
  // stage.
  std::vector<std::string>* hooks = nullptr;
  DESCRIBE(Behaviour, (Component))
};

TEST_F(WindowFile, AHostWakesWhenItsPanelHangsOnTheStageAndSleepsWhileThatIsHidden) {
  std::vector<std::string> hooks;
  ui::Panel& layer = Open("");
  ui::Panel& panel = ui::Make<ui::Panel>("Panel");
  panel.Host().Add<Behaviour>().hooks = &hooks;
  EXPECT_TRUE(hooks.empty());
  layer.AddChild(panel);
  Frames();
  layer.SetVisible(false);
  Frames(3);
  layer.Dispose();
  EXPECT_THAT(hooks, ElementsAre("create", "frame", "destroy"));
}

TEST_F(WindowFile, AMarkerFollowsItsTargetAndSurvivesIt) {
  const Camera& camera = Objects().Create("Camera").Add<Camera>();
  Ui().WorldMarkers().SetCamera([&] { return &camera; });
  SceneObject& target = Objects().Create("Target");
  ui::Panel& marker = Open(R"(<panel name="marker" size="40"/>)").Child("marker");
  Ui().WorldMarkers().Follow(marker, target, {0, 2, 0});

  target.SetPosition({0, 0, -10});
  Frames();
  EXPECT_FALSE(marker.IsShown());

  target.SetPosition({0, 0, 10});
  Frames();
  Objects().Destroy(target);
  Frames(2);
  EXPECT_TRUE(marker.IsShown());
  // The marker stays where the target last was. A point 2 up and 10 ahead has slope 0.2, and half
  // the screen's height, 360, spans tan 30 = 0.577, so it lies 360 * 0.2 / 0.577 = 125 above the
  // middle.
  EXPECT_LT(Distance(Middle(marker), {640, 360 - 360 * 0.2f / std::tan(Radians(30))}), 0.1f);
}

TEST_F(WindowFile, AnUnchangedWindowCostsNoRepaintAndNoMemory) {
  ui::Panel& window = Open(R"(<text name="ammo" text="5"/><list name="clip" count="5"><icon url="icons/bullet"/></list>
                              <panel visible="false"><text name="hidden"/></panel>)");
  ui::Painter painter;
  painter.Begin({1280, 720}, 1);
  Ui().Paint(painter);
  // The paint above has cleared the need to paint, and a change inside a hidden panel must not
  // raise it again. It is made before the count starts, so its memory isn't counted.
  window.Child<ui::Text>("hidden").SetText("unseen");
  Frames(2);

  const AllocationCounter allocations;
  window.Child<ui::Text>("ammo").SetText("5");
  window.Child<ui::List>("clip").SetCount(5);
  Frames(2);
  EXPECT_EQ(allocations.Count(), 0);
  EXPECT_FALSE(Ui().NeedsPaint());

  window.Child<ui::Text>("ammo").SetText("4");
  EXPECT_TRUE(Ui().NeedsPaint());
}
