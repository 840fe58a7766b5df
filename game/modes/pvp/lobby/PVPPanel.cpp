/*
 * Runs the match lobby, where the player picks Solo or Multi, sees his tickets and the season
 * clock, and starts a search. A click on a card stores the choice both here and in PvpMgr, so that
 * the next show can begin with it. The start button hands the choice to StartMatch, which may
 * refuse. Each show also puts up a cover until the match download is ready, and then draws the
 * foes on the cards. Events from the cards, the items and the ticket manager redraw the clock and
 * the ticket count in between.
 */
#include "game/modes/pvp/lobby/PVPPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/notifications/EquipmentCallback.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/lobby/PvpModeListItem.h"
#include "game/modes/pvp/lobby/StartMatch.h"
#include "game/modes/pvp/results/Duellists.h"
#include "game/progression/ItemManager.h"
#include "game/progression/TicketManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AnnoWindow.h"
#include "game/ui/panels/CountryWindow.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/NewrankPanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/ExitButton.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/SeasonClock.h"
#include "game/ui/records/AnnoWindowItem.h"
#include "game/ui/records/CountryWindowItem.h"
#include "game/ui/records/WayIn.h"

namespace {

// The values double as row numbers in list_model: a mode is cast to int to find its card.
constexpr PvpMode kLobbyModes[] = {PvpMode::Solo, PvpMode::Multi};

// Bundles three questions for DownloadPage: whether the match files are ready, how to request
// them, and how far the download is.
Download MatchesDownload() {
  return {[] { return BundlesManager::Instance().CheckPvpReady(); }, [] { BundlesManager::Instance().RequestPvp(); },
          [] { return BundlesManager::Instance().GetPvpDownloadState(); }};
}

// The first visit begins with the choice of a flag. The tip that would follow it is only counted.
void CheckLobbyGuide() {
  constexpr const char* kFlagTip = "tip027";
  constexpr const char* kMatchTip = "tip020";

  VariousTimesManager& times = VariousTimesManager::Instance();
  if (times.GetGameTipTimes(kFlagTip) != 0) {
    if (times.GetGameTipTimes(kMatchTip) == 0) times.SetGameTipTimes(kMatchTip);
    return;
  }
  const auto choice = std::make_shared<CountryWindowItem>();
  // The flag's tip is recorded before the second call. The other way round, that call would still
  // read a count of 0 and open the flag window again.
  choice->closeAction = [] {
    VariousTimesManager::Instance().SetGameTipTimes(kFlagTip);
    CheckLobbyGuide();
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::CountryWindow, choice);
}

}  // namespace

void PVPPanel::RewardCompensate() {
  const PvpRankEntity* const tier = ConfigManager::Instance().GetPvpRankEntityByLevel(PvpMgr::HeightLevelCurrent());
  if (PvpMgr::GetHeightScore() <= 0 || !tier) return;
  PlaySound(UISound::Click);
  const auto reward = std::make_shared<AnnoWindowItem>();
  reward->rewardCode = tier->seasonReward;
  FairyUIManager::Instance().ShowPanelNew(PanelName::AnnoWindow, reward);
  DebugUtil::Log("rankEntity.seasonReward:{0}", tier->seasonReward);
  PvpMgr::SetHeightScore(0);
}

void PVPPanel::OnInit() {
  FairyUIManager& windows = FairyUIManager::Instance();
  GetChild("btn_return").SetClick(this, &PVPPanel::GoBack);
  ExitButton::Bind(*this, "btn_paiming", [&windows] {
    windows.rankMode = RankMode::PVP_Solo;
    ShowPanel(PanelName::NewrankPanel);
  });
  ExitButton::Bind(*this, "btn_pvpshop", [&windows] { windows.ShowPvpShopPanel(true); });
  ExitButton::Bind(*this, "btn_wuqiku", [&windows] { windows.ShowEquimentPanel(ToEquimentPanel::PVP); });
  GetChild("btn_start").SetClick(this, &PVPPanel::BtnStartOnClick);
  GetChild("graph_hudtouch").SetClick([] { EngineNotifications::RaiseZhuangTaiAction(); });

  for (const PvpMode mode : kLobbyModes) {
    ui::Panel& card = Cards().Row(static_cast<int>(mode));
    // A card raises this after its board has been accepted, so the season clock is drawn again
    // with each successful read.
    PvpModeListItem::Of(card).boardRead.Add(this, &PVPPanel::ShowClock);
    card.SetClick([this, mode] {
      PlaySound(UISound::Set);
      // DoShowAnimation reads the mode back from PvpMgr, so the choice must be written there as
      // well as to the panel's own field.
      PvpMgr::Instance().curPvpMode = curPvpMode = mode;
      ShowChoice();
    });
  }
}

void PVPPanel::OnAddEvent() {
  // Redraws the tickets on a change of any item, as both arguments are ignored.
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { ShowTickets(); });
  TicketManager::Instance().statusChanged.Add(this, &PVPPanel::ShowTickets);
}

void PVPPanel::DoShowAnimation() {
  RememberWay();
  // Who comes to play needn't choose first.
  curPvpMode = PvpMgr::Instance().curPvpMode;
  // This default goes to the panel's own field; PvpMgr keeps None until something else, such as a
  // click on a card, sets it.
  if (curPvpMode == PvpMode::None) curPvpMode = PvpMode::Solo;
  FairyUIBase::DoShowAnimation();
  EngineNotifications::RaiseFareChanged(ItemType::Ticket);
  ShowChoice();
  ShowClock();
  PriceButton::Show(GetChild("btn_start"), ItemType::Ticket, ConstsHelper::Pvp_NeedTicket);
  // With 0 boxes the badge is hidden; with 3 it appears and reads 3.
  const int boxes = EquipmentManager::Instance().boxes.NowBoxNum();
  ui::Label& badge = GetChild<ui::Label>("btn_wuqiku/lab_remain");
  badge.SetVisible(boxes != 0);
  badge.SetTitle(ToText(boxes));
  GetTransition("show").Play();

  CheckLobbyGuide();
  // The cover goes up before Await, whose callback takes it down. In the reverse order, a callback
  // that ran at once would leave the cover lying over the panel.
  GetChild("com_waiting").SetVisible(true);
  DownloadPage::Of(GetChild("com_waiting/Com_Download")).Await(MatchesDownload(), [this] {
    GetChild("com_waiting").SetVisible(false);
    for (const PvpMode mode : kLobbyModes) Duellists::ShowFoes(Cards().Row(static_cast<int>(mode)), mode);
  });
  EngineNotifications::RaiseEquipment();
}

void PVPPanel::OnLanguageChange() {
  ShowCards();
  ShowTickets();
}

ui::List& PVPPanel::Cards() const { return GetChild<ui::List>("list_model"); }

void PVPPanel::ShowCards() {
  for (const PvpMode mode : kLobbyModes) PvpModeListItem::Of(Cards().Row(static_cast<int>(mode))).Init(mode);
}

// The start button and the hint exclude each other: with Solo chosen the button shows and
// text_choose hides, with None it is the reverse and no card is selected.
void PVPPanel::ShowChoice() {
  for (const PvpMode mode : kLobbyModes) {
    Cards().Row(static_cast<int>(mode)).As<ui::Button>().SetSelected(mode == curPvpMode);
  }
  GetChild("btn_start").SetVisible(curPvpMode != PvpMode::None);
  GetChild<ui::Text>("text_choose").SetVisible(curPvpMode == PvpMode::None);
}

// When the week ends before the player's eyes, the cards ask for the next.
void PVPPanel::ShowClock() {
  // Solo's period drives this clock whichever card is chosen.
  SeasonClock::Show(GetChild("com_season"), RankMode::PVP_Solo, [this] { ShowCards(); });
}

void PVPPanel::ShowTickets() {
  const TicketManager& tickets = TicketManager::Instance();
  GetChild<ui::Text>("text_pvppower").SetText(tickets.GetTicketNum());
  GetChild<ui::Text>("text_pvppowerdaojishi").SetText(tickets.StatusText());
}

void PVPPanel::BtnStartOnClick() {
  if (StartMatch(curPvpMode)) {
    GetTransition("power").Play();
  } else if (IsSeasonClosing(curPvpMode)) {
    ShowCards();
  }
}

// From the armour that was opened here, the way back would lead round in a circle.
void PVPPanel::RememberWay() {
  const auto way = Argument<WayIn>();
  // For example, the player comes from the map, opens the armour and returns: the argument now
  // names EquipmentPanel while `to` is still PVP, so it is skipped and GoBack leads to the map.
  // Without a WayIn the earlier value stays as well.
  const bool isReturn =
      way && way->from == PanelName::EquipmentPanel && FairyUIManager::Instance().to == ToEquimentPanel::PVP;
  if (way && !isReturn) cameFrom = way->from;
}

void PVPPanel::GoBack() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  ShowPanel(cameFrom);
}
