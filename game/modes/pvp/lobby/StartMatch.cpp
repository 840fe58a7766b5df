/*
 * Decides whether a search may begin, takes the ticket and hands the search to PvpMgr. Season,
 * weapon and network are checked before the fee, so a start refused for one of them costs nothing.
 * The callback given to PvpMgr clears the windows and loads the scene.
 */
#include "game/modes/pvp/lobby/StartMatch.h"

#include "game/core/ConstsHelper.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/RankMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/MissionExit.h"
#include "game/sdk/USDKUtils.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/WeapontypeWindow.h"

bool IsSeasonClosing(PvpMode mode) {
  constexpr double kClosedMinutes = 10;
  if (mode == PvpMode::None) return true;
  // With 10 minutes left the season is closing, with 10.5 it isn't. A settle time already past
  // gives a negative span and counts as closing.
  return (RankMgr::GetPvpSettleTime(mode) - TimeMgr::Instance().NowTime()).TotalMinutes() <= kClosedMinutes;
}

bool StartMatch(PvpMode mode) {
  PvpMgr& pvp = PvpMgr::Instance();
  // PvpMatchingWindow sets this flag as it shows, so a second click then takes no second ticket.
  if (pvp.limitPvpStartGame || LoadingSceneManager::IsLoading()) return false;
  FairyUIBase::PlaySound(UISound::Click);

  FairyUIManager& windows = FairyUIManager::Instance();
  const auto refuse = [&windows](std::string_view textId) {
    FairyUIManager::UPController(windows.Layer(GComNodeType::FrontTips), FairyUIBase::TranslateText(textId));
    return false;
  };
  // Without a network the settle time is unknown too, and would get the blame.
  const bool isOnline = USDKUtils::UCommon::IsHaveInternet();
  if (isOnline && !pvp.offLine && IsSeasonClosing(mode)) return refuse("pvp_cantpaly");
  if (WeaponManager::Instance().CheckWeaponSpecial()) {
    windows.ShowPanelNew(PanelName::WeapontypeWindow);
    return false;
  }
  if (!isOnline) return refuse("noInternet_key");

  constexpr EntryFee kFee{ItemType::Ticket, ConstsHelper::Pvp_NeedTicket};
  ItemManager& items = ItemManager::Instance();
  // Cost takes the tickets when it succeeds, so a check that can still refuse belongs above it.
  if (!items.Cost(kFee.type, kFee.amount, CostType::进pvp)) {
    items.ShowLackItem(kFee.amount, kFee.type);
    return false;
  }
  pvp.StartGame(mode, [kFee] {
    MissionExit::ClearWindows();
    LoadingSceneManager::Instance().LoadScene(kFee);
  });
  return true;
}
