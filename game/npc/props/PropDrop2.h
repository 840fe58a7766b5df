#pragma once

#include "game/npc/props/PropLoad.h"

// A load that drops straight down.
class PropDrop2 : public PropLoad {
 public:
  void OnLateFrame() override;

 protected:
  void ShowRing() override;
  void Release() override;
  HitType GetHitType() const override { return HitType::JZX; }
  void OnLanded() override;
};

// A container on a crane.
class PropJZX : public PropDrop2 {};
