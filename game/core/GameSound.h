#pragma once

#include "engine/base/Enum.h"

// The sounds of missions.
NAMED_ENUM(GameSound, HitNpc, BulletFly, PropDrop, PropHitGround, HitItem, Electric, DianxiangBomb, YoutongBomb,
           RifleShoot, PistolShoot, SniperShoot, CountDown, PlayerDie, HitTarget, KillAI, Minus, TargetScore, TimeOver1,
           TimeOver2, CarDriving, GasBroke, WalkSound, HalloWeenRPGSound, CarNormal, CarBurst, RecoverSpeed,
           ZombieHited_1, ZombieHited_2, ZombieHited_3, ObstacleHited_1, ObstacleHited_2, ObstacleHited_3, CarLand,
           TiaoTai, ChaseZombieAtk, ChaseZombieHited, JBCNormal, JBCTrigger, MonitorLaunch, PropXFS, CarMove, UavStart,
           UavMove, PropJZX, MonitorLock);
