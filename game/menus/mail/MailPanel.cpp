/*
 * Shows a list of letters beside the one that is chosen. Opening the panel asks MailMgr for the
 * letters, and Receive keeps a copy in `mails`. The choice is stored as an id and looked up
 * whenever it is needed, so it doesn't depend on the letter's place in the list. Arriving mail, a
 * tap, a claim announced through MailsAlert and a change of language end in Refresh, which redraws
 * both sides.
 */
#include "game/menus/mail/MailPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/notifications/MailsAlert.h"
#include "game/menus/mail/MailActions.h"
#include "game/progression/daily/MailMgr.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

// The values of these three enums are controller page numbers, so a reordering must be matched in
// the panel's pages.
enum MailboxPage { kMailboxUnanswered, kMailboxEmpty, kMailboxFilled };
enum MailPage { kMailClosed, kMailOpen, kMailDone };
enum MailGiftPage { kGiftWaiting, kGiftClaimed, kGiftNone };

}  // namespace

void MailPanel::OnInit() {
  GetChild<ui::List>("com_maillist/list_mail").SetRenderer(this, &MailPanel::ShowRow);
  GetChild("com_maildetail/btn_receive").SetClick([this] {
    PlaySound(UISound::Click);
    // Looked up at the time of the tap, so the button acts on the current choice and does nothing
    // when there is none.
    if (const Mail* const mail = Chosen()) MailActions::Claim(*mail);
  });
  GetChild("btn_back").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
    ShowPanel(PanelName::HomePanel);
  });
}

void MailPanel::OnAddEvent() { EngineNotifications::MailsAlert.Add(this, &MailPanel::Refresh); }

void MailPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  ShowPanel(PanelName::BuyBgWindow);
  MailMgr::Instance().GetMail([self = Ref<MailPanel>(this)](const std::vector<Mail>& list) {
    // Lifted before `self` is tested: the cover is a panel of its own and has to go even if this
    // one is gone when the answer comes.
    HidePanel(PanelName::BuyBgWindow);
    if (self) self->Receive(list);
  });
}

void MailPanel::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  // The next opening starts with no letter chosen.
  chosenId.reset();
}

void MailPanel::Receive(const std::vector<Mail>& list) {
  // `chosenId` is left alone. If its letter isn't in the new list, Chosen gives null and the right
  // side turns to its empty page.
  mails = list;
  GetController("mailboxState").SetPage(mails.empty() ? kMailboxEmpty : kMailboxFilled);
  Refresh();
}

void MailPanel::Choose(const std::string& id) {
  PlaySound(UISound::Click);
  chosenId = id;
  // Stopped first, so that a quick second choice starts the animation from the beginning.
  GetTransition("chooseMail").Stop();
  GetTransition("chooseMail").Play();
  Refresh();
}

const Mail* MailPanel::Chosen() const {
  // An empty `chosenId` equals no string, so nothing is found before the first choice. The pointer
  // returned leads into `mails` and is good until Receive replaces the list.
  const auto mail = std::ranges::find_if(mails, [this](const Mail& each) { return each.id == chosenId; });
  return mail == mails.end() ? nullptr : &*mail;
}

void MailPanel::Refresh() {
  // Setting the count is what redraws the rows through ShowRow, so it is done even when the number
  // is the same as before.
  GetChild<ui::List>("com_maillist/list_mail").SetCount(static_cast<int>(mails.size()));
  ShowLetter();
}

void MailPanel::ShowRow(int index, ui::Panel& row) {
  const Mail& mail = mails[index];
  const bool isChosen = mail.id == chosenId;
  // A true answer is taken as "done" here, and it outranks the choice: a done letter shows
  // kMailDone even while it is chosen.
  const bool isDone = MailMgr::Instance().CheckHaveRedPoint(mail.id);
  const MailGiftPage gift = MailMgr::Instance().CheckMailConfirm(mail.id) ? kGiftClaimed : kGiftWaiting;

  row.Child<ui::Text>("text_title").SetText(MailActions::Translated(mail.title));
  row.Child<ui::Text>("text_date").SetText(mail.time);
  // The absence of a gift is tested first, so a letter without one never shows as waiting or
  // claimed.
  row.GetController("giftState").SetPage(mail.rewardList.empty() ? kGiftNone : gift);
  row.GetController("mailState").SetPage(isDone ? kMailDone : isChosen ? kMailOpen : kMailClosed);
  row.GetController("redpointState").SetPage(isDone ? 1 : 0);
  if (auto* const button = dynamic_cast<ui::Button*>(&row)) button->SetSelected(isChosen);
  // Keeps the id and not the letter, as `mail` refers into a vector that Receive overwrites.
  row.SetClick([this, id = mail.id] { Choose(id); });
}

void MailPanel::ShowLetter() {
  ui::Panel& letter = GetChild("com_maildetail");
  const Mail* const mail = Chosen();
  letter.GetController("mailDescState").SetPage(mail ? 0 : 1);
  // `mail` is tested before its list is read, as this line runs with no letter chosen too; the
  // return comes after both pages are set.
  letter.GetController("insideGiftState").SetPage(mail && !mail->rewardList.empty() ? 0 : 1);
  if (!mail) return;

  letter.Child<ui::Text>("text_mailtitle").SetText(MailActions::Translated(mail->title));
  letter.Child<ui::Text>("text_maildesc/text_maildesc").SetText(MailActions::Translated(mail->content));
  letter.Child<ui::Text>("text_validity").SetText(MailActions::CheckTime(*mail));

  const bool isClaimed = MailMgr::Instance().CheckMailConfirm(mail->id);
  ui::Button& claim = letter.Child<ui::Button>("btn_receive");
  claim.SetEnabled(!isClaimed);
  claim.SetTitleId(isClaimed ? "mail_confirmed" : "mail_claim");

  std::vector<GetRewardItem> rewards = mail->Rewards();
  // Equipment is taken out of this copy alone, so it gets no tile, while Claim still passes on the
  // letter's whole reward list.
  std::erase_if(rewards, [](const GetRewardItem& reward) { return reward.getRewardType == GetRewardType::Equipment; });
  ui::List& tiles = letter.Child<ui::List>("list_reward");
  tiles.SetCount(static_cast<int>(rewards.size()));
  for (int index = 0; index < tiles.Count(); ++index) RewardTile::Show(tiles.Row(index), rewards[index]);
}
