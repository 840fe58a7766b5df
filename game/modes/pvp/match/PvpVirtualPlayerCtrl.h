#pragma once

#include <functional>
#include <optional>

#include "engine/effects/ParticleSystem.h"
#include "game/data/rows/PvpAIEntity.h"
#include "game/modes/pvp/match/LookAround.h"
#include "game/npc/NpcController.h"
#include "game/progression/modes/Player.h"
#include "game/progression/modes/PvpCamp.h"

class Bearing;
class FireLine;
class PlayerController;
class PvpVirtualPlayerEquipCtrl;

// A participant whom the game plays. He hunts until his time to find somebody has come: rises from behind his cover,
// looks to one side, and gets down again there, or runs to his next cover, where his point has another. From then on he
// fires in the rhythm of his row, and never misses. A hit while he seeks stuns him, and may make him strike back.
// Between two shots he crouches, now and then behind his next cover, until he takes aim again: on his feet, or on one
// knee, so that little more than his head shows. The match ticks him with `DoLogic`, and gives him a point and a new
// body for each life with `StandOn` and `Init`.
class PvpVirtualPlayerCtrl : public NpcController {
 public:
  Ref<SceneObject> barAnchor;  // authored: where his health is shown
  Ref<ParticleSystem> glint;   // authored: of his scope

  Player player;
  PvpAIEntity aiEntity;
  PvpCamp camp = PvpCamp::Enemy;
  Ref<PvpVirtualPlayerEquipCtrl> equipCtrl;

  void OnCreate() override;
  void OnStart() override {}
  void OnFrame() override;
  void Init() override;
  void StandOn(SceneObject& point);

  StateID CurState() const { return npcFSMMgr->CurStateID(); }
  bool TakeShot() override;
  // On his feet, he looks at whom he has just shot.
  void KeepAim();
  // He stands at ease over whom he has shot, with his rifle in a way of his own.
  void Triumph();

 protected:
  explicit PvpVirtualPlayerCtrl(float attackSeconds) : attackSeconds(attackSeconds) {}

  // Who he is. `Init` follows.
  void Cast(const Player& record, const PvpAIEntity& row, PvpCamp side);
  void InitHp() override;
  void LoadModel() override;
  void InitAction() override;
  void MissionStateChangedCallback(MissionState oldState, MissionState state) override;

  // Takes the hit points and shows it. Gives the blow as it was felt.
  Blow Suffer(Blow blow);
  void Flinch();
  void OnDead(const Blow& blow) override;
  void HideHpBar();

  void ChangeState(StateID state);
  // Adds to the time in this state, and says whether that has reached `seconds`.
  bool HasSpent(float dt, float seconds) { return (timer += dt) >= seconds; }
  // From behind his cover, to take aim. Called in each frame of that.
  virtual void Rise();
  // Of his scope, until he fires or is hit: who looks for him has that long to find him.
  void Glint() { glint->Play(); }
  // Whether he must not stand up now.
  virtual bool StaysLow() const { return false; }
  // Whether nobody minds if he runs there now.
  virtual bool MayRunTo(Vec3 /*place*/) const { return true; }
  // Whether he would look out of his cover now.
  virtual bool DaresToLook() const { return true; }
  // Whether the player has his scope up, and points it at most so many degrees past him.
  bool IsBeforeScope(float degrees) const;
  SceneObject* NextCover() const;
  void ChangeCover();
  // Behind his cover, while he seeks.
  virtual void Arrive() { lookAround.Rest(*this); }
  // Seeks for `seekDuration`, and then enters `found` if there is somebody.
  void Seek(float dt, StateID found);
  virtual bool HasTarget() const { return static_cast<bool>(killTarget); }
  // His bullet has reached `killTarget`, which is there.
  virtual void HitTarget() = 0;
  void HitPlayer(PlayerController& victim, HitType type);

  // One shot. `onArrival` is called when its bullet is there.
  void Fire(std::function<void()> onArrival);

  void OnIdle() override;
  void OnAttack() override;
  void DoAttack(float dt) override;
  void OnWait() override;
  void DoWait(float dt) override;
  void OnHurt() override;
  void DoHurt(float dt) override;
  void OnStrikeBack() override { SeekTarget(); }
  void DoStrikeBack(float dt) override;

  LookAround lookAround;
  float seekDuration = 0;
  // Of his shots, so many are followed by a change of cover, and so many fired from one knee.
  float shareOfMoves = 0.33f;
  float shareOfKneeling = 0.33f;
  bool kneels = false;  // while he aims and fires
  bool isUp = false;    // from behind his cover, to fire again

 private:
  // Where he points his gun, if he has found somebody.
  std::optional<Vec3> Target() const;
  void FitGlint();
  void AddHpBar();
  bool IsInPlace() const;
  float RunSpeed() const;
  void RunToPlace();
  void MoveOn();
  // Until he has been there for so many seconds.
  void TakeCover(float seconds);
  // In his side's colour, all the way, so that one sees who shoots at whom.
  void ShowStreak();

  const float attackSeconds;
  Ref<Bearing> bearing;
  Ref<FireLine> streak;
  float shareOfGlint = 1;  // of its size
  Ref<SceneObject> place;  // where he stands, or runs to
  Vec3 watched;            // the middle of what he looks at from there
  float timer = 0;
  bool isLoaded = false;  // this attack has not fired yet

  DESCRIBE(PvpVirtualPlayerCtrl, (NpcController), barAnchor, glint)
};
