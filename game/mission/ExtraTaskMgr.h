#pragma once

#include <string>
#include <vector>

struct ExtraTaskInfo;

namespace ExtraTaskMgr {

// What the player reads of a task, in the present language; empty when none of its records is set.
std::string GetDataTrans(const ExtraTaskInfo& task);
// The same with how much of it is done: "Set off 1/3 drums".
std::string GetProgressTrans(const ExtraTaskInfo& task);
// The same text for each task of a level that is not on stage.
std::vector<std::string> ListOfLevel(std::string_view level);

}  // namespace ExtraTaskMgr
