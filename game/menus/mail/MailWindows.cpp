/*
 * Lists the letters in a dialog whose rows MailListItem fills. Opening it fetches the mail into
 * `mails`, and Refresh redraws from that copy, also on MailsAlert and on a change of language.
 */
#include "game/menus/mail/MailWindows.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/MailsAlert.h"
#include "game/menus/mail/MailListItem.h"
#include "game/progression/daily/MailMgr.h"

void MailWindows::OnInit() {
  GetChild("box/btn_close").SetClick([this] { Dismiss(); });
  GetChild<ui::List>("box/list_mail").SetRenderer([this](int index, ui::Panel& row) {
    MailListItem::Init(row, mails[index]);
  });
}

void MailWindows::OnAddEvent() { EngineNotifications::MailsAlert.Add(this, &MailWindows::Refresh); }

void MailWindows::DoShowAnimation() {
  GetTransition("show").Play();
  MailMgr::Instance().GetMail([self = Ref<MailWindows>(this)](const std::vector<Mail>& list) {
    // The dialog may be gone when the answer comes.
    if (!self) return;
    // Stored before Refresh, because the row renderer indexes `mails`.
    self->mails = list;
    self->Refresh();
  });
}

void MailWindows::Refresh() {
  GetChild<ui::List>("box/list_mail").SetCount(static_cast<int>(mails.size()));
  GetChild<ui::Text>("box/text_nomail").SetVisible(mails.empty());
}
