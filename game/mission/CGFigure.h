#pragma once

#include <string>

#include "engine/animation/SequencePlayer.h"

// Makes an actor of a bare body in a cut-scene. It plays the people's animations, by their ids; what it holds or wears
// hangs on the body's nodes, and cues switch that on and off.
//
//   <object name="Pim" template="Prefabs/NpcModel/pim">
//     <CGFigure clip="611"/>
//     <node name="right_prop"><object name="Cup" template="Prefabs/NpcModel/prop_cup"/></node>
//   </object>
//   <Cue at="4" object="Pim" clip="623"/>
class CGFigure : public Component, public SequencePlayer::Performer {
 public:
  std::string clip = "101";

  void OnCreate() override;
  void Perform(const std::string& newClip) override;

  DESCRIBE(CGFigure, (Component), clip)
};
