/*
 * Draws small scenes into an offscreen display of 160 by 120 and checks the colours of single
 * pixels. For each test the fixture Pictures sets up a new display, engine and camera; a test adds
 * cubes, lights or effects, calls Draw and looks at the result. Draw steps one frame and reads the
 * screen into picture, and At finds the pixel at which the fixture's camera sees a point in the
 * world. So what At returns belongs to the last Draw, and the camera must not be moved between the
 * two.
 */
#include <gmock/gmock.h>

#include "attic/player/PostEffect_EdgeDetectNormalsAndDepth.h"
#include "attic/player/PostEffect_Glitch_ScanLineJitter.h"
#include "attic/player/PostEffect_Glitch_V1.h"
#include "attic/player/PostEffect_Shaking.h"
#include "attic/player/StaticOccluderController.h"
#include "engine/platform/Display.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/ImageEffect.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outline.h"
#include "engine/render/OutlineEffect.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Scenery.h"
#include "engine/render/ScreenLines.h"
#include "engine/render/Shader.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TriangleRenderer.h"
#include "engine/scene/World.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/effects/RadialBlurEffect.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/BareDistrict.h"
#include "tests/support/ColorMatcher.h"
#include "tests/support/TestEngine.h"

namespace {

constexpr int kWidth = 160;
constexpr int kHeight = 120;
constexpr Color kRed{1, 0, 0};
constexpr Color kGreen{0, 1, 0};
constexpr Color kBlue{0, 0, 1};

std::shared_ptr<Material> Colored(const std::string& shader, Color color) {
  auto material = std::make_shared<Material>(shader);
  material->SetColor("_Color", color);
  return material;
}

// A square of 2 by 2 that is built anew for each view, for tests of blending. Its bounds reach 1
// to each side of its position, which holds as long as its object is neither turned nor scaled.
class Puff : public TriangleRenderer {
 public:
  Color color;

  Bounds WorldBounds() const override { return {Object().Position() - Vec3::One, Object().Position() + Vec3::One}; }
  void Build(const ViewPoint&, TriangleList& triangles) override {
    const auto corner = [&](float x, float y) { return TriangleVertex{Object().ToWorld({x, y, 0}), {}, color}; };
    // The material has to be chosen before the quad that is drawn with it.
    triangles.Use(*sharedMaterials[0]);
    triangles.AddQuad({corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)});
  }
};

// The simplest effect: it draws the picture once into the output with a material that the test
// sets up.
class OnePass : public ImageEffect {
 public:
  Material material;

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
    canvas.Draw(picture, output, material);
  }
};

// A camera at the origin that looks along z at a black background.
class Pictures : public testing::Test {
 protected:
  void SetUp() override {
    // Stands in SetUp because an ASSERT returns from its function, which a constructor doesn't
    // allow. Without a display the test itself is not run.
    ASSERT_TRUE(display);
    Rendering().Attach(*display);
    Rendering().SetQualityLevel(RenderWorld::kMiddleQuality);
    camera = &AddCamera(CameraClear::Color);
  }

  static Camera& AddCamera(CameraClear clear) {
    Camera& added = Objects().Create("Camera").Add<Camera>();
    added.clear = clear;
    return added;
  }
  MeshRenderer& AddCube(Vec3 position, std::shared_ptr<Material> material, int layer = 0) {
    SceneObject& object = Objects().Create("Cube");
    object.SetPosition(position);
    object.layer = layer;
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    // All cubes share this one mesh, so a test that changes it changes every cube. Tests that need
    // another shape for scenery copy it first.
    renderer.mesh = cube;
    renderer.SetMaterial(std::move(material));
    return renderer;
  }
  void Draw() {
    test.engine.Frame(Stepping::kFrameSeconds, Picture::Draw);
    picture = Rendering().ReadScreen();
  }
  Color At(Vec3 point) const {
    const Vec3 pixel = camera->WorldToScreenPoint(point);
    // WorldToScreenPoint counts y from the bottom and the image counts rows from the top, so y = 0
    // is row 119.
    return picture.At(ToInt(pixel.x), kHeight - 1 - ToInt(pixel.y));
  }

  std::unique_ptr<Display> display =
      Display::Open({.title = "", .width = kWidth, .height = kHeight, .offscreen = true});
  // Declared after the display, so the engine is torn down while the display still exists.
  TestEngine test;
  std::shared_ptr<Mesh> cube = Mesh::Load("Cube");
  Camera* camera = nullptr;
  Image picture;
};

TEST_F(Pictures, EveryShaderBuildsInEveryPass) {
  const auto white = Texture::FromImage(Image::Filled(1, 1, Color::White));
  for (const std::string& file : Files().List("shaders/", ".glsl")) {
    // Takes what stands between the first slash and the last dot: "shaders/Tint.glsl" has them at
    // 7 and 12, which leaves the four letters of "Tint". A name that still has a slash lies in a
    // subfolder and is skipped.
    const std::string name = file.substr(file.find('/') + 1, file.rfind('.') - file.find('/') - 1);
    if (name.find('/') != std::string::npos) continue;
    Material material(name);
    material.SetTexture("_MainTex", white);
    for (int pass = 0; pass < material.GetShader()->PassCount(); ++pass) {
      for (const GeometryKind kind : {GeometryKind::Skinned, GeometryKind::InWorld}) {
        // Soft shadows go with the skinned kind, so two builds for each pass cover both geometries
        // and both sorts of shadow, though not every mix.
        EXPECT_TRUE(material.GetShader()->Use(
            material, {.geometry = kind, .pass = pass, .softShadows = kind == GeometryKind::Skinned}))
            << name;
      }
    }
  }
}

TEST_F(Pictures, ThingsAppearWhereTheyProject) {
  const auto red = Colored("Unlit", kRed);
  const Vec3 upperRight{2, 1.5f, 6};
  AddCube(upperRight, red);
  AddCube({-2, 0, 6}, red);
  AddCube({0, 0, -6}, Colored("Unlit", kGreen));
  Draw();
  // Read at a fixed pixel as well, because At uses the camera's own projection and would agree
  // with it even if both were upside down.
  EXPECT_THAT(picture.At(kWidth * 3 / 4, kHeight / 4), Looks(kRed));
  EXPECT_THAT(At(upperRight), Looks(kRed));
  EXPECT_THAT(At({-2, 0, 6}), Looks(kRed));
  EXPECT_THAT(At({2, -1.5f, 6}), Looks(Color::Black));
}

TEST_F(Pictures, ALaterCameraThatClearsOnlyDepthShowsItsLayerThroughWalls) {
  Camera& later = AddCamera(CameraClear::Depth);
  later.cullingMask = LayerMask::Of({22});
  camera->cullingMask = LayerMask::Of({0});
  AddCube({0, 0, 2}, Colored("Unlit", kRed));
  AddCube({0, 0, 9}, Colored("Unlit", kGreen), 22);
  later.depth = 1;
  Draw();
  EXPECT_THAT(At({0, 0, 2}), Looks(kGreen));
  // The line of sight goes 0.2 aside for each unit ahead. At the red cube's front, 1.5 away, that
  // is 0.3 and within it; at the green one's, 8.5 away, it is 1.7 and past it.
  EXPECT_THAT(At({0.4f, 0, 2}), Looks(kRed));

  // Now this camera draws first, and the other one clears its colour away.
  later.depth = -1;
  Draw();
  EXPECT_THAT(At({0, 0, 2}), Looks(kRed));
}

TEST_F(Pictures, BlendedTrianglesAreDrawnFromFarToNear) {
  const auto material = std::make_shared<Material>("Particle");
  // The near puff is added first, so drawing in the order of creation would put the opaque red
  // last and give pure red. From far to near, half of the green over the red gives 0.5 of each.
  for (const auto& [depth, color] : {std::pair{3.0f, kGreen.WithAlpha(0.5f)}, {6.0f, kRed}}) {
    Puff& puff = Objects().Create("Puff").Add<Puff>();
    puff.Object().SetPosition({0, 0, depth});
    puff.color = color;
    puff.SetMaterial(material);
  }
  Draw();
  EXPECT_THAT(At({0, 0, 3}), Looks(Color{0.5f, 0.5f, 0}));
}

TEST_F(Pictures, SceneryAndMovingThingsCastShadowsAlsoThroughAScope) {
  // The light falls at 45 degrees towards negative x, so a thing 3 above the ground casts its
  // shadow 3 to the side: from x = 3 to x = 0, and from x = 0 to x = -3 once the walker has moved.
  Rendering().atmosphere.toSun = Normalize(Vec3{1, 1, 0});
  Mesh ground = *cube;
  // Copied and stretched, then lowered by half its height, so that its top lies at y = 0.
  for (Vec3& position : ground.positions) position = position * Vec3{200, 1, 200} - Vec3{0, 0.5f, 0};
  Mesh post = *cube;
  for (Vec3& position : post.positions) position += Vec3{3, 3, 2};
  Scenery& scenery = Objects().Create("Scenery").Add<Scenery>();
  scenery.Add(ground, Material::ForSurface("palette"));
  scenery.Add(post, Material::ForSurface("palette"));
  SceneObject& walker = AddCube({3, 3, -2}, Material::ForSurface("palette")).Object();
  camera->Object().SetPosition({0, 120, -160});
  camera->Object().LookAt(Vec3::Zero);
  // The camera is 200 away, and at this angle it sees about 14 units of height there.
  camera->fieldOfView = 4;

  Draw();
  const float sunlit = At({-4, 0, 0}).r;
  EXPECT_LT(At({0, 0, 2}).r, sunlit - 0.1f);
  EXPECT_LT(At({0, 0, -2}).r, sunlit - 0.1f);

  walker.SetPosition({0, 3, -2});
  Draw();
  EXPECT_NEAR(At({0, 0, -2}).r, sunlit, 0.05f);  // as near as its stains allow
  EXPECT_LT(At({-3, 0, -2}).r, sunlit - 0.1f);
}

// A shadow thinner than a texel would break into dashes.
TEST_F(Pictures, AThinPostIsWiderOnlyForShadowMapsThatWouldMissIt) {
  Mesh post = *cube;
  for (Vec3& position : post.positions) position = position * Vec3{0.03f, 3, 0.03f};
  Scenery& scenery = Objects().Create("Scenery").Add<Scenery>();
  scenery.Add(post, Material::ForSurface("palette"));
  // At a texel of 0.01 the post covers three texels and stays as it is. At 0.05 it is thinner than
  // one and grows to 0.07. At 0.3, ten times its width, it is left alone.
  for (const auto& [texel, width] : {std::pair{0.01f, 0.03f}, {0.05f, 0.07f}, {0.3f, 0.03f}}) {
    ViewPoint sun;
    sun.orthographic = true;
    sun.width = sun.height = 1000;
    // The view is 1000 pixels wide and twice this high, which makes one pixel as large as the
    // texel: 0.05 * 500 * 2 / 1000 = 0.05.
    sun.halfHeight = texel * 500;
    sun.nearPlane = -10;
    sun.farPlane = 10;
    const Material silhouette("Silhouette");
    DrawList list;
    list.Begin(sun, {.silhouette = &silhouette});
    list.Add(scenery);
    list.Sort();
    float widest = 0;
    for (const DrawItem& item : list.Solids()) widest = std::max(widest, item.mesh->LocalBounds().Size().x);
    EXPECT_NEAR(widest, width, 0.001f) << texel;
  }
}

// The first camera fits its near plane to what it sees itself.
TEST_F(Pictures, WhatAnotherCameraAddsMayBeNearerThanAllScenery) {
  constexpr int kCast = 8;
  Scenery& scenery = Objects().Create("Scenery").Add<Scenery>();
  scenery.Add(*cube, Colored("Unlit", kBlue));
  scenery.Object().SetPosition({0, 0, 20});
  // At this scale its front is 0.275 away: beyond the near plane of 0.05 set below, but far in
  // front of the scenery at 20. A near plane fitted to the scenery alone would cut it off.
  AddCube({0, 0, 0.3f}, Colored("Unlit", kRed), kCast).Object().SetLocalScale(Vec3::One * 0.05f);
  camera->cullingMask = ~LayerMask::Of({kCast});
  Camera& added = AddCamera(CameraClear::Nothing);
  added.cullingMask = LayerMask::Of({kCast});
  added.depth = 1;
  for (Camera* const each : {camera, &added}) {
    each->fieldOfView = 20;
    each->nearClipPlane = 0.05f;
  }
  Draw();
  EXPECT_THAT(picture.At(kWidth / 2, kHeight / 2), Looks(kRed));
}

TEST_F(Pictures, ALightShinesOnlyOnItsLayersAndFogHidesWhatIsFar) {
  const auto grey = Colored("Lit", {0.3f, 0.3f, 0.3f});
  AddCube({-1, 0, 5}, grey, 8);
  AddCube({1, 0, 5}, grey, 9);
  AddCube({0, 6, 20}, grey);
  Light& light = Objects().Create("Light").Add<Light>();
  light.color = kRed;
  light.intensity = 4;
  light.cullingMask = LayerMask::Of({8});
  // The fog begins at 10, so it leaves the cubes at 5 clear. The one at 20 lies beyond its end and
  // must be wholly blue.
  Rendering().fog = {.enabled = true, .color = kBlue, .start = 10, .end = 15};
  Draw();
  EXPECT_GT(At({-1, 0, 4.5f}).r, At({1, 0, 4.5f}).r + 0.2f);
  EXPECT_THAT(At({0, 6, 20}), Looks(kBlue));
}

TEST_F(Pictures, OnlyItsBonesPlaceASkinnedMesh) {
  // Each corner hangs with its full weight on bone 1, the hips.
  cube->skin.assign(cube->positions.size(), {{1, 0, 0, 0}, {1, 0, 0, 0}});
  cube->bindPoses.resize(2);
  cube->Finish();
  SceneObject& body = Objects().Create("Body");
  // Behind the camera, and root stays there with it. The cube can appear at the hips only if
  // neither of the two has a part in placing it.
  body.SetPosition({0, 0, -50});
  SkinnedMeshRenderer& renderer = body.Add<SkinnedMeshRenderer>();
  renderer.mesh = cube;
  renderer.SetMaterial(Colored("Unlit", kRed));
  renderer.bones = {&body.AddChild("root"), &body.AddChild("hips")};
  renderer.bones[1]->SetPosition({2, 0, 6});
  Draw();
  EXPECT_THAT(At({2, 0, 6}), Looks(kRed));
}

TEST_F(Pictures, EffectsRunInTheirOrderAndOneWithoutAShaderCopies) {
  camera->backgroundColor = Color::White;
  Material& tint = camera->Object().Add<OnePass>().material;
  tint.SetShader("Tint");
  tint.SetColor("_Color", kGreen);
  camera->Object().Add<OnePass>().material.SetShader("");
  OnePass& grey = camera->Object().Add<OnePass>();
  grey.material.SetShader("BrightnessSaturationContrast");
  grey.material.SetFloat("_Saturation", 0);
  Draw();
  // White becomes green first, and grey then keeps its brightness, of which green has a share of
  // about 0.72. The other way round, white would stay white and end as pure green.
  EXPECT_THAT(picture.At(5, 5), Looks(Color{0.72f, 0.72f, 0.72f}));

  grey.SetEnabled(false);
  Draw();
  EXPECT_THAT(picture.At(5, 5), Looks(kGreen));
}

TEST_F(Pictures, AnEffectMayKeepThePictureUntilItEnds) {
  struct Veil : OnePass {
    bool HoldsPicture() const override { return true; }
  };
  camera->backgroundColor = kRed;
  Veil& veil = camera->Object().Add<Veil>();
  veil.material.SetShader("Copy");
  Draw();
  camera->backgroundColor = kGreen;
  Draw();
  // The effect still shows the picture it took first, although the background has changed since.
  EXPECT_THAT(picture.At(5, 5), Looks(kRed));

  veil.SetEnabled(false);
  Draw();
  EXPECT_THAT(picture.At(5, 5), Looks(kGreen));
  veil.SetEnabled(true);
  camera->backgroundColor = kBlue;
  Draw();
  // Switching the effect off must have dropped the red picture, so the first Draw after it is on
  // again takes a new one.
  EXPECT_THAT(picture.At(5, 5), Looks(kBlue));
}

TEST_F(Pictures, OnlyTheNearestLayerOfAFadedComradeShows) {
  const auto glimmer = std::make_shared<Material>("Glimmer");
  glimmer->SetColor("_FresnerColor", kGreen);
  AddCube({0, 0, 6}, glimmer);
  Draw();
  const Color alone = At({0, 0, 5.5f});
  EXPECT_GT(alone.g, 0.1f);
  // Bright enough to be seen, but far from full, so that further layers adding up would show as a
  // difference below.
  EXPECT_LT(alone.g, 0.5f);
  AddCube({0, 0, 4}, glimmer);
  AddCube({0, 0, 8}, glimmer);
  Draw();
  EXPECT_THAT(At({0, 0, 3.5f}), Looks(alone));
}

TEST_F(Pictures, WithoutTheShaderForSilhouettesThingsAreStillDrawn) {
  Files().Put("shaders/Silhouette.glsl", "");
  // The display is attached a second time, after the file has been replaced, since SetUp had
  // already attached it with the real shader.
  Rendering().Attach(*display);
  camera->Object().Add<OutlineEffect>();
  AddCube({0, 0, 5}, Colored("Unlit", kGreen)).Object().Add<Outline>().SetOn(true);
  Draw();
  EXPECT_THAT(picture.At(kWidth / 2, kHeight / 2), Looks(kGreen));
  EXPECT_THAT(test.TakeErrors(), testing::Contains(testing::HasSubstr("Silhouette")));
}

TEST_F(Pictures, AnOutlineShowsThroughWallsUnlessOnlyWhatIsSeenCountsButNotThroughOccluders) {
  camera->Object().Add<OutlineEffect>().blurMinSpread = 7;
  SceneObject& wall = AddCube({0, 0, 1.5f}, Colored("Unlit", kBlue)).Object();
  Outline& outline = AddCube({0, 0, 5}, Colored("Unlit", kGreen)).Object().Add<Outline>();
  outline.color = kRed;
  outline.SetOn(true);
  // Just 0.06 past the edge of the cube's front, where its outline runs. The wall covers this
  // point too, so red here means that the outline shows through it.
  const Vec3 besideIt{0.56f, 0, 4.5f};
  for (const int quality : {RenderWorld::kLowQuality, RenderWorld::kMiddleQuality}) {
    Rendering().SetQualityLevel(quality);
    Draw();
    EXPECT_THAT(At(besideIt), Looks(kRed)) << quality;
    EXPECT_THAT(At({0, 0, 5}), Looks(kBlue)) << quality;
    EXPECT_THAT(At({0.8f, 0, 4.5f}), Looks(kBlue)) << quality;
  }

  camera->Object().Find<OutlineEffect>()->onlySeen = true;
  // The wall hides the cube, so no outline may show until the wall is switched off.
  Draw();
  EXPECT_THAT(At(besideIt), Looks(kBlue));
  wall.SetActive(false);
  Draw();
  EXPECT_THAT(At(besideIt), Looks(kRed));
  wall.SetActive(true);
  camera->Object().Find<OutlineEffect>()->onlySeen = false;

  // An occluder hides outlines behind it even while onlySeen is off. Its own outline is not
  // switched on.
  wall.Add<Outline>().occluder = true;
  Draw();
  EXPECT_THAT(At(besideIt), Looks(kBlue));
}

TEST_F(Pictures, ATextureIsTransparentAroundWhatItsCameraSeesAndUprightOnAMaterial) {
  Camera& stage = AddCamera(CameraClear::Color);
  stage.targetTexture = std::make_shared<RenderTexture>(32, 32);
  stage.cullingMask = LayerMask::Of({31});
  camera->cullingMask = LayerMask::Of({0});
  // Above the middle of the stage camera's view, so it belongs in the upper rows of the texture,
  // and the lower ones stay clear. The quad must show it at the top as well; a texture used upside
  // down would swap the last two checks.
  AddCube({0, 1, 3}, Colored("Unlit", kRed), 31);
  MeshRenderer& screen = AddCube({0, 0, 2}, std::make_shared<Material>("Particle"));
  screen.mesh = Mesh::Load("Quad");
  screen.OwnMaterial().SetTexture("_MainTex", stage.targetTexture);
  Draw();
  EXPECT_THAT(stage.targetTexture->ToImage().At(16, 6), Looks(kRed));
  EXPECT_THAT(stage.targetTexture->ToImage().At(16, 26), Looks(Color::Clear));
  EXPECT_THAT(At({0, 0.3f, 2}), Looks(kRed));
  EXPECT_THAT(At({0, -0.3f, 2}), Looks(Color::Black));
}

TEST_F(Pictures, ALensMirrorsWhatIsBehindTheCamera) {
  AddCube({0, 0, -2}, Colored("Unlit", kRed));
  const std::shared_ptr<Texture> around = camera->RenderToCubemap(16);
  Material& lens = AddCube({0, 0, 3}, Colored("Lens", Color::Black)).OwnMaterial();
  lens.SetTexture("_Cube", around);
  // The cubemap is filled one face with each picture, so all six are there after six of them.
  for (int face = 0; face < 6; ++face) Draw();
  const Vec3 besideTheHead{0.3f, 0, 2.5f};
  EXPECT_GT(At(besideTheHead).r, At(besideTheHead).b + 0.2f);
}

TEST_F(Pictures, ACaptureTakesSwitchedOffCamerasWithTheirLinesAndSurvivesPng) {
  AddCube({0, 0, 1}, Colored("Unlit", kBlue));
  const auto ink = Colored("Particle", kGreen);
  // The line lies 20 above the bottom, which is row 100 of the picture. The crop takes 60 rows off
  // the top, so it is found in row 40.
  camera->drawLines.Add(camera, [&](ScreenLines& lines) { lines.Add({0, 20}, {kWidth, 20}, *ink, 4); });
  camera->SetEnabled(false);
  // The crop asks for more than there is and is cut at the picture's edge, which leaves 150 of the
  // 160 columns.
  picture = Image::FromFile(Rendering().Capture({&camera, 1}).Cropped(10, 60, 500, 500).ToPng()).value();
  EXPECT_EQ(picture.width, kWidth - 10);
  EXPECT_THAT(picture.At(70, 0), Looks(kBlue));
  EXPECT_THAT(picture.At(70, 40), Looks(kGreen));
}

TEST_F(Pictures, AQuietFrameAllocatesNothing) {
  camera->clear = CameraClear::Skybox;
  Rendering().atmosphere.bloom = 1;
  AddCube({0, 0, 4}, Material::ForSurface("palette"));
  Draw();
  // The first pictures may still set up what later ones use again, so counting starts after them.
  // DrawCameras is then called directly, as Draw would also read the screen into a new image.
  Draw();
  const AllocationCounter allocations;
  Rendering().DrawCameras();
  EXPECT_EQ(allocations.Count(), 0);
}

TEST_F(Pictures, OnlyTheEdgesOfShapesFindABlackCubeOnBlack) {
  AddCube({0, 0, 3}, Colored("Unlit", Color::Black));
  const Vec3 rim{0.5f, 0, 2.5f};
  PostEffect_EdgeDetection& byPaint = camera->Object().Add<PostEffect_EdgeDetection>();
  byPaint.edgeColor = kRed;
  Draw();
  // This effect compares colours, and black on black has no edge. Before a white background the
  // same rim is found.
  EXPECT_THAT(At(rim), Looks(Color::Black));
  camera->backgroundColor = Color::White;
  Draw();
  EXPECT_THAT(At(rim), Looks(kRed));

  // Removed first, so that an edge found below can come only from depth and normals.
  Destroy(byPaint);
  camera->backgroundColor = Color::Black;
  auto& byShape = camera->Object().Add<PostEffect_EdgeDetectNormalsAndDepth>();
  byShape.edgeColor = kGreen;
  byShape.sampleDistance = 2;
  Draw();
  EXPECT_THAT(At(rim), Looks(kGreen));
  EXPECT_THAT(At({0, 0, 2.5f}), Looks(Color::Black));
}

TEST_F(Pictures, EachDisturbanceChangesThePictureButNotItsMiddle) {
  AddCube({0, 0, 3}, Colored("Unlit", Color::White));
  Draw();
  const Image plain = picture;
  const auto tryEffect = [&](ImageEffect& effect) {
    Draw();
    EXPECT_TRUE(picture.pixels != plain.pixels) << typeid(effect).name();
    EXPECT_THAT(At({0, 0, 3}), Looks(Color::White));
    // Destroyed after its turn, so that each effect is compared with the plain picture alone and
    // not on top of the one before.
    Destroy(effect);
  };
  tryEffect(camera->Object().Add<PostEffect_Glitch_ScanLineJitter>());
  tryEffect(camera->Object().Add<PostEffect_Glitch_V1>());
  tryEffect(camera->Object().Add<PostEffect_Shaking>());
  tryEffect(camera->Object().Add<RadialBlurEffect>());
}

TEST_F(Pictures, ALensBlursOnlyWhatIsNotAsFarOffAsItsFocus) {
  const auto white = Colored("Unlit", Color::White);
  AddCube({-1, 0, 4}, white);
  // Six times as large and its front six times as far off, 21 instead of 3.5. Both cubes thus look
  // equally large, left and right of the middle, and differ only in distance.
  AddCube({6, 0, 24}, white).Object().SetLocalScale(Vec3::One * 6);
  auto& lens = camera->Object().Add<PostEffect_Bokeh>();
  lens.defocus = lens.focusShare = 1;
  // Right inside the edge, which is white as long as that is sharp.
  const auto isSharp = [this](Vec3 edge) {
    constexpr int kPixels = 2;
    constexpr float kWhite = 0.97f;
    const Vec3 pixel = camera->WorldToScreenPoint(edge);
    // Adding to the row goes down in the picture, from the cube's upper edge into its white front.
    // Blur mixes the black background in there.
    return picture.At(ToInt(pixel.x), kHeight - 1 - ToInt(pixel.y) + kPixels).g > kWhite;
  };
  const Vec3 nearEdge{-1, 0.5f, 3.5f};
  const Vec3 farEdge{6, 3, 21};
  // With one sample for each pixel, and with several.
  for (const int quality : {RenderWorld::kLowQuality, RenderWorld::kMiddleQuality}) {
    Rendering().SetQualityLevel(quality);
    lens.focus = nearEdge.z;
    Draw();
    EXPECT_TRUE(isSharp(nearEdge) && !isSharp(farEdge)) << quality;
    lens.focus = farEdge.z;
    Draw();
    EXPECT_TRUE(isSharp(farEdge) && !isSharp(nearEdge)) << quality;
  }
}

TEST_F(Pictures, AStaticOccluderHidesTheOutlineBehindIt) {
  camera->Object().Add<OutlineEffect>();
  AddCube({0, 0, 8}, Colored("Unlit", kBlue)).Object().Add<Outline>().SetOn(true);
  SceneObject& wall = AddCube({0, 0, 2}, Colored("Unlit", kRed)).Object();
  Draw();
  const Image outlined = picture;
  // Nothing else changes between the two pictures, so any difference comes from the occluder.
  wall.Add<StaticOccluderController>();
  Draw();
  EXPECT_TRUE(picture.pixels != outlined.pixels);
}

TEST_F(Pictures, TheSeaMirrorsWhatStandsInItButNotWhatLiesInIt) {
  ASSERT_TRUE(LoadBareDistrict("CJ_02_Sunny"));
  const float level = Rendering().mirrorLevel;
  camera->Object().SetPose({-20, level + 8, 80}, Quat::Euler(20, 0, 0));
  const Vec3 standing{-20, level + 2, 100};
  // As far below the water as the other point is above it. There the mirror image of that point is
  // seen, so At reads the reflection.
  const Vec3 image{-20, level - 2, 100};
  const auto colorOfImage = [&] {
    constexpr int kUntilItIsRenewed = 12;
    for (int frame = 0; frame < kUntilItIsRenewed; ++frame) Draw();
    return At(image);
  };
  const Color plain = colorOfImage();

  SceneObject& post = AddCube(standing, Colored("Unlit", kRed)).Object();
  // Being 4 high, the post stands from the water's level up to 4 above it. Moved to the image's
  // place, it lies from 4 below up to the level, and its red must no longer show.
  post.SetLocalScale({4, 4, 4});
  const Color mirrored = colorOfImage();
  EXPECT_GT(mirrored.r - mirrored.b, plain.r - plain.b + 0.1f);

  post.SetPosition(image);
  EXPECT_NEAR(colorOfImage().r, plain.r, 0.05f);
}

}  // namespace
