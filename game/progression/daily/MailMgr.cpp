/*
 * Fetches letters from the platform and keeps a saved record of which were clicked or claimed.
 * `GetMail` and `CheckMailsAlert` both go through `RequestList`, which parses the reply.
 * `SetMailConfirm` and `SetMailClick` go through `DeleteAndMark`, which sends a delete request and
 * sets the flag when the reply arrives. Answers come by callback, so each request captures a `Ref`
 * to the manager and tests it before use. Apart from that, `OnFrame` raises a regular alert
 * signal.
 */
#include "game/progression/daily/MailMgr.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/MailsAlert.h"
#include "game/data/SaveManager.h"
#include "game/progression/FindBy.h"
#include "game/sdk/USDKUtils.h"

namespace {

constexpr float kMailAlertInterval = 10;  // seconds

}  // namespace

void MailMgr::OnFrame() {
  // Outside the UI scene the timer stands still but is not reset, so the interval counts only time
  // spent there.
  if (LoadingSceneManager::Instance().loadType != SceneLoadType::Ui) return;
  alertTimer += Time().Delta();
  if (alertTimer < kMailAlertInterval) return;
  // Set to zero and not lowered by the interval, so one very long frame raises a single alert, not
  // a burst of them.
  alertTimer = 0;
  EngineNotifications::RaiseMailsAlert();
}

void MailMgr::Load(std::optional<MailDatas> stored) {
  if (stored && !stored->mailDataList.empty()) record = std::move(*stored);
}

void MailMgr::GetMail(ListCallback onList) {
  callback = std::move(onList);
  RequestList([self = Ref<MailMgr>(this)](const std::vector<Mail>& mails) {
    // There is one slot for the callback, so a second `GetMail` before the reply replaces the
    // first caller. `exchange` empties the slot before the call, which lets the callback ask for
    // the mail again and leaves a late second reply with nothing to run.
    if (self && self->callback) std::exchange(self->callback, {})(mails);
  });
}

void MailMgr::CheckMailsAlert(std::function<void(bool)> onAnswer) {
  // This callback travels with its request and not in the shared slot, so a check doesn't disturb
  // a pending `GetMail`.
  RequestList([self = Ref<MailMgr>(this), onAnswer = std::move(onAnswer)](const std::vector<Mail>& mails) {
    if (self) onAnswer(self->CheckMailsAlert(mails));
  });
}

bool MailMgr::CheckMailsAlert(const std::vector<Mail>& mails) const {
  // A letter that was clicked but not confirmed still counts. An empty list gives false.
  return std::ranges::any_of(mails, [this](const Mail& mail) { return !CheckMailConfirm(mail.id); });
}

bool MailMgr::CheckMailConfirm(const std::string& id) const {
  const auto entry = std::ranges::find(record.mailDataList, id, &MailData::id);
  return entry != record.mailDataList.end() && entry->confirm;
}

bool MailMgr::CheckHaveRedPoint(const std::string& id) const {
  const auto entry = std::ranges::find(record.mailDataList, id, &MailData::id);
  // True once the letter was clicked or confirmed, since `Mark` sets `click` along with either
  // flag. An id without an entry gives false.
  return entry != record.mailDataList.end() && entry->click;
}

void MailMgr::SetMailConfirm(const std::string& id, std::function<void()> onClaimed) {
  DeleteAndMark(id, &MailData::confirm, std::move(onClaimed));
}

void MailMgr::SetMailClick(const std::string& id, std::function<void()> onDone) {
  DeleteAndMark(id, &MailData::click, std::move(onDone));
}

void MailMgr::RequestList(ListCallback onList) {
  USDKUtils::UMail::getMailList([onList = std::move(onList)](const std::string& reply) {
    // On a failed or unreadable reply `onList` is not called at all, so callers must not wait for
    // an answer.
    if (const std::optional<std::vector<Mail>> mails = Mail::ParseList(reply)) onList(*mails);
  });
}

void MailMgr::DeleteAndMark(const std::string& id, bool MailData::*flag, std::function<void()> onMarked) {
  USDKUtils::UMail::delMailList({id}, [self = Ref(this), id, flag, onMarked](const std::string&) {
    // `Mark` comes first and returns true only when the flag was newly set, so a repeated claim of
    // the same letter doesn't run `onMarked` again.
    if (self && self->Mark(id, flag) && onMarked) onMarked();
  });
}

bool MailMgr::Mark(const std::string& id, bool MailData::*flag) {
  MailData* entry = FindBy(record.mailDataList, &MailData::id, id);
  // An entry is made the first time a letter is marked. The pointer is taken from the new element,
  // as growing the vector may move the others.
  if (!entry) entry = &record.mailDataList.emplace_back(MailData{.id = id});
  // Reads the old flag and sets it in one step. If it was set already, nothing has changed and the
  // save is skipped.
  if (std::exchange(entry->*flag, true)) return false;
  // A claimed letter counts as clicked too. After `SetMailConfirm`, a `SetMailClick` for the same
  // id therefore finds its flag set and doesn't run its callback.
  entry->click = true;
  SaveManager::Instance().Save(*this);
  return true;
}
