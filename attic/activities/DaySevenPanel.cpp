/*
 * Fills a card for each day of the sign-in and runs the board from opening to closing.
 * OnLanguageChange writes the texts, picture and state of the cards, while DoShowAnimation starts
 * Enter and then marks the claimable days. Close fades the board and, when the fade ends, hides it
 * through its manager and raises the sign-in notification.
 */
#include "attic/activities/DaySevenPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/SevenAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/SevenDayEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

std::string DayRewardInWords(const GetRewardItem& reward) {
  switch (reward.getRewardType) {
    case GetRewardType::Item: return ItemManager::GetItemTypeString(reward.getCount, reward.id, AmountText::Reward);
    case GetRewardType::Weapon:
      return Format(FairyUIBase::TranslateText("signin_weapon"), WeaponManager::GetWeaponName(reward.id));
    case GetRewardType::Equipment: return EquipmentManager::GetEQName(reward.id);
    default: return {};
  }
}

}  // namespace

void DaySevenPanel::OnInit() { GetChild("btn_colse").SetClick(this, &DaySevenPanel::Close); }

void DaySevenPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  Enter();
  for (int day = 1; day <= SevenDayManager::kDays; ++day) {
    if (SevenDayManager::Instance().StateOf(day) == SevenDayManager::DayState::Claimable) {
      GetChild(Format("box/btn_{0}", day)).GetTransition("today").Play();
    }
  }
}

void DaySevenPanel::OnLanguageChange() {
  // Days count from 1, as do the row ids and the names of the cards, such as box/btn_1.
  for (int day = 1; day <= SevenDayManager::kDays; ++day) {
    const SevenDayEntity* const row = ConfigManager::Instance().GetSevenDayEntityById(ToText(day));
    if (!row) continue;
    const GetRewardItem reward = ItemManager::AnalysisCode(row->code);
    ui::Panel& card = GetChild(Format("box/btn_{0}", day));
    card.Child<ui::Text>("text_desc").SetText(DayRewardInWords(reward));
    card.Child<ui::Text>("text_day").SetText(Format(TranslateText("signin_day"), day));
    card.Child<ui::Loader>("icon").SetUrl(RewardTile::PictureOf(reward));
    // The number of the state is the page of the controller, so the order of DayState and of the
    // pages must agree.
    card.GetController("getdaily").SetPage(static_cast<int>(SevenDayManager::Instance().StateOf(day)));
  }
}

// Here the board can be closed while "show" still plays; a derived board may hold the button back.
void DaySevenPanel::Enter() {
  GetTransition("show").Play();
  AllowClosing(true);
}

void DaySevenPanel::AllowClosing(bool allowed) const { GetChild("btn_colse").SetTouchable(allowed); }

void DaySevenPanel::Close() {
  PlaySound(UISound::Click);
  // Locked before the fade, so that a second tap can't start Close again and raise the
  // notification twice.
  AllowClosing(false);
  GetTransition("close").Play([] {
    SevenDayManager::Instance().HideSevenDayPanel();
    EngineNotifications::RaiseSevenAction();
  });
}
