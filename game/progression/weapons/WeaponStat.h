#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/WeaponProperty.h"

struct MissionEntity;
class WeaponData;

// One of the six stats of a weapon, with all that windows need to know of it.
struct WeaponStat {
  enum Kind { Damage, Range, Stability, Zoom, Clip, Reload };

  // In the order of `Kind`, in which windows list them.
  static std::span<const WeaponStat> All();
  static const WeaponStat& Get(Kind kind) { return All()[kind]; }

  Kind kind = Damage;
  std::string_view name;       // of its mark in a transition
  std::string_view component;  // of its bar in a window
  std::string_view textId;
  std::string_view icon;
  float maximum = 0;  // of its bar
  std::string_view format;
  std::string_view unit;
  float WeaponProperty::*field = nullptr;
  float (*demand)(const MissionEntity&) = nullptr;  // null if no mission asks for it
  std::optional<Requirement::Index> requirement;    // none likewise

  float Of(const WeaponProperty& stats) const { return stats.*field; }
  // With all parts at their highest levels.
  float FullOf(const WeaponData& weapon) const;
  // 0 if the mission doesn't ask for it.
  float RequiredBy(const MissionEntity& mission) const { return demand ? demand(mission) : 0; }
  // How much of a bar the value fills: the better, the more, so a shorter reload too.
  float Share(float value) const;
  // With its unit: "540ft", "33.0%".
  std::string Text(float value) const;
  // The same without trailing zeros.
  std::string ShortText(float value) const;
};
