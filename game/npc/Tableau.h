#pragma once

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/LaidBody.h"
#include "game/npc/RagdollState.h"

class Animator;
class NpcController;

// On one who has died: lays him out for the last picture, as a film's director would between two shots. Where and how
// he falls chooses the way, and each of his limbs comes to rest on the ground that is below it.
class Tableau : public Component {
 public:
  // Who was seen lying stays about as he lay. Who is moved to a better place lies there, even if he has died on a seat.
  // Who is sinking is to lie as near to how he is as he can.
  enum class Seen { Falling, Lying, Moved, Sinking };
  // In the picture.
  enum class HeadAt { Left, Right };

  // False if he has no room for any; then he stays as he is. He rather lies open to `eye`, from where his head is at
  // `headAt`. Where several ways fit as well, `taste` chooses. If `eye` can't go elsewhere, his soles shouldn't point
  // to it.
  static bool Arrange(NpcController& person, Seen seen, Vec3 eye, HeadAt headAt, int taste, bool isEyeFixed = false);
  // He lies as he has fallen, only turned round by so many degrees, and so far aside: after a cut nobody knows where he
  // lay, but one knows the man. False if he has no room there, or doesn't lie at full length.
  static bool TurnAsHeLies(NpcController& person, float degrees, Vec3 aside);
  // Limp, he hangs over a thing or balances on his knees: he sinks on before one's eyes, until he lies at full length.
  // False if he does already, or has no room for it.
  static bool LetSink(NpcController& person, Vec3 eye);
  // Of the others who have died about him, nobody stays on his knees, or shows little but his soles to `eye`.
  static void LayOutOthers(const SceneObject& star, Vec3 eye);
  // As if nothing had been done.
  static void Undo(NpcController& person);

  // From where one sees his face and the arm that he has flung out.
  Vec3 OpenSide() const { return openSide; }

  // Once the picture is chosen: who was seen falling goes on with that until he lies there.
  void ComeDown();
  bool IsComingDown() const;

  void OnLateFrame() override;

 private:
  void ShowFall(const NpcController& person) const;
  static Tableau& Keep(NpcController& person, RagdollState stateBefore, BonePlaces before);

  Vec3 openSide;
  RagdollState stateBefore = RagdollState::Ragdolled;
  BonePlaces before;
  BonePlaces falling;  // likewise, turned to where he comes to lie; none of who isn't
  BonePlaces lying;
  Vec3 feet;  // as he lies: he falls about them
  float lowest = 0;
  float seconds = kInfinity;  // since he comes down
};
