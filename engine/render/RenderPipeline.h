#pragma once

#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/EffectRehearsal.h"
#include "engine/render/Finisher.h"
#include "engine/render/Panorama.h"
#include "engine/render/SceneTarget.h"
#include "engine/render/SeaMirror.h"
#include "engine/render/SunShadows.h"

class Camera;
class CubeTexture;
class ImageEffect;
class Outline;
class SceneObject;
class Scenery;

// The way from cameras to pixels. For each camera: shadows, solid things, sky, blended things, image effects. Then,
// for the screen: bloom, and the overlay cameras.
class RenderPipeline {
 public:
  using Drawer = Quality::Drawer;

  RenderPipeline(RenderStats& stats, Drawer drawer);

  // The cameras come in their order of depth.
  void DrawToScreen(std::span<Camera* const> cameras, const gl::Target& screen, float seenWidth = kInfinity);
  void DrawToTexture(std::span<Camera* const> cameras, RenderTexture& texture);
  // The cube is empty at first. `DrawNextCubeFace` fills it, a face for each picture: six at once would be a hitch.
  std::shared_ptr<Texture> OrderCube(Camera& camera, int size);
  void DrawNextCubeFace();
  void DrawObject(SceneObject& root, const ViewPoint& view);
  // The outlined things that the camera sees, each in its outline's colour.
  void DrawSilhouettes(const Camera& camera, RenderTexture& texture, const Canvas::Depths& hiding = {});
  // All solid things that the camera sees, in this one material.
  void DrawSolids(const Camera& camera, const Material& material, RenderTexture& texture);

  void Rehearse(ImageEffect& effect);

  void EndFrame() { canvas.EndFrame(); }

 private:
  void TakeQuality();
  void RehearseModel();
  // A reflection is small: it shows only the scenery, sifted, in the shadows of the last picture.
  enum class Detail { Full, Reflection };

  struct CubeOrder {
    Ref<Camera> camera;
    std::weak_ptr<CubeTexture> cube;
    int size = 0;
    std::vector<int> faces;  // still to be drawn
  };

  static Scenery* SceneryOn(LayerMask layers);
  static bool ShowsWideTown(const Camera* camera);
  static const ImageEffect* HolderOn(std::span<Camera* const> cameras);

  SceneTarget& TargetOfSize(int width, int height, int samples);
  RenderTexture& DrawStack(std::span<Camera* const> cameras, SceneTarget& target, float seenWidth = kInfinity);
  void DrawCamera(Camera& camera, const ViewPoint& view, const gl::Target& target, Detail detail = Detail::Full);
  // Those whose things other cameras draw into its picture, and into its depths.
  LayerMask LayersAddedTo(const Camera& camera) const;
  void FillList(const Camera& camera, const ViewPoint& view, const gl::Target& target, Detail detail,
                bool fromPanorama);
  // Says whether the panorama can give the scenery of this picture. Draws what tiles it lacks.
  bool PreparePanorama(const Camera& camera, const ViewPoint& view, const gl::Target& target);
  // Of a picture whose sides are covered one sees a round middle, through the scope.
  static void CoverCorners(const gl::Target& target);
  void DrawTile(Panorama::Tile& tile, Scenery& scenery);
  // What the sea or wet streets mirror, if the view shows any. Only things on these layers are in it.
  void DrawMirror(const ViewPoint& view, int rows, Scenery& scenery, LayerMask things);
  void UpdateShadows(const Camera& camera, const ViewPoint& view);
  // Of what is solid, for smoke that thins where it meets that. It holds as long as the copy is kept.
  std::shared_ptr<RenderTexture> CopyDepths(const gl::Target& target);
  void ApplyEffects(Camera& camera, SceneTarget& target);
  void DrawOutlined(Outline& outline, const Camera& camera, const ViewPoint& view, float tolerance, Color color);

  Drawer drawer;
  Quality quality;
  ScenePainter painter;
  SunShadows shadows;
  Canvas canvas;
  Finisher finisher;
  LightPicker lights;
  TriangleSieve sieve;
  DrawList list;
  DrawList mirrored;
  Panorama panorama;
  SeaMirror sea;
  std::pair<float, float> depthRange;  // of the last camera: its nearest and farthest metre
  Material silhouette{"Silhouette"};
  std::vector<std::unique_ptr<SceneTarget>> targets;  // the one used last is last
  std::vector<CubeOrder> cubeOrders;
  EffectRehearsal rehearsal;

  // The last picture for the screen: where it is, and which effect would keep it.
  struct {
    const SceneTarget* target = nullptr;
    const ImageEffect* holder = nullptr;
  } latest;

  std::vector<Camera*> stack;
  std::vector<ImageEffect*> effects;
};
