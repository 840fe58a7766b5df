/*
 * Grants the map's diamonds, once for each opening: the plain amount on a tap, or double through
 * an advertisement. Both ways meet in Grant, where `isGranted` lets the first one through.
 */
#include "game/menus/map/ChapterRewardWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/progression/ItemManager.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/ChapterRewardWindow.h"

void ChapterRewardWindow::OnInit() {
  GetChild("label_chapterreward/btn_ads").SetClick(this, &ChapterRewardWindow::ReceiveDouble);
  GetChild("label_chapterreward/btn_receive").SetClick([this] {
    PlaySound(UISound::Click);
    Grant(QZSDKManager::Instance().mapAdsDiaCount);
  });
}

void ChapterRewardWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  // Cleared at each opening, or a window used again would grant nothing.
  isGranted = false;
  GetChild<ui::Text>("label_chapterreward/text_dianumber").SetText(ToText(QZSDKManager::Instance().mapAdsDiaCount));
}

void ChapterRewardWindow::ReceiveDouble() {
  PlaySound(UISound::Click);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kMapDiamonds, [window = Ref(this)] {
    // The window may be gone when the advertisement ends; then nothing is granted.
    if (window) window->Grant(2 * QZSDKManager::Instance().mapAdsDiaCount);
  });
}

void ChapterRewardWindow::Grant(int diamonds) {
  // Set as it is read, so a second tap, or an advertisement that ends after the plain gift, does
  // nothing.
  if (std::exchange(isGranted, true)) return;
  // The wait is stored with the diamonds, or ending the game at the popup would give them again.
  GameManager::Instance().SetMapAdsTime();
  ItemManager::Instance().AddAllReward(ItemType::Diamond, diamonds, Popup::Yes, [] {
    // Set anew in the popup's callback, so the wait counts from there.
    GameManager::Instance().SetMapAdsTime();
    HidePanel(PanelName::ChapterRewardWindow);
  });
}
