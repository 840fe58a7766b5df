/*
 * Shows the question in `FairyUIManager::tipItem` and binds its two actions to the buttons anew at
 * each showing.
 */
#include "game/shop/popups/BuyTipPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/records/TipItem.h"

namespace {

void BindAnswer(ui::Object& button, UISound sound, std::function<void()> action) {
  button.SetClick([sound, action = std::move(action)] {
    AudioManager::Instance().PlaySound(sound);
    // The guide is hidden before the action runs, so an action that opens a guide of its own keeps
    // it.
    GuidManager::Instance().HideGuidPanel_New();
    // Without an action the button leaves the panel open, as closing is up to the action.
    if (action) action();
  });
}

}  // namespace

void BuyTipPanel::DoShowAnimation() {
  const std::shared_ptr<TipItem> question = FairyUIManager::Instance().tipItem;
  if (!question) return HideCurPanel();
  FairyUIBase::DoShowAnimation();
  GetChild<ui::Text>("text_item").SetText(question->itemInfo);
  GetChild<ui::Text>("text_info").SetText(question->info);
  BindAnswer(GetChild("btn_no"), UISound::Cancel, question->noAction);
  BindAnswer(GetChild("btn_yes"), UISound::Click, question->yesAction);
  GetTransition("show").Play();
}
