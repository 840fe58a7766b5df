/*
 * Runs the home screen: binds its buttons once, redraws parts of it when notifications arrive and
 * opens the other panels. Each time it is shown it refreshes the festival, hides the buttons a
 * newcomer hasn't reached, and ends by handing over the first rifle or letting HomePopups greet
 * the player. Drawing reads the managers afresh, so it can be repeated at will. The selection kept
 * between calls is `selectindex`, shared by the row of tracks, the button beside it and OpenTrack.
 */
#include "game/menus/HomePanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/guns/FirstRifle.h"
#include "game/core/GameManager.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/ChangeNameOrCountry.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/HalloweenRefresh.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/core/notifications/MailsAlert.h"
#include "game/core/notifications/PotPlay.h"
#include "game/core/notifications/RoleUnlock.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/menus/HomeOffers.h"
#include "game/menus/HomePopups.h"
#include "game/menus/mail/MailActions.h"
#include "game/menus/roles/LeaderADSItem.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/ShopManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/daily/PermitManager.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/shop/boxes/BoxesEntry.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ChooseLeadPanel.h"
#include "game/ui/panels/CommonBoxPanel.h"
#include "game/ui/panels/DataPanel.h"
#include "game/ui/panels/GunModePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LeaderADSWindow.h"
#include "game/ui/panels/MailPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/SignPanel.h"
#include "game/ui/pieces/ExitButton.h"
#include "game/ui/pieces/MissionBanner.h"
#include "game/ui/records/WayIn.h"

namespace {

// The screen grows with the player: on his first visit there are his rifle, the shop and the next mission.
struct Newcomer {
  std::string_view button;
  int afterLevel;  // of the first chapter
};

// ShowNewcomers looks each path up, so it must name a child of the panel. The offers button waits
// for mission 6, the same one that DueHomeOffers and DueHomeFestivals wait for; if one number
// moves, the other should too, or the button appears with no cards behind it.
constexpr Newcomer kNewcomers[] = {
    {"com_entries/btn_sign", 4}, {"com_entries/btn_mail", 4}, {"com_tiles/btn_activity", 4},
    {"com_tiles/btn_pvp", 4},    {"com_entries/btn_pass", 5}, {"btn_boxes", 5},
    {"btn_offers", 6},
};

void OpenMap() {
  FairyUIManager& windows = FairyUIManager::Instance();
  // Set before the panel is shown, because MapPanel reads it in DoShowAnimation to pick the
  // mission it opens. If it is null, the map falls back on a mission of its own choice.
  windows.curmissionEntity = CampaignRoute::MissionOfTheDay();  // what the card names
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

void OpenSignIn() {
  SevenDayManager::Instance().GetSevenDayReward();  // the day may have changed since the start
  FairyUIBase::ShowPanel(PanelName::SignPanel);
}

void OpenBoxes() {
  FairyUIManager::Instance().ShowPanelNew(PanelName::CommonBoxPanel, std::make_shared<WayIn>(PanelName::HomePanel));
}

void OpenDuels() {
  // Noted before the panel is requested, so the value is in place by the time that panel's own
  // code runs.
  FairyUIManager::Instance().LastPvpPanel = PanelName::HomePanel;
  FairyUIBase::ShowPanel(PanelName::PVPMainPanel);
}

}  // namespace

void HomePanel::OnInit() {
  // HomePopups calls OpenTrack through this, so it must be set before the first greeting.
  Instance = this;
  ExitButton::Bind(*this, "com_mission/btn_play", &OpenMap);
  ExitButton::Bind(*this, "com_tiles/brn_arsenal", &OpenArsenal);
  ExitButton::Bind(*this, "com_tiles/btn_shop", [] { FairyUIManager::Instance().ShowShopPanelByIndex(0); });
  ExitButton::Bind(*this, "com_tiles/btn_activity", [] { FairyUIManager::Instance().ShowActivityPanel(true); });
  ExitButton::Bind(*this, "com_tiles/btn_pvp", &OpenDuels);
  ExitButton::Bind(*this, "com_entries/btn_sign", &OpenSignIn);
  ExitButton::Bind(*this, "btn_boxes", &OpenBoxes);
  ExitButton::Bind(*this, "com_entries/btn_pass", [] { FairyUIManager::Instance().ShowPassPanel(true); });
  ExitButton::Bind(*this, "com_entries/btn_mail", [] { ShowPanel(PanelName::MailPanel); });
  BindUnlock();

  GetChild("ggragh_touch").SetClick(this, &HomePanel::OpenLeadChoice);
  GetChild("com_tiles/btn_roles").SetClick(this, &HomePanel::OpenLeadChoice);
  // `selectindex` is read at the click, not at the binding, so this opens whichever track
  // ShowTracks has marked last.
  GetChild("com_tracks/btn_adsrole").SetClick([this] {
    PlaySound(UISound::Click);
    OpenTrack(selectindex);
  });
  GetChild("com_player").SetClick([] {
    PlaySound(UISound::Click);
    ShowPanel(PanelName::DataPanel);
  });
}

void HomePanel::OnAddEvent() {
  EngineNotifications::ChangeNameOrCountry.Add(this, &HomePanel::ShowPlayer);
  EngineNotifications::MailsAlert.Add(this, &HomePanel::ShowRedPoints);
  // A new day's tasks are drawn one frame after the clock is heard.
  EngineNotifications::GotServerTime.Add(this, [this] { After(Wait::NextFrame(), [this] { ShowRedPoints(); }); });
  // The type and the amount are ignored: a change of any item redraws the entry of the boxes.
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { BoxesEntry::Show(GetChild("btn_boxes")); });
  EngineNotifications::RoleUnlock.Add(this, &HomePanel::ShowTracks);
  ShopManager::Instance().offersChanged.Add(this, &HomePanel::ShowOffers);
  // ShowOffers draws the festival row and the jackpot card as well as the packs, so this event and
  // the next lead there too.
  EngineNotifications::HalloweenRefresh.Add(this, &HomePanel::ShowOffers);
  EngineNotifications::PotPlay.Add(this, &HomePanel::ShowOffers);
  AdsRoleMgr::Instance().videoCounted.Add(this, &HomePanel::ShowTracks);
}

void HomePanel::DoShowAnimation() {
  // Comes first, so that any card drawn later in this call sees the refreshed festival.
  FestivalManager::Instance().CheckRefresh();
  FairyUIBase::DoShowAnimation();
  // The counterpart of the call in DoHideAnimation, which passes true.
  PreviewMgr::HandlePreviewsPause(false);
  // A lead who is only for hire may have been left in front, by way of the settings.
  const PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  if (roles.selectPlayerId != roles.curPlayerId) PreviewMgr::Instance().ResetRoleState();
  EngineNotifications::RaiseFareChanged(ItemType::Power);
  // Checked at every visit, since missions may have been passed since the last one.
  ShowNewcomers();
  ShowRedPoints();
  GetTransition("show").Play();
  // One or the other, never both, so the first rifle doesn't compete with a popup for the same
  // visit.
  FirstRifle::IsDue() ? FirstRifle::HandOver() : HomePopups::Instance().Greet();
}

void HomePanel::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  PreviewMgr::HandlePreviewsPause(true);
}

// BindUnlock also uses this as a redraw after its switch has flipped. The newcomers' buttons are
// not part of it; they are set when the screen is shown.
void HomePanel::OnLanguageChange() {
  ShowPlayer();
  ShowCampaign();
  ShowOffers();
  ShowTracks();
}

void HomePanel::ShowNewcomers() {
  for (const auto& [button, afterLevel] : kNewcomers) {
    GetChild(button).SetVisible(CampaignRoute::IsPassed(1, afterLevel));
  }
}

void HomePanel::BindUnlock() {
  ui::Panel& button = GetChild("com_entries/btn_unlock");
  // Both the constant and the switch at run time must allow the button. The click is bound either
  // way, but a hidden button has no use for it.
  button.SetVisible(TestNeed::kCanUnlock && TestNeed::Instance().offersUnlock);
  button.SetClick([this] {
    TestNeed& switches = TestNeed::Instance();
    switches.SetUnlocked(!switches.testLevel);
    // Reads the switch back after setting it, so the tip tells the state that took effect.
    ShowTip(switches.testLevel ? "全解锁已经开启" : "请注意全解锁已关闭");
    OnLanguageChange();
  });
}

void HomePanel::OpenLeadChoice() {
  PlaySound(UISound::Click);
  // Hiding waits for the end of the transition; done at once, it would cut the closing animation
  // short.
  GetTransition("close").Play([this] {
    HideCurPanel();
    ShowPanel(PanelName::ChooseLeadPanel);
  });
}

void HomePanel::OpenTrack(int track) {
  // Set before drawing, so the marked point is the new track's. If that track is not open,
  // ShowTracks moves the selection to the first open one, while the window still gets the track
  // that was asked for.
  selectindex = track;
  ShowTracks();
  ShowPanel(PanelName::LeaderADSWindow, std::make_shared<LeaderADSItem>(track));
}

void HomePanel::ShowPlayer() {
  GetChild<ui::Text>("com_player/text_name").SetText(GameManager::Instance().NickName());
  const PlayerRoleEntity* const role = PlayerRoleMgr::Instance().GetCurPlayerRoleEntity();
  // Without a role the nickname is still updated, and the portrait and role name stay as they
  // were.
  if (!role) return;
  GetChild<ui::Loader>("com_player/loader_head").SetUrl(role->rolePhoto);
  GetChild<ui::Text>("com_player/text_role").SetTextId(role->name);
}

void HomePanel::ShowRedPoints() {
  const bool isGiftDue = ShopManager::HaveRedPoint();
  GetChild("com_entries/btn_sign/dot").SetVisible(isGiftDue);
  // Where everything calls, nothing does: the pass waits until the day's gift is taken.
  const PermitManager& pass = PermitManager::Instance();
  const bool isPassDue = pass.IsHaveCanGet() || pass.DayHaveCanGet() || pass.WeekHaveCanGet();
  // With a gift and a pass reward both due, only the sign-in dot lights up. Once the gift is
  // taken, the next call lights the dot of the pass.
  GetChild("com_entries/btn_pass/dot").SetVisible(isPassDue && !isGiftDue);
  MailActions::RefreshRedPoint(GetChild("com_entries/btn_mail/dot"));
  BoxesEntry::Show(GetChild("btn_boxes"));
}

void HomePanel::ShowCampaign() {
  const MissionEntity* const mission = CampaignRoute::MissionOfTheDay();
  // With no mission to name, the card keeps what it showed before.
  if (!mission) return;
  MissionBanner::Present(*mission, GetChild("com_mission"));
  GetChild<ui::Text>("com_mission/text_goal").SetTextId(mission->level + "_title");
}

void HomePanel::ShowOffers() {
  ShowCards(GetChild<ui::List>("list_offer"), DueHomeOffers());
  const std::vector<HomeOffer> festivals = DueHomeFestivals();
  ShowCards(GetChild<ui::List>("list_festival"), festivals);
  // Only festivals can light this dot: DueHomeOffers leaves `hasDot` at its default of false.
  GetChild("btn_offers/dot").SetVisible(std::ranges::any_of(festivals, &HomeOffer::hasDot));
}

void HomePanel::ShowCards(ui::List& list, const std::vector<HomeOffer>& offers) {
  list.SetVisible(!offers.empty());
  // The count comes before the loop, which fetches one row for each offer and relies on rows and
  // offers having the same indexes.
  list.SetCount(static_cast<int>(offers.size()));
  for (int index = 0; index < list.Count(); ++index) {
    const HomeOffer& offer = offers[index];
    ui::Panel& card = list.Row(index);
    card.Child<ui::Loader>("icon").SetUrl(offer.picture);
    card.Child<ui::Text>("title").SetTextId(offer.titleId);
    card.Child("dot").SetVisible(offer.hasDot);
    // The offer is captured by value, because the vector it comes from is gone by the time the
    // player clicks. The copy also shares ownership of the record.
    card.SetClick([this, offer] {
      PlaySound(UISound::Click);
      // Windows on the store list replace the home screen; the others open while it stays.
      if (FairyUIManager::IsStoreList(offer.window)) HideCurPanel();
      FairyUIManager::Instance().ShowPanelNew(offer.window, offer.record);
    });
  }
}

void HomePanel::ShowTracks() {
  const AdsRoleMgr& tracks = AdsRoleMgr::Instance();
  const std::vector<int> open = AdsRoleMgr::GetRoleRecomList();
  GetChild("com_tracks").SetVisible(!open.empty());
  // A track can drop out of the list while it is selected. With `selectindex` at 2 and tracks 0
  // and 3 open, the selection becomes 0. With none open it is left alone, and the whole block is
  // hidden.
  if (!open.empty() && std::ranges::count(open, selectindex) == 0) selectindex = open.front();

  ui::List& leads = GetChild<ui::List>("com_tracks/list_lead");
  ui::List& points = GetChild<ui::List>("com_tracks/list_point");
  leads.SetCount(static_cast<int>(open.size()));
  // One point for each lead, so the same index serves both lists below.
  points.SetCount(leads.Count());
  for (int index = 0; index < leads.Count(); ++index) {
    // The row's index and the track's number differ as soon as a track is missing: with tracks 1
    // and 3 open, row 1 stands for track 3. The click and the mark must use the track.
    const int track = open[index];
    ui::Panel& card = leads.Row(index);
    card.Child<ui::Loader>("icon").SetUrl(PlayerRoleMgr::GetRolePathImage(AdsRoleMgr::RoleOf(track)));
    card.Child<ui::Text>("title").SetText(Format("{0}/{1}", tracks.Watched(track), AdsRoleMgr::TrackLength()));
    card.SetClick([this, track] {
      PlaySound(UISound::Click);
      OpenTrack(track);
    });
    points.Row(index).GetController("current").SetPage(track == selectindex ? 1 : 0);
  }
}
