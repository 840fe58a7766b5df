#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/EnumWords.h"
#include "engine/base/Ref.h"
#include "game/combat/HitPos.h"
#include "game/combat/HitType.h"
#include "game/npc/props/ExtraPropType.h"

class NpcController;

NAMED_ENUM(ExtraTaskState,
           进行中,     // in progress
           任务胜利,   // won
           任务失败);  // failed

NAMED_ENUM(NpcExtraTaskType, 击杀, 保护);
ENUM_WORDS(NpcExtraTaskType, {击杀, "kill"}, {保护, "protect"});

struct ExtraTaskBase {
  bool thisTask = false;  // this record is the task
  std::string trans;      // the id of its text, whose "{0}" is the record's count

  DESCRIBE(ExtraTaskBase, (), thisTask, trans)
};

// Kill so many by one kind of blow.
struct PropExtraKillTask : ExtraTaskBase {
  HitType hitType = HitType::None;
  int hitNum = 0;
  int nownum = 0;

  DESCRIBE(PropExtraKillTask, (ExtraTaskBase), hitType, hitNum, nownum)
};

// Set off so many props of one kind.
struct PropExtraTriggerTask : ExtraTaskBase {
  ExtraPropType hitType = ExtraPropType::油桶;
  int triggerNum = 0;
  int nownum = 0;

  DESCRIBE(PropExtraTriggerTask, (ExtraTaskBase), hitType, triggerNum, nownum)
};

// Kill so many of these people, or keep so many alive.
struct NpcExtraTask : ExtraTaskBase {
  NpcExtraTaskType taskType = NpcExtraTaskType::击杀;
  int tarGetNum = 0;
  std::vector<Ref<NpcController>> npcs;

  DESCRIBE(NpcExtraTask, (ExtraTaskBase), taskType, tarGetNum, npcs)
};

// Kill so many by a bullet in one part of the body.
struct NpcHitPosExtraTask : ExtraTaskBase {
  HitPos hitpos = HitPos::None;
  int num = 0;
  int nownum = 0;

  DESCRIBE(NpcHitPosExtraTask, (ExtraTaskBase), hitpos, num, nownum)
};

// Frighten none of these people.
struct NpcTriggerTask : ExtraTaskBase {
  std::vector<Ref<NpcController>> npcs;

  DESCRIBE(NpcTriggerTask, (ExtraTaskBase), npcs)
};

// Fire no more than so many shots.
struct GameBulletExtraTask : ExtraTaskBase {
  int targetBullet = 0;
  int nownum = 0;

  DESCRIBE(GameBulletExtraTask, (ExtraTaskBase), targetBullet, nownum)
};

// One optional task of a mission. A level sets one of its records:
//   <ExtraTaskInfo><bulletExtraTask thisTask="true" trans="extra_bullets" targetBullet="2"/></ExtraTaskInfo>
struct ExtraTaskInfo {
  PropExtraKillTask propKillTasks;
  PropExtraTriggerTask propTriggerTasks;
  NpcExtraTask npcTasks;
  NpcHitPosExtraTask npcHitPosTasks;
  NpcTriggerTask npcTriggerTask;
  GameBulletExtraTask bulletExtraTask;

  DESCRIBE(ExtraTaskInfo, (), propKillTasks, propTriggerTasks, npcTasks, npcHitPosTasks, npcTriggerTask,
           bulletExtraTask)
};
