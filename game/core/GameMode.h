#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/core/CGType.h"
#include "game/core/MissionContent.h"
#include "game/core/MissionType.h"
#include "game/core/ModeRules.h"
#include "game/progression/FightAdditionType.h"
#include "game/progression/ItemType.h"

struct MissionEntity;

// One way to play. Code that all modes share asks `CurrentMode()` what holds, instead of asking which mode it is.
//
// A mode has no state: its chosen row is in `GameController`, its progress in its manager, and whatever needs the
// running mission is a virtual function of its `MissionDirector`. The subclasses are in game/modes/, their list is
// game/flow/ModeList.cpp. This base is the mode in which nothing is played.
class GameMode {
 public:
  // Ids of texts; empty for none.
  struct Title {
    std::string nameId;
    std::string descriptionId;
  };

  static void Register(MissionType type, std::unique_ptr<const GameMode> mode);
  // The base, for a type that no mode serves.
  static const GameMode& Of(MissionType type);

  explicit GameMode(const ModeRules& rules) : rules(rules) {}
  virtual ~GameMode() = default;

  const ModeRules rules;

  // Makes that row of the mode's table the mission to be loaded, and so this mode the current one. Without such a row
  // it changes nothing and says false.
  virtual bool Choose(std::string_view /*rowId*/) const { return false; }
  // The player goes back to the menus.
  virtual void Leave() const {}

  // ---- Of the chosen mission

  virtual MissionContent Content() const { return {}; }
  // For `MissionDirector::Caption`, unless the controller knows better.
  virtual Title MissionTitle() const { return {}; }
  // The number by which logs and analytics know it: a `LevelCode`.
  virtual int AnalyticsCode() const;
  // Empty when it has no such cut-scene.
  virtual std::string CutScene(CGType /*type*/) const { return {}; }
  // The stamina that it costs to play it again: as much as its start did.
  virtual int RestartPrice() const { return 0; }
  // What its start is paid with.
  virtual ItemType Fare() const { return ItemType::Power; }
  // Null outside the campaign.
  virtual const MissionEntity* CampaignRow() const { return nullptr; }
  // The total of the cards of that kind which the run has collected; 0 in a mode without runs.
  virtual float Buff(FightAdditionType /*type*/) const { return 0; }

 protected:
  // For a table with the columns "scene" and "prefab".
  template <class Row>
  static MissionContent ContentOf(const Row* row, const char* missingMessage) {
    return {.scene = row ? row->scene : "", .prefab = row ? row->prefab : "", .missingMessage = missingMessage};
  }
};

// The mode of `GameController::missionType`. In the menus that is the one played last.
const GameMode& CurrentMode();
