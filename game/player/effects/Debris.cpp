/*
 * Breaks a thing into pieces that fly from a burst and fall as rigid bodies. ThrowPieces() merges
 * the thing's meshes into one shape, has BreakUp() cut that, and makes a scene object of each
 * fragment it keeps. The pieces hang under the mission's object, where one DebrisField counts them
 * and drops the oldest. Each carries a Debris, which sounds on landing and removes the piece in
 * water. Without a mission nothing is thrown.
 */
#include "game/player/effects/Debris.h"

#include <algorithm>
#include <deque>

#include "engine/audio/AudioClip.h"
#include "engine/effects/Fragments.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"
#include "game/player/cameras/Framing.h"
#include "game/player/effects/EffectManager.h"

namespace {

constexpr int kMostPieces = 72;       // in a mission; the oldest go
constexpr float kLeastDepth = 0.03f;  // metres, of the box that a thin piece lies on
constexpr float kRollingDrag = 0.5f;
constexpr float kDensity = 60;  // kilograms in a cubic metre of its box

constexpr float kCharred = 0.4f;  // of its paint
constexpr float kDents = 0.03f;   // metres
constexpr int kTrails = 3;        // that many pieces of a burst smoke
constexpr char kTrail[] = "200";
constexpr float kTrailSeconds = 24;
constexpr float kLargeEnoughToSmoke = 0.2f;

constexpr char kSplash[] = "197";
constexpr const char* kClanks[] = {"Audios/world/metal_1", "Audios/world/metal_2", "Audios/world/metal_3"};
constexpr const char* kKnocks[] = {"Audios/world/wood_1", "Audios/world/wood_2", "Audios/world/wood_3"};
constexpr float kClankVolume = 0.5f;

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
    // The 73rd piece pushes out the first. One that has sunk keeps its place in the queue until
    // its turn comes, so fewer than 72 may lie about.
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
  bool isMetal = true;

  void OnSolidContact(Collider& /*other*/) override {
    // Only the first contact sounds; later bounces are silent.
    if (std::exchange(hasLanded, true)) return;
    const auto& sounds = isMetal ? kClanks : kKnocks;
    AudioManager& audio = AudioManager::Instance();
    audio.Vary(audio.PlaySound3D(Resources().Load<AudioClip>(sounds[Chance().Index(std::size(sounds))]),
                                 Object().Position(), /*loop=*/false, kClankVolume));
  }

  void OnFrame() override {
    if (!Framing::IsUnderWater(Object().Position())) return;
    EffectManager::Instance().PlayEffect(kSplash, nullptr, Framing::AboveWater(Object().Position()), Vec3::Zero, 1, 2);
    Destroy(Object());
  }

 private:
  bool hasLanded = false;
};

// All that is solid in the picture of a thing, in the world, but about `origin`. Its paint comes from the first part.
Mesh ShapeOf(const SceneObject& thing, Vec3 origin, std::shared_ptr<Material>& paint) {
  Mesh shape;
  for (const MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) {
    const std::shared_ptr<Material> surface = part->sharedMaterials.empty() ? nullptr : part->sharedMaterials.front();
    // Parts without a mesh, or whose first material isn't "Lit", are left out. If none fits,
    // `paint` stays null, and ThrowPieces() takes that as nothing to break.
    if (!part->mesh || !surface || surface->ShaderName() != "Lit") continue;
    if (!paint) paint = surface;
    Mesh moved = *part->mesh;
    const Mat4& place = part->Object().WorldMatrix();
    for (Vec3& position : moved.positions) position = place.TransformPoint(position) - origin;
    // Normals turn with the part but don't move with it. Scaling changes their length, hence the
    // normalizing.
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
  // The average vertex colour, darkened to three quarters: reds of 0.8 and 0.4 give 1.2 * 0.375 =
  // 0.45. The check for empty colours above also keeps this from dividing by zero.
  const Vec4 mean = sum * (kUnpainted / static_cast<float>(shape.colors.size()));
  return {mean.x, mean.y, mean.z, 1};
}

std::shared_ptr<Material> PaintOf(const Material& whole, bool burns) {
  // A copy, so that charring the pieces doesn't change other things that share the material.
  auto paint = std::make_shared<Material>(whole);
  paint->SetFloat("_Value", burns ? kCharred : 1);
  if (burns) paint->SetFloat("_Wrecked", kDents);
  return paint;
}

}  // namespace

void ThrowPieces(const SceneObject& thing, Vec3 burst, const Bursting& how) {
  DebrisField* const field = DebrisField::OfMission();
  if (!field) return;
  RandomGenerator& chance = Chance();
  const Vec3 origin = thing.Position();
  std::shared_ptr<Material> whole;
  const Mesh shape = ShapeOf(thing, origin, whole);
  if (!whole) return;
  const std::shared_ptr<Material> paint = PaintOf(*whole, how.burns);
  const float size = Length(shape.LocalBounds().Size());

  int trails = 0;
  for (const Fragment& fragment :
       BreakUp(shape, {how.pieces, how.thickness, InsideOf(shape, how.burns), how.bend}, chance)) {
    if (chance.Value() > how.share) continue;
    SceneObject& piece = field->Object().AddChild("Debris");
    piece.layer = Layer_NpcEquip;
    // ShapeOf() took the origin off each vertex; here it is added back.
    piece.SetPose(origin + fragment.middle, Quat());
    MeshRenderer& shown = piece.Add<MeshRenderer>();
    shown.mesh = fragment.mesh;
    shown.sharedMaterials = {paint};

    const Bounds& bounds = fragment.mesh->LocalBounds();
    BoxCollider& box = piece.Add<BoxCollider>();
    box.center = bounds.Center();
    // A sheet of 1 by 0.5 by 0.01 metres gets a box of 0.9 by 0.45 by 0.03, and with it a mass of
    // 0.73 kilograms. Anything under half a kilogram is raised to that.
    box.size = Max(bounds.Size() * 0.9f, Vec3::One * kLeastDepth);
    Rigidbody& body = piece.Add<Rigidbody>();
    body.mass = std::max(0.5f, kDensity * box.size.x * box.size.y * box.size.z);
    body.angularDrag = kRollingDrag;
    piece.Add<Debris>().isMetal = how.bend > 0;

    const float largeness = Clamp01(Length(bounds.Size()) / size);
    // The lift grows with the thing's size, so pieces also rise when the burst is level with them.
    const Vec3 away = Normalize(piece.Position() - burst + Vec3::Up * (0.4f * size));
    const Vec3 stray{chance.Range(-0.5f, 0.5f), chance.Range(0.0f, 0.7f), chance.Range(-0.5f, 0.5f)};
    // Larger pieces fly slower: the last factor falls from 1.1 for a crumb to 0.3 for one as large
    // as the whole. At half the size it is 0.7, so a `how.speed` of 10 gives 4.2 to 8.4.
    const float speed = how.speed * chance.Range(0.6f, 1.2f) * (1.1f - 0.8f * largeness);
    body.velocity = (away + stray) * speed;
    body.angularVelocity =
        Vec3{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)} * (1.6f * speed);
    field->Add(piece);
    if (how.burns && trails < kTrails && Length(bounds.Size()) > kLargeEnoughToSmoke) {
      ++trails;
      EffectManager::Instance().PlayEffect(kTrail, &piece, Vec3::Zero, Vec3::Zero, 1, kTrailSeconds);
    }
  }
}
