#pragma once

#include <array>
#include <optional>

#include "engine/base/Math.h"
#include "game/npc/Tableau.h"
#include "game/player/cameras/Framing.h"

class NpcController;

// One who lies or sits there dead, at this moment: how he has come to lie, and what of him a camera sees from `place`.
class LyingFigure {
 public:
  // From head to feet.
  using Body = std::array<Framing::Ball, 4>;

  explicit LyingFigure(const NpcController& person);

  const NpcController& person;
  const Body body;
  const Vec3 trunk;    // the middle of it
  const float ground;  // the height of what is drawn below that

  // On the way from his head to his hips.
  static Vec3 TrunkOf(const NpcController& person, float fromHead = 0.7f);

  // ---- How he lies

  // He may still be falling, from far up. And around one who is carried away, things come and go.
  bool HasComeDown() const;
  // On a chair, or against a wall.
  bool IsSitting() const;
  // Limp against a wall, on which he could slide no farther.
  bool StandsOnHead() const;
  // With his hips in the air, on his heels and shoulders.
  bool IsArched() const;
  // On one shoulder: his arms are lost behind him, and his head hangs from a bent neck.
  bool LiesOnSide() const;
  // As he sat on a bicycle.
  bool IsCurledUp() const;
  // Beyond an edge, though he lies on firm ground.
  bool HasHeadInAir() const;
  // Over an open manhole, say, where nothing is below them.
  bool HasFeetInProp() const;

  // ---- What one sees of him

  // From 1 for his head on the left to -1, and 0 where he points to the camera.
  float HeadingFrom(Vec3 place) const;
  static Tableau::HeadAt HeadAt(float heading) { return heading > 0 ? Tableau::HeadAt::Left : Tableau::HeadAt::Right; }
  // So far away that one hasn't seen how he lies; then he may as well show his face.
  bool LiesOnFaceFarFrom(Vec3 place) const;
  // Whether his soles come before all else of him.
  bool ShowsSoles(Vec3 place) const;
  // Once he has turned his head as far as it goes.
  bool ShowsFace(Vec3 place) const;
  // Where he looks then. He doesn't turn it if he shows his face anyhow.
  Vec3 GazeTowards(Vec3 place) const;
  // Where the top of his head points.
  Vec3 Crown() const;
  // Of eyes and mouth, behind his own shoulder, arm or knee, or behind the brim of his hat.
  float ShareOfFaceCovered(Vec3 place) const;
  // His hair or his hat comes before his face.
  bool IsSeenFromCrown(Vec3 place) const;
  // The upper part of the nearer one, if the rest is behind that, his trunk or his head: he would seem to have lost it.
  std::optional<HumanBone> ArmHiddenFrom(Vec3 place) const;
  // The upper part of one whose hand looks out behind his head, like a horn.
  std::optional<HumanBone> ArmBehindHead(Vec3 place) const;
  // See `Vantage`.
  float ShareSeen(Vec3 place) const;
  // Likewise. What hides the legs of one who sits, like a table, counts for less.
  float ShareCrossed(Vec3 place) const;
};
