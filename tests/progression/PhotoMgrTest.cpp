/*
 * Follows the daily photo list from the first day on: it stays until a picture has been taken,
 * then runs through the presets, and after them three different missions are drawn without a pass
 * mark.
 */
#include "game/progression/campaign/PhotoMgr.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "tests/saved/SavedChanges.h"
#include "tests/support/GameTest.h"

namespace {

std::vector<std::string> TodaysPhotoMissions() {
  std::vector<std::string> ids;
  for (const PhotoData& mission : PhotoMgr::Instance().GetPhotoDataList()) ids.push_back(mission.missionId);
  return ids;
}

TEST(PhotoMgr, KeepsTheFirstListUntilAPictureIsTakenThenFollowsThePresetsAndThenDraws) {
  GameTest game;
  PhotoMgr& photos = PhotoMgr::Instance();
  BeginNewDay();
  EXPECT_THAT(TodaysPhotoMissions(), testing::ElementsAre("Photo_01_01", "Photo_01_02", "Photo_01_03"));

  photos.RegisterTouristComplete();
  // The mission is not on that day's list, so this pass must not count when it turns up the next
  // day.
  photos.RegisterPass("Photo_02_01");
  BeginNewDay();
  EXPECT_THAT(TodaysPhotoMissions(), testing::ElementsAre("Photo_02_01", "Photo_02_02", "Photo_02_03"));
  EXPECT_FALSE(photos.CheckPass("Photo_02_01"));
  photos.RegisterPass("Photo_02_01");
  // No day goes by, so the pass must still be there.
  BeginNewDay(0);
  EXPECT_TRUE(photos.CheckPass("Photo_02_01"));

  for (int day = 3; day <= 6; ++day) BeginNewDay();  // the presets last for five
  const std::vector<std::string> drawn = TodaysPhotoMissions();
  EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), 3u);
  EXPECT_FALSE(std::ranges::any_of(photos.GetPhotoDataList(), &PhotoData::pass));
}

}  // namespace
