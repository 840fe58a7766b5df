#pragma once

#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "game/menus/stage/PlayerNvCollider.h"
#include "game/npc/PoseShift.h"

class Animator;
class Face;
struct Place;
struct PlayerRoleEntity;

// A lead as a figure: on the stage behind the menus, or on show in a window.
class PlayerNv : public Component {
 public:
  // The numbers are the animator's "StateID".
  enum class State { NONE, BIDLE, COME, FIDLE, BACK, POSE, WIN, FAIL, POSE_ENTER };

  // What there is to cheer: a mission won, all of its tasks done, the next one won, or one that was nearly lost. The
  // numbers are the animator's "Cheer".
  enum class Cheer { Win, AllTasks, NextWin, NarrowWin };

  const PlayerRoleEntity* playerRoleEntity = nullptr;

  // A new figure of that lead, on the layer of the player. Null, and logged, when his model is missing.
  static PlayerNv* Create(const PlayerRoleEntity& role, SceneObject* parent = nullptr);

  // With the light and the look that the leads have in all menus.
  static void PutInLimelight(SceneObject& figure);
  // By the number of his role: each lead's own look while nothing happens.
  static void PutAtEase(Face& face, int role);

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;

  const std::string& RoleId() const;
  State CurState() const { return m_State; }
  void ChangeState(State state);
  // Unless he is walking or posing. Then he stands in front as ever.
  void Win(Cheer cheer);
  // Shows his weapon off, if he stands in front.
  void Pose();
  // Whether he would make way for another now.
  bool backAble() const { return m_State == State::FIDLE || (m_State == State::POSE && HasSpecialPose()); }
  SceneObject* Head() const;

  // ---- On the stage

  // Where he waits, and where he walks when he is chosen. From now on he can be tapped, and follows the stage's choices
  // and pauses.
  void SetPlaces(const Place& back, const Place& front);
  // Another place to wait. Who is at the old one walks over.
  void WaitAt(const Place& back);
  // At once, the one that his state asks for.
  void TakePlace();
  // Or on his way there.
  bool IsInFront() const { return m_State != State::BIDLE && m_State != State::BACK; }

 private:
  struct Spot {
    Vec3 position;
    Quat rotation;
  };

  const Spot& Goal() const { return IsInFront() ? frontSpot : backSpot; }
  // Such a lead looks about before he takes aim, and keeps that pose.
  bool HasSpecialPose() const;
  void AddCollider(PlayerNvCollider::ColliderType type, float radius);
  void Walk();
  void MeetTheEye();
  void CloseHandRoundGrip();
  void OnRoleSelected(const std::string& roleId);
  void OnPause(bool paused);

  State m_State = State::NONE;
  float secondsInState = 0;
  Ref<Animator> animator;
  Ref<Face> face;
  Ref<SceneObject> weapon;
  PoseShift pose;
  std::string held;  // the gun whose fore-end this is
  std::optional<Vec3> foreEnd;
  bool isOnStage = false;
  Spot backSpot;
  Spot frontSpot;
};
