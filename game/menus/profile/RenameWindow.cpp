/*
 * Edits a draft of the nickname, which the button or submitting the field saves. A refused name
 * leaves the window open with the draft in place.
 */
#include "game/menus/profile/RenameWindow.h"

#include "engine/ui/Ui.h"
#include "engine/ui/objects/TextField.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/ChangeNameOrCountry.h"
#include "game/sdk/USDKUtils.h"

void RenameWindow::OnInit() {
  ui::TextField& field = GetChild<ui::TextField>("input_name");
  field.maxLength = USDKUtils::UUser::kLongestName;
  // Typing also clears the mark of an earlier refusal.
  field.On(ui::Trigger::Changed).Set([this] { ShowDraft(false); });
  field.submitted.Add(this, &RenameWindow::Save);
  GetChild("btn_yes").SetClick(this, &RenameWindow::Save);
  GetChild("btn_no").SetClick([this] { Dismiss(); });
}

void RenameWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  ui::TextField& field = GetChild<ui::TextField>("input_name");
  field.SetText(GameManager::Instance().NickName());
  field.Focus();
  ShowDraft(false);
}

void RenameWindow::ShowDraft(bool isRefused) {
  const ui::TextField& field = GetChild<ui::TextField>("input_name");
  GetChild<ui::Text>("text_length").SetText(Format("{0}/{1}", CountCharacters(field.GetText()), field.maxLength));
  GetController("refused").SetPage(isRefused);
}

void RenameWindow::Save() {
  // Trimmed into a string of its own, so spaces around the name are neither checked nor saved.
  const std::string name(Trim(GetChild<ui::TextField>("input_name").GetText()));
  // This comes first because it can refuse: the game's own name changes, and the others are told,
  // only after it has succeeded.
  if (!USDKUtils::UUser::SaveNickName(name)) {
    PlaySound(UISound::LockSound);
    return ShowDraft(true);
  }
  GameManager::Instance().SetNickName(name);
  EngineNotifications::RaiseChangeNameOrCountry();
  Dismiss(UISound::Click);
}
