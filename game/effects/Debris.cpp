#include "game/effects/Debris.h"

#include <algorithm>
#include <deque>
#include <span>
#include <utility>

#include "engine/audio/AudioClip.h"
#include "engine/effects/Fragments.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/storage/ResourceCache.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr int kMostPieces = 72;       // in a mission; the oldest go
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
  static DebrisField* OfMission() {
    MissionCtrl* const mission = MissionCtrl::Current();
    return mission ? &mission->Object().FindOrAdd<DebrisField>() : nullptr;
  }

  void Add(SceneObject& piece) {
    pieces.emplace_back(&piece);
    if (std::ssize(pieces) <= kMostPieces) return;
    Destroy(pieces.front());
    pieces.pop_front();
  }

 private:
  std::deque<Ref<SceneObject>> pieces;
};

// One piece: it clanks as it lands, and is gone once it has fallen into water.
class Debris : public Component {
 public:
  std::span<const char* const> sounds = kClanks;

  void Carry(std::string_view effect, float scale) {
    EffectManager::Instance().PlayEffect(effect, &Object(), Vec3::Zero, Vec3::Zero, scale, kTrailSeconds);
  }

  void OnSolidContact(Collider& /*other*/) override {
    if (std::exchange(hasLanded, true)) return;
    AudioManager& audio = AudioManager::Instance();
    audio.Vary(audio.PlaySound3D(Resources().Load<AudioClip>(sounds[Chance().Index(sounds.size())]),
                                 Object().Position(), /*loop=*/false, kClankVolume));
  }

  void OnFrame() override {
    constexpr float kUnderTheWorld = -60;  // where it falls when the road below it is gone
    if (Object().Position().y < kUnderTheWorld) return Destroy(Object());
    if (!Water::Covers(Object().Position())) return;
    EffectManager::Instance().PlayEffect(kSplash, nullptr, Water::SurfaceOver(Object().Position()), Vec3::Zero, 1, 2);
    Destroy(Object());
  }

 private:
  bool hasLanded = false;
};

// Its triangles that have one of these shaders.
void KeepSurface(Mesh& mesh, const MeshRenderer& part, std::span<const std::string_view> shaders) {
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
    Mesh moved = *part->mesh;
    KeepSurface(moved, *part, shaders);
    const Mat4& place = part->Object().WorldMatrix();
    for (Vec3& position : moved.positions) position = place.TransformPoint(position) - origin;
    for (Vec3& normal : moved.normals) normal = Normalize(place.TransformVector(normal));
    shape.Append(moved);
  }
  shape.Finish();
  return shape;
}

// Where it has torn: soot, or what it is made of.
Vec4 InsideOf(const Mesh& shape, bool burns) {
  constexpr Vec4 kSoot{0.05f, 0.045f, 0.04f, 1};
  constexpr float kUnpainted = 0.75f;
  if (burns || shape.colors.empty()) return kSoot;
  Vec4 sum;
  for (const Vec4 color : shape.colors) sum = sum + color;
  const Vec4 mean = sum * (kUnpainted / static_cast<float>(shape.colors.size()));
  return {mean.x, mean.y, mean.z, 1};
}

std::shared_ptr<Material> MakePaint(bool isCharred) {
  const std::shared_ptr<Material> fresh = Material::ForSurface("palette");
  if (!isCharred) return fresh;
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
  box.size = Max(bounds.Size() * 0.9f, Vec3::One * kLeastDepth);
  Rigidbody& body = piece.Add<Rigidbody>();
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
  Rigidbody& body = *piece.Find<Rigidbody>();
  body.velocity = (away + (stray() + Vec3::Up * 0.7f) * 0.5f) * (speed * chance.Range(0.6f, 1.2f));
  body.angularVelocity = stray() * (kTumbling * speed);
}

}  // namespace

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
    Fling(piece, away, how.speed * (1.1f - 0.8f * Clamp01(length / size)));
    field->Add(piece);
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
  const auto scorched = std::make_shared<Material>(*Material::ForSurface("palette"));
  scorched->SetColor("_Color", paint);
  scorched->SetFloat("_Value", kScorched);
  SceneObject& piece = MakePiece(field->Object(), {part.mesh, Vec3::Zero}, from.Position(), scorched);
  piece.SetRotation(from.Rotation());
  piece.Find<MeshRenderer>()->sharedMaterials.assign(part.sharedMaterials.size(), scorched);
  Fling(piece, Normalize(from.Position() - burst + Vec3::Up), kSpeed);
  Rigidbody& body = *piece.Find<Rigidbody>();
  body.velocity = body.velocity + hadSpeed;
  Debris& debris = piece.Add<Debris>();
  debris.Carry(kTrail, 1);
  if (burns) debris.Carry(kFire, Chance().Range(kLowestFire, kHighestFire));
  field->Add(piece);
}

std::optional<Color> ContentOfGlass(const SceneObject& thing) {
  constexpr float kGamma = 2.2f;
  const Mesh content = ShapeOf(thing, thing.Position(), kPainted);
  if (ShapeOf(thing, thing.Position(), kGlass).indices.size() <= content.indices.size()) return std::nullopt;
  if (content.indices.empty() || content.colors.empty()) return Color{1, 1, 1, 1};
  Vec4 sum;
  for (const std::uint32_t corner : content.indices) sum = sum + content.colors[corner];
  const Vec4 mean = sum * (1 / static_cast<float>(content.indices.size()));
  const auto shown = [](float linear) { return std::pow(linear, 1 / kGamma); };
  return Color{shown(mean.x), shown(mean.y), shown(mean.z), 1};
}

void ThrowShards(const SceneObject& thing, Vec3 burst) {
  constexpr int kShards = 30;
  constexpr float kSpeed = 2.6f;
  DebrisField* const field = DebrisField::OfMission();
  if (!field) return;
  const Vec3 origin = thing.Position();
  const Mesh shape = ShapeOf(thing, origin, kGlass);
  if (shape.indices.empty()) return;
  const Vec4 color = shape.colors.empty() ? Vec4{1, 1, 1, 1} : shape.colors[shape.indices.front()];
  const auto glass = std::make_shared<Material>("Shard");
  for (const Fragment& fragment : BreakUp(shape, {.pieces = kShards, .inside = color, .splinters = true}, Chance())) {
    SceneObject& piece = MakePiece(field->Object(), fragment, origin + fragment.middle, glass);
    piece.Add<Debris>().sounds = kTinkles;
    Fling(piece, Normalize(piece.Position() - burst + Vec3::Up * 0.1f), kSpeed);
    field->Add(piece);
  }
}
