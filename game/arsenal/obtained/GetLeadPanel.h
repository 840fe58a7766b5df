#pragma once

#include "game/ui/FairyUIBase.h"

struct PlayerRoleEntity;

// Presents a lead whom the player has just got. Without a record it closes at once.
class GetLeadPanel : public FairyUIBase {
 public:
  void DoShowAnimation() override;

 private:
  void ShowLead(const PlayerRoleEntity* role);
};
