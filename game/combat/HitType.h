#pragma once

#include "engine/base/Enum.h"

// What dealt a blow.
NAMED_ENUM(HitType, None,
           Bullet,        // the player's shot
           Collide,       // something fell on the victim or ran into him
           Electric,      // a fuse box or a live area
           Bomb,          // an explosive prop
           Drop,          // a fall
           Npc,           // another person's attack
           Vehicle,       // run over
           RPG,           // the player's rocket
           Gas,           // a leak or a cloud
           BulletSpread,  // the splash of an explosive bullet
           JZX,           // a falling load
           UavGatling,    // the drone's gun
           MieHuoQi,      // a bursting fire extinguisher
           NpcBomb);      // a bomb that a person set off

// A kill of such a kind counts as one by a prop, and the death camera shows it.
constexpr bool IsEnvironmental(HitType type) {
  return type == HitType::Collide || type == HitType::Electric || type == HitType::Bomb || type == HitType::Gas ||
         type == HitType::JZX || type == HitType::MieHuoQi;
}

// It throws people through the air.
constexpr bool IsBlast(HitType type) {
  return type == HitType::Bomb || type == HitType::RPG || type == HitType::BulletSpread || type == HitType::NpcBomb;
}

constexpr bool IsPlayerWeapon(HitType type) {
  return type == HitType::Bullet || type == HitType::RPG || type == HitType::BulletSpread;
}
