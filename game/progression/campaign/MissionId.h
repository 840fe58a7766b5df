#pragma once

#include <string>
#include <string_view>

#include "game/core/MissionType.h"

// The three parts of a campaign mission's id: "Main_01_10" is main level 10 of chapter 1. Levels 1 to 35 of a chapter
// are its main line, 36 to 40 its bosses.
struct MissionId {
  MissionType type = MissionType::Main;
  int chapter = 0;
  int level = 0;

  // A part that is missing or unreadable keeps its default.
  static MissionId Parse(std::string_view id);
  static MissionId Main(int chapter, int level) { return {MissionType::Main, chapter, level}; }

  std::string Text() const;
  MissionId Previous() const { return {type, chapter, level - 1}; }
  MissionId Next() const { return {type, chapter, level + 1}; }
  bool IsBoss() const;

  bool operator==(const MissionId&) const = default;
};
