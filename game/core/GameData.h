#pragma once

#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Describe.h"

// The saved record of `GameManager`. Names and order of the fields are the stored format.
struct GameData {
  std::string language;  // the name of a system language
  float sensitivityNormal = 0;
  float sensitivityScope = 0;
  int countryId = 0;
  int gameLayout = 0;
  int pictureQuality = 0;  // a `PictureQualityType`
  bool iosUnlock = false;
  bool IosAniShow = false;
  bool bloodEffect = false;
  int nowPlayerExp = 0;
  int playerLevel = 0;
  int playerRole = 0;  // always written as 0
  bool upgradeReward = false;
  float soundValue = 0;
  float musicValue = 0;
  bool yAxis = false;
  DateTime mapAdsTime;  // when the map's diamonds are due
  int mainPassIndex = 0;
  int specialPassIndex = 0;
  DateTime missionTime;  // when the two pass counters were last reset
  bool canShowEvaluationWindow = false;
  bool showRoleGift = false;

  DESCRIBE(GameData, (), language, sensitivityNormal, sensitivityScope, countryId, gameLayout, pictureQuality,
           iosUnlock, IosAniShow, bloodEffect, nowPlayerExp, playerLevel, playerRole, upgradeReward, soundValue,
           musicValue, yAxis, mapAdsTime, mainPassIndex, specialPassIndex, missionTime, canShowEvaluationWindow,
           showRoleGift)
};
