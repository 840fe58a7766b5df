/*
 * Turns things into loose pieces that lie about in a mission. The usual path is to collect the
 * triangles of certain shaders in one mesh, cut it into fragments, give each fragment a box and a
 * mass, fling it, and hand it to the field that keeps count. A part that stays whole skips the
 * cutting, and fallen window glass is built where it lies, with no physics at all. Whatever throws
 * or leaves something needs a current mission, on whose object the field sits, and does nothing
 * without one.
 */
#include "game/effects/Debris.h"

#include <algorithm>
#include <deque>
#include <span>
#include <utility>

#include "engine/audio/AudioClip.h"
#include "engine/district/District.h"
#include "engine/effects/Fragments.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "engine/storage/ResourceCache.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr int kMostPieces = 96;       // in a mission; the oldest go
constexpr float kLeastDepth = 0.03f;  // metres, of the box that a thin piece lies on
constexpr float kRollingDrag = 0.5f;
constexpr float kDensity = 60;  // kilograms in a cubic metre of its box
constexpr float kLeastMass = 0.5f;

constexpr float kCharred = 0.4f;       // of its paint
constexpr float kDents = 0.03f;        // metres
constexpr float kLargestPiece = 1.5f;  // metres
constexpr float kFinest = 4;           // times as many pieces
constexpr int kTrails = 2;             // that many pieces of a burst smoke, and the first of them burns
constexpr char kTrail[] = "200";
constexpr char kFire[] = "201";
constexpr float kLowestFire = 0.7f;  // of the effect's size
constexpr float kHighestFire = 1.5f;
constexpr float kTrailSeconds = 24;
constexpr float kLongEnoughToSmoke = 0.2f;

constexpr char kSplash[] = "197";
constexpr const char* kClanks[] = {"Audios/world/metal_1", "Audios/world/metal_2", "Audios/world/metal_3"};
constexpr const char* kKnocks[] = {"Audios/world/wood_1", "Audios/world/wood_2", "Audios/world/wood_3"};
constexpr const char* kTinkles[] = {"Audios/world/glass_1", "Audios/world/glass_2"};
constexpr float kClankVolume = 0.5f;

constexpr std::string_view kPainted[] = {"Lit", "Coat"};
constexpr std::string_view kGlass[] = {"Glass", "Tinted"};

RandomGenerator& Chance() {
  static RandomGenerator chance;  // its own, as debris decides nothing
  return chance;
}

// All the pieces that lie about in a mission.
class DebrisField : public Component {
 public:
  // The first call in a mission makes the field and later ones find it again. Null outside a
  // mission, which callers must check before they build anything.
  static DebrisField* OfMission() {
    MissionCtrl* const mission = MissionCtrl::Current();
    return mission ? &mission->Object().FindOrAdd<DebrisField>() : nullptr;
  }

  void Add(SceneObject& piece) {
    // A piece that has gone by itself, into water for instance, keeps its place in the queue until
    // it gets to the front, so fewer than 96 may really be left. A whole heap from LeaveShards
    // counts as one.
    pieces.emplace_back(&piece);
    if (std::ssize(pieces) <= kMostPieces) return;
    Destroy(pieces.front());
    pieces.pop_front();
  }

  // At a cut, whatever would fly right past the new lens and hide all else goes unseen.
  void OnFrame() override {
    constexpr float kCut = 5;  // metres in one frame
    const auto& cameras = Rendering().Cameras();
    // The player's view is taken to be the camera that clears to the sky and draws into no
    // texture.
    const auto eye = std::ranges::find_if(
        cameras, [](const Camera* camera) { return camera->clear == CameraClear::Skybox && !camera->targetTexture; });
    if (eye == cameras.end()) return;
    const Vec3 place = (*eye)->Object().Position();
    // The exchange stores the new place whatever the outcome, so each frame is compared with the
    // one just before it, and a cut counts once.
    if (Distance(std::exchange(lens, place), place) < kCut) return;
    for (const Ref<SceneObject>& piece : pieces) {
      if (piece && WillHide(*piece, place)) Destroy(piece);
    }
  }

 private:
  static bool WillHide(const SceneObject& piece, Vec3 lens) {
    constexpr float kLarge = 0.7f;  // metres
    constexpr float kNear = 4;
    constexpr float kSeconds = 1.8f;
    constexpr float kStep = 0.1f;
    const auto* const shown = piece.Find<MeshRenderer>();
    const auto* const body = piece.Find<Rigidbody>();
    // Only what still moves and is large enough can hide the view. Glass from LeaveShards has no
    // body and thus is never taken away here.
    if (!shown || !body || body->IsSleeping() || Length(shown->WorldBounds().Size()) < kLarge) return false;
    // Follows the flight in steps of a tenth of a second, with gravity but without drag or
    // collisions. The first step is at 0, so a piece that is already within 4 metres of the lens
    // goes as well.
    for (float seconds = 0; seconds < kSeconds; seconds += kStep) {
      const Vec3 flown = body->velocity * seconds + Physics().gravity * (seconds * seconds / 2);
      if (Distance(piece.Position() + flown, lens) < kNear) return true;
    }
    return false;
  }

  std::deque<Ref<SceneObject>> pieces;
  Vec3 lens;
};

// One piece: it clanks as it lands, and is gone once it has fallen into water.
class Debris : public Component {
 public:
  // Clanks unless whoever throws the piece sets others: ThrowPieces takes knocks for brittle
  // things, ThrowShards tinkles.
  std::span<const char* const> sounds = kClanks;

  void Carry(std::string_view effect, float scale) {
    EffectManager::Instance().PlayEffect(effect, &Object(), Vec3::Zero, Vec3::Zero, scale, kTrailSeconds);
  }

  void OnSolidContact(Collider& /*other*/) override {
    // Sets the flag as it reads it, so that only the first contact is heard and a piece that
    // bounces or rolls stays silent.
    if (std::exchange(hasLanded, true)) return;
    AudioManager& audio = AudioManager::Instance();
    audio.Vary(audio.PlaySound3D(Resources().Load<AudioClip>(sounds[Chance().Index(sounds.size())]),
                                 Object().Position(), /*loop=*/false, kClankVolume));
  }

  void OnFrame() override {
    constexpr float kUnderTheWorld = -60;  // where it falls when the road below it is gone
    if (Object().Position().y < kUnderTheWorld) return Destroy(Object());
    if (!Water::Covers(Object().Position())) return;
    // The splash has no parent and is placed on the surface, so it plays on after the piece is
    // destroyed in the next line.
    EffectManager::Instance().PlayEffect(kSplash, nullptr, Water::SurfaceOver(Object().Position()), Vec3::Zero, 1, 2);
    Destroy(Object());
  }

 private:
  bool hasLanded = false;
};

// Its triangles that have one of these shaders.
void KeepSurface(Mesh& mesh, const MeshRenderer& part, std::span<const std::string_view> shaders) {
  // Only the list of indices is thinned out. Corners keep their places, so the indices that stay
  // need no renumbering, but `positions` and `colors` may then hold more than the triangles use.
  std::vector<std::uint32_t> kept;
  for (std::size_t i = 0; i < std::min(mesh.subMeshes.size(), part.sharedMaterials.size()); ++i) {
    const std::shared_ptr<Material>& surface = part.sharedMaterials[i];
    if (!surface || std::ranges::find(shaders, surface->ShaderName()) == shaders.end()) continue;
    const auto first = mesh.indices.begin() + mesh.subMeshes[i].firstIndex;
    kept.insert(kept.end(), first, first + mesh.subMeshes[i].indexCount);
  }
  mesh.indices = std::move(kept);
}

// All that has one of these shaders in the picture of a thing, in the world, but about `origin`.
Mesh ShapeOf(const SceneObject& thing, Vec3 origin, std::span<const std::string_view> shaders) {
  Mesh shape;
  for (const MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) {
    if (!part->mesh) continue;
    // A copy, since its corners are moved below and the thing itself must remain as it is.
    Mesh moved = *part->mesh;
    KeepSurface(moved, *part, shaders);
    const Mat4& place = part->Object().WorldMatrix();
    // Rotation and scale go into the corners here, which is why MakePiece can start a fragment
    // without any rotation. Callers add `origin` again when they place the fragments.
    for (Vec3& position : moved.positions) position = place.TransformPoint(position) - origin;
    for (Vec3& normal : moved.normals) normal = Normalize(place.TransformVector(normal));
    shape.Append(moved);
  }
  shape.Finish();
  return shape;
}

// Of its triangles: it may hold corners that no longer belong to any.
float WidthOf(const Mesh& shape) {
  // Measured along the world's x axis only, which is enough to compare two shapes of the same
  // thing.
  Bounds bounds;
  for (const std::uint32_t corner : shape.indices) bounds.Include(shape.positions[corner]);
  return bounds.IsEmpty() ? 0 : bounds.Size().x;
}

// Where it has torn: soot, or what it is made of.
Vec4 InsideOf(const Mesh& shape, bool burns) {
  constexpr Vec4 kSoot{0.05f, 0.045f, 0.04f, 1};
  constexpr float kUnpainted = 0.75f;
  if (burns || shape.colors.empty()) return kSoot;
  Vec4 sum;
  for (const Vec4 color : shape.colors) sum = sum + color;
  // The bare material is the mean colour at three quarters of its brightness: a mean red of 0.6
  // gives 0.45. Alpha would shrink with it, so it is set to 1 again below.
  const Vec4 mean = sum * (kUnpainted / static_cast<float>(shape.colors.size()));
  return {mean.x, mean.y, mean.z, 1};
}

std::shared_ptr<Material> MakePaint(bool isCharred) {
  const std::shared_ptr<Material> fresh = Material::ForSurface("palette");
  if (!isCharred) return fresh;
  // The values are set on a copy, so that whatever else uses the plain palette material does not
  // turn black with it.
  auto burnt = std::make_shared<Material>(*fresh);
  burnt->SetFloat("_Value", kCharred);
  burnt->SetFloat("_Wrecked", kDents);
  return burnt;
}

SceneObject& MakePiece(SceneObject& field, const Fragment& fragment, Vec3 place, std::shared_ptr<Material> paint) {
  SceneObject& piece = field.AddChild("Debris");
  piece.layer = Layer_NpcEquip;
  piece.SetPose(place, Quat());
  MeshRenderer& shown = piece.Add<MeshRenderer>();
  shown.mesh = fragment.mesh;
  shown.sharedMaterials = {std::move(paint)};

  const Bounds& bounds = fragment.mesh->LocalBounds();
  BoxCollider& box = piece.Add<BoxCollider>();
  box.center = bounds.Center();
  // The box is a tenth smaller than the piece, but at least 3 centimetres deep each way, so that a
  // flat scrap still has something to lie on.
  box.size = Max(bounds.Size() * 0.9f, Vec3::One * kLeastDepth);
  Rigidbody& body = piece.Add<Rigidbody>();
  // A sheet of 1 by 1 by 0.04 metres gets a box of 0.9 by 0.9 by 0.036 and weighs about 1.75
  // kilograms. One of 0.3 by 0.3 would come to 0.16 and is raised to 0.5.
  body.mass = std::max(kLeastMass, kDensity * box.size.x * box.size.y * box.size.z);
  body.angularDrag = kRollingDrag;
  return piece;
}

// Upwards rather than down, and none quite like another.
void Fling(SceneObject& piece, Vec3 away, float speed) {
  constexpr float kTumbling = 1.6f;  // radians for each metre
  RandomGenerator& chance = Chance();
  const auto stray = [&] {
    return Vec3{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)};
  };
  // Taken without a check: only pieces from MakePiece, which adds the body, may be passed here.
  // Both speeds are overwritten, so anything to be added to them has to come afterwards.
  Rigidbody& body = *piece.Find<Rigidbody>();
  // The random part adds between -0.15 and 0.85 to the height of `away` before the speed is
  // applied, hence more pieces rise than fall.
  body.velocity = (away + (stray() + Vec3::Up * 0.7f) * 0.5f) * (speed * chance.Range(0.6f, 1.2f));
  body.angularVelocity = stray() * (kTumbling * speed);
}

// A flat piece of glass, with as many corners as it happens to get. Towards its edge, alpha grows to 1.
void AddShard(Mesh& mesh, Vec3 middle, Vec3 normal, float radius) {
  constexpr float kTilt = 0.22f;
  constexpr Vec4 kGlass{0.80f, 0.92f, 1, 0};
  RandomGenerator& chance = Chance();
  const Vec3 any{chance.Range(-1.0f, 1.0f), chance.Range(-0.3f, 0.3f), chance.Range(-1.0f, 1.0f)};
  const Vec3 facing = Normalize(normal + any * kTilt);
  // The same random vector that tilts the shard also turns it in its own plane, so that shards
  // side by side do not line up.
  const Vec3 right = Normalize(Cross(facing, any));
  const Vec3 up = Cross(facing, right);
  const auto add = [&](Vec3 place, float nearEdge) {
    mesh.positions.push_back(place);
    mesh.normals.push_back(facing);
    mesh.colors.push_back({kGlass.x, kGlass.y, kGlass.z, nearEdge});
  };
  // The mesh may hold earlier shards already, so the indices count from here. It has to be read
  // before the first corner is added.
  const auto first = static_cast<std::uint32_t>(mesh.positions.size());
  const auto corners = static_cast<std::uint32_t>(chance.Range(3, 6));
  const float longer = chance.Range(1.0f, 2.2f);
  middle += normal * (radius * kTilt);  // it rests on a corner
  add(middle, 0);
  for (std::uint32_t i = 0; i < corners; ++i) {
    // A corner strays by at most 0.3 of a step, so neighbours stay 0.4 of a step apart and keep
    // their order. With four corners a step is 90 degrees, and the smallest gap 36.
    const float turn = (static_cast<float>(i) + chance.Range(-0.3f, 0.3f)) * 2 * kPi / static_cast<float>(corners);
    const float out = radius * chance.Range(0.6f, 1.0f);
    add(middle + right * (out * longer * std::cos(turn)) + up * (out * std::sin(turn)), 1);
    // A fan around the middle, closed by the remainder: with `first` 0 and four corners the last
    // triangle is 0, 4, 1.
    mesh.indices.insert(mesh.indices.end(), {first, first + 1 + i, first + 1 + (i + 1) % corners});
  }
}

}  // namespace

// True for what ThrowPieces, ThrowPart and ThrowShards have made. The glass that LeaveShards lays
// down has no such component and does not count.
bool IsDebris(const SceneObject& thing) { return thing.Find<Debris>() != nullptr; }

void ThrowPieces(const SceneObject& thing, Vec3 burst, const Bursting& how) {
  DebrisField* const field = DebrisField::OfMission();
  if (!field) return;
  const Vec3 origin = thing.Position();
  const Mesh shape = ShapeOf(thing, origin, kPainted);
  const float size = Length(shape.LocalBounds().Size());
  const std::shared_ptr<Material> paint = MakePaint(how.burns && how.isCharred);
  // A ship would else come down in a few sails.
  const float finer = Clamp(size * size / (kLargestPiece * kLargestPiece * static_cast<float>(how.pieces)), 1, kFinest);
  // A thing 9 metres across with 9 pieces asked for gives 81 / (2.25 * 9) = 4, so it is cut into
  // 36, while a share of 1 drops to 1 / sqrt(4) = 0.5. At 4.5 metres the factor is 1 and nothing
  // changes.
  const Breakage breakage{ToInt(finer * static_cast<float>(how.pieces)), how.thickness, InsideOf(shape, how.burns),
                          how.bend, how.share / std::sqrt(finer)};

  int trails = 0;
  for (const Fragment& fragment : BreakUp(shape, breakage, Chance())) {
    SceneObject& piece = MakePiece(field->Object(), fragment, origin + fragment.middle, paint);
    if (thing.layer == Layer_Display) piece.layer = Layer_Display;  // as sharp as who wore it
    Debris& debris = piece.Add<Debris>();
    if (how.bend == 0) debris.sounds = kKnocks;
    const float length = Length(fragment.mesh->LocalBounds().Size());
    const Vec3 away = Normalize(piece.Position() - burst + Vec3::Up * (0.4f * size));
    // Small pieces fly fastest. One a quarter as long as the thing gets 1.1 - 0.2 = 0.9 of the
    // speed, one as long as the whole only 0.3.
    Fling(piece, away, how.speed * (1.1f - 0.8f * Clamp01(length / size)));
    // Needs the velocity from Fling, so it comes after it. The way is straight: 0.1 seconds at 6
    // metres a second moves the piece by 0.6.
    piece.SetPosition(piece.Position() + piece.Find<Rigidbody>()->velocity * how.headStart);
    field->Add(piece);
    // The piece is already in the field here, so skipping the smoke does not keep it from being
    // counted.
    if (!how.burns || length < kLongEnoughToSmoke || trails == kTrails) continue;
    debris.Carry(kTrail, 1);
    if (trails++ == 0) debris.Carry(kFire, Chance().Range(kLowestFire, kHighestFire));
  }
}

void ThrowPart(const MeshRenderer& part, Vec3 burst, Vec3 hadSpeed, Color paint, bool burns) {
  constexpr float kSpeed = 6.5f;
  constexpr float kScorched = 0.75f;
  DebrisField* const field = DebrisField::OfMission();
  if (!field || !part.mesh) return;
  const SceneObject& from = part.Object();
  // A copy for each part, as its colour is set below and the shared palette material must not take
  // it on.
  const auto scorched = std::make_shared<Material>(*Material::ForSurface("palette"));
  scorched->SetColor("_Color", paint);
  scorched->SetFloat("_Value", kScorched);
  // The mesh is used whole and uncut in the part's own space. Its rotation is therefore not in the
  // corners, as with ShapeOf, and has to be set on the piece.
  SceneObject& piece = MakePiece(field->Object(), {part.mesh, Vec3::Zero}, from.Position(), scorched);
  piece.SetRotation(from.Rotation());
  // The mesh keeps its division into surfaces, so each slot needs the material.
  piece.Find<MeshRenderer>()->sharedMaterials.assign(part.sharedMaterials.size(), scorched);
  Fling(piece, Normalize(from.Position() - burst + Vec3::Up), kSpeed);
  Rigidbody& body = *piece.Find<Rigidbody>();
  // Added after Fling, which would overwrite it. The wheel of a moving car thus flies on along the
  // road.
  body.velocity = body.velocity + hadSpeed;
  Debris& debris = piece.Add<Debris>();
  debris.Carry(kTrail, 1);
  if (burns) debris.Carry(kFire, Chance().Range(kLowestFire, kHighestFire));
  field->Add(piece);
}

std::optional<Color> ContentOfGlass(const SceneObject& thing) {
  constexpr float kGamma = 2.2f;
  const Mesh content = ShapeOf(thing, thing.Position(), kPainted);
  // Compares numbers of indices, not areas: 300 of glass against 120 painted is a thing of glass,
  // while equal numbers are not.
  if (ShapeOf(thing, thing.Position(), kGlass).indices.size() <= content.indices.size()) return std::nullopt;
  if (content.indices.empty() || content.colors.empty()) return Color{1, 1, 1, 1};
  Vec4 sum;
  // Goes by the indices, so corners whose triangles were dropped have no say, and one that several
  // triangles share counts for each of them.
  for (const std::uint32_t corner : content.indices) sum = sum + content.colors[corner];
  const Vec4 mean = sum * (1 / static_cast<float>(content.indices.size()));
  const auto shown = [](float linear) { return std::pow(linear, 1 / kGamma); };
  return Color{shown(mean.x), shown(mean.y), shown(mean.z), 1};
}

void ThrowShards(const SceneObject& thing, Vec3 burst) {
  constexpr int kShards = 30;
  constexpr int kShardsOfBottle = 40;
  constexpr float kThickness = 0.006f;  // metres
  constexpr int kScraps = 12;
  constexpr float kPaper = 0.002f;
  constexpr float kCurl = 3;
  constexpr float kSpeed = 2.6f;
  DebrisField* const field = DebrisField::OfMission();
  if (!field) return;
  const Vec3 origin = thing.Position();
  const Mesh shape = ShapeOf(thing, origin, kGlass);
  if (shape.indices.empty()) return;
  const Vec4 color = shape.colors.empty() ? Vec4{1, 1, 1, 1} : shape.colors[shape.indices.front()];
  const auto scatter = [&](const Mesh& mesh, const Breakage& breakage, const std::shared_ptr<Material>& surface) {
    for (const Fragment& fragment : BreakUp(mesh, breakage, Chance())) {
      SceneObject& piece = MakePiece(field->Object(), fragment, origin + fragment.middle, surface);
      piece.Add<Debris>().sounds = kTinkles;
      Fling(piece, Normalize(piece.Position() - burst + Vec3::Up * 0.1f), kSpeed);
      field->Add(piece);
    }
  };
  const Mesh painted = ShapeOf(thing, origin, kPainted);
  // A label lies on the glass, and wine inside it. What reaches far beyond it is a lamp's housing, and stays.
  constexpr float kThickestLabel = 1.06f;  // by the glass
  // Without painted parts this is 0, so plain glass takes the path of flat shards. A label 0.082
  // wide on glass of 0.08 gives 1.025, a bottle; a housing of 0.12 gives 1.5, a lamp.
  const float width = WidthOf(painted) / WidthOf(shape);
  const bool isBottle = width > 1 && width < kThickestLabel;
  if (!isBottle) {
    return scatter(shape, {.pieces = kShards, .inside = color, .splinters = true}, std::make_shared<Material>("Shard"));
  }
  // Its shards are as round and as green as it was: flat ones would look like a cut stone.
  scatter(shape, {.pieces = kShardsOfBottle, .thickness = kThickness, .inside = InsideOf(shape, false)},
          Material::ForSurface("glass"));
  // Label and wine go as a few curled scraps, thrown by the same lambda, so they tinkle too.
  scatter(painted, {.pieces = kScraps, .thickness = kPaper, .inside = InsideOf(painted, false), .bend = kCurl},
          MakePaint(false));
}

void LeaveShards(Vec3 window, Vec3 normal, float size) {
  constexpr int kHeaps = 14;  // at least: a shard with its crumbs
  constexpr float kHeapsPerMetre = 18;
  constexpr int kCrumbs = 4;
  constexpr float kDeepest = 60;
  constexpr float kLevel = 0.8f;       // the least height of a normal on which glass stays
  constexpr float kUnevenness = 0.4f;  // metres between the ground that one sees and the one that is solid
  constexpr float kGravity = 9.8f;
  DebrisField* const field = DebrisField::OfMission();
  if (!field) return;
  RandomGenerator& chance = Chance();
  const Vec3 away = Normalize(Vec3{normal.x, 0, normal.z});
  const Vec3 aside = Cross(Vec3::Up, away);
  Mesh glass;
  float fallen = kDeepest;  // to where the first ones land: some may fall past a balcony
  // A window of size 2 gets 14 + 36 = 50 tries. Those that find no fit ground are dropped, not
  // repeated.
  for (int i = ToInt(kHeaps + kHeapsPerMetre * size); i > 0; --i) {
    // The product of two random numbers is mostly small, so the glass lies thick below the window
    // and thins out up to 2.4 metres away.
    const float out = 0.2f + 2.2f * chance.Value() * chance.Value();
    // Two random numbers less 1 favour the middle. The heap widens with its distance: for size 1
    // it reaches 0.8 + 0.4 * `out` to either side.
    const float along = (chance.Value() + chance.Value() - 1) * (0.5f * size + 0.4f * out + 0.3f);
    const Vec3 start = window + away * out + aside * along;
    const auto ground = Physics().RayNearest({start, -Vec3::Up}, kDeepest, LayerMask::Of({Layer_Scene}));
    if (!ground || ground->normal.y < kLevel || Water::Covers(ground->point)) continue;
    const Vec3 above = ground->point + Vec3::Up * kUnevenness;
    // Looks for the visible ground from 0.4 metres above the solid one to 0.4 below it. The full
    // 0.8 is taken as nothing seen, and the heap is left out.
    const float down = District::SightAlong({above, -Vec3::Up}, 2 * kUnevenness);
    if (down == 2 * kUnevenness) continue;
    fallen = std::min(fallen, ground->distance);
    // Lies 6 millimetres above the visible ground, and is relative to the window, where the object
    // is put below.
    const Vec3 place = above - Vec3::Up * (down - 0.006f) - window;
    const float radius = 0.03f + 0.16f * chance.Value() * chance.Value();
    AddShard(glass, place, ground->normal, radius);
    for (int crumb = 0; crumb < kCrumbs; ++crumb) {
      Vec3 from{chance.Range(-0.5f, 0.5f), 0, chance.Range(-0.5f, 0.5f)};
      // Solves for the height at which the offset is at right angles to the normal, so crumbs
      // follow a slope: with a normal of (0.6, 0.8, 0) and x at 0.4, y is -0.3. The check against
      // kLevel keeps the divisor at 0.8 or more.
      from.y = -(from.x * ground->normal.x + from.z * ground->normal.z) / ground->normal.y;
      AddShard(glass, place + from, ground->normal, chance.Range(0.012f, 0.04f));
    }
  }
  if (glass.indices.empty()) return;
  glass.mayBeThinned = false;
  glass.Finish();
  SceneObject& lying = field->Object().AddChild("Glass");
  lying.layer = Layer_NpcEquip;
  lying.SetPose(window, Quat());
  MeshRenderer& shown = lying.Add<MeshRenderer>();
  shown.mesh = std::make_shared<Mesh>(std::move(glass));
  shown.SetMaterial(std::make_shared<Material>("Shard"));
  shown.castShadows = false;
  shown.SetEnabled(false);
  // The time of a free fall, sqrt(2h / g): from 4.9 metres it is one second. The whole mesh
  // appears at once, when the shortest fall is over.
  shown.After(Wait::Seconds(std::sqrt(2 * fallen / kGravity)), [&shown] { shown.SetEnabled(true); });
  field->Add(lying);
}
