#pragma once

#include <optional>
#include <string_view>

#include "game/ui/PanelName.h"
#include "game/ui/panels/LoadingPanel.h"
#include "game/ui/panels/MapPanel.h"

// Where gun, people, cameras and windows behave differently from mode to mode. A rule says what differs, never for
// whom, and a mode names only those in which it departs from the values here.
struct ModeRules {
  // ---- The player's shots
  bool shotsFrighten = false;
  bool blastsHurt = false;      // else a rocket harms only what it touches
  bool armourCounts = false;    // what he wears adds to their damage
  bool headShotsGrow = false;   // by his cards and what he wears
  bool ammoCardCounts = false;  // the equipped card for unlimited bullets works
  bool showsDamageNumbers = false;
  bool keepsStatistics = false;  // `AgentStatistics` is raised

  // ---- People
  bool peopleBleed = true;  // if the player's setting allows it, too
  bool bossHasBar = false;
  bool hitShowsBar = false;  // a boss or teammate who has no bar yet gets it with the first blow
  bool bossTakesAllWithHim = false;
  bool droppedPropsVanish = false;    // soon after they have left a hand
  bool levelsTimeHits = false;        // they count on when people fire and on where they fall, so no hit changes that
  bool peopleHurtOnlyInPlay = false;  // else until the mission is won
  bool peopleFireOnlyInPlay = false;
  bool attackersAwaitTargets = false;                       // else an attack ends when nobody is left to attack
  std::optional<float> peopleTracerSeconds = std::nullopt;  // in place of the bullet's own

  // ---- What he sees and hears
  bool outlinesTargets = false;
  bool outlinesOnlySeen = false;  // else they show through walls
  bool verdictEndsOutlines = false;
  bool turnsFreely = false;  // all the way round, whatever limits the level sets
  bool showsGunBeforePlay = false;
  std::string_view arms = "Prefabs/Player/PlayerArm_01";  // his own, which hold his gun
  bool killCamFilmsAnybody = false;                       // else only the mission's targets
  bool killCamEndsMission = true;
  bool mutesOutsidePlay = false;  // music and sounds rest while a window stands over the fight

  // ---- Windows
  bool hasGps = true;
  bool hasBag = false;          // for the loot that the dead drop
  bool showsHitPoints = false;  // the player's: from the start, in numbers, on a bar as long as they are many
  bool mayPause = true;
  bool mayRestart = true;
  bool hudOutlastsLoads = false;
  std::string_view winnersStudio = "Prefabs/RoleCamera";  // where the lead stands in the picture of a win
  PanelName::Id loadingWindow = PanelName::LoadingPanel;
  PanelName::Id wayBack = PanelName::MapPanel;  // where the player is after the mission
};
