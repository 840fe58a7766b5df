#pragma once

#include <string>

struct ExtraTaskInfo;

namespace ExtraTaskMgr {

// What the player reads of a task, in the present language; empty when none of its records is set.
std::string GetDataTrans(const ExtraTaskInfo& task);

}  // namespace ExtraTaskMgr
