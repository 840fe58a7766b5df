#pragma once

#include "engine/base/Enum.h"

// What `QZSDKManager::SendStreamEvent` reports. The names are sent as they stand.
NAMED_ENUM(StreamEventType, pass_level_10, pass_level_20, pass_level_35, rare_box_ad, rare_box_1, luxury_box_1,
           luxury_box_10, SugarShop);

enum class PageType {
  MainScreen = 2,
  GamePass = 3,
  BreakIcePack = 4,
  MainPrepare = 6,
  MainVictory = 7,
  MoneyLevelVictory = 9,
  TargetVictory = 11,
  CoinShortage = 17,
  DiamondShortage = 18,
  WeaponPush = 19,
  RocketLauncherPush = 20,
  PhotoVictory = 22,
  ChristmasVictory = 24,
  RacingVictory = 25,
};

enum class ButtonType {
  BuyBreakIcePack = 3,
  Gps = 5,
  LevelEndAd = 6,
  Shop = 11,
  PassAd = 12,
  BuyRocketLauncher = 14,
  Arsenal = 16,
};

// The steps of the tutorial, by their numbers.
enum class GuideStep { Step1 = 1, Step2, Step3, Step4, Step5, Step6 };

enum class WeaponLogKind { Purchase = 1, Part = 2 };
