/*
 * Lets the player browse, buy, upgrade and select cars, choose a track and start a race. The car
 * on show, which need not be owned or selected, and the chosen track are pointers to rows of the
 * tables, and the list renderers read them. After a change the lists are therefore given their
 * counts again to be drawn anew. Prices and purchases go through Garage, the picture of the car
 * through CarView.
 */
#include "game/modes/racing/windows/RacingGaragePanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/FareChanged.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/windows/CarView.h"
#include "game/modes/racing/windows/Garage.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/TicketWindow.h"
#include "game/ui/pieces/PriceButton.h"

namespace {

constexpr EntryFee kEndlessRoadFee{ItemType::Ticket, 1};

struct CarStat {
  // A pointer to a member, so that one renderer can read the same figure from the stats of the
  // present, the later and the top level.
  float RacingCarMgr::Stats::*value;
  const char* nameId;
  const char* icon;
  const char* pattern;
};

constexpr CarStat kCarStats[] = {{&RacingCarMgr::Stats::hp, "garage_hp", "icons/shield", "{0:0}"},
                                 {&RacingCarMgr::Stats::nitrogen, "garage_nitrogen", "icons/power", "{0:0.0}"},
                                 {&RacingCarMgr::Stats::froce, "garage_speed", "icons/wind", "{0:0}"},
                                 {&RacingCarMgr::Stats::oil, "garage_steering", "icons/racing", "{0:0}"}};

void TurnTo(ui::Controller& pages, std::string_view name) { pages.SetPage(pages.FindPage(name)); }

}  // namespace

void RacingGaragePanel::OnInit() {
  Bind("btn_back", [this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
    ShowPanel(PanelName::ActivityPanel);
  });
  Bind("btn_left", [this] { Browse(RacingCarMgr::GetLeftEntity(*car)); });
  Bind("btn_right", [this] { Browse(RacingCarMgr::GetRightEntity(*car)); });
  Bind("btn_buy", [this] { Buy(); });
  Bind("btn_upgrade", [this] { Buy(); });
  Bind("btn_select", [this] { Select(); });
  // The track may be null when there is none to race; DoShowAnimation hides the button then, so
  // this isn't reached.
  Bind("btn_start", [this] { StartRace(track->id, {ItemType::Power, 0}); });
  Bind("btn_road", [this] { StartRace(ConstsHelper::RACING_LEVEL_INFINITE, kEndlessRoadFee); });

  GetChild<ui::List>("list_stats").SetRenderer(this, &RacingGaragePanel::RenderStat);
  GetChild<ui::List>("list_track").SetRenderer(this, &RacingGaragePanel::RenderTrack);
  GetChild<ui::List>("list_level").SetRenderer([this](int level, ui::Panel& pip) {
    TurnTo(pip.GetController("state"), level < RacingCarMgr::Instance().GetLevel(car->id) ? "bought" : "empty");
  });
  GetChild<ui::List>("list_dots").SetRenderer([this](int index, ui::Panel& dot) {
    // Compares addresses, so car has to point into this very table, not to a copy of a row.
    dot.As<ui::Button>().SetSelected(&ConfigManager::Instance().lstRacingCarEntity[index] == car);
  });
  CarView& view = CarView::Of(GetChild<ui::Image>("img_car"));
  view.ShowRoom(GetChild<ui::Image>("img_room"));
  view.TakeGestures(GetChild("area_turn"));
}

void RacingGaragePanel::Bind(std::string_view button, std::function<void()> action) {
  GetChild(button).SetClick([action = std::move(action)] {
    // Presses during a load are dropped. Otherwise a second press on a start button could pay the
    // fee again.
    if (!LoadingSceneManager::IsLoading()) action();
  });
}

void RacingGaragePanel::DoShowAnimation() {
  const ConfigManager& tables = ConfigManager::Instance();
  car = tables.GetRacingCarEntity(RacingCarMgr::Instance().CurCarID());
  // An id without a row falls back on the first car. From here on car is used without a check, so
  // it has to be set before anything presents it.
  if (!car) car = &tables.lstRacingCarEntity[0];
  tracks = RacingMgr::Tracks();
  track = RacingMgr::Instance().NextTrack();
  FairyUIBase::DoShowAnimation();

  EngineNotifications::RaiseFareChanged(ItemType::Ticket);
  CarView::Of(GetChild<ui::Image>("img_car")).Show(car->id);
  GetChild("btn_start").SetVisible(track != nullptr);
  if (track) GetChild<ui::List>("list_track").RevealRow(std::ranges::find(tracks, track) - tracks.begin());
  GetTransition("show").Play();
}

void RacingGaragePanel::OnLanguageChange() {
  PresentCar();
  GetChild<ui::List>("list_track").SetCount(std::ssize(tracks));
  const int best = RacingMgr::Instance().BestScore();
  GetChild<ui::Text>("btn_road/text_best")
      .SetText(best > 0 ? Format(TranslateText("racing_best"), NumConversion(best)) : TranslateText("racing_no_best"));
}

// ---- Cars

void RacingGaragePanel::Browse(const RacingCarEntity* next) {
  PlaySound(UISound::Click);
  car = next;
  CarView::Of(GetChild<ui::Image>("img_car")).Show(car->id);
  PresentCar();
}

void RacingGaragePanel::PresentCar() {
  const RacingCarMgr& cars = RacingCarMgr::Instance();
  const bool isOwned = cars.CheckCarUnlock(car->id);
  // Nothing at the top level or without a readable price. The page for the top level then takes
  // over, and no price is written.
  const std::optional<Garage::Price> price = Garage::NextPrice(*car);
  TurnTo(GetController("carState"), !isOwned ? "forSale" : car->id == cars.CurCarID() ? "selected" : "owned");
  GetController("topLevel").SetPage(price ? 0 : 1);
  GetChild("btn_buy").SetVisible(price.has_value());
  if (price) PriceButton::Show(GetChild(isOwned ? "btn_upgrade" : "btn_buy"), price->currency, price->amount);
  const bool lacksTokens =
      price && price->currency == ItemType::Token && ItemManager::Instance().GetItem(ItemType::Token) < price->amount;
  GetChild<ui::Text>("text_tokens").SetVisible(lacksTokens);
  NameDriven();

  GetChild<ui::Text>("text_car").SetTextId(car->nameKey);
  GetChild<ui::List>("list_level").SetCount(cars.GetMaxLevel(car->id));
  GetChild<ui::List>("list_stats").SetCount(std::ssize(kCarStats));
  GetChild<ui::List>("list_dots").SetCount(std::ssize(ConfigManager::Instance().lstRacingCarEntity));
}

// A car that is for sale stays behind: another one races, and the button says which.
void RacingGaragePanel::NameDriven() {
  const RacingCarMgr& cars = RacingCarMgr::Instance();
  std::string title = TranslateText("garage_race");
  const RacingCarEntity* const chosen = ConfigManager::Instance().GetRacingCarEntity(cars.CurCarID());
  // For an owned car the title stays plain, because StartRace will select that very car.
  if (chosen && !cars.CheckCarUnlock(car->id)) title += " · " + TranslateText(chosen->nameKey);
  GetChild<ui::Button>("btn_start").SetTitle(title);
}

// Beside its value an owned car shows what the next level adds, and one for sale how far it can be taken.
void RacingGaragePanel::RenderStat(int index, ui::Panel& bar) {
  const RacingCarMgr& cars = RacingCarMgr::Instance();
  const CarStat& stat = kCarStats[index];
  const bool isOwned = cars.CheckCarUnlock(car->id);
  const int topLevel = cars.GetMaxLevel(car->id);
  // An owned car at level 2 of 5 is compared with level 3, one for sale with level 5. At the top
  // both values are the same, which gives the state "none" below.
  const int laterLevel = isOwned ? std::min(cars.GetLevel(car->id) + 1, topLevel) : topLevel;
  const float now = cars.GetStats(car->id).*stat.value;
  const float later = cars.GetStats(car->id, laterLevel).*stat.value;
  // One scale for all cars, so that their bars can be compared; at least 1, so that nothing is
  // divided by zero. With 60 now, 75 later and a top of 150 the bar stands at 0.4 and the green at
  // 0.5.
  const float full = std::max(cars.GetTopStats().*stat.value, 1.0f);

  bar.Child<ui::Loader>("gloader_attributeicon").SetUrl(stat.icon);
  bar.Child<ui::Text>("text_name").SetTextId(stat.nameId);
  bar.Child<ui::Text>("text_base").SetText(Format(stat.pattern, now));
  bar.Child<ui::Text>("text_upnumber").SetText("+" + Format(stat.pattern, later - now));
  bar.Child<ui::Text>("text_max").SetText("/" + Format(stat.pattern, later));
  bar.Child<ui::ProgressBar>("bar_attribute").SetValue(now / full);
  bar.Child<ui::Image>("bar_attribute/green").SetFillAmount(later / full);
  TurnTo(bar.GetController("chooseState"), later <= now ? "none" : isOwned ? "gain" : "reach");
}

void RacingGaragePanel::Buy() {
  // Read before the purchase, as the message needs the price that couldn't be paid. After a
  // success NextPrice would already name the following level.
  const std::optional<Garage::Price> price = Garage::NextPrice(*car);
  // While the last deal is being celebrated further presses do nothing, so a double press doesn't
  // buy two levels.
  if (!price || GetTransition("deal").IsPlaying()) return;
  if (Garage::BuyNext(*car)) {
    PlaySound(UISound::Reward);
    return CelebrateDeal();
  }
  PlaySound(UISound::Click);
  // No shop sells tokens.
  if (price->currency == ItemType::Token) return Say("garage_no_tokens");
  ItemManager::Instance().ShowLackItem(price->amount, price->currency);
}

void RacingGaragePanel::Select() {
  PlaySound(UISound::Click);
  RacingCarMgr::Instance().SelectCar(car->id);
  CelebrateDeal();
}

void RacingGaragePanel::CelebrateDeal() {
  CarView::Of(GetChild<ui::Image>("img_car")).ShowAllRound(car->id);
  // Comes after the purchase or the selection, so that the price, the level and the buttons show
  // the new state.
  PresentCar();
  GetTransition("deal").Play();
}

// ---- Races

void RacingGaragePanel::RenderTrack(int index, ui::Panel& card) {
  const RacingEntity& row = *tracks[index];
  const Payout pay = Payout::Of(RacingCtrl::Racingreward(row));
  const bool isWon = RacingMgr::Instance().CheckPass(row.id);
  // Won is asked first and needs no look at whether the track is open.
  TurnTo(card.GetController("state"), isWon ? "won" : RacingMgr::Instance().IsOpen(row) ? "open" : "locked");
  card.Child<ui::Loader>("img_place").SetUrl("races/" + row.id);
  card.Child<ui::Text>("text_number").SetText(ToText(index + 1));
  card.Child<ui::Text>("text_name").SetTextId(row.name);
  const int best = RacingMgr::BestScoreOn(row.id);
  card.Child<ui::Text>("text_best").SetText(best > 0 ? Format(TranslateText("racing_best"), NumConversion(best)) : "");
  card.Child<ui::Label>("label_reward").SetIcon(ItemManager::GetItemURL(NameOf(pay.currency)));
  card.Child<ui::Label>("label_reward").SetTitle(NumConversion(pay.Total()));
  card.As<ui::Button>().SetSelected(&row == track);
  // The row lies in the table and not in the list, so the reference outlasts this call. The same
  // holds for the address compared above.
  card.SetClick([this, &row] { ChooseTrack(row); });
}

// Above the car, where it hides no figures.
void RacingGaragePanel::Say(std::string_view textId) const {
  FairyUIManager::UPController(GetChild("area_tips"), TranslateText(textId));
}

void RacingGaragePanel::ChooseTrack(const RacingEntity& chosen) {
  PlaySound(UISound::Click);
  // A locked track changes nothing: the one chosen before stays chosen.
  if (!RacingMgr::Instance().IsOpen(chosen)) return Say("garage_locked");
  track = &chosen;
  // The number of tracks is the same; setting it has the cards rendered again, which moves the
  // mark to the new choice.
  GetChild<ui::List>("list_track").SetCount(std::ssize(tracks));
}

void RacingGaragePanel::StartRace(const std::string& trackId, EntryFee fee) {
  PlaySound(UISound::Click);
  // Checked before the fee is taken, so that a race whose files aren't there yet costs nothing.
  // The download is asked for, and the player has to press again later.
  if (BundlesManager& bundles = BundlesManager::Instance(); !bundles.CheckRacingReady(trackId)) {
    bundles.RequestRacing(trackId);
    return Say("download_re");
  }
  // An ordinary track asks for 0, so in practice this concerns the ticket for the endless road.
  if (!ItemManager::Instance().Cost(fee.type, fee.amount, CostType::None)) {
    return ShowPanel(PanelName::TicketWindow);
  }
  RacingCarMgr& cars = RacingCarMgr::Instance();
  // A car that is for sale is merely being looked at; the one selected before races instead.
  if (cars.CheckCarUnlock(car->id)) cars.SelectCar(car->id);
  // The mode has to know its track before the scene is loaded. The fee goes along with the load.
  GameMode::Of(MissionType::Racing).Choose(trackId);
  LoadingSceneManager::Instance().LoadScene(fee);
}
