/*
 * Fills the player's profile from the game manager, the config rows and the role and PvP managers.
 * ShowPlayer writes everything and ends with ShowLevel. It runs again when the language changes
 * and when a new name or country is announced, so the windows that change them needn't know this
 * panel.
 */
#include "game/menus/profile/DataPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/ChangeNameOrCountry.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CountryWindow.h"
#include "game/ui/panels/RenameWindow.h"
#include "game/ui/pieces/PlayerLook.h"

void DataPanel::OnInit() {
  for (const auto& [button, window] :
       {std::pair("box/btn_rename", PanelName::RenameWindow), std::pair("box/btn_country", PanelName::CountryWindow)}) {
    // Each handler gets its own copy of the panel's name, since the loop's variable is gone by the
    // time of the click.
    GetChild(button).SetClick([opened = window] {
      PlaySound(UISound::Click);
      ShowPanel(opened);
    });
  }
  GetChild("box/btn_close").SetClick([this] { Dismiss(); });
}

void DataPanel::OnAddEvent() { EngineNotifications::ChangeNameOrCountry.Add(this, &DataPanel::ShowPlayer); }

void DataPanel::ShowPlayer() {
  GameManager& player = GameManager::Instance();
  GetChild<ui::Button>("box/btn_rename").SetTitle(player.NickName());
  constexpr int kCardDigits = 8;  // of the platform's 32, which nobody reads out
  // An id that starts with "a1b2c3d4e5" shows as "A1B2C3D4"; one shorter than eight characters is
  // shown whole.
  const std::string number = ToUpper(player.UID().substr(0, kCardDigits));
  GetChild<ui::Text>("box/text_uid").SetText(Format(TranslateText("profile_uid"), number));
  // If the country has no row, the flag button keeps what it showed.
  if (const CountryEntity* const country = ConfigManager::Instance().GetCountryEntity(ToText(player.CountryId()))) {
    ui::Button& flag = GetChild<ui::Button>("box/btn_country");
    flag.SetIcon(FairyUIManager::GetFlagPhotoPath(PhotoPath::Flag, country->photoF));
    flag.SetTitleId(country->name);
  }
  if (const PlayerRoleEntity* const role = PlayerRoleMgr::Instance().GetCurPlayerRoleEntity()) {
    GetChild<ui::Loader>("box/gloader_lead").SetUrl(role->rolePhoto);
  }
  // The better of the two modes counts: level 3 in Solo and 5 in Multi show the icon of 5.
  const int tier = std::max(PvpMgr::GetLevel(PvpMode::Solo), PvpMgr::GetLevel(PvpMode::Multi));
  GetChild<ui::Loader>("box/loader_tier").SetUrl(PlayerLook::TierIcon(tier));
  ShowLevel();
}

void DataPanel::ShowLevel() {
  const GameManager& player = GameManager::Instance();
  GetChild<ui::Text>("box/text_level").SetText(Format(TranslateText("profile_level"), player.PlayerLevel()));
  GetChild<ui::Text>("box/text_exp").SetText(Format("{0}/{1}", player.NowPlayerExp(), player.GetNeedExp()));
  ui::ProgressBar& experience = GetChild<ui::ProgressBar>("box/bar_exp");
  // The maximum goes first, so that the value is set against the range of the current level: 120
  // of 300 fills the bar to 40 per cent.
  experience.SetMax(static_cast<float>(player.GetNeedExp()));
  experience.SetValue(static_cast<float>(player.NowPlayerExp()));
}
