#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/render/SkirtBody.h"
#include "engine/render/SkirtPattern.h"
#include "engine/scene/Component.h"

// Lets a skirt, coat or cape hang and swing, and lie on its wearer's legs and on the ground. On his hips, so that all
// who draw him, even under an X-ray, draw the same folds. It only moves while somebody sees it from near.
//
// The knots of the pattern fall, and then several rounds of small corrections keep the threads between them as long as
// they are, and the cloth outside the legs.
class SkirtCloth : public Component {
 public:
  // On one who falls it follows his legs, and only swings a little: else they would come through it. Once he lies, it
  // sinks onto them.
  bool clings = false;

  // Moves it on to this frame. `bones` lead from the mesh's space to the world.
  void Follow(const std::shared_ptr<const SkirtPattern>& worn, std::span<const Mat4> bones);
  // After a cut it hangs still, however he stood before it.
  void HangAnew() { lastTime = -1; }
  // Down to the ankles, as a gown is.
  bool IsLong() const;
  // Somebody looks at it from near.
  void See();
  // Whether somebody did of late.
  bool IsCurrent() const;
  // Of the pattern's mesh: those that come after the body's.
  std::span<const Mat4> Bones() const { return placements; }
  // The lowest that it may lie, in the world.
  float Floor() const { return floor; }

 private:
  static constexpr int kNothing = -1, kGround = SkirtBody::kLimbs;

  struct Thread {
    std::size_t a = 0, b = 0;
    float shortest = 0, longest = 0;
    float opens = 0;      // how much longer it gets for a wide step
    float gives = 0;      // and how much longer behind one who bends his hips
    bool closes = false;  // a coat down its front, on one who sits or lies
  };

  // The middle between two knots, or a knot, if they are the same.
  struct Probe {
    std::size_t a = 0, b = 0;
    std::array<float, SkirtBody::kLimbs> room{};  // how near it comes to each limb at rest
    std::array<Vec3, SkirtBody::kLimbs> side{};   // on which side of it; zero where it lies beyond the limb's ends
  };

  // A probe and a limb that may meet in this step.
  struct Neighbour {
    std::size_t a = 0, b = 0;
    int limb = 0;
    float room = 0;
    Vec3 side;
  };

  // What a knot lies on, where along it, and which way is out.
  struct Touch {
    int limb = kNothing;
    float along = 0;
    Vec3 out;
  };

  void PutOn(const std::shared_ptr<const SkirtPattern>& worn);
  void AddThread(std::size_t a, std::size_t b, float shortest, float opens);
  void AddProbe(std::size_t a, std::size_t b);
  // Where his legs carry them, as they do with trousers.
  void Carry(std::span<const Mat4> bones);
  void Settle(const SkirtBody& body);

  void Move(const SkirtBody& body, float seconds, Vec3 takenAlong);
  void Fall(const SkirtBody& body, float seconds, Vec3 takenAlong);
  void SlideOffLap(const SkirtBody& body, std::size_t knot, float seconds);
  void FindNeighbours(const SkirtBody& body);
  void Stretch(const SkirtBody& body);
  void KeepOut(const SkirtBody& body);
  void KeepDown(const SkirtBody& body);
  void KeepUnderHands(const SkirtBody& body);
  void Cling(const SkirtBody& body);
  void Rub(const SkirtBody& body);
  void Smooth(const SkirtBody& body);
  void PlaceBones(const SkirtBody& body);

  bool Clings(const SkirtBody& body) const { return clings && body.down < 0.5f; }
  bool Opens(const SkirtBody& body) const { return !Clings(body) && body.OpensCoat(); }
  bool IsSewn(std::size_t knot) const { return knot < static_cast<std::size_t>(pattern->columns); }

  std::shared_ptr<const SkirtPattern> pattern;
  std::vector<Thread> threads;
  std::vector<Probe> probes;
  std::optional<SkirtBody> atRest;

  std::vector<Vec3> places;
  std::vector<Vec3> before;  // where they were, a step ago
  std::vector<Vec3> speeds;
  std::vector<Vec3> carried;  // see `Carry`
  std::vector<Touch> touches;
  std::vector<Neighbour> neighbours;
  std::array<SkirtBody::Limb, SkirtBody::kLimbs> lastLimbs;
  std::vector<Mat4> placements;
  float floor = 0;
  Vec3 lastHips;
  double lastTime = -1;
  double lastSeen = -1;

  DESCRIBE(SkirtCloth, (Component))
};
