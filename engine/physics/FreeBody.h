#pragma once

#include <span>
#include <vector>

#include "engine/physics/Rigidbody.h"
#include "engine/physics/SolidBody.h"

// A `Rigidbody` while the simulation moves it. It keeps the object's transform and the simulated body in agreement:
// whatever differs from what it last wrote there was set by the game.
class FreeBody : public SolidBody {
 public:
  // Without parts it falls through everything.
  FreeBody(btDynamicsWorld& world, Rigidbody& body, std::span<const SolidPart> parts);
  ~FreeBody();

  const Rigidbody& Owner() const { return body; }
  int Depth() const { return depth; }
  bool Fits(std::span<const SolidPart> now) const;

  // Limbs that begin inside each other would be thrown apart: those pass through each other for good.
  void IgnoreIfEntangled(FreeBody& other);

  void TakeHandMove();  // between steps
  void BeforeStep(Vec3 gravity);
  void AfterStep();
  // Places the object between the last two steps' poses. Parents must come before their children.
  void Show(float blend);

 private:
  Pose ObjectPose() const;
  Vec3 InObjectAxes(const SolidPart& part) const;
  btTransform BuildShape();
  void TakeSettings(Vec3 gravity);
  void TakePushes();
  void KeepOutOfWalls();
  void WatchForRest();
  void Stir();

  Rigidbody& body;               // takes this with it when it leaves the world
  std::vector<SolidPart> parts;  // as they lay when it was built
  std::vector<Vec3> partOffsets;
  std::vector<std::unique_ptr<btCollisionShape>> partShapes;  // of a compound shape
  btTransform massInObject;
  int depth = 0;

  Pose previous;
  Pose current;
  Pose shown;
  Pose readBack;  // `shown`, as the object gives it back through its parents

  Pose restingPose;
  float restingSeconds = 0;  // for which it has stayed close to that
  float awakeSeconds = 0;    // since the game last pushed or moved it
};
