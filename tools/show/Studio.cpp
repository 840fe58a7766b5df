/*
 * Takes pictures of one subject after another in a running game. Photograph finds out what kind of
 * subject it has and hands it to the method for that kind, which sets the subject up, places
 * cameras and passes AtEachMoment a function that adds pictures. AtEachMoment alone moves the time
 * on; TakePicture draws a frame in which no time passes, so several views can show the same
 * moment. The game outlives a subject, so what one method changes, such as the transparency of the
 * user interface, the next has to set for itself.
 */
#include "tools/show/Studio.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/TriangleList.h"
#include "engine/render/TriangleRenderer.h"
#include "engine/render/ViewPoint.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/objects/Panel.h"
#include "engine/ui/stage/Stage.h"
#include "game/combat/BulletFlight.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/flow/Game.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/mission/CGMgr.h"
#include "game/npc/Face.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraType.h"
#include "tools/show/Survey.h"
#include "tools/show/WindowStudio.h"

namespace {

constexpr double kFrameSeconds = 1.0 / 60;
constexpr Color kBackground = Color::FromHex(0x4a5866);
constexpr Color kFloorColor = Color::FromHex(0x8c8a84);
constexpr float kFloorWidth = 400;
constexpr float kFloorSink = 0.01f;  // so that what lies on the ground shows
constexpr float kNearPlaneShare = 0.02f;
constexpr float kFarPlane = 4000;
constexpr char kEmptyScene[] = "empty";
// Triangles with at most this share of the heaviest one's weight don't count towards an effect's
// size.
constexpr float kLeastShareOfBulk = 0.1f;
constexpr int kMeasuringPixels = 4096;
constexpr Side kUsualSide{35, 12};

// Around the triangles that make up an effect, without its stray sparks and what has faded.
Bounds BulkOf(const TriangleList& triangles) {
  // Two passes are needed, as the threshold depends on the heaviest triangle. If that weighs 2,
  // triangles up to 0.2 are left out. If all weigh 0, none is above the threshold and the bounds
  // stay empty.
  std::vector<std::pair<float, Bounds>> weighed;
  float heaviest = 0;
  for (size_t i = 0; i < triangles.Indices().size(); i += 3) {
    const auto corner = [&](int which) { return triangles.Vertices()[triangles.Indices()[i + which]]; };
    const Vec3 area = Cross(corner(1).position - corner(0).position, corner(2).position - corner(0).position);
    // The length of the cross product is twice the area. The factor doesn't matter, since weights
    // are only compared with each other. The opacity is taken from the first corner.
    auto& [weight, bounds] = weighed.emplace_back(Length(area) * corner(0).color.a, Bounds());
    for (int which = 0; which < 3; ++which) bounds.Include(corner(which).position);
    heaviest = std::max(heaviest, weight);
  }
  Bounds bulk;
  for (const auto& [weight, bounds] : weighed) {
    if (weight > heaviest * kLeastShareOfBulk) bulk.Include(bounds);
  }
  return bulk;
}

Bounds BoundsOf(const SceneObject& subject) {
  Bounds bounds;
  TriangleList triangles;
  for (Renderer* const renderer : subject.FindAllBelow<Renderer>()) {
    // Effects are built into a list of triangles, as for a flat view 4096 pixels high, and weighed
    // after the loop. Other renderers add their bounds directly.
    if (auto* const effect = dynamic_cast<TriangleRenderer*>(renderer)) {
      effect->Build({.orthographic = true, .height = kMeasuringPixels}, triangles);
    } else {
      bounds.Include(renderer->WorldBounds());
    }
  }
  bounds.Include(BulkOf(triangles));
  return bounds;
}

// As if the player had fired, and struck the ground an arm's length away.
void MissBeside(MissionCtrl& mission, const std::string& name) {
  constexpr Vec3 kBeside{1.2f, 0, 0};
  const SceneObject* const object = mission.Object().Descendant(name);
  const PlayerController& player = *mission.PlayerCtrl();
  const Vec3 nest = player.playerCamera->Object().Position();
  if (!object) return Log::Error("The mission has nothing named '{0}'", name);
  // The bullet strikes 1.2 metres from the object along the world's X axis, whichever way the
  // object faces. The panic, in contrast, starts from the nest.
  mission.CreateNearMiss({nest, object->Position() + kBeside});
  mission.CreatePanic(nest, player.shotPanicRadius, player.shotPanicLevel);
}

void AddFloor(SceneObject& parent) {
  SceneObject& floor = parent.AddChild("Floor");
  floor.SetLocalPose(Vec3::Up * -kFloorSink, Quat::Euler(90, 0, 0));
  floor.SetLocalScale(Vec3::One * kFloorWidth);
  MeshRenderer& renderer = floor.Add<MeshRenderer>();
  renderer.mesh = Resources().Load<Mesh>("Quad");
  renderer.castShadows = false;
  renderer.OwnMaterial().SetColor("_Color", kFloorColor);
}

// The model's own if they have the clip, else the file that the resource list gives for it.
std::shared_ptr<ClipSet> ClipsWith(const std::string& clip, const Animator& animator) {
  if (animator.clips && animator.clips->Find(clip)) return animator.clips;
  const std::vector<ResourceFile>& files = Resources().Locate(clip, "clip");
  return files.empty() ? nullptr : Resources().Load<ClipSet>(files.front().path);
}

}  // namespace

// A subject counts as a cut-scene if it reads as a whole number, such as "1008".
bool IsCutScene(std::string_view subject) { return TryParse<int>(subject).has_value(); }

// The order of the tests decides when a name fits several kinds: a scene called by a number is
// shown as a scene, not as a cut-scene. What fits none of them is looked up as a template, and
// without one there are no pictures.
std::vector<Image> Studio::Photograph(const std::string& subject) {
  if (Scenes().Exists(subject)) return PhotographScene(subject);
  if (Files().Exists(Format("templates/Bundles/MissionPrefabs/{0}.xml", subject))) return PhotographMission(subject);
  if (IsCutScene(subject)) return PhotographCutScene(subject);
  if (IsWindow(subject)) return PhotographWindow(subject);
  const SceneObject* const original = LoadTemplate(subject);
  return original ? PhotographTemplate(*original) : std::vector<Image>();
}

std::vector<Image> Studio::PhotographScene(const std::string& name) {
  std::vector<Image> pictures;
  if (!game.Boot(name) || !SetSky()) return pictures;
  // Hides the user interface. PhotographWindow turns it back on.
  Ui().Root().SetAlpha(0);
  AtEachMoment([&] {
    // Without --from the scene's own cameras draw, and no survey is written, as that needs the one
    // camera it reckons from.
    if (!options.from) return pictures.push_back(TakePicture());
    Camera& camera = TakeOverView();
    camera.Object().SetPosition(*options.from);
    camera.Object().LookAt(options.towards.value_or(Vec3::Zero));
    pictures.push_back(TakePicture(camera));
  });
  return pictures;
}

// From the player's nest and along his first look, unless the options say otherwise.
std::vector<Image> Studio::PhotographMission(const std::string& id) {
  std::vector<Image> pictures;
  if (!Play(id)) return pictures;
  while (LoadingSceneManager::IsLoading() || MissionCtrl::CurrentState() == MissionState::CG) game.Frame(kFrameSeconds);
  // By now loading and an opening cut-scene are over. Either may have ended without a mission or
  // its player, hence the check.
  const Ref<MissionCtrl> mission = MissionCtrl::Current();
  if (!mission || !mission->PlayerCtrl()) return pictures;
  mission->SetCurMissionState(MissionState::Sniping);
  Ui().Root().SetAlpha(0);

  if (options.missed) {
    const auto& [name, seconds] = *options.missed;
    // The delay starts here, just before the moments are counted, so --miss Cook=2 with --at 2.5
    // shows the scene about half a second after the strike. The name is copied into the function,
    // which runs later.
    mission->After(Wait::Seconds(seconds), [mission, name = name] { MissBeside(*mission, name); });
  }

  const SceneObject& eye = mission->PlayerCtrl()->playerCamera->Object();
  // Both points are taken once, before the moments pass, so the view stays the same even if the
  // player's camera moves.
  const Vec3 nest = eye.Position();
  const Vec3 ahead = nest + eye.Forward();
  AtEachMoment([&] {
    const auto look = [&](Vec3 towards) {
      Camera& camera = TakeOverView();
      camera.cullingMask = *CullingMaskOf(CameraType::Player);
      camera.Object().SetPosition(options.from.value_or(nest));
      camera.Object().LookAt(towards);
      // The field of view is narrowed until the wanted height fills it at this distance: 3 metres
      // seen from 100 metres away give 2 * atan(0.015), about 1.7 degrees.
      if (options.metres) {
        const float distance = Distance(camera.Object().Position(), towards);
        camera.fieldOfView = 2 * Degrees(std::atan(*options.metres / 2 / distance));
      }
      pictures.push_back(TakePicture(camera));
    };
    if (options.followed.empty()) look(options.towards.value_or(ahead));
    for (const std::string& name : options.followed) {
      const SceneObject* const object = mission->Object().Descendant(name);
      if (!object) Log::Error("The mission has nothing named '{0}'", name);
      // Without sides, the object is seen from the nest, aimed one metre above its foot. An object
      // that isn't found still yields one view, straight ahead, whatever the sides.
      if (!object || options.sides.empty()) look(object ? object->Position() + Vec3::Up : ahead);
      for (Side side : options.sides) {
        if (object) pictures.push_back(Portray(*object, side));
      }
    }
  });
  return pictures;
}

// The first mission boots the game. While one is running, the next is chosen in the game mode and
// loaded as the game itself would; the loading then goes on over the following frames, which the
// caller has to run.
bool Studio::Play(const std::string& id) {
  if (!MissionCtrl::Current()) return game.Boot(id);
  if (!GameMode::Of(MissionType::Main).Choose(id)) return false;
  LoadingSceneManager::Instance().LoadScene();
  return true;
}

// Two cameras in the same place make the portrait: the first draws the surroundings out of focus,
// the second draws people, vehicles and props sharply on top. A light that reaches only those
// layers brightens them.
Image Studio::Portray(const SceneObject& subject, Side side) {
  constexpr float kUsualHeight = 4;
  constexpr LayerMask kSharp = LayerMask::Of({Layer_Npc, Layer_Prop, Layer_Vehicle, Layer_Dead, Layer_NpcEquip});
  constexpr float kDefocus = 0.12f;
  constexpr float kLightByDay = 0.15f;
  constexpr float kLightByNight = 0.9f;
  constexpr Vec3 kFromOverShoulder{20, 25, 0};

  Camera& camera = TakeOverView();
  SceneObject& eye = camera.Object();
  const Vec3 front = subject.Forward();
  // The heading of the subject plus half a turn makes the camera face it. A subject looking along
  // +Z has heading 0, so with yaw 0 the camera looks along -Z and stands before it.
  const Quat turn = Quat::Euler(side.pitch, Degrees(std::atan2(front.x, front.z)) + side.yaw + 180, 0);
  const Vec3 middle = subject.Position() + turn * Vec3::Right * options.shift.x + Vec3::Up * options.shift.y;
  // Half the height divided by the tangent of half the angle: the usual 4 metres at 30 degrees
  // need 2 / 0.268, about 7.5 metres.
  const float distance = options.metres.value_or(kUsualHeight) / 2 / std::tan(Radians(camera.fieldOfView / 2));
  eye.SetPosition(middle - turn * Vec3::Forward * distance);
  eye.LookAt(middle);
  // The sharp layers are left out here, or their blurred outlines would show around the sharp
  // ones.
  camera.cullingMask = *CullingMaskOf(CameraType::Player) & ~kSharp;
  eye.Add<PostEffect_Bokeh>().defocus = kDefocus;

  Camera& sharp = eye.AddChild("Sharp").Add<Camera>();
  // Angle and far plane must equal those of the first camera, or the two pictures would not line
  // up. Clearing nothing and a greater depth let this one draw over the other's result.
  sharp.fieldOfView = camera.fieldOfView;
  sharp.farClipPlane = camera.farClipPlane;
  sharp.cullingMask = kSharp;
  sharp.clear = CameraClear::Nothing;
  sharp.depth = camera.depth + 0.5f;

  Light& light = eye.AddChild("Light").Add<Light>();
  light.Object().SetLocalAngles(kFromOverShoulder);
  light.cullingMask = kSharp;
  // Follows the lamps of the atmosphere: 0.15 with lamps at 0, 0.9 at 1, and 0.525 halfway.
  light.intensity = Lerp(kLightByDay, kLightByNight, Rendering().atmosphere.lamps);

  Image picture = TakePicture();
  // Only after the picture is taken, since the second camera and the light hang below the eye and
  // go with it.
  Destroy(eye);
  return picture;
}

std::vector<Image> Studio::PhotographCutScene(const std::string& id) {
  std::vector<Image> pictures;
  if (!game.Boot(options.scene.empty() ? kEmptyScene : options.scene)) return pictures;
  // The callback writes to this local variable, so the function must not return before it has been
  // called; the loop below sees to that by running frames until then.
  bool isReady = false;
  CGMgr::Instance().PlayCG(
      ParseInt(id), CGMoment::Opening, [&isReady] { isReady = true; }, [] {});
  while (!isReady) game.Frame(kFrameSeconds);
  if (CGMgr::Instance().cgCtrl) AtEachMoment([&] { pictures.push_back(TakePicture()); });
  CGMgr::Instance().Clear();
  return pictures;
}

std::vector<Image> Studio::PhotographWindow(const std::string& name) {
  std::vector<Image> pictures;
  // Windows need the game's configuration, not a scene. A game that is already up is used as it
  // is.
  if (!ConfigManager::HasInstance() && !game.Boot(kEmptyScene)) return pictures;
  ui::Panel* const window = StageWindow(name, options);
  if (!window) return pictures;
  Ui().Root().SetAlpha(1);
  Camera& camera = AddCamera();
  camera.clear = CameraClear::Color;
  AtEachMoment([&] { pictures.push_back(TakePicture()); });
  Destroy(camera.Object());
  window->Dispose();
  return pictures;
}

std::vector<Image> Studio::PhotographTemplate(const SceneObject& original) {
  std::vector<Image> pictures;
  if (!SetSky()) return pictures;

  // A rehearsal tells how much room it takes, so that the camera stands still through all moments.
  Bounds bounds;
  // A reference that notices when its object is gone, as an effect may end during the rehearsal.
  // Such moments add empty bounds.
  const Ref<SceneObject> rehearsed = &Clone(original);
  const bool isAnimated = Animate(*rehearsed);
  AtEachMoment([&] { bounds.Include(rehearsed ? BoundsOf(*rehearsed) : Bounds()); });
  Destroy(rehearsed);
  if (!isAnimated) return pictures;
  // Nothing visible to measure: a box of 2 metres around the origin gives the camera something to
  // aim at.
  if (bounds.IsEmpty()) bounds = {-Vec3::One, Vec3::One};

  SceneObject& stage = Objects().Create("Stage");
  // A fresh copy, so that the moments start from the beginning again and not from where the
  // rehearsal ended.
  SceneObject& subject = Clone(original, &stage);
  Animate(subject);
  if (options.portrait) PlayerNv::PutInLimelight(subject);
  if (options.floor) AddFloor(stage);
  Camera& camera = AddCamera();
  if (options.sky.empty()) camera.clear = CameraClear::Color;
  const std::vector<Side> sides = options.sides.empty() ? std::vector{kUsualSide} : options.sides;
  // Pictures are ordered by moment first, then by side: 3 moments and 2 sides give 6, beginning
  // with both sides of the first moment.
  AtEachMoment([&] {
    for (Side side : sides) {
      Aim(camera, bounds, side);
      pictures.push_back(TakePicture());
    }
  });
  Destroy(camera.Object());
  Destroy(stage);
  return pictures;
}

// Moments must be sorted, as time isn't turned back between them. Steps last a sixtieth of a
// second, and the last is cut short to land exactly on the moment: 0.04 takes two full steps and
// one of about 0.0067.
void Studio::AtEachMoment(const std::function<void()>& look) {
  game.Frame(0);
  double now = 0;
  for (double moment : options.moments) {
    while (now < moment) {
      const double next = std::min(now + kFrameSeconds, moment);
      game.Frame(next - now);
      now = next;
    }
    look();
  }
}

// False means that what was asked for can't be played, and the caller then takes no pictures. With
// no clip, controller or parameters given, the subject stays as it is.
bool Studio::Animate(SceneObject& subject) const {
  if (options.clip.empty() && options.controller.empty() && options.parameters.empty()) return true;
  Animator* const found = subject.FindBelow<Animator>();
  Animator& animator = found ? *found : subject.Add<Animator>();
  // Parameters go to all animators below the subject, while a controller or clip is given to one
  // only.
  for (Animator* each : subject.FindAllBelow<Animator>()) {
    for (const auto& [name, value] : options.parameters) each->SetFloat(name, value);
  }
  if (!options.controller.empty()) animator.controller = Resources().Load<AnimatorController>(options.controller);
  // Without a clip there must be a controller, be it the one just loaded or the model's own.
  if (options.clip.empty()) return animator.controller != nullptr;

  const std::shared_ptr<ClipSet> clips = ClipsWith(options.clip, animator);
  if (!clips) {
    Log::Error("There is no clip '{0}'", options.clip);
    return false;
  }
  animator.controller = AnimatorController::ForClips(clips);
  Face& face = animator.Object().FindOrAdd<Face>();
  for (const auto& [name, value] : options.parameters) {
    if (name == "RoleID") PlayerNv::PutAtEase(face, static_cast<int>(value));
  }
  return animator.Play(options.clip);
}

// Without --sky the present atmosphere stays. False means that the named sky could not be read.
bool Studio::SetSky() const {
  if (options.sky.empty()) return true;
  const std::optional<Atmosphere> sky = Atmosphere::Read(Format("art/city/sky_{0}.json", options.sky));
  if (sky) Rendering().atmosphere = *sky;
  return sky.has_value();
}

Camera& Studio::AddCamera() const {
  Camera& camera = Objects().Create("Camera").Add<Camera>();
  camera.fieldOfView = options.fieldOfView;
  camera.farClipPlane = kFarPlane;
  camera.backgroundColor = kBackground;
  return camera;
}

// Turns off all cameras, including those added by earlier calls, so that the new one alone draws.
// The loop runs over a copy of the list, so it holds even if disabling a camera changes the list.
Camera& Studio::TakeOverView() const {
  for (Camera* const own : std::vector(Rendering().Cameras())) own->SetEnabled(false);
  return AddCamera();
}

void Studio::Aim(Camera& camera, const Bounds& bounds, Side side) const {
  const Vec3 target = options.towards.value_or(bounds.Center());
  const Quat turn = Quat::Euler(side.pitch, side.yaw + 180, 0);

  // Half the box as the camera sees it: across, up, and in depth.
  const Vec3 size = bounds.Size();
  // Each axis of the box adds its share to the three directions of the camera. A box of 2 by 1 by
  // 4 seen from yaw 90 and pitch 0 gives halves of 2 across, 0.5 up and 1 in depth.
  const Vec3 half = (Abs(Inverse(turn) * Vec3::Right) * size.x + Abs(Inverse(turn) * Vec3::Up) * size.y +
                     Abs(Inverse(turn) * Vec3::Forward) * size.z) /
                    2;
  // The tighter of height and width decides. With those halves, a 640x480 view and 30 degrees, it
  // is max(0.5, 1.5) / 0.268, about 5.6; the depth adds 0.5, and a zoom of 2 then halves the 6.1
  // to about 3.
  const float fitting = std::max(half.y, half.x / camera.Aspect()) / std::tan(Radians(camera.fieldOfView / 2));
  const float distance = (fitting + half.z / 2) / options.zoom;

  camera.Object().SetPosition(options.from.value_or(target - turn * Vec3::Forward * distance));
  camera.Object().LookAt(target);
  // The near plane moves with the distance, so a small thing seen from close by isn't cut off:
  // from 5 metres away it lies at 0.1.
  camera.nearClipPlane = Distance(camera.Object().Position(), target) * kNearPlaneShare;
}

// The frame lasts 0 seconds, so taking a picture doesn't move the subject on.
Image Studio::TakePicture() {
  game.Frame(0, Picture::Draw);
  return Rendering().ReadScreen();
}

Image Studio::TakePicture(const Camera& surveyor) {
  Image picture = TakePicture();
  if (options.survey) WriteSurvey(picture, surveyor);
  return picture;
}
