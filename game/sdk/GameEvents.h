#pragma once

#include <string_view>

// Analytics events: sent and forgotten. The caller tests `GameController::useFirebaseLog`; these do not.
namespace GameEvents {

void sendGameStart(int level);
// Only a success is reported.
void sendGameResult(int level, bool success);
// A spend is a negative value.
void sendEarnVirtualCurrency(std::string_view name, double value);
// Sent once in the life of the installation.
void sendEnterRolePage();

}  // namespace GameEvents
