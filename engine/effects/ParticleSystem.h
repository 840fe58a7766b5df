#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "engine/effects/EffectRenderer.h"
#include "engine/effects/ParticleStream.h"

class Light;

enum class WithChildren { No, Yes };

// One stream of particles, in game time. Sizes and speeds follow the object's scale. Switching it or its object off
// removes its particles.
class ParticleSystem : public EffectRenderer {
 public:
  ParticleStream stream;
  bool playOnEnable = true;
  bool loop = false;  // begins again after each `Duration`
  // Each play shows one of these or `picture`, so that two beside each other aren't the same.
  std::vector<std::shared_ptr<Texture>> otherPictures;
  float playbackSpeed = 1;
  // A particle that comes so near the lens as to fill much of the picture fades, but not farther off than this. Metres.
  float roomAboutLens = 4.5f;
  // Nor does it get larger than so many heights of the picture, but is drawn smaller: a blast would else hide whom it
  // hits.
  float mostOfView = kInfinity;
  // Its shader draws nothing beyond the picture's ink: the empty corners are cut off.
  bool isTrimmed = false;
  static constexpr Ink kSoftInk{.faintest = 0.02f};
  // Shines as the brightest particle does: in its colour, and as far as its size. It hangs `reach` above the object.
  Ref<Light> light;

  // From its first frame, unless it is emitting already. Particles of an earlier play live on.
  void Play(WithChildren children = WithChildren::Yes);
  // No more are born; those alive live on.
  void Stop(WithChildren children = WithChildren::Yes);
  // Removes all particles, and plays from the first frame.
  void Restart(WithChildren children = WithChildren::Yes);
  // Stops, and removes all particles.
  void Clear(WithChildren children = WithChildren::Yes);
  // Lets that much time pass at once: smoke that is there from the start.
  void Simulate(float seconds, WithChildren children = WithChildren::Yes);

  // At that height, where trails end. A ball of fire thins towards it, or it would be cut along a line.
  void RestOnGround(float height);

  // Hands its pictures to the graphics card, or the first play would wait for them: a blast's are large.
  void PreparePictures() const;

  // Emitting, or with particles alive.
  bool IsPlaying() const { return isEmitting || !particles.empty(); }
  int ParticleCount() const { return static_cast<int>(particles.size()); }
  // Seconds from the first frame until the last particle of a play has died; an endless rate counts as none.
  float Duration() const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;
  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

 private:
  // A particle now, in the world.
  struct Look {
    Vec3 position;
    Vec3 velocity;
    float size = 0;
    float angle = 0;
    bool isMirrored = false;
    Color color;
  };

  // On which it is drawn: its middle, and the ways from there to its right and its upper side.
  struct Plate {
    Vec3 center;
    Vec3 right;
    Vec3 up;

    // Brought so much nearer to the eye, and so much smaller that it looks the same.
    Plate Before(const ViewPoint& view, float metres) const;
    Plate Turned(float angle, float width, float stretch) const;
  };

  template <class Act>
  void ForEachSystem(WithChildren children, Act act);
  void Begin(double time);
  void ChoosePicture();
  void FadeTowardsFloor();
  void Advance(float seconds);
  void EmitUntilNow(Vec3 moved, float seconds);
  void Shine();
  float WorldScale() const;
  // From the space in which particles are born to the world.
  Mat4 Frame() const;
  Look LookOf(const Particle& particle) const;
  // Where it was after those seconds of flight, with the size and colour of that progress.
  Look LookAt(const Particle& particle, float flown, float progress) const;
  // Of the particle, or of the puffs that it has left so far: of each, or of every second one.
  template <class Act>
  void ForEachLook(const Particle& particle, int step, Act act) const;
  bool IsFoam() const;
  // Its shader gives it depth by itself.
  bool IsBlast() const;
  // How far it is drawn before its middle, by its size.
  float Bulge() const;
  // Whether so many puffs lie over each other that half as many do, if they are thicker.
  bool IsCloud() const;
  void Draw(const Look& look, const ViewPoint& view, const InkHull& hull, TriangleList& triangles) const;
  Plate PlateOf(const Look& look, const ViewPoint& view, float width) const;

  std::vector<Particle> particles;  // the oldest first
  RandomGenerator chance;
  double clock = 0;
  double playStart = 0;
  bool isEmitting = false;
  int born = 0;  // in this play
  Vec3 lastPosition;
  float endOfTrails = -kInfinity;  // a height

  DESCRIBE(ParticleSystem, (EffectRenderer), stream, playOnEnable, loop, otherPictures, playbackSpeed, roomAboutLens,
           mostOfView, isTrimmed, light)
};
