/*
 * Puts on a button a click handler that owns `open` but only refers to the window, which must
 * outlive it.
 */
#include "game/ui/pieces/ExitButton.h"

#include "game/core/AudioManager.h"
#include "game/ui/FairyUIBase.h"

void ExitButton::Bind(FairyUIBase& window, std::string_view button, std::function<void()> open) {
  window.GetChild(button).SetClick([&window, open = std::move(open)] {
    AudioManager::Instance().PlaySound(UISound::Click);
    window.HideCurPanel();
    open();
  });
}
