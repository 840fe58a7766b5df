/*
 * Holds the steps that the mail screens share: turning a letter's text and age into words,
 * claiming its gift and setting the red dot. The last two finish in callbacks from MailMgr.
 */
#include "game/menus/mail/MailActions.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/MailsAlert.h"
#include "game/data/ConfigManager.h"
#include "game/progression/daily/MailMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/BuyBgWindow.h"

std::string MailActions::Translated(const std::string& idOrText) {
  return ConfigManager::Instance().GetLanguageEntity(idOrText) ? FairyUIBase::TranslateText(idOrText) : idOrText;
}

std::string MailActions::CheckTime(const Mail& mail) {
  const std::optional<DateTime> sent = TryParse<DateTime>(mail.time);
  if (!sent) return {};
  // A letter dated after the current time counts as just sent, so no negative age is shown.
  const TimeSpan age = std::max(TimeMgr::Instance().NowTime() - *sent, TimeSpan());
  // From one day on the hours are dropped: 1 day 5 hours gives 1, while 5 hours 20 minutes gives 5
  // and 20.
  if (age.Days() > 0) return Format(FairyUIBase::TranslateText("mail_time2"), age.Days());
  return Format(FairyUIBase::TranslateText("mail_time1"), age.Hours(), age.Minutes());
}

void MailActions::Claim(const Mail& mail) {
  // A letter with no gift, or one already claimed, ends here, so a repeated tap can't grant twice
  // once the claim is recorded.
  if (mail.rewardList.empty() || MailMgr::Instance().CheckMailConfirm(mail.id)) return;
  FairyUIBase::ShowPanel(PanelName::BuyBgWindow);
  // The rewards are copied, since the caller's letter may be gone by the time of the answer. The
  // alert comes last, so listeners redraw after the grant.
  MailMgr::Instance().SetMailConfirm(mail.id, [rewards = mail.rewardList] {
    FairyUIBase::HidePanel(PanelName::BuyBgWindow);
    QZSDKManager::Instance().GiveReward(rewards);
    EngineNotifications::RaiseMailsAlert();
  });
}

void MailActions::RefreshRedPoint(ui::Object& dot) {
  MailMgr::Instance().CheckMailsAlert([dot = Ref<ui::Object>(&dot)](bool isUnclaimed) {
    if (dot) dot->SetVisible(isUnclaimed);
  });
}
