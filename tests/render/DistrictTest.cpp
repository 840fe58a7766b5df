/*
 * Loads district scenes and checks that their places, colliders, lights, pictures and drawing
 * costs fit together. Some tests need just a TestEngine and cast rays at the scene layer; others
 * build a Screen, whose offscreen display can be read back. Costs are read from counters after a
 * picture is drawn, so a test first draws whatever is kept for later pictures, such as shadows,
 * and measures afterwards. Since tiles may stand in for a live picture while the eye is still,
 * some tests change the zoom or move the eye to get a fresh one.
 */
#include "engine/district/District.h"

#include <gmock/gmock.h>

#include <memory>
#include <numeric>
#include <optional>

#include "engine/district/Glazing.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/platform/Display.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderPipeline.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "tests/support/BareDistrict.h"
#include "tests/support/TestEngine.h"

namespace {

const LayerMask kSceneLayer = LayerMask::Of({15});

// A camera whose pictures can be read.
struct Screen {
  explicit Screen(int width = 320, int height = 180)
      : display(Display::Open({.title = "", .width = width, .height = height, .offscreen = true})) {
    Rendering().Attach(*display);
  }
  Screen(const char* scene, int quality, int width = 320, int height = 180) : Screen(width, height) {
    Rendering().SetQualityLevel(quality);
    LoadBareDistrict(scene);
  }

  // Members are built in this order and torn down in reverse, so the display is there before the
  // engine and outlasts it.
  std::unique_ptr<Display> display;
  TestEngine test;
  // Being a reference, it can be moved and zoomed even through a const Screen.
  Camera& camera = Objects().Create("Camera").Add<Camera>();
};

TEST(District, PlacesAndCollidersAreTurnedOverAlike) {
  TestEngine test;
  for (const char* scene : {"CJ_01_Sunny", "CJ_02_Dusk", "CJ_03_Night"}) {
    ASSERT_TRUE(LoadBareDistrict(scene));
    const Places& places = District::Instance->GetPlaces();
    ASSERT_GT(places.List("stand").size(), 50u);
    for (const Place& place : places.List("stand")) {
      // The ray starts half a unit above the place and is 1 long, so a floor counts from half a
      // unit above the place to half a unit below it. If places and colliders were converted
      // differently, rays would miss or hit something else.
      const auto floor = Physics().RayNearest({place.position + Vec3::Up / 2, -Vec3::Up}, 1, kSceneLayer);
      ASSERT_TRUE(floor) << scene << " " << ToText(place.position);
      EXPECT_THAT(floor->object->tag, testing::AnyOf("Tag_Ground", "Tag_Building"));
    }
  }
}

TEST(District, WaterCarriesNothing) {
  TestEngine test;
  for (const auto& [scene, surface] : {std::pair{"CJ_02_Sunny", Vec3{0, -2.2f, 60}}, {"CJ_03_Sunny", {60, -3, 160}}}) {
    ASSERT_TRUE(LoadBareDistrict(scene));
    // The ray starts 1 above the water and reaches 9 below it. A collider on the surface would
    // stop it there, at -2.2 in the first scene, while the bed has to lie below -4.2.
    const auto bed = Physics().RayNearest({surface + Vec3::Up, -Vec3::Up}, 10, kSceneLayer);
    ASSERT_TRUE(bed) << scene;
    EXPECT_LT(bed->point.y, surface.y - 2) << scene;
  }
}

TEST(District, ThePlazasFloorIsWhereItsPavingIs) {
  TestEngine test;
  LoadBareDistrict("CJ_01_Sunny");
  // The three heights differ by 0.015 and 0.025, so the tolerance of 0.001 tells each kind of
  // paving from the others.
  for (const Vec3 paving : {Vec3{50, 0.19f, -51}, Vec3{27, 0.175f, -39}, Vec3{25, 0.15f, -39}}) {
    const auto floor = Physics().RayNearest({paving + Vec3::Up, -Vec3::Up}, 2, kSceneLayer);
    ASSERT_TRUE(floor);
    EXPECT_NEAR(floor->point.y, paving.y, 0.001f);
  }
}

TEST(District, TheLightOfALampHidesNothingOnTheSlopeBelowIt) {
  const Screen screen;
  LoadBareDistrict("CJ_03_Sunny");
  constexpr Vec3 kRoad{103.4f, 13.54f, 44};
  // The sight starts 1 above the road and may go 2. It should end at the road, after 1; a lamp's
  // light that blocked it would give less.
  EXPECT_NEAR(District::SightAlong({kRoad + Vec3::Up, -Vec3::Up}, 2), 1, 0.02f);
}

TEST(District, OneSeesThroughARailingsGlassAndNotThroughItsRail) {
  const Screen screen;
  LoadBareDistrict("CJ_03_Sunny");
  constexpr Vec3 kBalcony{-66, 39.69f, 18};
  const auto sightAt = [&](float height, ClearPanes panes) {
    return District::SightAlong({kBalcony + Vec3::Up * height, Vec3::Forward}, 4, panes);
  };
  EXPECT_LT(sightAt(0.5f, ClearPanes::Stop), 2);
  // When nothing stops the sight, the whole reach comes back, so exactly 4 means that it went
  // through the glass. The rail at 0.97 has to stop it even when panes are let pass.
  EXPECT_EQ(sightAt(0.5f, ClearPanes::Pass), 4);
  EXPECT_LT(sightAt(0.97f, ClearPanes::Pass), 2);
}

TEST(District, ANestsLimitsSwapTheirEnds) {
  TestEngine test;
  LoadBareDistrict("CJ_01_Sunny");
  const Place* nest = District::Instance->GetPlaces().Find("nests", "tower_terrace");
  ASSERT_TRUE(nest);
  EXPECT_EQ(nest->yaw, 42);
  // A range that is negated must also swap its ends, or x would be greater than y. ShotsAtWindows
  // counts from x up to y and would then find no shots at all.
  EXPECT_EQ(nest->yawLimits, (Vec2{-55, 62}));
  EXPECT_EQ(nest->pitchLimits, (Vec2{-20, 55}));
}

TEST(District, TheTimeOfDayChangesOnlyTheLightWhichGoesWithTheScene) {
  TestEngine test;
  LoadBareDistrict("CJ_01_Sunny");
  District& district = *District::Instance;
  // Held across the change to night below: the same ground object must still be there, as the new
  // scene differs from the old one in nothing but its light.
  const Ref<SceneObject> ground = district.Object().Descendant("ground_col");
  EXPECT_EQ(Rendering().atmosphere.lamps, 0);

  EXPECT_TRUE(district.SetScene("CJ_01_Night"));
  // An unknown scene is refused and leaves the night's light as it was. It also reports the one
  // error that is collected at the end.
  EXPECT_FALSE(district.SetScene("CJ_01_Noon"));
  EXPECT_TRUE(ground);
  EXPECT_GT(Rendering().atmosphere.lamps, 1);
  EXPECT_FALSE(Rendering().lamps.empty());

  SceneObject& second = Objects().Create("Second");
  // A second district takes over the light while it exists. Once it is destroyed, the first must
  // be the Instance again and its night lamps must be back.
  second.Add<District>().SetScene("CJ_02_Sunny");
  EXPECT_EQ(Rendering().atmosphere.lamps, 0);
  Destroy(second);
  EXPECT_EQ(District::Instance, &district);
  EXPECT_GT(Rendering().atmosphere.lamps, 1);

  Destroy(district.Object());
  EXPECT_EQ(Rendering().atmosphere.lamps, 0);
  EXPECT_TRUE(Rendering().lamps.empty());
  // ElementsAre allows exactly one error, so none of the other steps may report anything.
  EXPECT_THAT(test.TakeErrors(), testing::ElementsAre(testing::HasSubstr("CJ_01_Noon")));
}

TEST(District, TheViewFromANestLeavesRoomForThePeople) {
  const Screen screen("CJ_01_Sunny", RenderWorld::kMiddleQuality);
  Camera& camera = screen.camera;
  camera.fieldOfView = 50;
  Rendering().DrawCameras();  // with the shadows of the whole district, which are then kept

  for (const Place& nest : District::Instance->GetPlaces().List("nests")) {
    camera.Object().SetPose(nest.position, Quat::Euler(14, nest.yaw, 0));
    Rendering().DrawCameras();
    // The first picture at a new nest may also draw shadows that have just come into view. The
    // second is the one whose counters are checked.
    Rendering().DrawCameras();
    EXPECT_THAT(Rendering().Stats().triangles, testing::AllOf(testing::Gt(30'000), testing::Lt(170'000))) << nest.name;
    EXPECT_LT(Rendering().Stats().drawCalls, 170) << nest.name;
  }
}

TEST(District, NewShadowsAndAReflectionAddFewCallsToAPicture) {
  const Screen screen("CJ_01_Sunny", RenderWorld::kHighQuality);
  Camera& camera = screen.camera;
  // Always zooming, so that no picture is taken from tiles.
  const auto callsOfAPicture = [&] {
    camera.fieldOfView = camera.fieldOfView == 10 ? 10.01f : 10;
    Rendering().DrawCameras();
    return Rendering().Stats().drawCalls;
  };
  callsOfAPicture();  // with the shadows of the whole district

  int mostForShadows = 0;
  for (const Place& nest : District::Instance->GetPlaces().List("nests")) {
    camera.Object().SetPose(nest.position, Quat::Euler(14, nest.yaw, 0));
    const int onArrival = callsOfAPicture();
    // The first picture after a move includes the new shadows and the next one does not, so the
    // difference is what the shadows cost.
    mostForShadows = std::max(mostForShadows, onArrival - callsOfAPicture());
  }
  EXPECT_THAT(mostForShadows, testing::AllOf(testing::Gt(0), testing::Lt(46)));

  const int plain = callsOfAPicture();
  const std::shared_ptr<Texture> around = camera.RenderToCubemap(64);
  for (int face = 0; face < 6; ++face) {
    // The cubemap isn't finished when RenderToCubemap returns: each of the next six pictures draws
    // one face along with its own calls. The seventh has to cost the plain number again.
    EXPECT_THAT(callsOfAPicture() - plain, testing::AllOf(testing::Gt(0), testing::Lt(15))) << face;
  }
  EXPECT_EQ(callsOfAPicture(), plain);
}

struct Drawer {
  explicit Drawer(RenderPipeline::Drawer kind) : pipeline(stats, kind) {}
  // The pipeline counts into these stats, so they are declared, and thereby built, before it.
  RenderStats stats;
  RenderPipeline pipeline;
};

TEST(District, AWideViewGetsItsNewShadowsInSmallPortionsAndEndsWithTheSamePicture) {
  constexpr int kOfARehearsedEffect = 2;
  Screen screen("CJ_01_Sunny", RenderWorld::kLowQuality);
  Camera& camera = screen.camera;
  camera.fieldOfView = 12;
  Camera* const cameras[] = {&camera};
  const auto trianglesOfAPicture = [&](Drawer& drawer) {
    drawer.stats = {};
    drawer.pipeline.DrawToScreen(cameras, {0, screen.display->Width(), screen.display->Height()});
    return drawer.stats.triangles;
  };
  // Each pipeline keeps its own shadows. Steady draws all 20 pictures after a turn, while skipping
  // draws just one at the end and so has to catch up with everything at once.
  Drawer steady(RenderPipeline::Drawer::Processor);
  Drawer skipping(RenderPipeline::Drawer::Processor);
  trianglesOfAPicture(steady);
  trianglesOfAPicture(skipping);

  const Place& nest = District::Instance->GetPlaces().List("nests").front();
  for (const float turn : {0.0f, 10.0f}) {
    camera.Object().SetPose(nest.position, Quat::Euler(25, nest.yaw + turn, 0));
    std::vector<int> triangles;
    for (int picture = 0; picture < 20; ++picture) {
      screen.test.Frames();
      triangles.push_back(trianglesOfAPicture(steady));
    }
    const std::vector<std::uint8_t> inPortions = Rendering().ReadScreen().pixels;
    // By the last of the 20 pictures the new shadows are complete, so its count is that of the
    // picture alone. What earlier pictures have above it is their portion of shadows.
    const int plain = triangles.back();
    EXPECT_LE(std::ranges::max(triangles) - plain, 12'000 + kOfARehearsedEffect) << turn;
    // No frame is stepped between the last steady picture and this one, so nothing in the scene
    // has moved and the pixels can be compared exactly. The screen was read before, since this
    // call draws over it.
    EXPECT_GT(trianglesOfAPicture(skipping) - plain, 24'000) << turn;
    EXPECT_TRUE(Rendering().ReadScreen().pixels == inPortions) << turn;
  }
}

TEST(District, SiftingSparesMostTrianglesAndLeavesThePictureAsItIs) {
  const Screen screen("CJ_02_Sunny", RenderWorld::kLowQuality, 482, 270);
  Camera& camera = screen.camera;
  Camera* const cameras[] = {&camera};

  Drawer plain(RenderPipeline::Drawer::GraphicsCard);
  Drawer sifting(RenderPipeline::Drawer::Processor);
  const auto draw = [&](Drawer& drawer, float fieldOfView) {
    // The first draws the scenery's shadows. After a zoom nothing is taken from tiles.
    for (const float zoomed : {fieldOfView + 0.01f, fieldOfView}) {
      camera.fieldOfView = zoomed;
      // Cleared for each of the two pictures, so that the stats left behind are those of the
      // second, without the shadows of the first.
      drawer.stats = {};
      drawer.pipeline.DrawToScreen(cameras, {0, screen.display->Width(), screen.display->Height()});
    }
    return Rendering().ReadScreen().pixels;
  };

  for (const Place& nest : District::Instance->GetPlaces().List("nests")) {
    for (const float fieldOfView : {50.0f, 8.0f}) {
      camera.Object().SetPose(nest.position, Quat::Euler(12, nest.yaw, 5));
      const std::vector<std::uint8_t> expected = draw(plain, fieldOfView);
      const std::vector<std::uint8_t> sifted = draw(sifting, fieldOfView);
      // Where two faces lie in one plane, the order of drawing decides.
      const auto differing = std::inner_product(expected.begin(), expected.end(), sifted.begin(), 0, std::plus(),
                                                [](int a, int b) { return std::abs(a - b) > 2; });
      // Single bytes are counted, not pixels, so one wrong pixel can count several times. Steps of
      // up to 2 are taken as rounding, and fewer than a thousandth of the bytes may differ by
      // more.
      EXPECT_LT(differing, std::ssize(expected) / 1000) << nest.name << " " << fieldOfView;
      EXPECT_LT(sifting.stats.triangles, plain.stats.triangles / 2) << nest.name << " " << fieldOfView;
    }
  }
}

TEST(District, AnEyeThatStandsStillSeesTheSameInTilesThatCostLittle) {
  Screen screen(640, 360);
  Camera& camera = screen.camera;
  camera.fieldOfView = 50;
  const auto draw = [&] {
    screen.test.Frames();
    Rendering().DrawCameras();
    return Rendering().ReadScreen().pixels;
  };

  for (const auto& [scene, quality] : {std::pair{"CJ_01_Sunny", RenderWorld::kLowQuality},
                                       {"CJ_02_Dusk", RenderWorld::kHighQuality},
                                       {"CJ_03_Night", RenderWorld::kMiddleQuality}}) {
    Rendering().SetQualityLevel(quality);
    LoadBareDistrict(scene);
    const Place& nest = District::Instance->GetPlaces().List("nests").front();
    for (const float turn : {0.0f, 25.0f}) {
      const Quat look = Quat::Euler(16, nest.yaw + turn, 0);
      // The eye stands 0.01 too high while the tiles are made. Moving it down to the nest
      // afterwards is enough to make the next picture live, yet hardly shifts what is seen.
      camera.Object().SetPose(nest.position + Vec3::Up * 0.01f, look);
      std::vector<std::uint8_t> fromTiles;
      for (int picture = 0; picture < 42; ++picture) fromTiles = draw();  // until the last tile has its sharp shadows
      // Read now, because the live picture below replaces the counters.
      const int trianglesOfTiles = Rendering().Stats().triangles;
      camera.Object().SetPose(nest.position, look);
      const std::vector<std::uint8_t> live = draw();  // at once, or the leaves would hang elsewhere

      const int difference = std::inner_product(live.begin(), live.end(), fromTiles.begin(), 0, std::plus(),
                                                [](int a, int b) { return std::abs(a - b); });
      // At low quality only the tiles have smooth edges.
      const float most = quality == RenderWorld::kLowQuality ? 4.5f : 4.1f;
      // The sum of all differences divided by the number of bytes is the mean error of a byte, on
      // a scale that goes up to 255.
      EXPECT_LT(difference / static_cast<float>(live.size()), most) << scene << " " << turn;
      EXPECT_LT(trianglesOfTiles, Rendering().Stats().triangles / 4) << scene << " " << turn;
    }
  }
}

TEST(District, AShadowThatComesAndGoesIsSeenByAnEyeThatStandsStill) {
  Screen screen("CJ_01_Sunny", RenderWorld::kLowQuality, 640, 360);
  Camera& camera = screen.camera;
  camera.fieldOfView = 50;
  const Place& nest = District::Instance->GetPlaces().List("nests").front();
  camera.Object().SetPose(nest.position, Quat::Euler(30, nest.yaw, 0));

  // A place in the sun, and a board so high over it that one doesn't see it.
  const Vec3 toSun = Normalize(Rendering().atmosphere.toSun);
  std::optional<Vec2> spot;
  SceneObject& board = Objects().Create("Board");
  for (float x = 0.2f; x < 0.9f && !spot; x += 0.1f) {
    // Tries points from left to right, 0.4 of the height up from the bottom, until one lies on
    // nearly level ground in the sun.
    const auto ground = Physics().RayNearest(camera.View().RayThrough({x, 0.4f}), 200, kSceneLayer);
    if (!ground || ground->normal.y < 0.9f) continue;
    // Starts 0.1 above the ground so that it doesn't hit the ground itself. Whatever it does hit
    // already shades the point.
    if (Physics().RayNearest({ground->point + Vec3::Up * 0.1f, toSun}, 200, kSceneLayer)) continue;
    spot = {x, 0.4f};
    board.SetPose(ground->point + toSun * 90, Quat());
  }
  ASSERT_TRUE(spot);
  MeshRenderer& renderer = board.Add<MeshRenderer>();
  renderer.mesh = Mesh::Load("Cube");
  renderer.SetMaterial(std::make_shared<Material>("Lit"));
  board.SetLocalScale({6, 1, 6});
  board.SetActive(false);
  // If the board itself were in view, a darker pixel would not prove that there is a shadow.
  ASSERT_FALSE(Frustum(camera.View()).Touches(renderer.WorldBounds()));

  const auto brightness = [&] {
    for (int i = 0; i < 42; ++i) {
      screen.test.Frames();
      Rendering().DrawCameras();
    }
    const Image picture = Rendering().ReadScreen();
    const int column = ToInt(spot->x * static_cast<float>(picture.width));
    // The spot is measured from the bottom, while the rows of an image count from the top. The 1
    // added to the index below picks green.
    const int row = ToInt((1 - spot->y) * static_cast<float>(picture.height));
    return picture.pixels[(row * picture.width + column) * Image::kChannels + 1];
  };
  const int inSun = brightness();
  board.SetActive(true);
  EXPECT_LT(brightness(), inSun - 30);
  board.SetActive(false);
  // Exactly equal: nothing of the shadow may be left in the tiles after the board has gone.
  EXPECT_EQ(brightness(), inSun);
}

struct WindowShot {
  Ray ray;
  Ray end;  // from a metre before the wall on
};

// From all nests, at the panes that can be seen in walls.
std::vector<WindowShot> ShotsAtWindows(const Scenery& picture) {
  std::vector<WindowShot> shots;
  for (const Place& nest : District::Instance->GetPlaces().List("nests")) {
    // The limits are relative to the nest's own yaw. For limits of -55 and 62 this gives 38 yaws,
    // and with the 12 pitches below 456 rays.
    for (float yaw = nest.yawLimits.x; yaw < nest.yawLimits.y; yaw += 3.1f) {
      for (float pitch = -4; pitch < 16; pitch += 1.7f) {
        const Ray ray{nest.position, Quat::Euler(pitch, nest.yaw + yaw, 0) * Vec3::Forward};
        const auto wall = Physics().RayNearest(ray, 300, kSceneLayer);
        if (!wall || wall->object->tag != "Tag_Building" || picture.PaneAt(ray, 300).positions.empty()) continue;
        // The direction has length 1, so the second ray starts one metre before the wall on the
        // same line.
        shots.push_back({ray, {wall->point - ray.direction, ray.direction}});
      }
    }
  }
  return shots;
}

TEST(District, AWindowThatIsSeenBreaksWhereItsWallIsHitAndStaysLit) {
  constexpr float kReach = 3.5f;
  Screen screen;
  Camera& camera = screen.camera;
  camera.fieldOfView = 2;
  const auto colorAhead = [&] {
    for (int picture = 0; picture < 3; ++picture) {
      screen.test.Frames();
      Rendering().DrawCameras();
    }
    return Rendering().ReadScreen().At(screen.display->Width() / 2, screen.display->Height() / 2);
  };
  const auto brightness = [](Color color) { return (color.r + color.g + color.b) / 3; };

  for (const char* scene : {"CJ_01_Night", "CJ_02_Night", "CJ_03_Night"}) {
    SCOPED_TRACE(scene);
    LoadBareDistrict(scene);
    Glazing& windows = *District::Instance->Windows();
    const Scenery& picture = *windows.Object().Find<Scenery>();
    const std::vector<WindowShot> shots = ShotsAtWindows(picture);
    EXPECT_GT(shots.size(), 30u);
    int breakable = 0;
    std::optional<Ray> toLitWindow;
    for (const auto& [ray, end] : shots) {
      // Looks from close up with the same short ray that Break gets later. It starts a metre
      // before the wall, so it reaches 2.5 beyond it.
      const Mesh pane = picture.PaneAt(end, kReach);
      if (pane.positions.empty()) continue;
      ++breakable;
      const bool hasLamp = pane.colors.front().x > 0.3f;
      // After the first lit window the camera is not moved again, so it still looks at that one
      // when the loop ends. The colours below depend on this; the other shots are just counted.
      if (toLitWindow || !hasLamp) continue;
      camera.Object().SetPose(ray.origin, Quat::LookRotation(ray.direction));
      if (brightness(colorAhead()) > 0.6f) toLitWindow = end;
    }
    EXPECT_GT(breakable, static_cast<float>(shots.size()) * 0.9f);

    ASSERT_TRUE(toLitWindow);
    const Color ofPane = colorAhead();
    ASSERT_TRUE(windows.Break(*toLitWindow, kReach));
    const Color ofRoom = colorAhead();
    EXPECT_GT(brightness(ofRoom), 0.3f);
    // Else the pane is still whole. A room may be as bright without its glass, but not of the same colour.
    const Color change{std::abs(ofRoom.r - ofPane.r), std::abs(ofRoom.g - ofPane.g), std::abs(ofRoom.b - ofPane.b)};
    EXPECT_GT(brightness(change), 0.01f);
    windows.Break(*toLitWindow, kReach);  // what may be left of a large one
    EXPECT_FALSE(windows.Break(*toLitWindow, kReach));
  }
}

}  // namespace
