#pragma once

struct MissionEntity;
struct ShengjiPanelItem;
class WeaponData;

// What an upgrade window has been opened for.
struct UpgradeSubject {
  // The weapon that the route brings along, or else the equipped one. The record's mission, or without a record the one
  // last chosen on the map.
  static UpgradeSubject Of(const ShengjiPanelItem* record);

  WeaponData* weapon = nullptr;
  const MissionEntity* mission = nullptr;  // null if the campaign has no such row
};
