/*
 * Runs a mixed set of small helpers inside a whole test game: object pools, screen fades, frame
 * counters, the log, and components that turn, scroll or trail. A test usually adds the helper to
 * a fresh object, advances time or frames, and reads the effect from the scene or the overlay.
 * Expected errors are taken out of the log by the test that causes them.
 */
#include <gmock/gmock.h>

#include "attic/core/BraskCameraFade.h"
#include "attic/core/BraskFPS.h"
#include "attic/core/BraskLog.h"
#include "attic/core/BraskLookAt.h"
#include "attic/core/BraskMonoRotation.h"
#include "attic/core/BraskRenderQueue.h"
#include "attic/core/BraskResources.h"
#include "attic/core/BraskUVAnim.h"
#include "attic/core/Crc16.h"
#include "attic/core/GameUtilControls.h"
#include "attic/core/TrailRendererClear.h"
#include "engine/base/WallClock.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/AsyncPool.h"
#include "game/core/FPSPrinter.h"
#include "game/core/GameUtil.h"
#include "game/core/ScreenShotHelper.h"
#include "tests/support/GameTest.h"

namespace {

class Helpers : public testing::Test, public GameTest {
 protected:
  static constexpr const char* kThing = "Prefabs/PropModel/hydrant";

  template <class T>
  static T& Overlay(std::string_view name) {
    return Ui().Root().Child<T>(name);
  }

  // GameTest is a base class and so is constructed first, which lets this member already use the
  // world.
  SceneObject& thing = Objects().Create("Thing");
};

TEST(Crc16, ComesLowByteFirst) {
  EXPECT_EQ(Crc16::CalculateCrc16(""), 0xFFFF);
  EXPECT_EQ(Crc16::CalculateCrc16("abc"), 0x4957);
  // The widely used Modbus variant gives 0x4B37 for this text. Here the two bytes are swapped.
  EXPECT_EQ(Crc16::CalculateCrc16("123456789"), 0x374B);
}

TEST_F(Helpers, APoolWaitsForItsTemplateOnlyOnce) {
  AsyncPool& pool = AsyncPool::Init(&thing, "Pool", kThing, 0);
  std::vector<SceneObject*> made;
  const auto order = [&] { pool.CreateObjectAsync({1, 2, 3}, {}, [&](SceneObject& copy) { made.push_back(&copy); }); };
  order();
  EXPECT_TRUE(made.empty());
  Frames(3);
  ASSERT_EQ(made.size(), 1u);
  EXPECT_TRUE(made[0]->IsActive() && made[0]->Position() == Vec3(1, 2, 3));
  made[0]->SetActive(false);
  // The inactive copy is used again, and without any wait, as no frame passes before the check.
  order();
  EXPECT_THAT(made, testing::ElementsAre(made[0], made[0]));

  made[0]->SetActive(false);
  // Makes the pool give up its inactive copy, so the next order brings a different object.
  pool.Clear();
  order();
  Frames(3);
  EXPECT_NE(made.at(2), made[0]);

  // A path without a template logs one error and drops the order without calling back.
  AsyncPool::Init(&thing, "Pool", "Nowhere", 0).CreateObjectAsync({}, {}, [](SceneObject&) { ADD_FAILURE(); });
  Frames(3);
  EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(Helpers, TheSpawnerUsesCopiesAgainAndDeletesThemWhereverTheyAre) {
  BraskResources& spawner = BraskResources::Instance();
  EXPECT_FALSE(spawner.Show(""));
  EXPECT_EQ(log.Count("特效路径不能为空"), 1);

  // References that turn false when their object is destroyed, which the check after Delete relies
  // on.
  const Ref first = spawner.Show(kThing);
  const Ref second = spawner.Show(kThing, &thing, Vec3::Up, {}, Vec3::One * 2);
  EXPECT_TRUE(second->Parent() == &thing && second->Scale().x == 2 && first->Parent() != &thing);
  first->SetActive(false);
  // Being inactive is what marks a copy as free for the next request.
  EXPECT_EQ(spawner.Show(kThing), first.Get());
  spawner.Delete();
  EXPECT_FALSE(first || second);

  const Ref kept = spawner.Show(kThing);
  // Forgets the copies without destroying them, so the Delete that follows no longer finds this
  // one.
  spawner.Clear();
  spawner.Delete();
  EXPECT_TRUE(kept);
}

TEST_F(Helpers, AFadeCallsBackOnceAndOnlyAFadeInStays) {
  BraskCameraFade& fade = BraskCameraFade::Instance();
  const ui::Image& cover = Overlay<ui::Image>("BraskCameraFade");
  int calls = 0;
  // The whole second covers both halves: the cover is opaque at 0.5 and hidden at the end.
  fade.FadeInOut([&] { ++calls; }, 1);
  Advance(0.5);
  EXPECT_NEAR(cover.Alpha(), 1, 0.05);
  Advance(1);
  EXPECT_FALSE(cover.IsShown());

  fade.FadeOut([] { ADD_FAILURE() << "it was replaced"; });
  // Takes the place of the fade started just before, whose callback must not run. A finished
  // fade-in leaves the cover up.
  fade.FadeIn([&] { ++calls; });
  Advance(1);
  EXPECT_TRUE(cover.IsShown() && cover.Alpha() == 1);
  EXPECT_EQ(calls, 2);
}

TEST_F(Helpers, BothReadOutsCountFrames) {
  Frames();
  EXPECT_FALSE(ui::FindShown("FPSPrinter"));
  FPSPrinter::Instance->m_showFPS = true;
  thing.Add<BraskFPS>();
  const std::pair<int, Color> cases[] = {{10, {1, 0, 0}}, {20, {1, 0.92f, 0.02f}}, {64, Color::White}};
  for (const auto& [rate, color] : cases) {
    // Two seconds at each rate let the read-out leave the previous rate behind. It is red at 10,
    // yellow at 20 and white at 64.
    for (int frame = 0; frame < 2 * rate; ++frame) game->Frame(1.0 / rate, Picture::Skip);
    EXPECT_THAT(Overlay<ui::Text>("FPSPrinter").GetText(), testing::StartsWith(Format("FPS:{0}.00 ", rate)));
    EXPECT_EQ(Overlay<ui::Text>("FPSPrinter").GetColor(), color);
  }
  EXPECT_EQ(Overlay<ui::Text>("BraskFPS").GetText(), "FPS: 64");
}

TEST_F(Helpers, TheLogListsItsValuesAndTheTime) {
  // A fortieth of a second is 0.025, written with four digits as 15.0250. The minutes are left
  // open in the pattern.
  DeviceClock().Set(DateTime::Parse("2026-01-01 10:00:15") + TimeSpan::FromTicks(TimeSpan::kTicksPerSecond / 40));
  BraskLog::Error("a", nullptr, std::vector{1, 2}, std::array{true});
  EXPECT_THAT(TakeErrors(),
              testing::ElementsAre(testing::MatchesRegex(
                  R"( \[a\]  \[Null\]  \[List: \[1\] , \[2\] \]  \[Array: \[True\] \] \[时间: ..:15\.0250\])")));
  BraskLog::Error();
  BraskLog::Instance().isOpen = false;
  BraskLog::Error("unheard");
}

TEST_F(Helpers, ThingsTurnAndSpin) {
  SceneObject& eye = Objects().Create("Eye");
  // The camera stands on the x axis and the thing at the origin, so looking at it means facing
  // right.
  eye.SetPosition({5, 0, 0});
  eye.Add<Camera>();
  thing.Add<BraskLookAt>();
  eye.Add<BraskMonoRotation>().rotSpeed = {0, 90, 0};
  Advance(0.5);
  EXPECT_EQ(thing.Forward(), Vec3::Right);
  // 90 degrees per second for half a second, give or take a frame.
  EXPECT_NEAR(eye.LocalAngles().y, 45, 2);
}

TEST_F(Helpers, AScrolledPictureWrapsAndIsPutBack) {
  // There is nothing to render on the object yet, so the component reports an error.
  thing.Add<BraskRenderQueue>();
  Frames();
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("渲染对象")));

  const auto material = std::make_shared<Material>("Unlit");
  material->SetTexture("_MainTex", ScreenShotHelper::CaptureCamera(nullptr, 4, 4));
  thing.Add<MeshRenderer>().SetMaterial(material);
  thing.Add<BraskRenderQueue>();
  thing.Add<BraskUVAnim>().offsetSpeed = {1, 0};
  Advance(1.2);
  // 1.2 seconds at one unit per second make 1.2, which wraps to 0.2.
  EXPECT_LT(Distance(material->GetTextureOffset("_MainTex"), {0.2f, 0}), 0.03f);
  // The material is shared and outlives the object, so the component has to undo its offset when
  // it goes.
  Destroy(thing);
  EXPECT_EQ(material->GetTextureOffset("_MainTex"), Vec2());
}

TEST_F(Helpers, ATrailThatComesBackSoonIsShortForAMoment) {
  const TrailRenderer& trail = thing.Add<TrailRenderer>();
  thing.Add<TrailRendererClear>();
  // After 0.1 seconds away the trail is cut to 0.01 for a few frames, so that it does not stretch
  // from the old place. After a full second it keeps its 0.5.
  for (const auto& [away, length] : {std::pair(0.1, 0.01f), {1.0, 0.5f}}) {
    thing.SetActive(false);
    Advance(away);
    thing.SetActive(true);
    EXPECT_EQ(trail.time, length);
    Frames(3);
    EXPECT_EQ(trail.time, 0.5f);
  }
}

TEST_F(Helpers, ATextIsWrittenInByWholeLettersAndTags) {
  ui::Text& label = ui::Make<ui::Text>();
  label.SetMarkup(true);
  // Tags take no time of their own: half of the second shows two of the four letters, together
  // with the opening tag.
  GameUtil::SetText(&label, "[b]狙击[/b]手们", 1);
  Advance(0.5);
  EXPECT_EQ(label.GetText(), "[b]狙击");
  // Letters that are not yet due are filled with random digits, so the length stays the same.
  GameUtil::SetText(&label, "abcd", 1, ScrambleMode::Numerals);
  Advance(0.5);
  EXPECT_THAT(label.GetText(), testing::MatchesRegex("ab[0-9][0-9]"));
  // Without a duration the text stands at once. The second that follows shows that the unfinished
  // animation no longer writes over it.
  GameUtil::SetText(&label, "now");
  Advance(1);
  EXPECT_EQ(label.GetText(), "now");

  ui::Slider& slider = ui::Make<ui::Slider>();
  // The second round passes no control at all, which must be accepted without effect.
  for (ui::Slider* const control : {&slider, static_cast<ui::Slider*>(nullptr)}) GameUtil::SetSliderValue(control, 30);
  EXPECT_EQ(slider.Value(), 30);
  ui::Image& image = ui::Make<ui::Image>();
  GameUtil::SetImage(&image, ScreenShotHelper::Capture(nullptr, 4, 4));
  EXPECT_TRUE(image.GetPicture());
}

TEST_F(Helpers, VersionsAndLists) {
  EXPECT_THAT(GameUtil::GetVersionNumbers("Mac OS X 10.15.7"), testing::ElementsAre("10", "15", "7"));
  std::vector<Ref<SceneObject>> things = {&thing};
  // Empties the references but keeps the length of the list, so the first element can still be
  // read.
  GameUtil::SetNull(things);
  EXPECT_FALSE(things[0]);
}

}  // namespace
