/*
 * Keeps the status bar up to date from notifications, reading level, experience and refill state
 * afresh from their managers. showsStamina tells which of the two refill managers is on display,
 * and SetPvETurn changes it together with the page and the bound counter. Whether the menus are
 * loaded decides if ZhuangtaiWindow is opened alongside; PlaceCounters then fits its room to the
 * width of the bar.
 */
#include "game/menus/ZhuangTaiLanWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/GetRewardShowAnimation.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/core/notifications/LeadChoice.h"
#include "game/core/notifications/PlayerExpUpgrade.h"
#include "game/core/notifications/SettingsOffered.h"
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
  GetChild("com_bar/btn_set").SetClick([] {
    PlaySound(UISound::Set);
    ShowPanel(PanelName::SetPanel);
  });
}

void ZhuangTaiLanWindow::OnAddEvent() {
  EngineNotifications::PlayerExpUpgrade.Add(this, [this](int) { ShowLevel(); });
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { refill.Refresh(); });
  EngineNotifications::GetRewardShowAnimation.Add(this, [this] { refill.Refresh(); });
  EngineNotifications::FareChanged.Add(this, [this](ItemType fare) { SetPvETurn(fare == ItemType::Power); });
  EngineNotifications::SettingsOffered.Add(this, &ZhuangTaiLanWindow::SetSetWindow);
  // Open means that a lead is being chosen, and ShowLeadPanel then hides the counters.
  EngineNotifications::LeadChoice.Add(this, [this](bool open) { open ? ShowLeadPanel() : HideLeadPanel(); });
  // Both managers lead to the same method, which shows the one selected by showsStamina, whichever
  // of them reported.
  PowerManager::Instance().statusChanged.Add(this, &ZhuangTaiLanWindow::ShowRefill);
  TicketManager::Instance().statusChanged.Add(this, &ZhuangTaiLanWindow::ShowRefill);
}

// Without the base's half second in which no touch gets through: the bar lies over other windows.
void ZhuangTaiLanWindow::DoShowAnimation() {
  // In the menus the bar begins with stamina; elsewhere the fare of the current mode decides.
  SetPvETurn(AreMenusLoaded() || CurrentMode().Fare() == ItemType::Power);
  if (AreMenusLoaded()) {
    // Comes before SetSetWindow, which goes on to PlaceCounters and needs that window's panel to
    // be there.
    ShowPanel(PanelName::ZhuangtaiWindow);
    SetSetWindow(true);
  } else {
    SetSetButton();
  }
  OnLanguageChange();
}

void ZhuangTaiLanWindow::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  // Takes the counters away together with the bar.
  ShowLeadPanel();
}

void ZhuangTaiLanWindow::OnLanguageChange() {
  ShowLevel();
  ShowRefill();
}

void ZhuangTaiLanWindow::OnDestroy() { FairyUIManager::Instance().DestroyPanel(PanelName::ZhuangtaiWindow); }

void ZhuangTaiLanWindow::SetSetWindow(bool open) {
  GetController("setSituation").SetPage(open ? kWithSettings : kWithoutSettings);
  // The width of the bar is read here, so the page has to be set first.
  PlaceCounters();
}

void ZhuangTaiLanWindow::SetSetButton() { GetController("setSituation").SetPage(kOverMission); }

void ZhuangTaiLanWindow::SetPvETurn(bool stamina) {
  // Set ahead of ShowRefill, which picks its manager by it.
  showsStamina = stamina;
  GetController("refill").SetPage(stamina ? 0 : 1);
  refill.Bind(stamina ? ItemType::Power : ItemType::Ticket, GetChild<ui::Text>("com_bar/com_refill/text_count"));
  ShowRefill();
}

void ZhuangTaiLanWindow::ShowLeadPanel() { HidePanel(PanelName::ZhuangtaiWindow); }

void ZhuangTaiLanWindow::HideLeadPanel() {
  // Over a mission the counters stay away, and PlaceCounters then finds no panel to fit unless one
  // still exists.
  if (AreMenusLoaded()) ShowPanel(PanelName::ZhuangtaiWindow);
  PlaceCounters();
}

void ZhuangTaiLanWindow::ShowLevel() {
  const GameManager& player = GameManager::Instance();
  GetChild<ui::Text>("com_bar/com_level/text_level")
      .SetText(Format(TranslateText("status_level"), player.PlayerLevel()));
  ui::ProgressBar& experience = GetChild<ui::ProgressBar>("com_bar/com_level/bar_exp");
  // The maximum goes in first, so that the value isn't set against the range of the previous
  // level.
  experience.SetMax(static_cast<float>(player.GetNeedExp()));
  experience.SetValue(static_cast<float>(player.NowPlayerExp()));
}

void ZhuangTaiLanWindow::ShowRefill() {
  // The cast gives both branches the common base type. The two managers are unrelated to each
  // other, so the conditional wouldn't compile without it.
  const ItemRefill& shown =
      showsStamina ? static_cast<const ItemRefill&>(PowerManager::Instance()) : TicketManager::Instance();
  // Just the limit, such as "/30" for a maxNum of 30; the amount before it belongs to the counter
  // bound in SetPvETurn.
  GetChild<ui::Text>("com_bar/com_refill/text_cap").SetText(Format("/{0}", shown.maxNum));
  GetChild<ui::Text>("com_bar/com_refill/text_time").SetText(shown.StatusText());
}

void ZhuangTaiLanWindow::PlaceCounters() {
  // Without the counters' panel there is nothing to fit.
  const Ref<ui::Panel> counters = FairyUIManager::Instance().GetPanelObj(PanelName::ZhuangtaiWindow);
  if (counters) counters->Child("com_room").SetWidth(GetChild("com_bar").Size().x);
}
