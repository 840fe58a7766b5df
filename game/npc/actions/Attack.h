#pragma once

#include "game/combat/PanicLevel.h"
#include "game/npc/actions/ActionBase.h"

// The base of the actions that attack the first living target of a list, or the player, until none is left. In an
// agent mission they wait for more instead.
class Attack : public ActionBase {
 public:
  NAMED_MEMBER_ENUM(TargetType, None, Player, Npc, Prop);

  struct AttackAction : ActionEntry {
    TargetType type = TargetType::Npc;
    std::vector<Ref<SceneObject>> killTargets;  // not for the player
    float stagger = 0;  // most seconds of delay to add by chance, or people of one template would fire as one
    std::string waitAnimId;
    float attackToPlayer = 10;
    PanicLevel panicLevel = PanicLevel::None;  // of those around the attacker
    float panicRadius = 5;

    DESCRIBE(AttackAction, (ActionEntry), type, killTargets, stagger, waitAnimId, attackToPlayer, panicLevel,
             panicRadius)
  };

 protected:
  // From the start of an attack's animation to the moment at which it strikes.
  static constexpr float kWindUpSeconds = 0.3f;

  using ActionBase::ActionBase;

  void Init(ActionEntry& entry) override;
  // A thing may still go off behind the last picture.
  bool IsAttack(const ActionEntry& entry) const override {
    return static_cast<const AttackAction&>(entry).type != TargetType::Prop;
  }
  bool Prepare() override;
  virtual void DoComplete() { Complete(*current); }
  // Whether that is a prop of the kind that this attack goes for, and has not gone off. Here: a `PropBase`.
  virtual bool IsWholeProp(const SceneObject& target) const;

  // Chooses `curTarget` anew, and says whether there is one. If not, the entry may have completed.
  bool Seek();
  bool TargetIsAlive() const;
  void FaceTarget();
  // `curTarget`, or the drone that he flies.
  SceneObject& AimedAt() const;
  void Frighten(const AttackAction& entry, const SceneObject* spared) const;

  Ref<SceneObject> curTarget;

 private:
  bool IsStanding(const SceneObject* target) const;
  SceneObject* FindTarget() const;
  void ChooseTarget();
  AttackAction& Entry() const { return static_cast<AttackAction&>(*current); }
};
