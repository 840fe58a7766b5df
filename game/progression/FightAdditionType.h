#pragma once

#include "engine/base/Enum.h"

// What a fight card does.
NAMED_ENUM(FightAdditionType,
           自身伤害提升,          // own damage up
           自身血量提升,          // own hit points up
           敌人伤害降低,          // enemy damage down
           子弹无限,              // unlimited bullets
           子弹范围伤害,          // bullet area damage
           立即回复血量,          // instant heal
           低血量时自动回复血量,  // automatic heal at low hit points
           生命回复效果提升,      // healing effect up
           狙击枪伤害提升,        // sniper rifle damage up
           火箭筒伤害提升,        // rocket launcher damage up
           敌人血量降低,          // enemy hit points down
           爆头伤害提升,          // headshot damage up
           换弹速度提升,          // reload speed up
           钞票掉落增加,          // banknote drop up
           钞票掉落,              // banknote drop
           钻石掉落,              // diamond drop
           代币掉落,              // token drop
           神秘宝箱,              // mystery box
           最大护盾,              // maximum shield
           护盾恢复,              // shield restore
           血量护盾转化,          // hit points to shield
           进入关卡恢复护盾,      // shield restored on entering a level
           子弹上限,              // bullet cap up
           嗜血,                  // bloodthirst
           满血伤害提升,          // damage up at full hit points
           血量为0恢复所有血量,   // all hit points restored at 0
           血量越低伤害越高,      // damage higher the lower the hit points
           无敌时间,              // invincibility time
           狙击枪概率范围伤害,    // sniper rifle area damage by chance
           火箭筒伤害范围提升,    // rocket launcher area up
           伤害必暴击,            // every hit critical
           敌人产出翻倍);         // enemy drops doubled
