/*
 * Adds the rows for photo missions and tourists.
 */
#include "game/progression/campaign/PhotoMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

// A tourist is completed before NewDay, because on an untouched record the new day might alter
// nothing and the row would fail.
const ChangesOf<PhotoMgr> kPhotoChanges{
    {"RegisterPass", [](auto& photos) { photos.RegisterPass("Photo_01_02"); }},
    {"RegisterPassTimes", [](auto& photos) { photos.RegisterPassTimes(); }},
    {"RegisterTouristComplete", [](auto& photos) { photos.RegisterTouristComplete(); }},
    {"RegisterTouristComplete2", [](auto& photos) { photos.RegisterTouristComplete2(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& photos) { photos.RegisterTouristComplete(); }},
};

}  // namespace
