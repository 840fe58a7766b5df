#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/EnumWords.h"
#include "engine/scene/SceneObject.h"

// What a mission's event tells or asks for.
NAMED_ENUM(MissionEventType, None,
           触发事件,        // a trigger of no particular kind
           关卡开始,        // play begins
           受恐慌,          // the sender panicked; parameter: the level of panic
           制造恐慌,        // make a panic around the target, for the sender alone or for all; parameter: its level
           播特效,          // play an effect
           道具开关,        // work a door
           目标坠落,        // fall
           攻击玩家或Npc,   // attack
           驾驶模式,        // drive
           目标死亡,        // the sender died; from a group, parameter: which of its elements
           播动画,          // play an animation
           路径寻路,        // find a path
           脱离载具,        // the sender leaves the target, a vehicle
           触发类道具关联,  // link ("1") or unlink ("0") the target and the sender, a trigger prop
           到达终点,        // the sender reached its end point
           目标攀爬,        // climb
           道具触发,        // the sender, a prop, went off
           目标跳跃,        // jump
           关闭特效,        // end the sender's effect
           关卡通过,        // a fight of an agent run is over
           前往下一关,      // the agent moves on
           陷阱类道具关联,  // link ("1") or unlink ("0") the target and the sender, a trap
           生成Npc,         // the sender was spawned
           拍照,            // the camera has clicked in vain
           拍照成功,        // the sender was photographed; parameter: the id of the subject
           添加击杀目标,    // the sender becomes a target to kill
           偷取,            // the sender stole
           展示装备,        // show equipment
           隐藏装备,        // hide equipment
           标记成功,        // a surveillance camera locked the sender
           骇入成功);       // the sender was hacked; from a group, parameter: which of its elements
ENUM_WORDS(MissionEventType, {触发事件, "signal"}, {关卡开始, "start"}, {受恐慌, "panic"}, {制造恐慌, "frighten"},
           {播特效, "effect"}, {道具开关, "door"}, {目标坠落, "fall"}, {攻击玩家或Npc, "attack"}, {驾驶模式, "drive"},
           {目标死亡, "death"}, {播动画, "animate"}, {路径寻路, "findPath"}, {脱离载具, "leaveVehicle"},
           {触发类道具关联, "linkProp"}, {到达终点, "arrival"}, {目标攀爬, "climb"}, {道具触发, "setOff"},
           {目标跳跃, "jump"}, {关闭特效, "effectOff"}, {关卡通过, "fightOver"}, {前往下一关, "moveOn"},
           {陷阱类道具关联, "linkTrap"}, {生成Npc, "spawned"}, {拍照, "takePhoto"}, {拍照成功, "photographed"},
           {添加击杀目标, "becomeTarget"}, {偷取, "stole"}, {展示装备, "showEquip"}, {隐藏装备, "hideEquip"},
           {标记成功, "marked"}, {骇入成功, "hacked"});

// A message on the mission's bus, or the pattern of one that a scripted action waits for.
struct MissionEvent {
  MissionEventType eventType = MissionEventType::None;
  Ref<SceneObject> target;
  Ref<SceneObject> sender;  // a pattern without one matches every sender
  std::vector<std::string> parameters;
  float delay = 0;  // game seconds that a scripted action waits before it throws this; the bus ignores it

  // Whether a thrown event matches this pattern: the same type, the same sender if this names one, and parameters that
  // begin with these.
  bool VerifyTo(const MissionEvent& thrown) const;

  DESCRIBE(MissionEvent, (), eventType, target, sender, parameters, delay)
};
