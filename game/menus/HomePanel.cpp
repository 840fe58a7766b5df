#include "game/menus/HomePanel.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameManager.h"
#include "game/data/ConfigManager.h"
#include "game/menus/CampaignRoute.h"
#include "game/menus/ZhuangTaiLanWindow.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

void OpenMap() {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.uiType = MissionsManager::Instance().JudgeSelectType();
  windows.ShowPanelNew(PanelName::MapPanel);
}

void OpenArsenal() {
  FairyUIManager& windows = FairyUIManager::Instance();
  // A route left over from an earlier visit would send the way back to the wrong screen.
  if (windows.tiaoZhuanType != TiaoZhuanType::GameToBuyGun) windows.tiaoZhuanType = TiaoZhuanType::None;
  windows.ShowPanelNew(PanelName::GunModePanel);
  windows.ShowPanelNew(PanelName::GunPanel);
}

void OpenDuels() {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.LastPvpPanel = PanelName::HomePanel;
  windows.ShowPanelNew(PanelName::PVPMainPanel);
}

}  // namespace

void HomePanel::OnInit() {
  Instance = this;
  BindExit("com_mission/btn_play", PanelName::MapPanel, &OpenMap);
  BindExit("com_tiles/brn_arsenal", PanelName::GunPanel, &OpenArsenal);
  BindExit("com_tiles/btn_shop", PanelName::ShopPanel, [] { FairyUIManager::Instance().ShowShopPanelByIndex(0); });
  BindExit("com_tiles/btn_activity", PanelName::ActivityPanel,
           [] { FairyUIManager::Instance().ShowActivityPanel(true); });
  BindExit("com_tiles/btn_pvp", PanelName::PVPMainPanel, &OpenDuels);
  BindExit("com_entries/btn_sign", PanelName::SignPanel);
  BindExit("com_entries/btn_pass", PanelName::GamePassPanel, [] { FairyUIManager::Instance().ShowPassPanel(true); });
  BindExit("com_entries/btn_mail", PanelName::MailPanel);
}

void HomePanel::OnAddEvent() { EngineNotifications::ChangeNameOrCountry.Add(this, &HomePanel::ShowPlayer); }

void HomePanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  PreviewMgr::HandlePreviewsPause(false);
  if (ZhuangTaiLanWindow::instance) ZhuangTaiLanWindow::instance->SetPvETurn(true);
  GetTransition("show").Play();
  ShowDuePopup();
}

void HomePanel::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  PreviewMgr::HandlePreviewsPause(true);
}

void HomePanel::OnLanguageChange() {
  ShowPlayer();
  ShowCampaign();
}

void HomePanel::BindExit(std::string_view button, PanelName window, std::function<void()> open) {
  ui::Button& exit = GetChild<ui::Button>(button);
  exit.SetVisible(FairyUIManager::HasWindow(window));
  exit.SetClick([this, window, open = std::move(open)] {
    AudioManager::Instance().PlaySound(UISound::Click);
    HideCurPanel();
    if (open) {
      open();
    } else {
      ShowPanel(window);
    }
  });
}

void HomePanel::ShowPlayer() {
  GetChild<ui::Text>("com_player/text_name").SetText(GameManager::Instance().NickName());
  const PlayerRoleEntity* const role =
      ConfigManager::Instance().GetPlayerRoleEntity(PlayerRoleMgr::Instance().curPlayerId);
  if (!role) return;
  GetChild<ui::Loader>("com_player/loader_head").SetUrl(role->rolePhoto);
  GetChild<ui::Text>("com_player/text_role").SetTextId(role->name);
}

void HomePanel::ShowCampaign() {
  const MissionsManager& missions = MissionsManager::Instance();
  const int chapter = missions.GetPassMaxChapter();
  const MissionEntity* const mission = CampaignRoute::SuggestedMission(chapter);
  const LevelEntity* const level = mission ? ConfigManager::Instance().GetLevelEntity(mission->level) : nullptr;
  if (!level) return;

  ui::Panel& card = GetChild("com_mission");
  card.Child<ui::Loader>("loader_city").SetUrl(missions.GetCityUrl(chapter));
  card.Child<ui::Text>("text_number")
      .SetText(Format(TranslateText("map_mission"), chapter, MissionId::Parse(mission->id).level));
  card.Child<ui::Text>("text_mission").SetTextId(level->name);
}

void HomePanel::ShowDuePopup() {
  GameManager& player = GameManager::Instance();
  if (player.UpgradeReward()) {
    ShowPanel(PanelName::LevelUpPanel);
  } else if (player.CanShowEvaluationWindow() && FairyUIManager::HasWindow(PanelName::EvaluationWindow)) {
    player.SetCanShowEvaluationWindow(false);
    ShowPanel(PanelName::EvaluationWindow);
  }
}
