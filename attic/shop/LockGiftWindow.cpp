/*
 * Presents a gift whose deal names no goods; its mark saves the unlock. Opening resets both lock
 * counts, and the close button stays dead until the show transition ends.
 */
#include "attic/shop/LockGiftWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"

void LockGiftWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.IoslockActivityTime = windows.IoslockMissionTime = 0;
  GetChild("btn_close").SetTouchable(false);
  GetTransition("show").Play([this] { GetChild("btn_close").SetTouchable(true); });
}

void LockGiftWindow::Fill() {
  Present(Deal{.picture = "goods/gift", .popup = Popup::No, .mark = [] { GameManager::Instance().SaveIosUnlock(); }});
}
