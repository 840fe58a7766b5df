#pragma once

// The window for which the stage poses a gun.
enum class GunPanelType {
  Gunpanel,
  RecommendPanel,
  PartsPanel,
  GetGunPanel,
  BlueWeaponRecomWindow,
  Trial,
  MissionCard
};
