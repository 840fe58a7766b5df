#include "engine/effects/ParticleSystem.h"

#include <functional>

#include "engine/base/Clock.h"
#include "engine/render/Light.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/ViewPoint.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kLightIntensity = 4;
constexpr float kShortestLoop = 0.05f;
// A move of the object by more than this in one frame is a jump, whose way gets no particles.
constexpr float kLongestStep = 5;
// A puff is round: drawn this share of its size nearer than its middle, it isn't cut by the wall or ground it comes
// from. Less would show a straight edge where one looks down on a fire from a roof.
constexpr float kBulge = 1.5f;
constexpr float kBulgeOfSmoke = 0.5f;     // it thins by itself there, and stays behind what hides it
constexpr float kBulgeOfStanding = 0.5f;  // it is cut by no ground, and people stand before it
constexpr float kAboveGround = 0.004f;    // of the distance, or what lies there would flicker through
constexpr float kLapping = 0.07f;    // metres, or who floats there would cut foam off along the edges of his triangles
constexpr float kBelowFoot = 0.07f;  // of its height: a fire also spreads before where it stands
constexpr float kMostBulgeOfDistance = 0.6f;
constexpr float kRoomInSizes = 6;
constexpr float kLeastTrimmed = 24;  // pixels: a smaller particle is a rectangle around its ink
constexpr float kThin = 0.3f;        // of its picture: so is one of thin ink
constexpr float kRim = 3;            // pixels around that
constexpr float kSlowing = 1.4f;
constexpr float kFaintest = 0.08f;  // alpha of a puff in a cloud that is spared half of them
constexpr const char* kSmoke = "Smoke";
constexpr const char* kBlast = "Fireball";
constexpr const char* kFoam = "Stirred";
constexpr const char* kFallingBack = "Gush";  // the shader of what needs to know where the water is that it came from

// Floats add such numbers without rounding.
Vec3 UpToGrid(Vec3 value) {
  constexpr float kStepsInMetre = 256;
  for (int axis = 0; axis < 3; ++axis) value[axis] = std::ceil(value[axis] * kStepsInMetre) / kStepsInMetre;
  return value;
}

// It begins small within its picture. As the shader Fireball has it, for how far the sequence has come.
float ShareOfFireball(float sequence) { return 1 / (1 + 1.8f * std::exp(-sequence * 10)); }

// The way that something flies, and what lies beside it for who looks.
struct Course {
  Vec3 sight;    // from the eye to it
  Vec3 heading;  // zero for what stands still
  Vec3 aside;

  Course(Vec3 position, Vec3 velocity, const ViewPoint& view)
      : sight(view.orthographic ? view.forward : Normalize(position - view.position)),
        heading(velocity * (1 / std::max(Length(velocity), std::numeric_limits<float>::min()))),
        aside(Normalize(Cross(heading, sight))) {
    if (aside == Vec3::Zero) aside = view.right;
  }
};

}  // namespace

template <class Act>
void ParticleSystem::ForEachSystem(WithChildren children, Act act) {
  if (children == WithChildren::No) return act(*this);
  Object().Walk(Inactive::Skip, [&](SceneObject& object) {
    for (Component& component : object.Components()) {
      if (auto* const system = dynamic_cast<ParticleSystem*>(&component)) act(*system);
    }
  });
}

void ParticleSystem::Play(WithChildren children) {
  ForEachSystem(children, [](ParticleSystem& system) {
    if (system.isEmitting || !system.IsRunning()) return;
    system.Begin(system.clock);
    system.Advance(0);
  });
}

void ParticleSystem::Stop(WithChildren children) {
  ForEachSystem(children, [](ParticleSystem& system) { system.isEmitting = false; });
}

void ParticleSystem::Restart(WithChildren children) {
  Clear(children);
  Play(children);
}

void ParticleSystem::Clear(WithChildren children) {
  ForEachSystem(children, [](ParticleSystem& system) {
    system.isEmitting = false;
    system.particles.clear();
    system.Shine();
  });
}

void ParticleSystem::Simulate(float seconds, WithChildren children) {
  ForEachSystem(children, [seconds](ParticleSystem& system) { system.Advance(std::max(seconds, 0.0f)); });
}

float ParticleSystem::Duration() const { return stream.start + stream.emit + std::max(stream.life.y, stream.grow); }

void ParticleSystem::OnCreate() {
  // Most of a raindrop's picture is empty.
  if (picture && (shader == "Particle" || shader == "Additive" || shader == "Comet")) {
    picture->TrimTo(kSoftInk);
    isTrimmed = true;
  }
  EffectRenderer::OnCreate();
}

void ParticleSystem::OnEnable() {
  EffectRenderer::OnEnable();
  // Its own numbers, so that what only decorates never changes how a seeded game goes. Two of the same moment differ.
  const Vec3 place = Object().Position();
  chance.Seed(chance.Bits() ^ std::hash<std::string>()(Object().name) ^ std::hash<float>()(place.x + place.z * 3) ^
              Time().FrameCount());
  if (playOnEnable) Play(WithChildren::No);
}

void ParticleSystem::OnDisable() {
  Clear(WithChildren::No);
  EffectRenderer::OnDisable();
}

void ParticleSystem::OnLateFrame() {
  if (IsPlaying()) Advance(Time().Delta() * std::max(playbackSpeed, 0.0f));
}

void ParticleSystem::Begin(double time) {
  playStart = time;
  isEmitting = true;
  born = 0;
  lastPosition = Object().Position();
  ChoosePicture();
  FadeTowardsFloor();
  const Material* const material = sharedMaterials.empty() ? nullptr : sharedMaterials.front().get();
  if (!material) return;
  if (material->ShaderName() == kFallingBack) {
    OwnMaterial().SetFloat("_Surface", lastPosition.y);  // which may be the end of `material`
  }
}

void ParticleSystem::ChoosePicture() {
  if (otherPictures.empty()) return;
  const size_t choice = chance.Index(otherPictures.size() + 1);
  OwnMaterial().SetTexture("_MainTex", choice == 0 ? picture : otherPictures[choice - 1]);
}

void ParticleSystem::PreparePictures() const {
  if (!Rendering().CanDraw()) return;
  if (picture) picture->Bind(0);
  for (const std::shared_ptr<Texture>& other : otherPictures) {
    if (other) other->Bind(0);
  }
}

void ParticleSystem::RestOnGround(float height) {
  constexpr float kThinBelow = 0.1f;  // of its size
  endOfTrails = height;
  if (sharedMaterials.empty() || !IsBlast()) return;
  const float perMetre = 1 / std::max(kThinBelow * stream.size.y * WorldScale(), kTinyLength);
  OwnMaterial().SetVector("_Floor", {0, perMetre, 0, -height * perMetre});
}

void ParticleSystem::FadeTowardsFloor() {
  if (stream.floor == ParticleFloor::None) return;
  constexpr float kThinBelow = 0.25f;  // of a particle's size
  const float thin = std::max(kThinBelow * stream.size.y * WorldScale(), std::numeric_limits<float>::min());
  const Vec3 away = (stream.floor == ParticleFloor::Ground ? Vec3::Up : -Object().Forward()) * (1 / thin);
  OwnMaterial().SetVector("_Floor", {away.x, away.y, away.z, -Dot(away, Object().Position())});
  // Dust has the colour of what it lies on, so whoever it covered would seem to be of glass.
  OwnMaterial().sparesPeople = true;
}

void ParticleSystem::Advance(float seconds) {
  clock += seconds;
  Vec3 moved = Object().Position() - std::exchange(lastPosition, Object().Position());
  if (Length(moved) > kLongestStep) moved = Vec3::Zero;
  if (isEmitting) EmitUntilNow(moved, seconds);
  std::erase_if(particles, [this](const Particle& one) { return one.life > 0 && clock - one.birth >= one.life; });
  Shine();
}

void ParticleSystem::EmitUntilNow(Vec3 moved, float seconds) {
  while (true) {
    const bool isBurst = born < stream.burst;
    const double delay = isBurst || stream.rate <= 0 ? 0 : (born - stream.burst + 0.5) / stream.rate;
    const bool isSpent = !isBurst && (stream.rate <= 0 || (stream.emit > 0 && delay > stream.emit));
    if (isSpent) {
      isEmitting = loop && stream.life.y > 0;
      const double nextStart = playStart + std::max(Duration(), kShortestLoop);
      if (!isEmitting || nextStart > clock) return;
      Begin(nextStart);
      continue;
    }

    const double birth = playStart + stream.start + delay;
    if (birth > clock) return;
    Particle& particle = particles.emplace_back(stream.Bear(birth, chance));
    particle.number = born++;
    if (!stream.follows) {
      // Born where the object was at that moment of the frame, so that a fast one leaves no gaps.
      const float ago = InverseLerp(0, seconds, static_cast<float>(clock - birth));
      particle.origin = Frame().TransformPoint(particle.origin) - moved * ago;
      particle.velocity = Frame().TransformVector(particle.velocity);
    }
  }
}

void ParticleSystem::Shine() {
  constexpr float kReachOfFire = 7;  // metres, at least
  constexpr float kLeftInSunlight = 0.25f;
  if (!light) return;
  Look brightest;
  brightest.color = Color::Clear;
  for (const Particle& particle : particles) {
    if (const Look look = LookOf(particle); look.color.a > brightest.color.a) brightest = look;
  }
  light->color = brightest.color.WithAlpha(1);
  const float shown = brightest.size < kReachOfFire ? 1 : Lerp(kLeftInSunlight, 1, Rendering().atmosphere.lamps);
  light->intensity = brightest.color.a * kLightIntensity * shown;
  light->range = brightest.size;
  light->SetEnabled(brightest.color.a > 0 && brightest.size > 0);
  light->Object().SetPosition(Frame().TransformPoint(Vec3::Up * stream.reach));
}

float ParticleSystem::WorldScale() const {
  const Vec3 scale = Abs(Object().Scale());
  return std::max({scale.x, scale.y, scale.z});
}

Mat4 ParticleSystem::Frame() const {
  return stream.upright ? Mat4::Compose(Object().Position(), Quat(), Object().Scale()) : Object().WorldMatrix();
}

ParticleSystem::Look ParticleSystem::LookOf(const Particle& particle) const {
  const auto age = static_cast<float>(clock - particle.birth);
  return LookAt(particle, age, stream.Progress(particle, age));
}

ParticleSystem::Look ParticleSystem::LookAt(const Particle& particle, float flown, float progress) const {
  const float flight = stream.FlightSeconds(flown);
  const float scale = WorldScale();
  Look look{.position = particle.origin + particle.velocity * flight,
            .velocity = particle.velocity * (1 - stream.drag * flight),
            .size = stream.SizeAt(progress) * scale,
            .angle = particle.angle + particle.spin * flown,
            .isMirrored = particle.isMirrored,
            .color = stream.color.Evaluate(progress)};
  if (stream.follows) {
    const Mat4 frame = Frame();
    look.position = frame.TransformPoint(look.position);
    look.velocity = frame.TransformVector(look.velocity);
  }
  look.position.y -= stream.Drop(flown) * scale;
  look.velocity.y -= stream.DropSpeed(flown) * scale;
  return look;
}

template <class Act>
void ParticleSystem::ForEachLook(const Particle& particle, int step, Act act) const {
  if (stream.trail == 0) return act(LookOf(particle));
  const auto age = static_cast<float>(clock - particle.birth);
  const float half = particle.life / 2;
  for (int puff = 0; puff < stream.trail; puff += step) {
    // It is fastest at first, when they would lie apart like beads.
    const float left = half * std::pow(static_cast<float>(puff) / static_cast<float>(stream.trail), kSlowing);
    if (left > age) return;
    const Look look = LookAt(particle, left, Clamp01((age - left) / half));
    if (look.position.y < endOfTrails) return;
    act(look);
  }
}

// Centred on the object to the last bit, so that the streams of one effect are equally far and keep their order in
// every frame.
Bounds ParticleSystem::WorldBounds() const {
  if (particles.empty() || sharedMaterials.empty()) return {};
  const Vec3 center = UpToGrid(Object().Position());
  Vec3 reach;
  for (const Particle& particle : particles) {
    ForEachLook(particle, 1, [&](const Look& look) {
      const float streak = stream.facing == ParticleFacing::Flight ? Length(look.velocity) * stream.stretch : 0;
      const float radius = look.size * std::max(stream.stretch, 1.0f) + streak;
      reach = Max(reach, Abs(look.position - center) + Vec3::One * radius);
    });
  }
  return {center - UpToGrid(reach), center + UpToGrid(reach)};
}

bool ParticleSystem::IsFoam() const { return sharedMaterials.front()->ShaderName() == kFoam; }

bool ParticleSystem::IsBlast() const { return sharedMaterials.front()->ShaderName() == kBlast; }

float ParticleSystem::Bulge() const {
  return IsBlast() ? 0 : sharedMaterials.front()->ShaderName() == kSmoke ? kBulgeOfSmoke : kBulge;
}

bool ParticleSystem::IsCloud() const {
  constexpr float kMany = 10;
  const float atOnce = static_cast<float>(stream.burst) + stream.rate * stream.life.y;
  return sharedMaterials.front()->ShaderName() == kSmoke && std::max(atOnce, static_cast<float>(stream.trail)) > kMany;
}

void ParticleSystem::Build(const ViewPoint& view, TriangleList& triangles) {
  if (!UseMaterial(triangles)) return;
  const std::shared_ptr<Texture> shown = isTrimmed ? sharedMaterials.front()->GetTexture("_MainTex") : nullptr;
  const InkHull hull = shown ? shown->Hull() : kWholePicture;
  const int step = IsCloud() && Rendering().QualityLevel() < RenderWorld::kMiddleQuality ? 2 : 1;
  for (const Particle& particle : particles) {
    if (step > 1 && stream.trail == 0 && particle.number % step != 0) continue;
    ForEachLook(particle, step, [&](const Look& look) {
      Look seen = look;
      if (step > 1) {
        seen.color.a *= 2 - seen.color.a;  // as two over each other
        // The faintest are the largest, and cost most.
        seen.color.a = InverseLerp(kFaintest, 1, seen.color.a);
      }
      if (mostOfView < kInfinity && !view.orthographic) {
        seen.size = std::min(look.size, mostOfView * view.HeightAt(look.position));
        // A ball of fire that gives way to the lens would float high over the place of its blast.
        if (IsBlast()) seen.position = Lerp(Object().Position(), look.position, seen.size / look.size);
      }
      if (seen.size > 0 && seen.color.a > 0) Draw(seen, view, hull, triangles);
    });
  }
}

void ParticleSystem::Draw(const Look& look, const ViewPoint& view, const InkHull& hull, TriangleList& triangles) const {
  const float width = VisibleWidth(look.size, look.position, view);
  const float room = std::min(look.size * kRoomInSizes, roomAboutLens);
  const float clear = room > 0 ? InverseLerp(room / 2, room, Distance(look.position, view.position)) : 1;
  const Color color = Widened(look.color.WithAlpha(look.color.a * clear), look.size, width);
  if (color.a <= 0) return;
  const Plate plate = PlateOf(look, view, width);
  const float pixel = view.MetresPerPixel(look.position);
  if (!isTrimmed) {
    AddRectangle(triangles, plate.center, plate.right, plate.up, color);
  } else if (width > pixel * kLeastTrimmed && WidthOf(hull) > kThin) {
    if (IsBlast()) {
      AddDome(triangles, hull, ShareOfFireball(color.r), plate.center, plate.right, plate.up, color);
    } else {
      AddHull(triangles, hull, plate.center, plate.right, plate.up, color);
    }
  } else {  // corners cost, too
    AddBox(triangles, hull, pixel * kRim, plate.center, plate.right, plate.up, color);
  }
}

ParticleSystem::Plate ParticleSystem::PlateOf(const Look& look, const ViewPoint& view, float width) const {
  const auto [position, velocity, size, angle, isMirrored, color] = look;
  const float half = width / 2;
  switch (stream.facing) {
    case ParticleFacing::Camera:
      return Plate{position, isMirrored ? -view.right : view.right, view.up}
          .Before(view, size * Bulge())
          .Turned(angle, width, stream.stretch);
    case ParticleFacing::Ground:
      return Plate{position, Object().Right(), Object().Forward()}
          .Before(view, std::max(Distance(position, view.position) * kAboveGround, IsFoam() ? kLapping : 0))
          .Turned(angle, width, stream.stretch);
    case ParticleFacing::Wall:
      return Plate{position, Object().Right(), Object().Up()}.Turned(angle, width, stream.stretch);
    case ParticleFacing::Flight: {
      // Seen from ahead, a spark is a dot and no thin line.
      const Course course(position, velocity, view);
      const Vec3 along = Cross(course.sight, course.aside);
      const float length = std::max(width, std::abs(Dot(velocity, along)) * stream.stretch);
      return {position, course.aside * half, along * (length / 2)};
    }
    case ParticleFacing::Jet: {
      const Course course(position, velocity, view);
      const Vec3 middle = course.heading * (size * stream.stretch / 2);
      return {position + middle, middle, course.aside * half};
    }
    case ParticleFacing::Tumble: {
      // The two turns never come round together.
      const Quat turned = Quat::Euler({Degrees(angle), Degrees(angle) * 0.37f, 0});
      return {position, turned * Vec3::Right * half, turned * Vec3::Up * (half * stream.stretch)};
    }
    case ParticleFacing::Standing: {
      const Course course(position, velocity, view);
      const Vec3 middle = position + course.heading * (size * stream.stretch * (0.5f - kBelowFoot));
      return Plate{middle, isMirrored ? -course.aside : course.aside, course.heading}
          .Before(view, size * kBulgeOfStanding)
          .Turned(angle, width, stream.stretch);
    }
  }
  return {};
}

ParticleSystem::Plate ParticleSystem::Plate::Before(const ViewPoint& view, float metres) const {
  if (view.orthographic) return *this;
  const float nearer = std::min(metres / Distance(center, view.position), kMostBulgeOfDistance);
  return {Lerp(center, view.position, nearer), right * (1 - nearer), up * (1 - nearer)};
}

ParticleSystem::Plate ParticleSystem::Plate::Turned(float angle, float width, float stretch) const {
  const float cosine = std::cos(angle) * width / 2;
  const float sine = std::sin(angle) * width / 2;
  return {center, right * cosine + up * sine, (up * cosine - right * sine) * stretch};
}
