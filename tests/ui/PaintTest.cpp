/*
 * Draws real frames to a small offscreen display, reads the pixels back and compares colours at
 * chosen points. A test opens its markup, calls Draw and then asks At or Count, both of which look
 * at the picture of the latest Draw. The display has 640 by 360 pixels for 1280 by 720 units, so
 * two neighbouring units share a pixel and edges are tested at even numbers. The tests at the end
 * do without a display and check how pictures are shared and how far the glyph atlas grows.
 */
#include "engine/platform/Display.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Texture.h"
#include "engine/storage/ResourceCache.h"
#include "engine/ui/paint/Canvas.h"
#include "engine/ui/paint/Picture.h"
#include "engine/ui/style/Style.h"
#include "engine/ui/text/GlyphAtlas.h"
#include "engine/ui/text/SceneText.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/ColorMatcher.h"
#include "tests/ui/Windows.h"

namespace {

constexpr Color kRed{1, 0, 0};
constexpr Color kGreen{0, 1, 0};
constexpr Color kBlue{0, 0, 1};

// Unlit, so that the red comes out as pure red and can be compared directly.
void MakeRedCube(SceneObject& model) {
  MeshRenderer& renderer = model.Add<MeshRenderer>();
  renderer.mesh = Mesh::Load("Cube");
  renderer.SetMaterial(std::make_shared<Material>("Unlit"));
  renderer.OwnMaterial().SetColor("_Color", kRed);
}

// Before the engine, and so gone after it.
struct SmallScreen {
  std::unique_ptr<Display> display = Display::Open({.title = "", .width = 640, .height = 360, .offscreen = true});
};

class Paint : public SmallScreen, public Windows {
 protected:
  // A display that can't be opened ends the test here, before it is used. The camera clears to
  // black, which is why the tests below expect black wherever nothing is drawn.
  void SetUp() override {
    ASSERT_TRUE(display);
    Rendering().Attach(*display);
    Camera& camera = Objects().Create("Camera").Add<Camera>();
    camera.clear = CameraClear::Color;
    camera.backgroundColor = Color::Black;
  }

  // A change shows in At and Count only after another Draw, since they read the stored copy and
  // not the screen.
  void Draw() {
    engine.Frame(kFrameSeconds, Picture::Draw);
    picture = Rendering().ReadScreen();
  }
  // In units: two to a pixel.
  Color At(int x, int y) const { return picture.At(x / 2, y / 2); }
  // Counts pixels, not units, and uses the same matcher as the point checks, so a slightly
  // different shade still counts.
  int Count(Color color) const {
    int count = 0;
    for (int i = 0; i < picture.width * picture.height; ++i) {
      count += testing::Value(picture.At(i % picture.width, i / picture.width), Looks(color));
    }
    return count;
  }

  Image picture;
};

// The box spans 100 to 500 with its border inside: 100 is green, 108 is the first red, and 490 is
// the last blue before the lower border begins at 492. The point (110, 110) lies inside the square
// but outside the corner's radius of 80, so it stays white. The second box has a transparent fill,
// which would reveal a shadow painted beneath it.
TEST_F(Paint, ABoxHasItsGradientItsBorderInsideAndItsShadowOnlyOutside) {
  Open(R"(<panel inset="0" fill="#FFFFFF"/>
          <panel left="100" top="100" size="400" radius="80" fill="#FF0000 #0000FF" border="8" borderColor="#00FF00"/>
          <panel left="700" top="100" size="400" fill="#FFFFFF00" shadow="panel"/>)");
  Draw();
  EXPECT_THAT(At(300, 98), Looks(Color::White));
  EXPECT_THAT(At(300, 100), Looks(kGreen));
  EXPECT_THAT(At(300, 108), Looks(kRed));
  EXPECT_THAT(At(300, 300), Looks(Color{0.5f, 0, 0.5f}));
  EXPECT_THAT(At(300, 490), Looks(kBlue));
  EXPECT_THAT(At(110, 110), Looks(Color::White));

  EXPECT_THAT(At(900, 498), Looks(Color::White));
  EXPECT_THAT(At(900, 516), Looks(Color{0.7f, 0.7f, 0.7f}));  // half of its 60 % at the shifted edge
  EXPECT_THAT(At(900, 580), Looks(Color::White));
}

// The button and the panel share a look, but only the button shows a rim below its lower edge at
// 180.
TEST_F(Paint, WhatCanBePressedIsThickAndGoesDown) {
  const ui::Panel& window = Open(R"(<panel inset="0" fill="#FFFFFF"/>
          <button name="key" look="primary" left="100" top="100" size="400 80"/>
          <panel look="primary" left="700" top="100" size="400 80"/>)");
  const ui::Rim rim = ui::Style::Get()->FindControl("primary")->In(ui::ControlState::Normal).box.rim;
  Draw();
  EXPECT_THAT(At(300, 182), Looks(rim.color));
  EXPECT_THAT(At(900, 182), testing::Not(Looks(rim.color)));

  Press(Middle(window.Child("key")));
  // Gives the press time to finish its movement. Then the white behind shows at the upper edge,
  // and the rim has gone from below.
  Frames(20);
  Draw();
  EXPECT_THAT(At(300, 102), Looks(Color::White));
  EXPECT_THAT(At(300, 182), testing::Not(Looks(rim.color)));
}

// Partial fills start at the edge or angle where their direction begins: a quarter upwards fills y
// 150 to 200, so 146 is black and 152 red. The clockwise fill starts at the top and covers 0.625 *
// 360 = 225 degrees, which takes in (280, 180) at about 194 degrees but not (220, 120) at about
// 256. The turned green square is larger than its clipping parent, so its colour must end exactly
// at the parent's edges.
TEST_F(Paint, FillsClipsFadesAndGreys) {
  Open(R"(<image left="0" top="0" size="200" fill="#FF0000" amount="0.25" direction="up"/>
          <image left="200" top="0" size="200" fill="#FF0000" amount="0.625" direction="clockwise"/>
          <image left="400" top="0" size="200" fill="#FF0000" amount="0.25" direction="anticlockwise"/>
          <panel left="0" top="300" size="200" clip="true"><panel size="400" rotation="30" fill="#00FF00"/></panel>
          <panel left="300" top="300" size="100" alpha="0.5"><panel inset="0" fill="#0000FF"/></panel>
          <panel left="500" top="300" size="100" greyed="true" fill="#00FF00"/>)");
  Draw();
  const std::pair<Vec2, Color> expected[] = {{{100, 146}, Color::Black}, {{100, 152}, kRed},
                                             {{350, 50}, kRed},          {{280, 180}, kRed},
                                             {{220, 120}, Color::Black}, {{250, 50}, Color::Black},
                                             {{450, 50}, kRed},          {{550, 50}, Color::Black},
                                             {{450, 150}, Color::Black}, {{198, 498}, kGreen},
                                             {{200, 400}, Color::Black}, {{100, 298}, Color::Black},
                                             {{350, 350}, {0, 0, 0.5f}}, {{550, 350}, {0.52f, 0.6f, 0.68f}}};
  for (const auto& [point, color] : expected) {
    EXPECT_THAT(At(ToInt(point.x), ToInt(point.y)), Looks(color)) << ToText(point);
  }
}

// The green middle is half as wide as the picture, so at zoom 1 it covers 200 to 400 on screen and
// 140 is still red. At zoom 2 it fills the whole frame from 100 to 500, and nothing may spill over
// to 90.
TEST_F(Paint, APictureDrawsNearerWithinItsFrame) {
  Image target = Image::Filled(40, 40, kRed);
  target.Paste(10, 10, Image::Filled(20, 20, kGreen));
  const ui::Panel& window = Open(R"(<image name="photo" left="100" top="100" size="400" fit="cover"/>)");
  ui::Image& photo = window.Child<ui::Image>("photo");
  photo.SetTexture(Texture::FromImage(target, {.mipmaps = false}));
  for (const auto& [zoom, edge] : {std::pair{1.f, kRed}, {2.f, kGreen}}) {
    photo.SetZoom(zoom);
    Draw();
    EXPECT_THAT(At(140, 300), Looks(edge)) << zoom;
    EXPECT_THAT(At(300, 300), Looks(kGreen)) << zoom;
    EXPECT_THAT(At(90, 300), Looks(Color::Black)) << zoom;
  }
}

// Drawing both texts in one batch would save a call but lift the red letters above the green
// square that covers them. The square of 200 units must show as 100 by 100 pixels, and the
// remaining blue can come only from the outline, as the blue square is hidden.
TEST_F(Paint, BatchesNeverChangeWhatIsOnTop) {
  Open(R"(<panel left="0" top="0" size="200" fill="#0000FF"/>
          <text left="0" top="0" type="hero" text="HH" color="#FF0000"/>
          <panel left="0" top="0" size="200" fill="#00FF00"/>
          <text left="400" top="0" type="hero" text="HH" color="#FFFFFF" outline="6" outlineColor="#0000FF"/>)");
  Draw();
  EXPECT_EQ(Count(kRed), 0);
  EXPECT_EQ(Count(kGreen), 100 * 100);
  EXPECT_GT(Count(Color::White), 400);
  EXPECT_GT(Count(kBlue), 400);
}

TEST_F(Paint, ACrowdedScreenTakesFewCallsAndIsNotRebuiltWhileUnchanged) {
  ui::Panel& sheet = Ui().Packages().Create("Trials", "Skins");
  Ui().Root().AddChild(sheet);
  ui::Canvas canvas;
  // Lets whatever moves at the opening come to rest, so that the frames counted below find nothing
  // changed.
  Advance(1);
  canvas.Draw(Ui());
  EXPECT_LT(canvas.DrawCalls(), 20);

  // Counting starts after the first Draw, which may still allocate. The three frames and the
  // second Draw must then manage without new memory.
  const AllocationCounter allocations;
  Frames(3);
  canvas.Draw(Ui());
  EXPECT_EQ(canvas.Repaints(), 1);
  EXPECT_EQ(allocations.Count(), 0);
  sheet.SetAlpha(0.5f);
  canvas.Draw(Ui());
  EXPECT_EQ(canvas.Repaints(), 2);
}

// The holder's middle, (300, 200), is the origin for the model, with y pointing up. Raised by 40
// and scaled to 100, the cube covers x 250 to 350 and y 110 to 210: red over the blue background,
// but hidden from 300 on by the green panel that follows the holder.
TEST_F(Paint, AHeldObjectLiesBetweenItsNeighboursAndFadesWithItsHolder) {
  ui::Panel& window = Open(R"(<panel inset="0" fill="#0000FF"/><graph name="holder" left="200" top="100" size="200"/>
                              <panel left="300" top="0" size="200 720" fill="#00FF00"/>)");
  ui::Graph& holder = window.Child<ui::Graph>("holder");
  SceneObject& model = holder.Host().AddChild("Model");
  model.SetLocalPosition({0, 40, 0});
  model.SetLocalScale(Vec3::One * 100);
  MakeRedCube(model);
  holder.Hold(model);
  Draw();
  EXPECT_THAT(At(260, 120), Looks(kRed));
  EXPECT_THAT(At(260, 220), Looks(kBlue));
  EXPECT_THAT(At(320, 160), Looks(kGreen));

  holder.SetAlpha(0.5f);
  Draw();
  // Half red over blue. The model has to take over the holder's alpha, although it is a scene
  // object and no part of the markup.
  EXPECT_THAT(At(260, 120), Looks(Color{0.5f, 0, 0.5f}));
  EXPECT_THAT(At(260, 220), Looks(kBlue));
  EXPECT_THAT(At(320, 160), Looks(kGreen));
}

TEST_F(Paint, WhatACameraSeesStandsUprightInALoaderAndIsClearAround) {
  Open(R"(<panel inset="0" fill="#0000FF"/><loader url="RenderTexture/RoleShow" left="0" top="0" size="400"/>)");
  Camera& camera = Objects().Create("Stage").Add<Camera>();
  camera.Object().SetPosition({0, 99.4f, -3});
  camera.clear = CameraClear::Depth;
  // The same path as in the loader's url, so the camera draws into the very texture that the
  // loader shows.
  camera.targetTexture = Resources().Load<RenderTexture>("RenderTexture/RoleShow");
  SceneObject& model = Objects().Create("Model");
  // The camera stands at height 99.4, so a cube at 100 appears above the middle of the loader and
  // one at 98.8 below it. A texture shown upside down would swap the two.
  model.SetPosition({0, 100, 0});
  MakeRedCube(model);
  Draw();
  EXPECT_THAT(At(200, 120), Looks(kRed));
  EXPECT_THAT(At(200, 280), Looks(kBlue));

  model.SetPosition({0, 98.8f, 0});  // no repaint is asked for
  Draw();
  EXPECT_THAT(At(200, 120), Looks(kBlue));
  EXPECT_THAT(At(200, 280), Looks(kRed));
}

// At 60 degrees the width shrinks to about half, 400 * 0.5 = 200 around the middle at x 400, so
// 240 and 560 are empty. Perspective lifts the near left side above the old edge at 100 and lowers
// the far right side below it.
TEST_F(Paint, TurnedAboutTheVerticalABoxIsNarrowerAndItsNearSideTaller) {
  Open(R"(<panel left="200" top="100" size="400" fill="#FF0000" rotationY="60"/>)");
  Draw();
  EXPECT_THAT(At(400, 300), Looks(kRed));
  EXPECT_THAT(At(240, 300), Looks(Color::Black));
  EXPECT_THAT(At(560, 300), Looks(Color::Black));
  EXPECT_THAT(At(320, 96), Looks(kRed));
  EXPECT_THAT(At(470, 104), Looks(Color::Black));
}

TEST_F(Paint, AFigureRestsUntilItsAnimationIsPlayedAndTellsWhenThatEnds) {
  auto& box = Open(R"(<loader name="box" skin="gift_box"/>)").Child<ui::Loader>("box");
  Draw();
  const Image atRest = picture;
  // More than 1000 pixels must differ from the black background, otherwise the comparisons that
  // follow could pass with nothing drawn.
  EXPECT_LT(Count(Color::Black), picture.width * picture.height - 1000);
  Advance(0.5f);
  Draw();
  EXPECT_TRUE(picture.pixels == atRest.pixels);

  bool ended = false;
  box.GetTransition("still").Play([&] { ended = true; });
  Advance(1);
  Draw();
  // One second in, the animation is still running and has changed the picture. A further second
  // and a half has to bring it to its end.
  EXPECT_FALSE(ended || picture.pixels == atRest.pixels);
  Advance(1.5f);
  EXPECT_TRUE(ended);
}

// Aligned left and bottom, the letter grows to the right and upwards from its position, which
// appears in the middle of the screen. All the red must therefore lie in the upper right quarter.
TEST_F(Paint, TextStandsInTheScene) {
  SceneObject& sign = Objects().Create("Sign");
  sign.SetPosition({0, 0, 5});
  SceneText& text = sign.Add<SceneText>();
  text.text = "H";
  text.color = kRed;
  text.align = ui::TextAlign::Left;
  text.valign = ui::TextVAlign::Bottom;
  Draw();
  const int all = Count(kRed);
  EXPECT_GT(all, 300);
  // Count takes its bounds from the picture, so after the cropping it sees that quarter alone.
  picture = picture.Cropped(320, 0, 320, 180);
  EXPECT_EQ(Count(kRed), all);
}

using Painting = Windows;

// Two addresses lead to one shared picture. It outlives the first pointer and ends with the
// second, so whatever finds pictures again must not own them.
TEST_F(Painting, PicturesAreSharedAndGoWithTheirLastUser) {
  auto first = ui::Picture::Find("goods/gift");
  auto second = ui::Picture::Find("ui://vk2f2eo8uhbq5g8");
  ASSERT_TRUE(first);
  EXPECT_EQ(first, second);
  const std::weak_ptr<const ui::Picture> watched = first;
  first.reset();
  EXPECT_FALSE(watched.expired());
  second.reset();
  EXPECT_TRUE(watched.expired());

  EXPECT_FALSE(ui::Picture::Find("icons/nothing"));
  const std::string urls = *Files().Read("art/ui/urls.tsv");
  for (const std::string_view row : Lines(urls)) {
    if (row.starts_with("ui://")) {
      EXPECT_TRUE(ui::Picture::Exists(SplitViews(row, '\t')[0])) << row;
    }
  }
}

// Fifty sizes of 17 different letters would fill page after page if the atlas kept them all. The
// batches must not be empty either, as dropping the text would also keep the page count low.
TEST_F(Painting, TheAtlasDoesNotGrowWithoutEnd) {
  ui::Painter painter;
  ui::TextLayout text;
  text.SetText("ABCDEFGHKMNOPQRSW");
  ui::TextLook look;
  for (look.size = 150; look.size < 200; ++look.size) {
    text.SetLook(look);
    painter.Begin({4000, 720}, 1);
    painter.DrawText({}, text, Color::White);
    ASSERT_FALSE(painter.List().Batches().empty());
    ASSERT_LE(painter.Atlas().PageCount(), 5);
  }
}

}  // namespace
