#include "game/core/DebugUtil.h"

#include "game/core/GameController.h"

namespace DebugUtil {
namespace {

// The game whose logger is off. The switch ends with it, so the next game of the same process starts with it on.
Ref<GameController> silencedGame;

}  // namespace

bool IsDebugOn() { return KeptOn::Exists() || !silencedGame; }

void SetDebugMode(bool isOn) { silencedGame = isOn ? nullptr : &GameController::Instance(); }

}  // namespace DebugUtil
