/*
 * Writes a letter into a list row: title, body, age, the gift as a line of words and a button that
 * hands the letter to MailActions::Claim. Whether it is claimed is asked of MailMgr at each call,
 * so a row changes only when Init runs on it again.
 */
#include "game/menus/mail/MailListItem.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/menus/mail/MailActions.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/daily/MailMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIBase.h"

namespace {

std::string GiftName(const GetRewardItem& reward) {
  switch (reward.getRewardType) {
    case GetRewardType::Weapon: return WeaponManager::GetWeaponName(reward.id);
    case GetRewardType::Equipment: return EquipmentManager::GetEQName(reward.id);
    // Any other type is looked up as an item, so a new reward type with ids of its own needs a
    // case here.
    default: return ItemManager::GetItemDesc(reward.id);
  }
}

std::string GiftsInWords(const Mail& mail) {
  std::vector<std::string> gifts;
  for (const GetRewardItem& reward : mail.Rewards()) {
    // Name and count are joined by a cross, so a gift of two kinds reads like "A×5,  B×1"; a
    // letter without gifts gives an empty text.
    gifts.push_back(GiftName(reward) + "×" + FairyUIBase::NumConversion(reward.getCount));
  }
  return Join(gifts, ",  ");
}

}  // namespace

void MailListItem::Init(ui::Panel& row, const Mail& mail) {
  const bool isClaimed = MailMgr::Instance().CheckMailConfirm(mail.id);
  row.GetController("ifclaim").SetPage(isClaimed ? 1 : 0);
  row.GetController("ifreward").SetPage(mail.rewardList.empty() ? 1 : 0);
  row.Child<ui::Text>("text_title").SetText(MailActions::Translated(mail.title));
  row.Child<ui::Text>("text_desc").SetText(MailActions::Translated(mail.content));
  row.Child<ui::Text>("text_time").SetText(MailActions::CheckTime(mail));
  row.Child<ui::Text>("text_reward").SetText(GiftsInWords(mail));

  ui::Button& claim = row.Child<ui::Button>("btn_confirm");
  claim.SetEnabled(!isClaimed);
  claim.SetTitleId(isClaimed ? "mail_confirmed" : "achieve_get");
  // The letter is copied into the handler, because the list it came from can be replaced while the
  // row is still on screen.
  claim.SetClick([mail] {
    AudioManager::Instance().PlaySound(UISound::Click);
    MailActions::Claim(mail);
  });
}
