/*
 * Names the saved changes of TargetManager: a counted play, and a new day after one.
 */
#include "game/progression/modes/TargetManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<TargetManager> kTargetChanges{
    {"CountPlay", [](auto& range) { range.CountPlay(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& range) { range.CountPlay(); }},
};

}  // namespace
