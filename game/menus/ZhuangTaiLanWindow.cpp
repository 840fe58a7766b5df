#include "game/menus/ZhuangTaiLanWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/GetRewardShowAnimation.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/core/notifications/PlayerExpUpgrade.h"
#include "game/menus/ZhuangtaiWindow.h"
#include "game/progression/PowerManager.h"
#include "game/progression/TicketManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/SetPanel.h"
#include "game/ui/panels/ZhuangtaiWindow.h"

namespace {

// The pages of "setSituation".
enum Situation { kWithSettings, kWithoutSettings, kOverMission };

bool AreMenusLoaded() { return LoadingSceneManager::Instance().loadType == SceneLoadType::Ui; }

}  // namespace

void ZhuangTaiLanWindow::OnInit() {
  instance = this;
  GetChild("com_bar/btn_set").SetClick([] {
    AudioManager::Instance().PlaySound(UISound::Set);
    ShowPanel(PanelName::SetPanel);
  });
}

void ZhuangTaiLanWindow::OnAddEvent() {
  EngineNotifications::PlayerExpUpgrade.Add(this, [this](int) { ShowLevel(); });
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { refill.Refresh(); });
  EngineNotifications::GetRewardShowAnimation.Add(this, [this] { refill.Refresh(); });
  PowerManager::Instance().statusChanged.Add(this, &ZhuangTaiLanWindow::ShowRefill);
  TicketManager::Instance().statusChanged.Add(this, &ZhuangTaiLanWindow::ShowRefill);
}

// Without the base's half second in which no touch gets through: the bar lies over other windows.
void ZhuangTaiLanWindow::DoShowAnimation() {
  if (AreMenusLoaded()) ShowPanel(PanelName::ZhuangtaiWindow);
  SetPvETurn(true);
  SetSetWindow(true);
  OnLanguageChange();
}

void ZhuangTaiLanWindow::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  ShowLeadPanel();
}

void ZhuangTaiLanWindow::OnLanguageChange() {
  ShowLevel();
  ShowRefill();
}

void ZhuangTaiLanWindow::OnDestroy() {
  if (ZhuangtaiWindow::instance) ZhuangtaiWindow::instance->DestoryCurPanel();
}

void ZhuangTaiLanWindow::SetSetWindow(bool open) {
  GetController("setSituation").SetPage(open ? kWithSettings : kWithoutSettings);
  PlaceCounters();
}

void ZhuangTaiLanWindow::SetSetButton() { GetController("setSituation").SetPage(kOverMission); }

void ZhuangTaiLanWindow::SetPvETurn(bool stamina) {
  showsStamina = stamina;
  GetController("refill").SetPage(stamina ? 0 : 1);
  refill.Bind(stamina ? ItemType::Power : ItemType::Ticket, GetChild<ui::Text>("com_bar/com_refill/text_count"));
  ShowRefill();
}

void ZhuangTaiLanWindow::ShowLeadPanel() {
  if (ZhuangtaiWindow::instance) ZhuangtaiWindow::instance->HideCurPanel();
}

void ZhuangTaiLanWindow::HideLeadPanel() {
  if (AreMenusLoaded()) ShowPanel(PanelName::ZhuangtaiWindow);
  PlaceCounters();
}

ui::Object& ZhuangTaiLanWindow::StaminaIcon() const { return GetChild<ui::Object>("com_bar/com_refill/icon"); }

void ZhuangTaiLanWindow::ShowLevel() {
  const GameManager& player = GameManager::Instance();
  GetChild<ui::Text>("com_bar/com_level/text_level")
      .SetText(Format(TranslateText("status_level"), player.PlayerLevel()));
  ui::ProgressBar& experience = GetChild<ui::ProgressBar>("com_bar/com_level/bar_exp");
  experience.SetMax(static_cast<float>(player.GetNeedExp()));
  experience.SetValue(static_cast<float>(player.NowPlayerExp()));
}

void ZhuangTaiLanWindow::ShowRefill() {
  const ItemRefill& shown =
      showsStamina ? static_cast<const ItemRefill&>(PowerManager::Instance()) : TicketManager::Instance();
  GetChild<ui::Text>("com_bar/com_refill/text_cap").SetText(Format("/{0}", shown.maxNum));
  GetChild<ui::Text>("com_bar/com_refill/text_time").SetText(shown.StatusText());
}

void ZhuangTaiLanWindow::PlaceCounters() {
  if (ZhuangtaiWindow::instance) ZhuangtaiWindow::instance->LeaveRoom(GetChild("com_bar").Size().x);
}
