#pragma once

#include <string>

#include "engine/animation/SequencePlayer.h"

class Animator;
class Face;

// Makes an actor of a bare body in a cut-scene. It plays the people's animations, by their ids. Over the clip, its head
// can watch an object and its hands can hold on to objects: move the cup, and the arm goes with it. It is lit as in a
// studio, in the colours of its film.
//
//   <object name="Pim" template="Prefabs/NpcModel/pim"><CGFigure clip="611"/></object>
//   <Cue at="4" object="Pim" limb="RightHand" target="Cup" seconds="0.5"/>
class CGFigure : public Component, public SequencePlayer::Performer {
 public:
  std::string clip = "101";
  Expression face = Expression::Calm;
  // For an object that is no body itself, so that films which share a template can cast it differently.
  Ref<SceneObject> body;
  // The player himself: if he has put on any armour, he comes in that.
  bool isPlayer = false;

  void OnCreate() override;
  void OnLateFrame() override;

  void Perform(const std::string& newClip) override;
  void Direct(Limb limb, Ref<SceneObject> target, float seconds) override;
  void Show(Expression newFace) override;

 private:
  // A limb on its way from one object to another. Either may be absent, and then stands for the clip.
  struct Errand {
    Ref<SceneObject> from;
    Ref<SceneObject> to;
    double start = 0;
    float seconds = 0;

    float Share() const;
    bool IsIdle() const { return !to && (!from || Share() >= 1); }
  };

  void PutInLight() const;
  void TurnHead(const Errand& errand) const;
  void MoveHand(const Errand& errand, const std::string& side) const;

  Ref<Animator> animator;
  Ref<Face> features;
  bool isLit = false;
  Errand head;
  Errand leftHand;
  Errand rightHand;

  DESCRIBE(CGFigure, (Component), clip, face, body, isPlayer)
};
